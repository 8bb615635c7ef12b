/*
 * Runs the login panel: it crops the background to the window, embeds the account input, and
 * writes the chosen server to the settings, the PlayerController and the label. setData() fills in
 * the stored server and, if asked, the stored account, with fallbacks where the device holds
 * nothing. Later choices overwrite these through updateServer() and updateAccountInput(), and the
 * login button hands the account and password to the current platform.
 */
#include "features/login/LoginUIPanel.h"

#include "core/mvc/registry.h"
#include "core/net/Data.h"
#include "core/res/lang.h"
#include "core/sys/Global.h"
#include "core/sys/LocalStore.h"
#include "core/utils/StringUtils.h"
#include "features/login/PlayerController.h"
#include "features/login/ServerListView.h"
#include "features/platform/Platform.h"
#include "model/PlayerConst.h"
#include "widgets/parts.h"

namespace {

constexpr char NO_ACCOUNT[] = "input account", NO_PASSWORD[] = "input pwd";

std::string stored(const char* key, const std::string& otherwise)
{
    const std::string value = LocalStore::getString(key);
    return value.empty() ? otherwise : value;
}

void showAccount(Input& input, const std::string& text, const char* prompt)
{
    // The prompt constants also mark that nothing is stored: setData() passes them as the
    // fallback, and here they become the input's prompt instead of its text.
    if (text == prompt)
        input.prompt(text);
    else
        input.text(text);
}

// The server of the last login. Whatever this device has not stored of it is taken from the first server of the list.
GameServer lastServer()
{
    using namespace LocalStoreConst;
    // back() needs at least one element, so an empty list gives a GameServer of default values.
    const GameServer first = Resource::serverList.empty() ? GameServer() : Resource::serverList.back();
    return {.ip = stored(KEY_LAST_LOGIN_SERVER_IP, first.ip),
            .port = stored(KEY_LAST_LOGIN_SERVER_PORT, first.port),
            .color = stored(KEY_LAST_LOGIN_SERVER_STATE_COL, first.color),
            .serverName = stored(KEY_LAST_LOGIN_SERVER_NAME, first.serverName),
            .state = stored(KEY_LAST_LOGIN_SERVER_STATE, first.state),
            .serverId = stored(KEY_LAST_LOGIN_SERVER_ID, first.serverId)};
}

}  // namespace

// The middle of the picture, in the shape of the window.
void LoginUIPanel::fitBackground()
{
    const double width = Global::WIN_WIDTH, height = Global::WIN_HEIGHT;
    const Ref<engine::Texture> picture = bgImage->texture();
    // The larger ratio makes the picture cover the window in both directions. A window of 800 by
    // 600 and a picture of 1000 by 1000 give 0.8, so 1000 by 750 of the picture is seen, starting
    // at (0, 125).
    const double scale = std::max(width / picture->width(), height / picture->height());
    const double seenWidth = width / scale, seenHeight = height / scale;
    bgImage->texture(
        picture->region({(picture->width() - seenWidth) / 2, (picture->height() - seenHeight) / 2, seenWidth, seenHeight}));
}

void LoginUIPanel::configUI()
{
    fitBackground();
    add(accountInput = make<AccountInputBasePanel>());
    part("accountInput", accountInput);
    // Hidden when isPlatformLogin() holds; the login button still reads its fields then.
    accountInput->visible(!Platform::isPlatformLogin());
    // The server's ports may still be tried, and would log in with what stood here before.
    accountInput->accountInput->onChange = Data::close;
    accountInput->passwordInput->onChange = [this] {
        Data::close();
        // Masking starts with the first change, because updateAccountInput() leaves the prompt
        // readable.
        accountInput->passwordInput->displayAsPassword(true);
    };

    BtnLogin->onClick = [this] {
        const std::string account = accountInput->accountInput->text(), password = accountInput->passwordInput->text();
        updateAccountInput(account, password);  // whoever comes back after a refusal or a logout replaces them
        Platform::curPlatform().startLoginGame(account, password);
    };
    changeAccount->onClick = [] { Platform::curPlatform().switchAccount(); };
    for (const auto& text : {selectServerText, selectServerTips}) text->onTap([] { View::serverListView().show(); });
}

void LoginUIPanel::setData(bool isInitLoginUIPanel)
{
    // With false the account fields keep what was typed, but the server still goes back to the
    // stored one.
    if (isInitLoginUIPanel)
        updateAccountInput(stored(PlayerConst::USER_CONST, NO_ACCOUNT), stored(PlayerConst::PWD_CONST, NO_PASSWORD));
    updateServer(lastServer());
    textVersion->text(getLang("lang_99", {Resource::settings.VERSION}));
}

void LoginUIPanel::updateServer(const GameServer& server)
{
    // LoginController::rememberServer() stores these settings and the three player fields once the
    // login data arrives; until then a selected server is lost at the next setData().
    Resource::settings.SERVER_IP = server.ip;
    Resource::settings.SERVER_PORTS = server.port;
    Resource::settings.SERVER_ID = server.serverId;
    PlayerController& player = Controller::player();
    player.lastLoginServerName = server.serverName;
    player.lastLoginServerState = server.state;
    player.lastLoginServerStateCol = server.color;
    selectServerText->text(server.serverName + "\t" + StringUtils::getHtmlTextWidthColor(server.state, server.color));
}

void LoginUIPanel::updateAccountInput(const std::string& userName, const std::string& password)
{
    showAccount(*accountInput->accountInput, userName, NO_ACCOUNT);
    showAccount(*accountInput->passwordInput, password, NO_PASSWORD);
    accountInput->passwordInput->displayAsPassword(password != NO_PASSWORD);  // that one is to be read
}

void LoginUIPanel::updateBtnLoginLabel()
{
    const bool known = Platform::isLoginPlatform;
    BtnLogin->label(getLang(known ? "lang_97" : "lang_96"));
    // Until the platform has a login, the account switch and the server choice stay hidden and the
    // button carries its other label.
    setVisible(known, changeAccount, selectServerM, selectServerText, selectServerTips);
}
