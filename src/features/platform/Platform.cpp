/*
 * Chooses the login channel by the OPERATION_COM setting and holds it for the whole run. Callers
 * go through curPlatform() and the virtual functions of IPlatform, whose defaults open the login
 * screen with analytics started and report the logout. The game's own accounts and the fallback
 * channel are defined here; the publisher's SDK has its own class.
 */
#include "features/platform/Platform.h"

#include "core/log/Log.h"
#include "core/mvc/registry.h"
#include "core/res/Resource.h"
#include "engine/system/device.h"
#include "features/login/LoginUIView.h"
#include "features/login/PlayerController.h"
#include "features/login/PlayerMessage.h"
#include "features/platform/Analytics.h"
#include "features/platform/KorrinPlatform.h"

namespace {

// A player types a name and a password, and the game's own server knows them.
struct DunvalePlatform : IPlatform {
    void start() override
    {
        // No SDK has to vouch for the player here, so the flag is set before the login screen
        // opens.
        Platform::isLoginPlatform = true;
        IPlatform::start();
    }
    void startLoginGame(const std::string& userName, const std::string& password) override
    {
        Controller::player().setLoginInfo(userName, password);
    }
    void login(const std::string& userName, const std::string& password) override
    {
        PlayerCGMessage::CG_PLAYER_LOGIN(userName, password, 0, 0);
    }
};

// There is no channel on this system: the login screen opens, and that is all.
struct CommonPlatform : IPlatform {
    // Does not call IPlatform::start(), so analytics is not initialised; exitGame() likewise
    // reports no logout.
    void start() override { View::login().show(); }
    void exitGame() override {}
};

Ref<IPlatform> makeChannel()
{
    const std::string& name = Resource::settings.OPERATION_COM;
    if (name == PlatformConst::DUNVALE) return make<DunvalePlatform>();
    // The publisher's channel off a mobile device falls through to CommonPlatform without the
    // message, which is meant for unknown names.
    if (name == PlatformConst::KORRIN && engine::device::isMobile()) return make<KorrinPlatform>();
    if (name != PlatformConst::KORRIN) Log::debug("=================请检查平台是否正确================");
    return make<CommonPlatform>();
}

}  // namespace

void IPlatform::start()
{
    Analytics::init();
    View::login().show();
}

void IPlatform::exitGame() { Analytics::logout(); }

IPlatform& Platform::curPlatform()
{
    // Made at the first call, so the settings must be read by then. The Ref is allocated and never
    // deleted, which keeps the channel alive while other statics are destroyed at exit.
    static Ref<IPlatform>& channel = *new Ref<IPlatform>(makeChannel());
    return *channel;
}

// True for unknown names too, not just for the publisher's.
bool Platform::isPlatformLogin() { return Resource::settings.OPERATION_COM != PlatformConst::DUNVALE; }
