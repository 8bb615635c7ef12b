/*
 * Takes an account from the connection to the start of the game. setLoginInfo keeps the name and
 * password and connects, login passes them to the current platform, and gc_game_token answers the
 * server's token with CG_START_GAME. The two kept fields carry the account across these callbacks.
 */
#include "features/login/PlayerController.h"

#include "core/alert/Alert.h"
#include "core/mvc/registry.h"
#include "core/net/Stamp.h"
#include "core/res/Resource.h"
#include "core/res/URLConst.h"
#include "core/res/textures.h"
#include "core/sys/LocalStore.h"
#include "engine/base/Timer.h"
#include "engine/system/device.h"
#include "features/login/PlayerMessage.h"
#include "features/platform/Platform.h"
#include "model/PlayerConst.h"

DEFINE_CONTROLLER(player, PlayerController)

void PlayerController::setLoginInfo(const std::string& userName, const std::string& password)
{
    userName_ = userName;
    password_ = password;
    Data::close();  // a refused login leaves it open, and perhaps to another server
    const std::string& own = Resource::ownServerPort;
    Data::connect(own.empty() ? Resource::settings.SERVER_IP : "127.0.0.1", own.empty() ? Resource::settings.SERVER_PORTS : own,
                  {this, &PlayerController::login});
    Alert::wait();
    // A strip in each frame while the server answers: the town's first frame has enough to do.
    engine::later([] { Resource::getTexture(URLConst::MAP_10000)->prepare(); });
}

void PlayerController::login() { Platform::curPlatform().login(userName_, password_); }

void PlayerController::gc_game_token(const std::string& token, int32_t time)
{
    // Written when the token has come, so a login that brings none does not replace the stored
    // account here.
    LocalStore::setString(PlayerConst::USER_CONST, userName_);
    LocalStore::setString(PlayerConst::PWD_CONST, storedPassword());
    Stamp::updateTimeDelta(time);
    PlayerCGMessage::CG_START_GAME(token);
}

std::string PlayerController::storedPassword() const { return engine::device::isMobile() ? password_ : ""; }
