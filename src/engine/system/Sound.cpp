/*
 * Plays one piece of music and overlapping effects through SDL_mixer. The device is opened by the
 * first call that needs it, and from then on the loop polls lookForTheEnd(), which tells the
 * caller that a piece has run out. Music is streamed from bytes that must outlive its playing,
 * while effects are decoded once and kept by path. Stopping or changing an effect acts on the
 * channel of the latest one.
 */
#include "engine/system/Sound.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <map>
#include <set>

#include "engine/base/Loop.h"
#include "engine/base/log.h"
#include "engine/base/numbers.h"

namespace engine::sound {
namespace {

// The piece that plays. The mixer reads from the bytes as long as it plays.
struct Music {
    Bytes file;
    Mix_Music* playing = nullptr;
    Callback<void()> end;

    void stop()
    {
        end = nullptr;
        if (playing) {
            Mix_HaltMusic();  // or freeing would wait for the end of a fade
            Mix_FreeMusic(std::exchange(playing, nullptr));
        }
        // After the free, since the mixer may read from these bytes until then.
        file.clear();
    }
};

// Never destroyed: the mixer may still read when main() has ended.
Music& music = *new Music;
auto& effects = *new std::map<std::string, Mix_Chunk*>();  // by full path
int latestEffect = -1;                                     // its channel

// SDL_mixer counts from 0 to 128: 0.5 gives 64, and 2.0 is clamped to 128.
int mixerVolume(double volume) { return toInt(nearest(std::clamp(volume, 0.0, 1.0) * MIX_MAX_VOLUME)); }

void logOnce(const std::string& line)
{
    static std::set<std::string> logged;
    if (logged.insert(line).second) log(line);
}

void lookForTheEnd()
{
    if (!music.playing || Mix_PlayingMusic()) return;
    // Taken out first, as stop() clears it, and called last, so that it may start the next piece.
    Callback<void()> end = std::move(music.end);
    music.stop();
    end();
}

bool open()
{
    const auto opens = [] { return Mix_OpenAudio(44100, AUDIO_S16SYS, 2, 1024) == 0; };
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0 || SDL_GetNumAudioDevices(false) == 0 || !opens()) {
        // Without a sound device music still takes its time, and ends.
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
        // SDL reads the hint when audio starts, which Mix_OpenAudio() brings about itself after
        // the quit above.
        SDL_SetHint(SDL_HINT_AUDIODRIVER, "dummy");
        if (!opens()) {
            log(std::string("no sound: ") + Mix_GetError());
            return false;
        }
    }
    Mix_AllocateChannels(32);
    Loop::instance().poll.add(lookForTheEnd);
    return true;
}

bool ready()
{
    // Tried once; a failure holds for the rest of the run.
    static const bool opened = open();
    return opened;
}

Mix_Chunk* effect(const Path& file)
{
    const std::string name = file.full();
    if (auto known = effects.find(name); known != effects.end()) return known->second;
    auto bytes = files::read(file);
    Mix_Chunk* chunk = bytes ? Mix_LoadWAV_RW(SDL_RWFromConstMem(bytes->data(), int(bytes->size())), 1) : nullptr;
    // Failures are not kept in effects, so the next call tries the file again.
    if (!chunk) {
        logOnce("no sound in " + file.name());
        return nullptr;
    }
    return effects[name] = chunk;
}

}  // namespace

bool playMusic(const Path& file, bool loop, double volume, Callback<void()> end)
{
    music.stop();
    if (!ready()) return false;
    if (auto bytes = files::read(file)) music.file = std::move(*bytes);
    music.playing = Mix_LoadMUS_RW(SDL_RWFromConstMem(music.file.data(), int(music.file.size())), 1);
    musicVolume(volume);
    if (!music.playing || Mix_PlayMusic(music.playing, loop ? -1 : 1) != 0) {
        logOnce("no sound in " + file.name());
        music.stop();
        return false;
    }
    // Set only now: a piece that failed to start reports no end.
    music.end = std::move(end);
    return true;
}

void stopMusic(double fadeSeconds)
{
    music.end = nullptr;
    // After a fade lookForTheEnd() frees the piece. Mix_FadeOutMusic() returns 0 when nothing
    // plays, and then it is freed at once.
    if (!(fadeSeconds > 0) || !music.playing || !Mix_FadeOutMusic(int(fadeSeconds * 1000))) music.stop();
}

void musicVolume(double volume)
{
    if (ready()) Mix_VolumeMusic(mixerVolume(volume));
}

void playEffect(const Path& file, double volume)
{
    Mix_Chunk* chunk = ready() ? effect(file) : nullptr;
    if (!chunk) return;
    // -1 asks for a free channel, and comes back when all 32 are busy; then there is no latest
    // effect to change.
    latestEffect = Mix_PlayChannel(-1, chunk, 0);
    effectVolume(volume);
}

void stopEffect()
{
    if (latestEffect >= 0) Mix_HaltChannel(std::exchange(latestEffect, -1));
}

void effectVolume(double volume)
{
    if (latestEffect >= 0) Mix_Volume(latestEffect, mixerVolume(volume));
}

}  // namespace engine::sound
