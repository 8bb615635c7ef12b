#pragma once
#include <string>

// One piece of music, again and again with a pause between, and effects over it. Names are those of the
// files in the sound folder. While sound is off, the piece asked for last is remembered.
namespace SoundManager {

inline constexpr char KEY_MUSIC[] = "_musicoff";  // in the local store; "1" means that sound is on

void initSound(bool isSoundOff, double musicVolume, double audioVolume);
void soundOff(bool off);
void effectOff(bool off);

void playMusic(const std::string& name);  // fades out what plays before
void stopMusic();
void playAudio(const std::string& audioId);
void stopAudio();  // the latest effect

double musicVolume();
void musicVolume(double volume);
double audioVolume();
void audioVolume(double volume);

}  // namespace SoundManager
