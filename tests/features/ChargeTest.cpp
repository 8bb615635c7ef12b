/*
 * Plays the server to the charge window and its neighbours: the tests feed in messages, tap
 * controls and compare the shown texts and the messages sent back. The window is entered first,
 * because the level in the entering message decides which privilege text is asked for. Reading the
 * sent messages also empties them, so a comparison covers what went out since the last reading.
 */
#include "FeatureTest.h"
#include "core/res/Resource.h"
#include "features/charge/ChargeBaseView.h"
#include "features/charge/ChargeInfoData.h"
#include "features/midas/MidasBaseView.h"
#include "model/CommonConst.h"

namespace {

struct Charge : FeatureTest {
    const std::string window = "charge_base.base_main.";
    // The setting outlives the fixture, so its old value is kept here for the destructor to put
    // back, even after a test changes it again.
    const int32_t wasOpen = std::exchange(Resource::settings.OPENCHARGE, 1);
    ~Charge() override { Resource::settings.OPENCHARGE = wasOpen; }

    void enter(const ChargeScreenData& screen)
    {
        View::chargeBaseView().show();
        serverSays(GC_CHARGE_ENTER, with(screen, chargeScreenLayout));
        settle();
        // Throws away what the opening sent, so that a test's next `sent()` begins with its own
        // taps.
        sent();
    }
    void answer(const std::string& text)
    {
        serverSays(GC_PRIVILEGE_LIST, text);
        settle();
    }
    std::string page() { return reads(window + "G_vip.middle_tips") + " " + reads(window + "G_vip.vip_info"); }
};

TEST_F(Charge, TellsWhatTheNextLevelNeeds)
{
    // The missing sum is divided by the fourth number: (300 - 155) / 10 = 14.5, and 145 / 3 is
    // shown as 48.33. At level 5 of 5 the sums no longer matter.
    const std::pair<ChargeScreenData, const char*> rows[] = {{{2, 155, 300, 10, 5}, "再充值14.5元即可成为VIP3"},
                                                             {{2, 155, 300, 3, 5}, "再充值48.33元即可成为VIP3"},
                                                             {{0, 0, 60, 0, 5}, "再充值60元即可成为VIP1"},  // no scale
                                                             {{5, 900, 800, 10, 5}, "已达到最高VIP等级"}};
    for (const auto& [screen, text] : rows) {
        enter(screen);
        EXPECT_EQ(reads(window + "next_VIP"), text);
    }
}

// The texts outlast a logout, so each test has levels of its own.
TEST_F(Charge, QuickPagingFilesEachTextUnderItsLevel)
{
    enter({0, 0, 60, 10, 3});
    tap(window + "btn_rank");
    answer("one");
    EXPECT_EQ(sent(), message(CG_PRIVILEGE_LIST, 1));
    EXPECT_FALSE(shows(window + "G_vip.btn_previous"));

    // Level 3 is the last, so four taps stop there. One question is open at a time: 3 is asked for
    // when "two" is in, and until "three" comes the page stays on VIP1.
    for (int taps = 0; taps < 4; ++taps) tap(window + "G_vip.btn_next");
    EXPECT_EQ(sent(), message(CG_PRIVILEGE_LIST, 2));
    answer("two");
    EXPECT_EQ(page(), "VIP1等级特权 one");
    EXPECT_EQ(sent(), message(CG_PRIVILEGE_LIST, 3));
    answer("three");
    EXPECT_EQ(page(), "VIP3等级特权 three");
    EXPECT_FALSE(shows(window + "G_vip.btn_next"));

    tap(window + "G_vip.btn_previous");
    EXPECT_EQ(page(), "VIP2等级特权 two");

    // After a rise the page opens on the new next level.
    tap(window + "btn_rank");
    // Level 2 makes 3 the next one, and its text is already held, so nothing is sent.
    serverSays(GC_REF_MESSAGE, CommonConst::CHARGE_UPDATE, 2, 300, Long(600));
    tap(window + "btn_rank");
    EXPECT_EQ(page(), "VIP3等级特权 three");
    EXPECT_EQ(sent(), "");
}

TEST_F(Charge, AQuestionIsGivenUpWithItsConnection)
{
    enter({7, 0, 60, 10, 9});
    tap(window + "btn_rank");
    EXPECT_EQ(sent(), message(CG_PRIVILEGE_LIST, 8));
    // The new login drops the open question for 8, so entering asks it again without a tap.
    notify(NotificationConst::LOGIN_COMPELETE);
    serverSays(GC_CHARGE_ENTER, with(ChargeScreenData{7, 0, 60, 10, 9}, chargeScreenLayout));
    EXPECT_EQ(sent(), message(CG_PRIVILEGE_LIST, 8));

    logOut();
    enter({8, 0, 60, 10, 9});
    tap(window + "btn_rank");
    EXPECT_EQ(sent(), message(CG_PRIVILEGE_LIST, 9));
}

TEST_F(Charge, ARefusedTextIsAskedForAgain)
{
    const auto refuse = [] { serverSays(GC_DIALOG_MESSAGE, 0, "later", 0, ""); };
    enter({10, 0, 60, 10, 12});
    tap(window + "btn_rank");
    refuse();
    tap(window + "btn_rank");
    EXPECT_EQ(sent(), message(CG_PRIVILEGE_LIST, 11) + message(CG_PRIVILEGE_LIST, 11));
    tap("charge_base.btn_close");
    refuse();
    enter({10, 0, 60, 10, 12});
    tap(window + "btn_rank");
    EXPECT_EQ(sent(), message(CG_PRIVILEGE_LIST, 11));
    refuse();  // or the words were about something else
    answer("eleven");
    EXPECT_EQ(page(), "VIP11等级特权 eleven");
}

TEST_F(Charge, AToastBeforeTheAnswerLeavesEachTextToItsLevel)
{
    enter({20, 0, 60, 10, 24});
    tap(window + "btn_rank");
    // This has the same form as a refusal, so it arrives as one while the answer for 21 is still
    // to come.
    serverSays(GC_DIALOG_MESSAGE, 0, "welcome", 0, "");
    tap(window + "G_vip.btn_next");
    for (const char* text : {"21", "22"}) answer(text);
    EXPECT_EQ(page(), "VIP22等级特权 22");
    tap(window + "G_vip.btn_previous");
    answer("21");
    EXPECT_EQ(page(), "VIP21等级特权 21");
}

TEST_F(Charge, AnExhaustedExchangeLeadsToThePrivileges)
{
    // Only the first row leads to an exchange. With none left and charging closed nothing is sent;
    // a price of -1 with charging open asks to enter the charge window.
    const struct {
        int32_t left, price, open;
        std::string sends;
    } rows[] = {{1, 10, 1, message(CG_GOLD_EXEC, -1.0)}, {0, 10, 0, ""}, {1, -1, 1, message(CG_CHARGE_ENTER)}};
    for (const auto& row : rows) {
        Resource::settings.OPENCHARGE = row.open;
        View::midasBaseView().show();
        EXPECT_EQ(sent(), message(CG_GOLD_VIEW));
        serverSays(GC_GOLD_VIEW, row.left, 5, row.price, 100);
        settle();
        tap("midas_base.base_main.btn_sure");
        EXPECT_EQ(sent(), row.sends);
    }
    // The last row asked to enter, so the answer opens on the privileges, and a second answer must
    // not turn them away again.
    for (int answers = 0; answers < 2; ++answers) enter({5, 0, 60, 10, 9});  // as after a double tap
    EXPECT_TRUE(shows(window + "G_vip"));
}

TEST_F(Charge, StaminaIsOfferedWithoutACounter)
{
    serverSays(GC_PHY_VIEW, 50, 120);
    settle();
    EXPECT_TRUE(reads("buyOK_base.besure_text").ends_with("今天已购买0次，还可以购买0次。"));
    tap("buyOK_base.btn0");
    EXPECT_EQ(sent(), "");
}

}  // namespace
