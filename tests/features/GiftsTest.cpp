/*
 * Tests the daily sign-in and the activities screen, both by playing the server. A sign-in test
 * opens the screen with a number of claimed days, taps entries and reads the state of all five as
 * one string of marks. An activities test sends the icons and one activity's tiers, then feeds in
 * claim results and reads dots and buttons as a string of digits. The answers build on each other,
 * so their order within a test matters.
 */
#include "FeatureTest.h"
#include "features/activity/ActivitiesView.h"
#include "features/sign/LoginbonusBaseView.h"
#include "model/CurrencyConst.h"

namespace {

struct SignIn : FeatureTest {
    // Gold, an item, an item and a secretary that are not there, gold.
    void open(int32_t count, int32_t isDone)
    {
        // For an item, val is a place in the items that come along: 0 is the tie, and 1 lies past
        // the end of that list of one.
        const std::vector<RewardSimpleInfoData> days = {{.type = CurrencyConst::COIN, .cnt = 500},
                                                        {.type = CurrencyConst::ITEM, .val = 0, .cnt = 1, .vipLevel = 4},
                                                        {.type = CurrencyConst::ITEM, .val = 1},
                                                        {.type = CurrencyConst::SECRETARY, .val = 99},
                                                        {.type = CurrencyConst::COIN}};
        const std::vector<ItemInfoData> items = {{.id = 77, .name = "tie", .icon = "item_tie"}};
        // Closing first makes each call a fresh opening, which has to ask for the data exactly
        // once.
        View::loginbonusBaseView().close();
        View::loginbonusBaseView().show();
        serverSays(GC_SIGN_DATA, "rules", 6, count, isDone, with(days, signRewardLayout), with(items, itemLayout));
        settle();
        EXPECT_EQ(sent(), message(CG_SIGN_DATA));
    }
    static std::string day(int index) { return "loginbonus_base.loginbonus_main.main_list[" + std::to_string(index) + "]"; }
    static std::string marks()
    {
        std::string all;
        // The claimed mark is asked for first, so an entry that had both marks would count as
        // claimed.
        for (int i = 0; i < 5; ++i) all += shows(day(i) + ".login_mark") ? "x" : shows(day(i) + ".login_due") ? "!" : ".";
        return all;
    }
};

TEST_F(SignIn, OnlyTheNextEntryIsClaimedAndOnlyOnceADay)
{
    open(1, 0);
    EXPECT_EQ(marks(), "x!...");
    tap(day(1));
    EXPECT_EQ(sent(), message(CG_SIGN));
    EXPECT_EQ(Controller::sign().signVipLevel, 4);
    // These numbers count claimed days from 1. With five entries 0 and 6 name none, and 2 claims
    // day(1).
    for (int32_t index : {0, 6, 2}) serverSays(GC_SIGN, index);
    settle();
    EXPECT_EQ(marks(), "xx...");
    EXPECT_EQ(reads("loginbonus_base.loginbonus_main.main_num"), "本月已签到2次");

    open(2, 1);
    // Today's claim is done and neither reward can be looked up, so the taps send nothing.
    tap(day(2));
    tap(day(3));
    EXPECT_EQ(sent(), "");
    tap("loginbonus_base.btn_close");
    EXPECT_FALSE(View::loginbonusBaseView().isActive()) << "what names nothing puts no tip in the way";

    open(2, 0);
    EXPECT_EQ(marks(), "xx!..") << "past midnight";
}

TEST_F(SignIn, ARefusedClaimDoublesNoOtherReward)
{
    const auto say = [] { serverSays(GC_DIALOG_MESSAGE, 0, "words", 0, ""); };
    open(1, 0);
    tap(day(1));
    say();
    // The message came instead of an answer to the claim, so the level 4 kept for it has to go.
    EXPECT_LE(Controller::sign().signVipLevel, 0);
    tap(day(1));
    say();  // about something else
    // The answer must leave level 4 in place whatever the message before it did, and the message
    // after it must not clear it.
    serverSays(GC_SIGN, 2);
    say();
    EXPECT_EQ(Controller::sign().signVipLevel, 4) << "its reward is still to come";
}

struct Activities : FeatureTest {
    void list(const std::vector<ActivityInfoData>& icons) { serverSays(GC_ACTIVITY_LIST, with(icons, activityIconLayout)); }
    void enter()
    {
        // The reward's val 7 is the item's id here. The 30 pieces owned must not be shown as the
        // reward's count.
        const ActivityRewardInfoData tier{1,
                                          "tier",
                                          {{.type = CurrencyConst::COIN, .cnt = 500}, {.type = 1, .val = 7, .cnt = 1}},
                                          {{.id = 7, .icon = "item_tie", .ownCnt = 30}}};
        list({{4, "menu_daily", 1}, {5, "menu_daily", 1}});
        serverSays(GC_ACTIVITY_ENTER, with(ActivityDetails{.id = 4, .tiers = {tier, tier}}, activityLayout));
        settle();
    }
    static std::string lit()
    {
        std::string all;
        for (const char* path : {"b_list[0].dot_r", "b_list[1].dot_r", "rlist[0].btn_get", "rlist[1].btn_get"})
            all += shows(std::string("activities.g_activities.") + path) ? "1" : "0";
        return all;
    }
};

TEST_F(Activities, TheDotGoesOutWithTheLastClaimOfItsOwnActivity)
{
    enter();
    EXPECT_EQ(reads("activities.g_activities.rlist[0].ABList[1].item_num"), "1");
    tap("activities.g_activities.rlist[1].btn_get");
    // The first message went out without a tap: the client asked for the first activity of the
    // list by itself.
    EXPECT_EQ(sent(), message(CG_ACTIVITY_ENTER, 4) + message(CG_ACTIVITY_REWARD, 4, 1));

    const struct {
        int32_t id, tier;
        const char *dotsAndButtons, *why;
    } rows[] = {{5, 0, "1111", "another activity"},
                {4, 2, "1111", "no such tier"},
                {4, -1, "1111", "no such tier"},
                {4, 1, "1110", "one is left"},
                {4, 0, "0100", "the last"}};
    // The rows share one screen. After tier 1 its button is gone and the dot stays; after tier 0
    // the dot of activity 4 goes out and that of 5 still shines.
    for (const auto& row : rows) {
        serverSays(GC_ACTIVITY_REWARD, row.id, row.tier, 2);
        frames(2);
        EXPECT_EQ(lit(), row.dotsAndButtons) << row.why;
    }
}

TEST_F(Activities, NothingOpensWithoutAnActivity)
{
    enter();
    logOut();
    // After the logout neither a late claim result nor an empty list may bring the screen up.
    serverSays(GC_ACTIVITY_REWARD, 4, 0, 2);
    list({});
    EXPECT_FALSE(View::activitiesView().isActive());
}

}  // namespace
