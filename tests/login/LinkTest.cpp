#include <gtest/gtest.h>

#include <filesystem>

#include "Peer.h"
#include "TestWindow.h"
#include "core/PlayerConst.h"
#include "core/mvc/registry.h"
#include "core/net/BaseSocket.h"
#include "core/net/Data.h"
#include "core/net/Stamp.h"
#include "core/res/Resource.h"
#include "core/res/Style.h"
#include "core/sys/LocalStore.h"
#include "core/ui/Screen.h"
#include "core/ui/Text.h"
#include "devkit/server/DevServer.h"
#include "engine/Clock.h"
#include "engine/Files.h"
#include "login/LoginController.h"
#include "login/PlayerController.h"
#include "platform/Platform.h"
#include "player/CommonController.h"
#include "player/HumanController.h"

namespace {

// Whether the player reads this: a dialog, or the text of the waiting mask.
bool told(const std::string& text, engine::DisplayObject* in = View::screen().prompt.get())
{
    if (auto* label = dynamic_cast<Text*>(in)) return label->text() == text;
    auto* container = dynamic_cast<engine::Container*>(in);
    for (size_t i = 0; container && i < container->childCount(); ++i)
        if (told(text, container->child(i))) return true;
    return false;
}

void tapBesideTheDialog()
{
    engine::Stage::instance().touch(engine::TouchPhase::began, {5, 5});
    engine::Stage::instance().touch(engine::TouchPhase::ended, {5, 5});
}

// A client and its server in one process, on a clock that only tests move.
struct Link : testing::Test {
    Link()
    {
        char name[] = "/tmp/link.XXXXXX";
        folder = mkdtemp(name);
        engine::files::setRoots(folder, folder);
        static const bool once = start();
        EXPECT_TRUE(once);
        Resource::settings.OPERATION_COM = "dunvale";
        Resource::settings.SERVER_IP = "127.0.0.1";
        Resource::settings.SERVER_PORTS = std::to_string(server->port());
    }
    ~Link() override
    {
        tapBesideTheDialog();
        View::exitGame();
        std::filesystem::remove_all(folder);
    }

    static bool start()
    {
        testWindow();
        engine::Loop::instance().activate(false);  // the link lives without frames
        for (const char* layouts : {"styleSys.xml", "style.xml"})
            Resource::addlayoutRes(engine::Xml::parse(
                *engine::files::readText({engine::Root::absolute, std::string(CONTENT "/assets/update/zh_CN/") + layouts})));
        Data::init();
        return true;
    }

    void enter(const std::string& account = "ann", const std::string& password = "secret")
    {
        Platform::curPlatform().startLoginGame(account, password);
    }
    // Until the client has asked for the last thing that it asks after a login, and the answer is there.
    bool inPlay()
    {
        return turnUntil([this] { return server->heard.size() >= 8 && server->heard.back() == MessageType::CG_TASK_ENTER; });
    }
    bool waits(int renewal)
    {
        return turnUntil([=] { return told("closeLink_backconn(" + std::to_string(renewal) + ")"); });
    }
    bool hears(MessageType id)
    {
        return turnUntil([=, this] { return !server->heard.empty() && server->heard.back() == id; });
    }
    // Nothing happens for so long, and then something does.
    void after(double ms, const std::function<bool()>& happened)
    {
        clock.advance(ms - 1);
        for (int turn = 0; turn < 5; ++turn) engine::Loop::instance().step(0);
        EXPECT_FALSE(happened());
        clock.advance(1);
        EXPECT_TRUE(turnUntil(happened));
    }

    std::string folder;
    static inline engine::Clock::Manual clock{0, 1.6e12};  // one for all tests, so that no timer of an earlier one falls due late
    std::unique_ptr<DevServer> server = std::make_unique<DevServer>(World::read("devkit/server/world.xml"));
};

}  // namespace

TEST_F(Link, LogsInAndEntersPlay)
{
    server->singleBytes = true;  // however the stream is cut
    enter();
    ASSERT_TRUE(inPlay());
    using enum MessageType;
    EXPECT_EQ(server->heard, (std::vector{CG_PLAYER_LOGIN, CG_START_GAME, CG_PING, CG_ITEM_ENTER, CG_SECR_DATA_LIST,
                                          CG_MAIL_ENTER, CG_SHOP_LIST, CG_TASK_ENTER}));
    EXPECT_EQ(Controller::human().gold(), 246800);
    EXPECT_EQ(Controller::login().getBuildNameByBuildId(8), "竞技场");
    ASSERT_TRUE(turnUntil([] { return Controller::common().getNoticeState(10) == 1; }));
    EXPECT_EQ(Controller::human().getConst(PlayerConst::BATTLE_HURTBREAK), "15");
    EXPECT_EQ(Controller::login().getRemainByKey(10007), 2);

    EXPECT_EQ(LocalStore::getString(PlayerConst::USER_CONST), "ann");
    EXPECT_EQ(LocalStore::getString(PlayerConst::PWD_CONST), "");  // not on a desktop
    Value role = LocalStore::getObject(LocalStoreConst::KEY_LOGIN_PALYER_DATA)["ann"][0];
    EXPECT_EQ(role["name"].text(), "晨光贸易");
    EXPECT_EQ(role["password"].text(), "");

    server->heard.clear();
    clock.advance(10000);
    EXPECT_TRUE(hears(CG_PING));
}

TEST_F(Link, ARefusedPlayerMayTryAgain)
{
    enter("ann", "wrong");
    ASSERT_TRUE(turnUntil([] { return told("账号或密码错误"); }));
    enter();
    EXPECT_TRUE(inPlay());
}

TEST_F(Link, ALostConnectionIsRenewedThreeTimes)
{
    enter();
    ASSERT_TRUE(inPlay());
    server->delay = 1e9;  // renewed connections open, but no login is completed
    for (int renewal = 1; renewal <= 3; ++renewal) {
        server->hangUp();
        ASSERT_TRUE(waits(renewal));
        EXPECT_TRUE(Data::isBackLogin());
        server->heard.clear();
        after(1000 + 1000 * renewal, [this] { return !server->heard.empty(); });
    }
    EXPECT_FALSE(told("closeLink"));
    server->hangUp();
    ASSERT_TRUE(turnUntil([] { return told("closeLink"); }));
    EXPECT_FALSE(Data::isBackLogin());
}

TEST_F(Link, ACompletedRenewalCountsFromTheStart)
{
    enter();
    ASSERT_TRUE(inPlay());
    for (int loss = 0; loss < 2; ++loss) {
        server->hangUp();
        ASSERT_TRUE(waits(1));
        server->heard.clear();
        clock.advance(2000);
        ASSERT_TRUE(inPlay());
        EXPECT_FALSE(Data::isBackLogin());
    }
}

TEST_F(Link, ARefusedRenewalLeadsBackToTheLoginScreenAndStaysThere)
{
    enter();
    ASSERT_TRUE(inPlay());
    const int port = server->port();
    server.reset();
    ASSERT_TRUE(waits(1));
    clock.advance(2000);
    ASSERT_TRUE(turnUntil([] { return told("closeLink"); }));
    tapBesideTheDialog();
    EXPECT_EQ(Controller::human().gold(), 0);

    server = std::make_unique<DevServer>(World(), port);
    clock.advance(60000);
    for (int turn = 0; turn < 20; ++turn) engine::Loop::instance().step(0);
    EXPECT_TRUE(server->heard.empty());
    EXPECT_EQ(Data::state(), Data::State::off);
}

TEST_F(Link, ALossOnTheLoginScreenIsTold)
{
    server->delay = 1e9;
    enter();
    ASSERT_TRUE(hears(MessageType::CG_PLAYER_LOGIN));
    server->hangUp();
    EXPECT_TRUE(turnUntil([] { return told("closeLink"); }));
}

TEST_F(Link, WhatTheServerSaysAtAnyTime)
{
    enter();
    ASSERT_TRUE(inPlay());
    server->command("property 5099 77");
    server->command("property 6026 Lotus");
    server->command("building 12 1");
    server->command("counter 10011 5 0");
    server->command("notice 3 0");
    server->command("dialog 1 0 - welcome");
    ASSERT_TRUE(turnUntil([] { return told("welcome"); }));
    EXPECT_EQ(Controller::human().gold(), 77);
    EXPECT_EQ(Controller::human().name(), "Lotus");
    EXPECT_EQ(Controller::human().vipLevel, 5);
    EXPECT_EQ(Controller::common().getNoticeState(3), 0);
    EXPECT_EQ(Controller::common().getNoticeState(10), 1);
    EXPECT_EQ(LocalStore::getObject(LocalStoreConst::KEY_LOGIN_PALYER_DATA)["ann"].size(), 1u);
}

TEST_F(Link, StaminaComesBackPointByPoint)
{
    enter();
    ASSERT_TRUE(inPlay());
    CommonController& common = Controller::common();
    EXPECT_EQ(common.replyOnePhyTime, 360);
    EXPECT_EQ(common.replyAllPhyTime, 32 * 360);
    auto pass = [](int seconds) {
        while (seconds-- > 0) {
            clock.advance(1000);
            engine::Loop::instance().step(0);
        }
    };
    pass(362);
    EXPECT_EQ(common.replyOnePhyTime, 359);  // the next one
    EXPECT_EQ(common.replyAllPhyTime, 32 * 360 - 362);
}
