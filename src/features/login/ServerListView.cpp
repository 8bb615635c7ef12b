/*
 * Fills the list of groups and, next to it, either the servers or the roles that the selected
 * group stands for. The cells do not call the panel: a tap sends a notification, and the view
 * hears the one for groups and lets updatesnList show that group. A chosen server, role or last
 * server is only announced from here. On opening, the view looks up the roles and gives them to
 * setData, which builds groups_ and selects its first row.
 */
#include "features/login/ServerListView.h"

#include "core/mvc/registry.h"
#include "core/res/Resource.h"
#include "core/res/lang.h"
#include "core/sys/LocalStore.h"
#include "core/utils/StringUtils.h"
#include "features/login/LoginUIView.h"
#include "features/login/PlayerController.h"
#include "features/platform/Platform.h"
#include "widgets/heads.h"

DEFINE_SCREEN(serverListView, ServerListView)

namespace {

// Groups of servers count from 0, so -1 cannot meet one of them.
constexpr int GROUP = 10, ROLES = -1;  // servers in a group; the group that is none

struct BcGListCell : BcGListBaseCell {
    void configUI() override
    {
        // The index is the row in the list, not the number of the group: a row of roles shifts the
        // servers' groups by one. updatesnList finds the number through groups_.
        onTap([this] { notify(NotificationConst::NOTIFY_SELECT_BC_G_LIST_CELL, index(), data()["name"]); });
    }
    void fill(const Value& group) override
    {
        groupName->text(group["name"].text());
        titileBG->visible(group["selected"].flag());
    }
};

struct BcSListCell : BcSListBaseCell {
    void configUI() override
    {
        onTap([this] { notify(NotificationConst::NOTIFY_SELECT_BC_S_LIST_CELL, data()); });
    }
    void fill(const Value& row) override
    {
        const GameServer& server = row.as<GameServer>();
        groupName->text(server.serverName);
        serverState->text(StringUtils::getHtmlTextWidthColor(server.state, server.color));
    }
};

struct BcNListCell : BcNListBaseCell {
    void configUI() override
    {
        onTap([this] { notify(NotificationConst::NOTIFY_SELECT_BC_N_LIST_CELL, data()); });
    }
    void fill(const Value& role) override
    {
        make<SecretaryHeadProxy>(faceGroup)->setData(role);
        nameText->text(role["name"].text());
        enemyRank->text(role["serverName"].text());
    }
};

// The roles that the account on the login screen has played; none for one that nobody knows yet.
Value rolesOfAccount()
{
    PlayerController& player = Controller::player();
    // Read from the store once and then kept; destory() sets it back to none, so that the next
    // call reads again.
    if (player.playerDataDic.isNone()) player.playerDataDic = LocalStore::getObject(LocalStoreConst::KEY_LOGIN_PALYER_DATA);
    // The key is the text in the account box, or with a platform login the publisher's userId,
    // which counts only once that login is done.
    if (!Platform::isPlatformLogin()) return player.playerDataDic[View::login().panel().accountInput->accountInput->text()];
    return Platform::isLoginPlatform ? player.playerDataDic[player.userId] : Value();
}

}  // namespace

void ServerListView::opened()
{
    hear(NotificationConst::NOTIFY_SELECT_BC_G_LIST_CELL,
         [this](const Notification& note) { panel().updatesnList(note.args[0].integer(), note.args[1].text()); });
    panel().setData(Controller::player().loginPlayerData = rolesOfAccount());
}

void ServerListPanel::configUI()
{
    baseWindow_gList_GroupList->setCellRender<BcGListCell>();
    baseWindow_sList_serverList->setCellRender<BcSListCell>();
    baseWindow_nList_nearList->setCellRender<BcNListCell>();
    baseWindow_nServer_groupName->onTap([] { notify(NotificationConst::NOTIFY_SELECT_LAST_LOGIN); });
}

void ServerListPanel::setData(const Value& roles)
{
    roles_ = roles;
    groups_ = Value::list();
    auto add = [this](int group, const std::string& name) { groups_.push(Value::map({{"group", group}, {"name", name}})); };
    // Added first, it takes row 0, which is the one shown on opening. Without roles that row is
    // the newest group of servers.
    if (roles.size() > 0) add(ROLES, getLang("lang_72"));
    // Rounds up, and the test comes before the decrement: 23 servers give 3 groups, numbered 2, 1,
    // 0 and titled 21 to 30, 11 to 20 and 1 to 10. No servers give no group.
    for (int group = (int(Resource::serverList.size()) + GROUP - 1) / GROUP; group-- > 0;)
        add(group, getLang("lang_71", {GROUP * group + 1, GROUP * group + GROUP}));
    updatesnList(0, "");

    const PlayerController& player = Controller::player();
    baseWindow_nServer->visible(!player.lastLoginServerName.empty());
    baseWindow_nServer_groupName->text(player.lastLoginServerName);
    baseWindow_nServer_serverState->text(player.lastLoginServerState);
}

void ServerListPanel::updatesnList(int index, const std::string& sListTitle)
{
    for (int i = 0; size_t(i) < groups_.size(); ++i) groups_[i].set("selected", i == index);
    baseWindow_gList_GroupList->dataProvider(groups_);

    const Value group = groups_[index]["group"];
    const bool showsRoles = group == Value(ROLES);
    baseWindow_nList->visible(showsRoles);
    baseWindow_sList->visible(!showsRoles);
    if (showsRoles) return baseWindow_nList_nearList->showFromTop(roles_);

    // The first of the file has the highest number, and stands first.
    std::vector<GameServer> servers;
    // Group 2 of 23 servers has first = 20 and starts from min(30, 23), so 22, 21 and 20 are
    // added. A group of none leaves the list empty.
    if (!group.isNone())
        for (int first = GROUP * group.integer(), i = std::min(first + GROUP, int(Resource::serverList.size())); i-- > first;)
            servers.push_back(Resource::serverList[size_t(i)]);
    baseWindow_sList_serverList->showFromTop(servers);
    baseWindow_sList_sListTitle->text(getLang("lang_73") + sListTitle);
}
