/*
 * Covers the way from the campaign map to a battle: hiring, setting up formations, turning
 * chapters, opening stages and sweeping them. The helpers play the server and send secretaries, a
 * chapter or a stage's detail; the tests then tap on the panels and compare what is shown, sent or
 * kept in the formation. Formations are also saved on the device under a key with the player's id,
 * so that id has to be set before one is loaded, and the fixture removes what an earlier test
 * saved.
 */
#include "FeatureTest.h"
#include "core/alert/Alert.h"
#include "core/res/Resource.h"
#include "core/sys/Global.h"
#include "core/sys/LocalStore.h"
#include "features/party/ArenaSetPartyView.h"
#include "features/party/StagePartyView.h"
#include "features/player/HumanController.h"
#include "features/pve/BattleSecrData.h"
#include "features/pve/PveController.h"
#include "features/pve/StageMapView.h"
#include "features/secr/SecrController.h"
#include "features/town/FunctionList.h"
#include "widgets/PageBottom.h"
#include "widgets/maps.h"

namespace {

struct Campaign : FeatureTest {
    Campaign()
    {
        // Requests for a chapter, a stage or a battle carry this number as their first field.
        FunctionList::functionID = 2;
        pve.curStageId = -1;
        Controller::human().saveHumanDataDic({.id = Long(1234)}, "");
        LocalStore::removeItem(savedKey);
    }

    // Secretary n has the power 10 n and the type 9 - n. The ninth is not hired.
    static void hire(int32_t count)
    {
        // With 900 this one would win any choice by power, so it would show at once if the unhired
        // were not left out.
        std::vector<SecrInfoData> all = {{.id = Long(9), .tmpId = 9, .battlePower = 900}};
        for (int32_t n = 1; n <= count; ++n)
            all.push_back(
                {.id = Long(n), .tmpId = n, .battlePower = 10 * n, .secrType = 9 - n, .jobStatus = SecrConst::HAVE_SECR});
        serverSays(GC_SECR_DATA_LIST, Long(), with(all, secretaryLayout));
    }
    // One digit for each of the six places, from the front, with 0 for an empty one.
    static std::string slots(int32_t deployType = 1)
    {
        std::string text;
        for (Long id : Controller::secr().battleSecrData(deployType).idsBySlot()) text += std::to_string(id.low());
        return text;
    }
    static void chapter(int32_t id, int32_t open, int32_t reached, int32_t stages = 2)
    {
        ChapterData data{id, "chapter_1_name", "chapter_1", open, reached, 1, "stage_plate"};
        // Stage ids are ten times the chapter plus the position, so the second of chapter 2 is 22,
        // and the stages stand 150 apart.
        for (int32_t i = 1; i <= stages; ++i)
            data.stageInfos.push_back({10 * id + i, 0, "stage_cafe", 150 * i, 400, i == 1 ? 0 : 7});
        serverSays(GC_CHAPTER, with(data, chapterLayout));
    }
    void stage(int32_t difficulty, int32_t star, int32_t left, int32_t id = 5)
    {
        const StageDetailData data{
            .id = id, .bg = "chapter_1", .difficulty = difficulty, .star = star, .maxCnt = 3, .remainCnt = left};
        serverSays(GC_STAGE, with(data, stageDetailLayout));
        settle();
    }

    PveController& pve = Controller::pve();
    // A 1 followed by the player's id in 16 hexadecimal digits: 1234 is 4d2.
    const std::string savedKey = "KEY_SECRETARY_POS_DIC100000000000004d2";
};

}  // namespace

TEST_F(Campaign, TheFillTakesTheSixStrongestWithTheLowestTypesInFront)
{
    BattleSecrData& formation = Controller::secr().battleSecrData(1);
    hire(4);
    formation.getOneKeyToBattleSecrList();
    // Secretary 4 has type 5, the lowest of the four, and stands in front. The powers 40, 30, 20
    // and 10 add up to the 100 below.
    EXPECT_EQ(slots(), "432100");
    EXPECT_EQ(formation.getBattleSecrPower(), 100);
    hire(8);
    formation.getOneKeyToBattleSecrList();
    // Of eight, the weakest two, 1 and 2, stay out.
    EXPECT_EQ(slots(5), "876543");  // the halls share it
}

TEST_F(Campaign, TheNextPlayerDoesNotAskForTheChaptersOfTheOneBefore)
{
    chapter(3, 3, 31);
    // The controller lives on after a logout; a chapter kept here would be asked for in the next
    // player's name.
    pve.destory();
    EXPECT_EQ(pve.chapterId(), -1);
}

TEST_F(Campaign, ASavedFormationLosesWhatCannotStandInIt)
{
    hire(8);
    Value members;
    // Secretary 2 wants a place that is taken, 3 and 4 want places outside 0 to 5, and 9 is not
    // hired. That leaves 5 in place 0 and 1 in place 4.
    for (auto [id, slot] : {std::pair{1, 4}, {2, 4}, {3, 6}, {4, -1}, {5, 0}, {9, 1}})
        members.set(Long(id).toString16(), Value::map({{SecrConst::LOCATE, slot}}));
    LocalStore::setObject(savedKey, Value::map({{"00000000000004d2", members}}));
    View::stageparty().show();
    View::stageparty().setData(1);
    settle();
    EXPECT_EQ(slots(), "500010");
    pve.stageId = 12;
    tap("skyscraper_party.btn_challenge");
    // A stage battle lists just those who stand, by place; the empty places are not sent.
    EXPECT_EQ(sent(), message(CG_STAGE_BATTLE, 2, 12, std::vector{Long(5), Long(1)}));
    Alert::close();
}

TEST_F(Campaign, SlotsAreSwappedAndStillSoAfterTheNextLogin)
{
    hire(3);
    View::stageparty().show();
    View::stageparty().setData(1);
    settle();
    tap("skyscraper_party.btn_oneclickparty");
    tap("skyscraper_party.btn_changepotion");
    // An empty place cannot be picked first, and a second tap on the same one drops the choice.
    // Then 2 moves to the empty place 5, and 3 and 1 change places: 321000, 301002, 103002.
    const std::pair<const char*, const char*> taps[] = {
        {"no_party_4", "321000"}, {"party_0", "321000"}, {"party_0", "321000"}, {"party_1", "321000"},
        {"no_party_5", "301002"}, {"party_0", "301002"}, {"party_2", "103002"}, {"btn_oneclickparty", "103002"}};  // masked
    for (const auto& [part, after] : taps) {
        tap(std::string("skyscraper_party.") + part);
        EXPECT_EQ(slots(), after) << part;
    }
    View::stageparty().close();
    settle();
    View::stageparty().show();
    View::stageparty().setSkyScraperData(3);
    settle();
    // The panel was closed in the middle of swapping. It must open without that mode, and here
    // with a formation of its own, which is empty.
    EXPECT_FALSE(shows("swap_mask"));
    EXPECT_TRUE(shows("skyscraper_party.no_party_0"));

    // After this the places can come from the saved formation alone. The same player and his
    // secretaries have to be back before the panel loads it.
    logOut();
    Controller::human().saveHumanDataDic({.id = Long(1234)}, "");
    hire(3);
    View::stageparty().show();
    View::stageparty().setData(1);
    EXPECT_EQ(slots(), "103002");
}

TEST_F(Campaign, TheDefenceGoesOutBySlotAndNeverEmpty)
{
    hire(3);
    BattleSecrData& defence = Controller::secr().battleSecrData(22);
    defence.addBattleSecrPos(Long(3), 1);
    defence.addBattleSecrPos(Long(2), 4);
    View::pveDeploy().show();
    settle();
    tap("arena_setParty.btn_close");
    // Unlike a stage battle, the defence sends all six places, with an empty id where nobody
    // stands. Closing the panel is enough to send it.
    EXPECT_EQ(sent(), message(CG_ARENA_DEPLOY, std::vector<Long>{{}, Long(3), {}, {}, Long(2), {}}));

    // An empty defence is held back: a dialog appears, the panel stays open and the server hears
    // nothing.
    defence.clear();
    View::pveDeploy().show();
    settle();
    tap("arena_setParty.base_main.btn_challenge");
    EXPECT_EQ(sent(), "");
    EXPECT_TRUE(View::pveDeploy().isOpen());
    EXPECT_TRUE(shows("base_dialog"));
    finger({{20, 1100}});  // only a tap beside it dismisses it
}

TEST_F(Campaign, AChapterThatComesDuringTheSlideEndsIt)
{
    chapter(1, 2, 22);
    settle();
    EXPECT_FALSE(shows("stage_arrow"));
    finger({{200, 900}, {300, 900}});  // there is none before the first
    EXPECT_EQ(sent(), "");
    tap("stage_map.stage_flick_right");
    EXPECT_EQ(sent(), message(CG_CHAPTER_ENTER, 2, 2, 1, -1));
    // The chapter arrives twice, the second time during the slide. The old stages must be gone
    // afterwards, and the new ones must stand where they belong.
    chapter(2, 2, 22);
    frames(2);
    chapter(2, 2, 22);
    settle();
    EXPECT_FALSE(shows("stage11"));
    ASSERT_TRUE(shows("stage_arrow"));
    const Rect building = findOnScreen("stage22")->boundsIn(findOnScreen("stage_map"));
    // The second stage belongs at 2 times 150; a slide that was broken off halfway would leave it
    // elsewhere.
    EXPECT_NEAR(building.x, 300, 20);
    EXPECT_EQ(findOnScreen("stage_arrow")->x(), 354);

    tap("stage21");  // done, and no key stage
    tap("stage22");
    EXPECT_EQ(sent(), message(CG_STAGE_ENTER, 2, 22));

    // A chapter without stages has nothing for the arrow to point at, so the one from before must
    // go too.
    chapter(2, 2, 22, 0);
    settle();
    EXPECT_FALSE(shows("stage_arrow") || shows("stage22"));

    View::stagemap().openPanelType = PveConst::BACK_TO_CRAFTING;  // without a secretary to go back to
    tap("stage_map.btn_close");
    EXPECT_FALSE(shows("stage_map"));
    // The view is shared, so a later test would otherwise close the map into the wrong panel.
    View::stagemap().openPanelType = PveConst::BACK_TO_TOWN;
}

TEST_F(Campaign, EveryChapterHasItsDotOnTheScreen)
{
    // The more chapters there are, the closer the dots have to stand: the row must stay centred
    // and within the window even with 60.
    for (const int32_t open : {5, 27, 60}) {
        chapter(open, open, 22);
        settle();
        const auto& map = dynamic_cast<engine::Container&>(*findOnScreen("stage_map"));
        size_t at = 0;
        while (!dynamic_cast<PageBottom*>(map.child(at))) ++at;
        const Rect row = map.child(at)->boundsIn(nullptr);
        EXPECT_GE(row.x, 0) << open;
        EXPECT_LE(row.x + row.width, Global::WIN_WIDTH) << open;
        EXPECT_NEAR(row.x + row.width / 2, Global::WIN_WIDTH / 2, 2) << open;
    }
}

TEST_F(Campaign, TheStageInHandIsTheOneThatCame)
{
    chapter(2, 2, 22);
    settle();
    tap("stage22");
    // The answer may be for another stage than the one tapped last; what counts is the stage whose
    // detail came.
    stage(1, 0, 0, 21);
    EXPECT_EQ(pve.stageId, 21);
    EXPECT_EQ(pve.keyStage, 0);
    stage(1, 0, 0, 22);
    EXPECT_EQ(pve.stageId, 22);
    EXPECT_EQ(pve.keyStage, 1);
    pve.tapped(901, PveController::STAGE_INFO_TYPE_2);
    stage(1, 0, 0, 77);
    EXPECT_EQ(pve.stageId, 901) << "an event's detail has an id of its own";
}

TEST_F(Campaign, OnlyAnEliteStageShowsItsClears)
{
    pve.difficulty = PveConst::ELITE;  // of the last chapter, which says nothing of an event's stage
    const int32_t vip = std::exchange(Resource::settings.OPENVIP, 1);
    const struct {
        int32_t difficulty, left;
        const char* text;
        // Buying is offered for an elite stage with no tries left, and the text gives the
        // remaining number.
        bool sells;
    } rows[] = {{1, 0, "", false}, {2, 1, "剩余次数：1", false}, {2, 0, "剩余次数：0", true}};
    for (const auto& row : rows) {
        stage(row.difficulty, 3, row.left);
        serverSays(GC_STAGE_SWEEP_VIEW, "券", "item_ticket_1", 1, 5, row.left, 10);
        settle();
        for (const std::string panel : {"stage_info.", "stage_sweep.base_window."}) {
            EXPECT_EQ(reads(panel + "times_num"), row.text);
            EXPECT_EQ(shows(panel + "btn_buy"), row.sells);
        }
    }
    Resource::settings.OPENVIP = vip;
}

TEST_F(Campaign, ASweepsRowGrowsForEveryLineAndItsCountStopsAtNone)
{
    pve.stageId = 5;
    stage(2, 3, 3);
    serverSays(GC_STAGE_SWEEP_VIEW, "券", "item_ticket_1", 1, 5, 3, 3);
    // Five items fit on a line, and a line after the first adds 120: 11 items take three lines,
    // 190 + 240 = 430. A sweep without items keeps the height of one line.
    for (const auto& [count, height] : {std::pair{11, 430}, {6, 310}, {5, 190}, {0, 190}}) {
        const std::vector<PveSweepInfoData> sweeps = {{std::vector(size_t(count), PveItemInfoData{.icon = "item_tie"})}};
        serverSays(GC_STAGE_SWEEP, 1, 4, 10, 20, with(sweeps, sweepLayout));
        settle();
        EXPECT_EQ(findOnScreen("stage_sweep.base_window.sweep_list[0]")->height(), height);
    }
    // More wins are counted than tries remain; the count must end at 0 and not go below it.
    for (int win = 0; win < 3; ++win) pve.battleWinUpdateCntCurDic();
    EXPECT_EQ(pve.getStageCntCurByStageId(5), 0);
}

TEST_F(Campaign, AMapIsNamedByAPlainFileNameOnly)
{
    const auto image = make<SkinImage>();
    // A name with folders in it is refused before anything is loaded, so the image keeps neither a
    // name nor a texture.
    showMap(*image, "../battlemap/battle_fair");
    settle();
    EXPECT_EQ(image->bg(), "");
    EXPECT_FALSE(image->texture());
}
