/*
 * Connects the parts of the client and starts its loading. start fills in the hooks that lower
 * layers call, copies the sizes of device and stage into Global, listens to the loop for pauses
 * and exit, and last puts the backdrop and PreLoad on the stage. PreLoad is handed
 * OrvikMainGame::init, which brings up data, view and shortcuts.
 */
#include "app/Orvik.h"

#include "app/KeyboardUtils.h"
#include "core/log/Log.h"
#include "core/mvc/registry.h"
#include "core/net/Data.h"
#include "core/sys/Global.h"
#include "core/sys/SystemUtils.h"
#include "core/timeline/TimerLineManager.h"
#include "engine/base/Loop.h"
#include "engine/display/Stage.h"
#include "engine/system/device.h"
#include "features/boot/PreLoad.h"
#include "features/platform/Analytics.h"
#include "features/platform/MemoryModeManager.h"
#include "features/platform/PlatformAne.h"
#include "widgets/Card.h"

using namespace engine;

namespace {

// The counterpart of foreground: what is switched off here has to be switched on there.
void background()
{
    device::keepAwake(false);
    Analytics::onPause();
}

void foreground()
{
    device::keepAwake(true);
    Analytics::onResume();
}

}  // namespace

void Orvik::start(const Window& window)
{
    SystemUtils::init();
    SystemUtils::reportError = Analytics::reportError;
    Log::toDevice = PlatformAne::log;
    MemoryModeManager::init();
    TimerLineManager::makeCard = BodyCard::forTimeline;

    Stage& stage = Stage::instance();
    const Point device = window.deviceSize();
    Global::DEVICE_WIDTH = toInt(device.x);
    Global::DEVICE_HEIGHT = toInt(device.y);
    Global::WIN_WIDTH = toInt(stage.stageWidth());
    Global::WIN_HEIGHT = toInt(stage.stageHeight());
    // A device twice as tall as FULL_HEIGHT gives 2.
    Global::RATE_H = device.y / Global::FULL_HEIGHT;
    Log::info("stage wh:" + toText(Global::WIN_WIDTH) + "||" + toText(Global::WIN_HEIGHT));

    Loop& loop = Loop::instance();
    loop.deactivated.add(background);
    loop.activated.add(foreground);
    loop.exiting.add(Analytics::onKillProcessOrExit);

    const auto backdrop = PreLoad::backdrop("LoadingBg");
    // Subscribed before PreLoad exists, so the notification finds its listener however early it is
    // sent.
    Core::subscribeNotification(NotificationConst::NOTIFY_ORVIK_BG_REMOVE, {backdrop, &Image::destroy});
    stage.add(backdrop);
    stage.add(make<PreLoad>(OrvikMainGame::init));
}

void OrvikMainGame::init()
{
    Data::init();
    View::show();
    KeyboardUtils::init();
}
