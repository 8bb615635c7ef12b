/*
 * Plays the server's part against the mission screen and checks what the player then sees and what
 * the client sends back. A test opens the screen in one of two modes, feeds it a list or an
 * update, lets the frames settle, and reads rows by their path on screen. Both lists share that
 * one window, so several tests switch modes to show that neither leaks into the other. Reading the
 * sent messages also empties them, so each check covers just what followed the previous one.
 */
#include "FeatureTest.h"
#include "features/battle/BattleControler.h"
#include "features/missions/MissionView.h"
#include "features/missions/TaskController.h"
#include "features/pve/PveController.h"
#include "features/pve/StageMapView.h"
#include "features/town/FunctionList.h"
#include "model/CurrencyConst.h"

namespace {

struct Missions : FeatureTest {
    using Tasks = std::vector<TaskInfoData>;

    // The id doubles as the title, so a row's name on screen tells which task it shows.
    static TaskInfoData task(int32_t id, int32_t state, int32_t type = 0, RewardSimpleInfoData forward = {})
    {
        return {.id = id, .title = std::to_string(id), .progress = "1/3", .state = state, .forward = forward, .type = type};
    }
    void missions(const Tasks& tasks, int32_t replaced = -1)
    {
        // A list names an id that it replaces; -1 is what the tests pass for a full list.
        serverSays(GC_TASK_DATA_LIST, replaced, with(tasks, missionLayout));
        settle();
    }
    void dailies(const Tasks& tasks)
    {
        serverSays(GC_TODO_DATA_LIST, with(tasks, dailyTaskLayout));
        settle();
    }
    void open(const char* mode)
    {
        // The mode has to be set before the window is shown, since opening is what sends the
        // request for that mode's list.
        View::missionView().panelType = mode;
        View::missionView().show();
        settle();
    }
    static std::string row(int index, const std::string& part)
    {
        return "mission.mission_list[" + std::to_string(index) + "]." + part;
    }
    static std::string listed()
    {
        std::string ids;
        // Walks down the rows until one has no visible name, so the result is the order on screen,
        // such as "30 10".
        for (int i = 0; shows(row(i, "mission_name")); ++i) ids += (i > 0 ? " " : "") + reads(row(i, "mission_name"));
        return ids;
    }
};

TEST_F(Missions, AreAskedForOnceAndKeptCurrentWithTheirDot)
{
    Overheard dots(NotificationConst::NOTIFY_NEW_EVENT_CLIENT);
    // Reads the newest notice, whose second argument is 1 while a reward waits and 0 otherwise.
    auto dot = [&] { return dots.args.back()[1].integer(); };
    open(TaskConst::TASK);
    EXPECT_EQ(sent(), message(CG_TASK_ENTER));
    EXPECT_FALSE(shows("mission"));

    // State 1 can be claimed and comes first, state 0 is still under way, and state 2 is left out:
    // 30, 10, 20 become "30 10".
    missions({task(30, 1), task(10, 0), task(20, 2)});
    EXPECT_EQ(listed(), "30 10");
    EXPECT_EQ(dot(), 1);
    // Task 31 takes the place of 30. The next message names 99, which nobody has, and so just adds
    // 5; equal states are then ordered by id.
    missions({task(31, 0)}, 30);
    missions({task(5, 0)}, 99);
    EXPECT_EQ(listed(), "5 10 31");
    EXPECT_EQ(dot(), 0);

    // Under an open list the order stays put although 31 can now be claimed; the dot changes at
    // once, and the new order comes with the next opening.
    serverSays(GC_TASK_UPDATE, 31, 1, "3/3");
    settle();
    EXPECT_EQ(listed(), "5 10 31");
    EXPECT_EQ(dot(), 1);
    tap("mission.btn_close");
    open(TaskConst::TASK);
    EXPECT_EQ(listed(), "31 5 10");

    // Done on a dialog above the list; and told when that has closed.
    View::Any::changeNameView().show();
    settle();
    serverSays(GC_TASK_UPDATE, 10, 1, "3/3");
    View::Any::changeNameView().close();
    settle();
    EXPECT_EQ(listed(), "10 31 5");
    serverSays(GC_TASK_UPDATE, 5, 1, "3/3");
    open(TaskConst::TASK);
    EXPECT_EQ(listed(), "5 10 31");
    EXPECT_EQ(sent(), "");

    // Logging out forgets the list, so the next opening asks again, and of the old tasks none is
    // left beside the new one.
    logOut();
    open(TaskConst::TASK);
    EXPECT_EQ(sent(), message(CG_TASK_ENTER));
    missions({task(1, 0)}, 99);
    EXPECT_EQ(listed(), "1");
}

TEST_F(Missions, DailyTasksAreAskedForEachTimeAndFollowUpdatesAtOnce)
{
    open(TaskConst::DAILY_TASK);
    // The answer comes after the player has closed the window and must not bring it back.
    View::missionView().close();
    dailies({task(1, 0)});
    EXPECT_FALSE(shows("mission"));

    open(TaskConst::DAILY_TASK);
    serverSays(GC_TODO_UPDATE, 1, 0, "2/3");
    settle();
    EXPECT_FALSE(shows("mission")) << "news is no answer";
    EXPECT_EQ(sent(), message(CG_TODO_ENTER) + message(CG_TODO_ENTER));
    // State 2 drops 4 but not 5, because type 11 stays listed when it is done.
    dailies({task(5, 2, 11), task(3, 0, 1), task(4, 2, 1)});
    EXPECT_EQ(listed(), "3 5");
    serverSays(GC_TODO_UPDATE, 5, 1, "");
    settle();
    EXPECT_EQ(listed(), "5 3");

    const Point claim = middleOf(findOnScreen(row(0, "mission_name"))->boundsIn(nullptr));
    // The finger goes down on row 0, an update redraws the list, and the finger lifts. The claim
    // must survive that redraw and still go to task 5.
    engine::Stage::instance().touch(engine::TouchPhase::began, claim);
    serverSays(GC_TODO_UPDATE, 3, 0, "2/3");
    frames(1);
    engine::Stage::instance().touch(engine::TouchPhase::ended, claim);
    EXPECT_EQ(sent(), message(CG_TODO_REWARD, 5));

    dailies({});
    EXPECT_TRUE(shows("mission.empty"));
}

TEST_F(Missions, AfterAChangeOfModeAnOldRowClaimsFromItsOwnList)
{
    open(TaskConst::TASK);
    missions({task(7, 1), task(8, 0)});
    open(TaskConst::DAILY_TASK);
    EXPECT_EQ(sent(), message(CG_TASK_ENTER) + message(CG_TODO_ENTER));
    // No daily list has come yet, so the rows on screen are still missions. Row 1 holds 8 in state
    // 0 and sends nothing; row 0 holds 7 and claims it as a mission, whatever the mode says.
    tap(row(1, "mission_name"));
    tap(row(0, "mission_name"));
    EXPECT_EQ(sent(), message(CG_TASK_REWARD, 7));

    dailies({task(2, 1)});
    // A mission list that arrives now is stored without taking over the window, which shows the
    // daily tasks.
    missions({task(9, 1)}, 7);
    EXPECT_EQ(reads("mission.title_name_text"), "每日任务");
    tap(row(0, "mission_complete.btn_claim"));
    EXPECT_EQ(sent(), message(CG_TODO_REWARD, 2));
}

TEST_F(Missions, ARowOffersWhatItsStateAllows)
{
    // A claimable row hides button and progress. Otherwise a forward target gives the button, and
    // type 11 has one even without a target, with another label once its state is 2.
    const struct {
        int32_t forward, type, state;
        std::string button, progress;
    } rows[] = {
        {2, 0, 0, "前往", "1/3"},           {2, 0, 1, "(hidden)", "(hidden)"}, {0, 0, 0, "(hidden)", ""}, {0, 11, 0, "前往", ""},
        {0, 11, 1, "(hidden)", "(hidden)"}, {0, 11, 2, "续费", "1/3"},         {2, 11, 2, "前往", "1/3"},
    };
    open(TaskConst::DAILY_TASK);
    for (const auto& one : rows) {
        SCOPED_TRACE(&one - rows);
        dailies({task(1, one.state, one.type, {.type = one.forward})});
        EXPECT_EQ(reads(row(0, "btn_mission_go")), one.button);
        EXPECT_EQ(reads(row(0, "mission_num")), one.progress);
        EXPECT_EQ(shows(row(0, "mission_complete")), one.state == 1);
    }
}

TEST_F(Missions, FiveRewardsFitTheirRow)
{
    TaskInfoData rich = task(1, 0);
    // The one long number makes its neighbours move; equal short ones would not show an overlap.
    for (int32_t count : {1200, 123456789, 1200, 1200, 1200}) rich.rewards.push_back({.type = CurrencyConst::COIN, .cnt = count});
    open(TaskConst::TASK);
    missions({rich});
    const auto& rewards = static_cast<const Group&>(*findOnScreen(row(0, "bones")));
    const Rect row = findOnScreen("mission.mission_list[0]")->boundsIn(nullptr);
    // Holds the right edge of the previous reward, so each one must begin at or after it and the
    // last must end inside the row.
    double free = row.x;
    ASSERT_EQ(rewards.childCount(), 5u);
    for (size_t i = 0; i < rewards.childCount(); ++i) {
        const Rect place = rewards.child(i)->boundsIn(nullptr);
        EXPECT_GE(place.x, free) << i;
        free = place.right();
    }
    EXPECT_LE(free, row.right());
}

TEST_F(Missions, TheButtonLeadsToAStageAndTheMapBack)
{
    open(TaskConst::TASK);
    // The stage in val, 10102, has to reach the pve controller as its current stage.
    missions({task(1, 0, 0, {.type = 1, .val = 10102, .cnt = 4, .vipLevel = 2})});
    tap(row(0, "btn_mission_go"));
    EXPECT_EQ(FunctionList::functionID, 2);
    EXPECT_EQ(Controller::pve().curStageId, 10102);
    EXPECT_EQ(Controller::battle().battleType, 1);
    EXPECT_EQ(View::stagemap().openPanelType, 2);
}

TEST_F(Missions, AButtonThatLeadsToTheOtherListClaimsNothingThere)
{
    open(TaskConst::TASK);
    missions({task(7, 1)});
    open(TaskConst::DAILY_TASK);
    dailies({task(1, 0, 0, {.type = 3, .val = 5})});
    // Throws away the requests made by opening, so that the final check sees the tap alone.
    sent();
    // The tap swaps the lists, and claimable task 7 lands in row 0, where the finger was. The same
    // touch must not claim it.
    tap(row(0, "btn_mission_go"));
    EXPECT_EQ(listed(), "7");
    EXPECT_EQ(sent(), "");
}

}  // namespace
