#pragma once
#include <string>

#include "engine/Callback.h"
#include "engine/Files.h"

// MP3 music and effects. Volumes clamp to 0 to 1. A missing or damaged file is silence and one log line.

namespace engine::sound {

// One piece at a time; the end event comes from the loop when a piece that does not loop has run out.
void playMusic(const Path& file, bool loop, double volume, Callback<void()> end = {});
void stopMusic(double fadeSeconds = 0);
void musicVolume(double volume);

void playEffect(const Path& file, double volume);  // kept decoded after the first time
void stopEffects();

}  // namespace engine::sound
