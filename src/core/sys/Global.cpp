#include "core/sys/Global.h"

#include "core/sound/SoundManager.h"
#include "core/sys/LocalStore.h"

bool Global::isSound() { return LocalStore::getString(SoundManager::KEY_MUSIC) != "0"; }
