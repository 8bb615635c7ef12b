/*
 * Chooses the login channel for this run and implements the one that works with a name and a
 * password. There startLoginGame() only leaves both with the player controller, and login() sends
 * them to the server.
 */
#include "platform/Platform.h"

#include "core/mvc/registry.h"
#include "core/res/Resource.h"
#include "login/PlayerController.h"
#include "login/PlayerMessage.h"
#include "platform/Analytics.h"

namespace {

// A player types a name and a password, and the game's own server knows them.
struct DunvalePlatform : IPlatform {
    void startLoginGame(const std::string& userName, const std::string& password) override
    {
        Controller::player().setLoginInfo(userName, password);
    }
    void login(const std::string& userName, const std::string& password) override
    {
        PlayerCGMessage::CG_PLAYER_LOGIN(userName, password, 0, 0);
    }
};

}  // namespace

void IPlatform::exitGame() { Analytics::logout(); }

IPlatform& Platform::curPlatform()
{
    // Made at the first call and kept, so OPERATION_COM must be set before then; a later change
    // swaps no channel.
    static Ref<IPlatform> channel =
        isPlatformLogin() ? Ref<IPlatform>(make<IPlatform>()) : Ref<IPlatform>(make<DunvalePlatform>());
    return *channel;
}

bool Platform::isPlatformLogin() { return Resource::settings.OPERATION_COM != "dunvale"; }
