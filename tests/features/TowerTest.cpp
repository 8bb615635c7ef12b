/*
 * Drives the tower map and the event hall from both ends: a server message is handed to the
 * client, the screen is tapped, and the test compares what the client sends and shows. sent()
 * gives what has gone out since it was last asked, so an empty text means that the last step sent
 * nothing. The tower tests start from enter(), which delivers a whole chapter; the hall depends on
 * the static function id, which has to be set before its view is shown.
 */
#include "FeatureTest.h"
#include "features/battle/BattleControler.h"
#include "features/events/RaidweekInfoData.h"
#include "features/pve/PveController.h"
#include "features/tower/TowerController.h"
#include "features/town/FunctionList.h"

namespace {

struct TowerMap : FeatureTest {
    const std::string cell = "bc_skyscraperMap.", info = "skyscraper_stageInfo.";

    // The floors come from the top down.
    void enter(int32_t floor, int32_t state, int32_t resets = 1, int32_t floors = 15)
    {
        // Floor ids begin at 2501, so floor 3 is 2503. On the map the same floor is stage_2, as
        // the parts there count from 0.
        ChapterData tower{.id = 111, .stageCur = 2500 + floor, .difficulty = 9, .isReward = state, .remainCnt = resets};
        for (int32_t id = 2500 + floors; id > 2500; --id) tower.stageInfos.push_back({.id = id});
        serverSays(GC_CHAPTER, with(tower, chapterLayout));
        settle();
    }
};

TEST_F(TowerMap, OnlyReachedFloorsOpenAndOnlyTheWaitingChestIsClaimed)
{
    // The player stands on floor 3, which is stage_2 and box_2_n. Tapping a floor below it or the
    // floor itself asks for the enemies, the next one up does nothing. The chest can be claimed in
    // state 1, but no longer in state 2.
    const struct {
        int32_t state;
        const char* part;
        std::string sends;
    } rows[] = {{0, "stage_1", message(CG_TOWER_ENEMY, 2502)},
                {2, "stage_2", message(CG_TOWER_ENEMY, 2503)},
                {1, "stage_3", ""},
                {1, "box_1_n", ""},
                {1, "box_2_n", message(CG_TOWER_REWARD)},
                {2, "box_2_n", ""}};
    for (const auto& row : rows) {
        enter(3, row.state);
        tap(cell + row.part);
        EXPECT_EQ(sent(), row.sends) << row.part << " in state " << row.state;
        EXPECT_EQ(shows("tower_arrow"), row.state != 2);
    }
    // With the reward, floor 2504 comes up, and its chest is box_3_n.
    serverSays(GC_TOWER_REWARD, 2504, 1);
    settle();
    EXPECT_TRUE(shows(cell + "box_3_n"));
}

TEST_F(TowerMap, MissingFloorsAreHiddenAndNoResetIsAskedForWithoutOneLeft)
{
    // Two floors exist, stage_0 and stage_1, so the cell's third place has nothing to show. The
    // third argument leaves no reset.
    enter(1, 0, 0, 2);
    EXPECT_TRUE(leads("skyscraperMapView.skyscraperlist[0].stage_1", cell + "stage_1"));
    EXPECT_FALSE(shows(cell + "stage_2") || shows(cell + "box_2"));
    tap("skyscraper_map.btn_replay");
    EXPECT_FALSE(shows("buyOK_base"));
}

TEST_F(TowerMap, AFloorMarksItsFallenButNotItsEmptySlots)
{
    enter(3, 0);
    tap(cell + "stage_2");
    const std::vector<PveCharterInfoData> enemies = {{.icon = "face_lan", .star = 1, .type = 1, .hpCur = 0, .hpMax = 9},
                                                     {.icon = "face_lan", .star = 1, .type = 1, .hpCur = 1, .hpMax = 9},
                                                     {.icon = "null"}};
    serverSays(GC_TOWER_ENEMY, std::string("name"), std::string("lan"), std::string("border_1"), 7, std::string("guild"),
               with(enemies, towerEnemyLayout));
    settle();
    EXPECT_EQ(reads(info + "company_level") + reads(info + "guildname") + reads(info + "stage_num"), "Lv.7guild3/15");
    EXPECT_TRUE(shows(info + "btn_challenge"));
    // Slot 0 has fallen, with health 0 of 9, and slot 1 lives with 1. Slot 2 is sent with the icon
    // "null", and 3 to 5 are not sent at all: both kinds keep their frame but get neither a bar
    // nor a mark.
    for (int32_t slot = 0; slot < 6; ++slot) {
        const std::string head = info + "team_group.base_defencer" + std::to_string(slot);
        EXPECT_EQ(shows(head + ".char_state"), slot == 0) << slot;
        EXPECT_EQ(shows(head + ".enemyHPbar"), slot < 2) << slot;
        EXPECT_TRUE(shows(head + ".face_quality")) << slot;
    }
}

TEST_F(TowerMap, TheFallenAreThoseOfTheLastListAndOfThisPlayer)
{
    const auto deploy = [&](std::vector<PveCharterInfoData> all) { serverSays(GC_TOWER_DEPLOY, with(all, towerPartyLayout)); };
    // False stands for two cases: a unit with health left, and an id that the list does not have,
    // such as 3.
    const auto fell = [](uint64_t id) { return Controller::tower().getSecrIsDeathBySecrId(Long(id)); };
    deploy({{.id = Long(1), .hpCur = 0}, {.id = Long(2), .hpCur = 1}});
    EXPECT_TRUE(fell(1));
    EXPECT_FALSE(fell(2) || fell(3));
    // A list replaces the one before it. Unit 1 is not in this one and so no longer counts as
    // fallen.
    deploy({{.id = Long(2), .hpCur = 0}});
    EXPECT_FALSE(fell(1));
    EXPECT_TRUE(fell(2));
    logOut();
    EXPECT_FALSE(fell(2));
}

struct EventHall : FeatureTest {};

TEST_F(EventHall, OpensOnlyUnderItsOwnFunctionAndHidesPartsWithoutAnEvent)
{
    const std::vector<RaidweekInfoData> events = {{.id = 21, .bg = "event_2_1", .isOpen = 1}};
    FunctionList::functionID = 11;
    View::Any::events1BaseView().show();
    EXPECT_EQ(sent(), message(CG_RAIDWEEK_ENTER, 11, 2));
    EXPECT_EQ(Controller::battle().battleType, BattleConst::TYPE_EVENTS_2);

    // The player has gone into the campaign meanwhile: its fights are no event's.
    FunctionList::functionID = 10;
    Controller::battle().battleType = BattleConst::TYPE_PVE;
    PanelView::refreshAll();
    // The answer to the first request arrives late. It must not open the hall, send anything or
    // turn the battle type back, or the campaign's fight would be taken for one of an event.
    serverSays(GC_RAIDWEEK_DATA_LIST, with(events, raidLayout));
    settle();
    EXPECT_FALSE(shows("events1_base"));
    EXPECT_EQ(sent(), "");
    EXPECT_EQ(Controller::battle().battleType, BattleConst::TYPE_PVE);

    FunctionList::functionID = 11;
    View::Any::events1BaseView().show();
    EXPECT_EQ(sent(), message(CG_RAIDWEEK_ENTER, 11, 2));
    serverSays(GC_RAIDWEEK_DATA_LIST, with(events, raidLayout));
    settle();
    // The list holds a single event, so the second part has none and is hidden. The first part
    // sends the id of its event, 21.
    EXPECT_FALSE(shows("events1_base.base_main.base_part1"));
    tap("events1_base.base_main.base_part0.btn_part");
    EXPECT_EQ(sent(), message(CG_RAIDWEEK_DIFFCULTY, 11, 21));
}

}  // namespace
