/*
 * Repeats one piece of music with a pause between plays, and plays effects beside it. playMusic()
 * records the wish in `track`; if an earlier piece was asked for, fadeStep() first lowers the
 * volume, then startTrack() copies `track` to `playing` and play() keeps it going. Each Volume
 * remembers the level to return to while it is off.
 */
#include "core/sound/SoundManager.h"

#include "core/names.h"
#include "core/res/URLConst.h"
#include "engine/base/Timer.h"
#include "engine/system/Sound.h"

using namespace engine;

namespace {

// What is heard, and what it goes back to when it is switched on.
struct Volume {
    double now = 0.7, chosen = 0.7;
    bool off = false;

    void set(double value)
    {
        now = std::max(value, 0.0);
        // While off, the remembered level stays as it was, so that turn(false) can bring it back.
        if (!off) chosen = now;
    }
    void turn(bool isOff)
    {
        off = isOff;
        now = off ? 0 : chosen;
    }
};

Volume music, effects;
std::string track;    // asked for
std::string playing;  // heard, or pausing between two plays
Timer fade, betweenPlays;

Path file(const std::string& name) { return {Root::app, URLConst::getSoundPath(name)}; }

void play()
{
    // At the end of a play the timer waits 2000 ms and calls play() again. If it cannot start,
    // `playing` is emptied, or playMusic() would take the same name for one already heard.
    if (!sound::playMusic(file(playing), false, music.now, [] { betweenPlays.once(2000, play); })) playing.clear();
}

void startTrack()
{
    SoundManager::stopMusic();
    playing = track;
    play();
}

void fadeStep()
{
    // From 0.7 it sinks by 0.1 every 100 ms, so the fade takes a little under a second. `track` is
    // read only at the end, so the name asked for last wins.
    SoundManager::musicVolume(music.chosen - 0.1);
    if (music.chosen > 0) return;
    fade.stop();
    SoundManager::musicVolume(0.7);
    startTrack();
}

}  // namespace

namespace SoundManager {

void initSound(bool isSoundOff, double musicVolume, double audioVolume)
{
    music.chosen = musicVolume;
    effects.chosen = audioVolume;
    soundOff(isSoundOff);
}

void soundOff(bool off)
{
    music.turn(off);
    effectOff(off);
    if (!off) return playMusic(track);
    fade.stop();
    // Empties `playing` but not `track`, so switching on again passes the same-name check in
    // playMusic().
    stopMusic();
}

void effectOff(bool off)
{
    effects.turn(off);
    if (off) stopAudio();
}

void playMusic(const std::string& name)
{
    bool isFirst = track.empty();
    if (music.off || (name == track && !playing.empty())) {
        track = name;
        return;
    }
    if (name.empty()) return;
    track = name;
    fade.stop();
    if (!isFirst) return fade.every(100, fadeStep);
    musicVolume(0.7);
    startTrack();
}

void stopMusic()
{
    betweenPlays.stop();
    playing.clear();
    sound::stopMusic();
}

void playAudio(const std::string& audioId)
{
    if (!effects.off && toNumber(audioId) != 0) sound::playEffect(file(audioId), effects.now);
}

void stopAudio() { sound::stopEffect(); }

double musicVolume() { return music.now; }

void musicVolume(double volume)
{
    music.set(volume);
    sound::musicVolume(music.now);
}

double audioVolume() { return effects.now; }

void audioVolume(double volume)
{
    effects.set(volume);
    sound::effectVolume(effects.now);
}

}  // namespace SoundManager
