/*
 * Flips the global sound flag and brings the sound manager and the button's label in line with it.
 */
#include "features/company/SystemOptionView.h"

#include "core/mvc/registry.h"
#include "core/res/lang.h"
#include "core/sound/SoundManager.h"
#include "core/sys/Global.h"

DEFINE_SCREEN(systemOptionView, SystemOptionView)

void SystemOptionPanel::configUI()
{
    replayMain_btnSound->onClick = {this, &SystemOptionPanel::switchSound};
    btnBlackList->onClick = [] { View::Any::blackList().show(); };
}

void SystemOptionPanel::switchSound()
{
    Global::isSound(!Global::isSound());
    // soundOff() takes the opposite sense, and the flag is read after its flip.
    SoundManager::soundOff(!Global::isSound());
    updateSound();
}

void SystemOptionPanel::updateSound() { replayMain_btnSound->label(getLang(Global::isSound() ? "music_close" : "music_open")); }
