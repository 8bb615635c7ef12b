/*
 * Runs the login screen and its reactions to the server list. request() adds the platform's events
 * and opens at once, without waiting for a server, opened() listens for choices and fills the
 * panel, and closing() removes the platform's events again.
 */
#include "features/login/LoginUIView.h"

#include "core/mvc/registry.h"
#include "core/net/Data.h"
#include "core/res/URLConst.h"
#include "core/sound/SoundManager.h"
#include "features/login/ServerListView.h"
#include "features/platform/Platform.h"

DEFINE_SCREEN(login, LoginUIView)

namespace {

void serverChosen()
{
    Data::close();  // the ports of the one before may still be tried, and would log in under this one's name
    View::serverListView().close();
}

}  // namespace

void LoginUIView::show()
{
    SoundManager::playMusic(URLConst::SOUND_LOGIN);
    PanelView::show();
}

void LoginUIView::request()
{
    Platform::curPlatform().addPlatformEvent();
    open();
}

void LoginUIView::opened()
{
    // What was chosen in the list of servers.
    hear(NotificationConst::NOTIFY_SELECT_BC_S_LIST_CELL, [this](const Notification& note) {
        panel().updateServer(note.args[0].as<GameServer>());
        serverChosen();
    });
    hear(NotificationConst::NOTIFY_SELECT_BC_N_LIST_CELL, [this](const Notification& note) {
        const Value role = note.args[0];
        // This choice brings its own account, so the typed name and password are replaced along
        // with the server.
        panel().updateAccountInput(role["userName"].text(), role["password"].text());
        panel().updateServer({.ip = role["ip"].text(),
                              .port = role["port"].text(),
                              .color = role["color"].text(),
                              .serverName = role["serverName"].text(),
                              .state = role["state"].text(),
                              .serverId = role["serverId"].text()});
        serverChosen();
    });
    hear(NotificationConst::NOTIFY_SELECT_LAST_LOGIN, [this] {
        // Called with its default of true, so the stored account comes back as well as the stored
        // server.
        panel().setData();
        serverChosen();
    });
    // exchange() passes true at the first opening and false afterwards, so a return to this screen
    // keeps the typed account.
    panel().setData(std::exchange(isFirst_, false));
    panel().updateBtnLoginLabel();
}

void LoginUIView::closing() { Platform::curPlatform().removePlatformEvent(); }
