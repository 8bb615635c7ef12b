/*
 * Checks what surrounds the link: the choice of a server, the server list in groups, the talk with
 * a publisher's extension and the guard before counted purchases. The tests set resources, stored
 * values or controllers directly, call a panel or platform, and read back settings, shown rows or
 * recorded calls. Much of this state is shared by the whole process, so a test sets the values it
 * depends on itself.
 */
#include "Link.h"
#include "core/alert/dialogs.h"
#include "core/res/lang.h"
#include "core/sys/LocalStore.h"
#include "engine/system/device.h"
#include "features/charge/ChargeBaseView.h"
#include "features/charge/VipCommonAlert.h"
#include "features/login/LoginUIView.h"
#include "features/login/PlayerController.h"
#include "features/login/ServerListView.h"
#include "features/platform/KorrinPlatform.h"
#include "features/platform/extensions.h"
#include "features/player/HumanController.h"

namespace {

// Each value is followed by a space, so one comparison of strings checks content, order and number
// of rows. An empty list gives an empty string.
std::string column(const Value& rows, const char* name)
{
    std::string all;
    for (const Value& row : rows.items()) all += row[name].text() + " ";
    return all;
}

std::string names(const Value& servers)
{
    std::string all;
    for (const Value& server : servers.items()) all += server.as<GameServer>().serverName + " ";
    return all;
}

}  // namespace

TEST_F(Link, TheLoginScreenOffersTheLastServer)
{
    // The newest server stands last in this list but first on the screen. Its address is used
    // because only a name is stored for "mine".
    Resource::serverList = {{.serverName = "old"},
                            {.ip = "1.1.1.1", .port = "7,8", .color = "29cc29", .serverName = "new", .serverId = "2"}};
    LocalStore::setString(LocalStoreConst::KEY_LAST_LOGIN_SERVER_NAME, "mine");
    View::login().panel().setData();
    EXPECT_EQ(Controller::player().lastLoginServerName, "mine");
    EXPECT_EQ(Resource::settings.SERVER_IP, "1.1.1.1");  // what the store lacks is the first server's
    EXPECT_EQ(Resource::settings.SERVER_PORTS, "7,8");
    EXPECT_EQ(Resource::settings.SERVER_ID, "2");
}

TEST_F(Link, AnotherServerOrAccountEndsTheAttemptsAtTheOneBefore)
{
    View::login().show();
    const auto type = [](const Ref<Input>& input) {
        input->validate();
        input->setFocus();
        engine::Stage::instance().onText("a");
        input->clearFocus();
    };
    const std::function<void()> changes[] = {
        [] { notify(NotificationConst::NOTIFY_SELECT_BC_S_LIST_CELL, GameServer{.serverName = "another"}); },
        [&] { type(View::login().panel().accountInput->accountInput); },
        [&] { type(View::login().panel().accountInput->passwordInput); },
    };
    for (const auto& change : changes) {
        SCOPED_TRACE(&change - changes);
        // Set anew in each round, because the first change selects a server that has no address of
        // its own.
        Resource::settings.SERVER_IP = "127.0.0.1";
        // Port 1 fails and raises loginError, while the second port would let the player in. If a
        // change did not stop the attempts, the 10 seconds below would lead there and the state
        // would not stay off.
        Resource::settings.SERVER_PORTS = "1," + std::to_string(server->port());
        enter();
        ASSERT_TRUE(turnUntil([] { return told("loginError"); }));
        change();
        clock.advance(10000);
        engine::Loop::instance().step(0);
        EXPECT_EQ(Data::state(), Data::State::off);
        tapBesideTheDialog();
    }
    EXPECT_EQ(Controller::player().lastLoginServerName, "another");
}

TEST_F(Link, ServersStandInGroupsOfTen)
{
    ServerListPanel& panel = View::serverListView().panel();
    const Value role = Value::map({{"name", "Ann"}});
    // The row of roles stands first and moves the groups by one: of 23 servers, group 0 without
    // roles and group 1 with them are both 21-30, showing 23 22 21. Ten servers make one group and
    // no empty second one.
    struct {
        int servers;
        bool hasRoles;
        int group;
        std::string groups, shown;
    } rows[] = {
        {23, false, 0, "21-30 11-20 1-10 ", "23 22 21 "},
        {23, true, 1, "roles 21-30 11-20 1-10 ", "23 22 21 "},
        {23, true, 3, "roles 21-30 11-20 1-10 ", "10 9 8 7 6 5 4 3 2 1 "},
        {10, false, 0, "1-10 ", "10 9 8 7 6 5 4 3 2 1 "},
        {0, false, 0, "", ""},
    };
    Resource::addlangRes(Xml::parse("<lang><lang_71 text='{0}-{1}'/><lang_72 text='roles'/></lang>"));
    for (const auto& row : rows) {
        Resource::serverList.clear();
        for (int i = 1; i <= row.servers; ++i) Resource::serverList.push_back({.serverName = std::to_string(i)});
        panel.setData(row.hasRoles ? Value::list({role}) : Value());
        EXPECT_EQ(panel.baseWindow_nList->visible(), row.hasRoles);
        panel.updatesnList(row.group, "");
        EXPECT_FALSE(panel.baseWindow_nList->visible());
        EXPECT_EQ(column(panel.baseWindow_gList_GroupList->dataProvider(), "name"), row.groups);
        EXPECT_EQ(names(panel.baseWindow_sList_serverList->dataProvider()), row.shown);
    }
}

TEST_F(Link, ThePublisherSaysWhoThePlayerIs)
{
    engine::device::simulate("AND");
    std::vector<std::string> called;
    // Takes the place of the extension and notes each call as one line, without the first 18
    // characters of the function name, which must be at least that long.
    callExtension = [&](const std::string&, const std::string& function, const std::vector<Value>& arguments) -> Value {
        called.push_back(function.substr(18));
        for (const Value& one : arguments) called.back() += " " + one.text();
        return {};
    };
    auto channel = make<KorrinPlatform>();
    channel->addPlatformEvent();
    Platform::isLoginPlatform = false;
    // Hands over the calls noted since the last time and empties the list, so each check sees only
    // its own step.
    auto calls = [&] { return std::exchange(called, {}); };
    testing::internal::CaptureStderr();

    using Calls = std::vector<std::string>;
    channel->startLoginGame("", "");
    EXPECT_EQ(calls(), Calls{"init"});
    PlatformAne::onStatus({PlatformAneEvent::SDK_INIT_COMPLETE, "0"});
    EXPECT_EQ(calls(), Calls{});
    PlatformAne::onStatus({PlatformAneEvent::SDK_INIT_COMPLETE, "1"});
    EXPECT_EQ(calls(), Calls{"login"});
    PlatformAne::onStatus({PlatformAneEvent::SDK_LOGIN_COMPLETE, "no token"});
    EXPECT_FALSE(Platform::isLoginPlatform);
    // Only the first bar divides: 77 is the user and a|b, with its bar, the token. The text
    // without a bar was refused above.
    PlatformAne::onStatus({PlatformAneEvent::SDK_LOGIN_COMPLETE, "77|a|b"});
    EXPECT_TRUE(Platform::isLoginPlatform);
    EXPECT_EQ(Controller::player().userId, "77");
    EXPECT_EQ(Controller::player().token, "a|b");

    Resource::settings.SERVER_ID = "3";
    channel->pay("5", "60 diamonds", 6);
    EXPECT_EQ(calls(), Calls{"pay 5 60 diamonds 6 3 0000000000000000 extra"});
    const std::string log = testing::internal::GetCapturedStderr();
    EXPECT_NE(log.find("SDK,logged in,77\n"), log.npos);
    EXPECT_EQ(log.find("a|b"), log.npos) << "that is the token";
    // The function refers to called, which ends with this test, so it must not stay behind.
    callExtension = {};
    engine::device::simulate("LNX");
}

TEST_F(Link, CountedPurchasesAreGuarded)
{
    enter();
    ASSERT_TRUE(inPlay());
    // An allowed purchase makes buyData return true and sends CG_BUY. An offered one is refused,
    // but a message box opens.
    struct {
        int32_t key, vipLevel, open;
        bool allowed, offered;
    } rows[] = {
        {10009, 0, 1, true, false},                               // two are left
        {10011, 9, 1, false, true},                               // there is no such purchase
        {10010, 2, 1, false, true},                               // the arena's waiting time goes by the VIP level alone
        {10010, 3, 1, true, false}, {10009, 0, 0, false, false},  // VIP is switched off
    };
    for (const auto& row : rows) {
        Resource::settings.OPENVIP = row.open;
        Controller::human().vipLevel = row.vipLevel;
        server->heard.clear();
        EXPECT_EQ(VipCommonAlert::buyData(row.key), row.allowed);
        EXPECT_EQ(View::messageBoxView().isActive(), row.offered);
        // A box left open would count as offered in the next row.
        Alert::close();
        // hears is only asked in an allowed row, since elsewhere it would wait for a message that
        // is not expected.
        EXPECT_TRUE(!row.allowed || hears(MessageType::CG_BUY));
    }
}
