#include "features/login/LoginUIView.h"

#include "core/mvc/registry.h"
#include "core/res/URLConst.h"
#include "core/sound/SoundManager.h"
#include "features/login/ServerListView.h"
#include "features/platform/Platform.h"

DEFINE_SCREEN(login, LoginUIView)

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
        View::serverListView().close();
    });
    hear(NotificationConst::NOTIFY_SELECT_BC_N_LIST_CELL, [this](const Notification& note) {
        const Value role = note.args[0];
        panel().updateAccountInput(role["userName"].text(), role["password"].text());
        panel().updateServer({.ip = role["ip"].text(),
                              .port = role["port"].text(),
                              .color = role["color"].text(),
                              .serverName = role["serverName"].text(),
                              .state = role["state"].text(),
                              .serverId = role["serverId"].text()});
        View::serverListView().close();
    });
    hear(NotificationConst::NOTIFY_SELECT_LAST_LOGIN, [this] {
        panel().setData();
        View::serverListView().close();
    });
    panel().setData(std::exchange(isFirst_, false));
    panel().updateBtnLoginLabel();
}

void LoginUIView::closing() { Platform::curPlatform().removePlatformEvent(); }
