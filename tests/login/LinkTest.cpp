/*
 * Runs the client against a development server in the same process and checks how the link between
 * them is opened, lost, renewed and given up. A test acts through enter, hangUp, kick and the
 * clock, then turns the loop until the server has heard a message or the screen shows a text. Time
 * stands still unless a test advances it, so a wait of the client has to be passed by hand.
 * server->heard keeps growing and inPlay and hears look at its end, so it is cleared before the
 * same message is awaited again.
 */
#include "Link.h"

#include "core/alert/dialogs.h"
#include "core/log/Log.h"
#include "core/net/BaseSocket.h"
#include "core/net/Stamp.h"
#include "core/sys/LocalStore.h"
#include "core/sys/SystemUtils.h"
#include "features/login/LoginController.h"
#include "features/login/LoginMessage.h"
#include "features/login/PlayerController.h"
#include "features/player/CommonController.h"
#include "features/player/HumanController.h"
#include "model/PlayerConst.h"

// inPlay relies on this order: it waits for at least eight messages with CG_TASK_ENTER as the
// last. A step added to the login changes both places.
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
    ASSERT_TRUE(turnUntil([] { return Controller::common().getNoticeState(2) == 1; }));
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

TEST_F(Link, NoLogTellsASecret)
{
    Log::init();
    Log::isDebug(true);
    Resource::settings.DEBUG = true;
    testing::internal::CaptureStderr();
    enter("ann", "secret");
    // Not an ASSERT, which would leave the test here: the capture of stderr must be ended and
    // debug logging switched off below.
    EXPECT_TRUE(inPlay());
    LoginCGMessage::CG_SNS_LOGIN("77", "secret", "1");
    // Two bytes, two more and the six of the word make the 10 that the log names. The length may
    // be told, the content not.
    Data::sendBody(Writer().u16(10).s16(1).raw(engine::asBytes("secret")).bytes());
    const std::string log = testing::internal::GetCapturedStderr();
    Log::isDebug(false);
    EXPECT_NE(log.find("CG_SNS_LOGIN"), log.npos);
    EXPECT_NE(log.find("SendBody:10 bytes"), log.npos);
    EXPECT_EQ(log.find("secret"), log.npos);
    EXPECT_EQ(log.find("token "), log.npos);  // as the development server's begin
}

// A refusal ends the attempt whether or not its dialog has been closed. A later cut of the idle
// connection must neither add closeLink nor take away words that are still unread.
TEST_F(Link, ARefusedPlayerMayTryAgain)
{
    const char* why = "账号或密码错误";
    for (const bool isRead : {false, true}) {
        enter("ann", "wrong");
        ASSERT_TRUE(turnUntil([=] { return told(why); }));
        if (isRead) tapBesideTheDialog();
        clock.advance(60000);
        server->hangUp();  // nobody uses that connection any more
        ASSERT_TRUE(turnUntil([] { return Data::state() == Data::State::off; }));
        EXPECT_EQ(told(why), !isRead);
        EXPECT_FALSE(told("closeLink"));
    }
    server->heard.clear();
    enter();
    EXPECT_TRUE(inPlay());
}

// No login is completed in between, so the four losses are one series: renewals after 2000, 3000
// and 4000 ms, then closeLink.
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
        // Checks both sides of the moment: for renewal 1 nothing has been heard at 1999 ms, and
        // something is at 2000.
        after(1000 + 1000 * renewal, [this] { return !server->heard.empty(); });
    }
    EXPECT_FALSE(told("closeLink"));
    server->hangUp();
    ASSERT_TRUE(turnUntil([] { return told("closeLink"); }));
    EXPECT_FALSE(Data::isBackLogin());
}

// If the count went on after a completed login, the second loss would show closeLink_backconn(2)
// and waits(1) would fail.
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

// whenInPlay holds its action back until a login is complete. Three messages are given at
// different stages: before the client has noticed the cut, during the wait, and while a login is
// unanswered.
TEST_F(Link, WhatMustNotBeLostIsSaidOnceAfterTheRenewal)
{
    const auto say = [](const char* what) {
        Data::whenInPlay([what] { Data::send(MessageType::CG_FLAG_UPDATE, std::string(what)); });
    };
    const auto timesHeard = [this] { return std::ranges::count(server->heard, MessageType::CG_FLAG_UPDATE); };
    enter();
    ASSERT_TRUE(inPlay());
    say("written");
    ASSERT_TRUE(hears(MessageType::CG_FLAG_UPDATE));
    server->heard.clear();

    server->hangUp();
    say("unnoticed");
    ASSERT_TRUE(waits(1));
    say("renewal");
    // The first renewal connects but its login stays open, so the next cut counts as the second
    // and its wait is 3000 ms.
    server->delay = 1e9;
    clock.advance(2000);
    ASSERT_TRUE(hears(MessageType::CG_PLAYER_LOGIN));
    say("login");
    server->hangUp();
    ASSERT_TRUE(waits(2));
    EXPECT_EQ(timesHeard(), 0);
    server->delay = 0;
    clock.advance(3000);
    ASSERT_TRUE(turnUntil([&] { return timesHeard() == 3; }));

    server->hangUp();
    ASSERT_TRUE(waits(1));
    // Leaving the game drops what still waits, so that the next login does not send what belongs
    // to the session before.
    say("logout");
    View::exitGame();
    server->heard.clear();
    enter();
    ASSERT_TRUE(inPlay());
    EXPECT_EQ(timesHeard(), 0);
}

TEST_F(Link, ARefusedRenewalLeadsBackToTheLoginScreenAndStaysThere)
{
    enter();
    ASSERT_TRUE(inPlay());
    const int port = server->port();
    // This cuts the link and also leaves nobody listening, so the renewal is refused instead of
    // staying unanswered.
    server.reset();
    ASSERT_TRUE(waits(1));
    clock.advance(2000);
    ASSERT_TRUE(turnUntil([] { return told("closeLink"); }));
    tapBesideTheDialog();
    EXPECT_EQ(Controller::human().gold(), 0);

    server = std::make_unique<DevServer>(World("devkit/server/world"), port);
    // Longer than the last renewal wait of 4000 ms and the 25000 ms given to a login together, so
    // a timer left behind would have reached the new server on the same port.
    clock.advance(60000);
    for (int turn = 0; turn < 20; ++turn) engine::Loop::instance().step(0);
    EXPECT_TRUE(server->heard.empty());
    EXPECT_EQ(Data::state(), Data::State::off);
}

// The connection opens and stays open, so only the clock can end this attempt: nothing is told at
// 24999 ms, closeLink at 25000.
TEST_F(Link, ARenewalWithoutALoginIsGivenUp)
{
    enter();
    ASSERT_TRUE(inPlay());
    server->delay = 1e9;
    server->heard.clear();
    server->hangUp();
    ASSERT_TRUE(waits(1));
    clock.advance(2000);
    ASSERT_TRUE(hears(MessageType::CG_PLAYER_LOGIN));
    after(25000, [] { return told("closeLink"); });
}

// A link that has not yet been in play is not renewed: its loss gives closeLink without a
// countdown.
TEST_F(Link, ALossOnTheLoginScreenIsTold)
{
    server->delay = 1e9;
    enter();
    ASSERT_TRUE(hears(MessageType::CG_PLAYER_LOGIN));
    server->hangUp();
    EXPECT_TRUE(turnUntil([] { return told("closeLink"); }));
}

TEST_F(Link, TheReasonForAHangUpStaysUntilItIsRead)
{
    const auto stays = [](const char* reason) {
        if (!turnUntil([=] { return leftWith(reason); })) return false;
        clock.advance(30000);
        for (int turn = 0; turn < 5; ++turn) engine::Loop::instance().step(0);
        return told(reason);
    };
    enter();
    ASSERT_TRUE(inPlay());
    server->kick("somebody else has logged in");
    EXPECT_TRUE(stays("somebody else has logged in"));
    tapBesideTheDialog();
    EXPECT_EQ(Controller::human().gold(), 0);

    enterAndBeRefused("full");
    EXPECT_TRUE(stays("full"));
    tapBesideTheDialog();

    // Words that came long before are none, and a question may come just before an ordinary cut.
    server->heard.clear();
    enter();
    ASSERT_TRUE(inPlay());
    server->find("ann")->alert("news");
    ASSERT_TRUE(turnUntil([] { return told("news"); }));
    // The 4000 ms between the words and the cut keep the news from being taken for the reason, so
    // the link is renewed.
    clock.advance(4000);
    server->hangUp();
    EXPECT_TRUE(waits(1));
    server->heard.clear();
    clock.advance(2000);
    ASSERT_TRUE(inPlay());
    server->find("ann")->ask("buy two?", [] {});
    ASSERT_TRUE(turnUntil([] { return View::buyOKBaseView().isActive(); }));
    server->hangUp();
    EXPECT_TRUE(waits(1));
}

// A server that lets nobody in speaks by a toast 0, a dialog 1 or a question 2, 3, and hangs up or not. Only a dialog is
// surely the reason: the others may as well be a greeting before an ordinary cut.
TEST_F(Link, WordsWithoutALoginAreTold)
{
    for (int voice : {0, 1, 2, 3}) {
        SCOPED_TRACE(voice);
        const std::string before = voice == 1 ? "" : "closeLink\n";
        server->manners.voice = voice;
        // In the first round the server stays connected after its words, and the client has to
        // leave by itself.
        for (bool hangsUp : {false, true}) {
            server->heard.clear();
            enter();
            ASSERT_TRUE(inPlay());
            // Set only once play is reached, since it keeps players out. It meets the login of the
            // renewal that follows the cut.
            server->refusal = "closed";
            server->heard.clear();
            server->hangUp();
            EXPECT_TRUE(passUntil([&] {
                // The exchange empties heard at each turn, so the server kicks only when something
                // new has come in, and does so again at a further renewal.
                if (hangsUp && !std::exchange(server->heard, {}).empty()) server->kick("closed");
                return leftWith(before + "closed");
            }));
            tapBesideTheDialog();
            server->refusal.clear();
        }

        enterAndBeRefused("full");
        EXPECT_TRUE(turnUntil([&] { return leftWith(before + "full"); }));
        tapBesideTheDialog();
    }
}

// It may have been the reason, or anything else.
TEST_F(Link, AToastBeforeACutStandsBelowTheNewsOfIt)
{
    server->manners.voice = 0;
    enter();
    ASSERT_TRUE(inPlay());
    // A toast does not stop the renewal. Its words are kept and shown only when the renewal fails
    // too.
    server->kick("closing");
    ASSERT_TRUE(waits(1));
    server.reset();
    clock.advance(2000);
    EXPECT_TRUE(turnUntil([] { return leftWith("closeLink\nclosing"); }));
}

TEST_F(Link, WordsAmongTheStepsOfALoginRefuseNothing)
{
    const std::string words = "登录已过期，请重新登录";  // to a request that came too early
    for (int voice : {0, 1, 2}) {
        SCOPED_TRACE(voice);
        server->manners.voice = voice;
        server->heard.clear();
        enter();
        ASSERT_TRUE(inPlay());
        server->hangUp();
        ASSERT_TRUE(waits(1));
        server->heard.clear();
        server->delay = voice == 1 ? 8000 : 12000;  // only a dialog shortens the time
        clock.advance(2000);
        ASSERT_TRUE(hears(MessageType::CG_PLAYER_LOGIN));
        // Sent before the login is answered, this draws the words from the server in the middle of
        // the login.
        Data::send(MessageType::CG_MAIL_ENTER);
        ASSERT_TRUE(hears(MessageType::CG_MAIL_ENTER));
        ASSERT_TRUE(passUntil([] { return Data::state() == Data::State::inPlay; }));
        server->delay = 0;
        clock.advance(30000);
        for (int turn = 0; turn < 20; ++turn) engine::Loop::instance().step(0);
        EXPECT_EQ(Data::state(), Data::State::inPlay);
        EXPECT_EQ(told(words), voice < 2);  // the price that a question names may no longer hold
        View::exitGame();
    }
}

// Words that come with a cut are taken for the reason when they end three links in a row within a
// short time. Other words in between, or a long stay in play, start the count again.
TEST_F(Link, TwoDevicesWithOneAccountAreKnownByTheSameWordsInARow)
{
    const auto isBackAfterCut = [this](const std::string& words) {
        server->kick(words);
        if (!waits(1)) return false;
        server->heard.clear();
        clock.advance(2000);
        return inPlay();
    };
    for (int voice : {0, 2}) {
        SCOPED_TRACE(voice);
        server->manners.voice = voice;
        server->heard.clear();
        enter();
        ASSERT_TRUE(inPlay());
        // "no stamina" comes twice and is broken off by "elsewhere", which is itself broken off
        // after one. The last two make two in a row, and the kick after the loop is the third, at
        // which the client leaves.
        for (const char* words : {"no stamina", "no stamina", "elsewhere", "no stamina", "elsewhere", "elsewhere"})
            ASSERT_TRUE(isBackAfterCut(words));
        server->kick("elsewhere");
        EXPECT_TRUE(turnUntil([] { return leftWith("elsewhere"); }));
        tapBesideTheDialog();
    }
    server->heard.clear();
    enter();
    ASSERT_TRUE(inPlay());
    // Four equal cuts are one more than would end the link, but the minute after each return
    // starts the count again.
    for (int loss = 0; loss < 4; ++loss) {
        ASSERT_TRUE(isBackAfterCut("no stamina"));
        clock.advance(60000);
        engine::Loop::instance().step(0);
    }
}

TEST_F(Link, FailuresAreReportedUnderTheirOwnTitles)
{
    static std::string reported;
    const auto before = SystemUtils::reportError;
    SystemUtils::reportError = [](const std::string& title, const std::string& text) { reported += title + "|" + text + ";"; };
    Data::send(MessageType::CG_PING);
    Data::sendBody({});
    // The list holds a single port on which the test has no server, so after the 10000 ms it is
    // used up and TRYEND is reported.
    Data::connect("127.0.0.1", "1", {});
    clock.advance(10000);
    engine::Loop::instance().step(0);
    SystemUtils::reportError = before;
    EXPECT_EQ(reported, "BaseSocket.SENDERROR|Net:sendError:10088;BaseSocket.SENDERROR|Net:sendError:bodyonly;"
                        "BaseSocket.TRYEND|PortEnd:try Port End:;");
}

TEST_F(Link, ABodyAloneGetsNoFrame)
{
    // The pieces received are joined and compared as a whole, so even one byte of a frame before
    // abc would fail.
    Peer peer;
    std::string heard;
    Data::connect("127.0.0.1", std::to_string(peer.port), [] { Data::sendBody(engine::asBytes("abc")); });
    EXPECT_TRUE(turnUntil([&] { return (heard += peer.heard()) == "abc"; }));
}

TEST_F(Link, WhatTheServerSaysAtAnyTime)
{
    enter();
    ASSERT_TRUE(inPlay());
    // With the entry gone a later write shows: the change of gold leaves it absent, the new name
    // brings it back.
    LocalStore::removeItem(LocalStoreConst::KEY_LOGIN_PALYER_DATA);
    server->command("property 5099 77");
    ASSERT_TRUE(turnUntil([] { return Controller::human().gold() == 77; }));
    // The roles are only written when one of them has changed.
    EXPECT_TRUE(LocalStore::getObject(LocalStoreConst::KEY_LOGIN_PALYER_DATA).isNone());
    server->command("property 6026 Lotus");
    server->command("building 12 1");
    server->command("counter 10011 5 0");
    server->command("notice 3 1");
    // The commands arrive in order on one stream. Once this last one is seen, those before it have
    // been handled and can be checked without waiting.
    server->command("dialog 1 0 - welcome");
    ASSERT_TRUE(turnUntil([] { return told("welcome"); }));
    EXPECT_EQ(Controller::human().name(), "Lotus");
    EXPECT_EQ(Controller::human().vipLevel, 5);
    EXPECT_EQ(Controller::common().getNoticeState(3), 1);
    EXPECT_EQ(Controller::common().getNoticeState(2), 1);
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
    server->delay = 1e9;  // the client counts by itself
    pass(362);
    EXPECT_EQ(common.replyOnePhyTime, 359);  // the next one
    // 11520 - 362 = 11158 seconds: the whole count goes down with each second, also across the
    // point that has just come back.
    EXPECT_EQ(common.replyAllPhyTime, 32 * 360 - 362);
}

TEST_F(Link, WhatIsTooLongIsNotSent)
{
    enter();
    ASSERT_TRUE(inPlay());
    server->heard.clear();
    // The two lengths fail in different ways: 65536 throws, while 65530, which alone would fit
    // into 16 bits, is dropped without a throw.
    EXPECT_THROW(Data::send(MessageType::CG_FLAG_UPDATE, std::string(65536, 'x')), std::length_error);
    Data::send(MessageType::CG_FLAG_UPDATE, std::string(65530, 'x'));
    Data::send(MessageType::CG_DIALOG_MESSAGE, 1, "a");
    ASSERT_TRUE(hears(MessageType::CG_DIALOG_MESSAGE));
    // The short message arrives alone, so no part of a long one has gone out and put the stream
    // out of step.
    EXPECT_EQ(server->heard.size(), 1u);
}
