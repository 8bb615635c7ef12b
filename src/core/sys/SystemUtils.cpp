/*
 * Sets up logging and error reports at the start, ties sound to the client's coming and going, and
 * derives a scale from the screen's density.
 */
#include "core/sys/SystemUtils.h"

#include "core/log/Log.h"
#include "core/sound/SoundManager.h"
#include "core/sys/Global.h"
#include "engine/base/Loop.h"
#include "engine/base/trace.h"
#include "engine/system/device.h"

void (*SystemUtils::reportError)(const std::string&, const std::string&) = [](const std::string& title, const std::string& text) {
    Log::error(title + " --- " + text);
};

void SystemUtils::init()
{
    Log::init();
    Log::info(std::string("PLATFORM=") + engine::device::platformCode());
    engine::setErrorHandler([](const std::string& where, const std::string& message) {
        std::string text = "SysError:" + message + " (" + where + ")" + engine::stackTrace();
        reportError("UncaughtErrorEvent", text);
        Log::error(text);
    });
    auto& loop = engine::Loop::instance();
    loop.deactivated.add([] { SoundManager::soundOff(true); });
    // Asks for the player's choice again, so that coming back does not undo a mute.
    loop.activated.add([] { SoundManager::soundOff(!Global::isSound()); });
}

double SystemUtils::screenScale()
{
    double dots = engine::device::dotsPerInch();
    // 160 dots still give 1, 240 give 1.5, and 241 give 2.
    return dots <= 160 ? 1 : dots <= 240 ? 1.5 : 2;
}
