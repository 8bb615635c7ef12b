#pragma once
#include "engine/base/Callback.h"
#include "engine/io/Files.h"

// MP3 music and effects. Volumes clamp to 0 to 1. A missing or damaged file is silence and one log line,
// and so is a machine that cannot play.

namespace engine::sound {

// One piece at a time. The end is told from the loop when a piece that does not loop has run out, not
// when it was stopped. False when nothing will be heard: then no end comes either.
bool playMusic(const Path& file, bool loop, double volume, Callback<void()> end = {});
void stopMusic(double fadeSeconds = 0);
void musicVolume(double volume);

// Effects play once, over each other, and are kept decoded. The latest can still be changed.
void playEffect(const Path& file, double volume);
void stopEffect();
void effectVolume(double volume);

}  // namespace engine::sound
