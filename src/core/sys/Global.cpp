#include "core/sys/Global.h"

#include <optional>

#include "core/sound/SoundManager.h"
#include "core/sys/LocalStore.h"

namespace {
std::optional<bool> unstoredSound;  // a choice for which the disk had no room holds for this run
}

bool Global::isSound() { return unstoredSound.value_or(LocalStore::getString(SoundManager::KEY_MUSIC) != "0"); }

void Global::isSound(bool isOn)
{
    unstoredSound.reset();
    LocalStore::setString(SoundManager::KEY_MUSIC, isOn ? "1" : "0");
    if (isSound() != isOn) unstoredSound = isOn;
}
