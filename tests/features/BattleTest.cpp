#include "FeatureTest.h"
#include "core/alert/Alert.h"
#include "core/res/URLConst.h"
#include "core/ui/panels/Screen.h"
#include "devkit/server/sampleBattle.h"
#include "features/battle/BattleControler.h"
#include "features/battle/BattlePopTxt.h"
#include "features/battle/BattleUI.h"
#include "features/battle/BattleView.h"
#include "features/pve/PveController.h"
#include "features/town/FunctionList.h"

namespace {

struct LiveBattle : FeatureTest {
    LiveBattle() { FunctionList::functionID = 7; }
    ~LiveBattle() override
    {
        Alert::close();
        View::screen().setCurrentBackGround(nullptr);
        View::Any::mainView().destroy();
        View::Any::mainScene().destroy();
    }

    // One who strikes for so much every second; with 0 not at all.
    static PvePetInfoData pet(int32_t id, double health, double damage = 0)
    {
        PvePetInfoData one = sampleUnit(0, health);
        one.basePet[0].id = Long(uint64_t(id));
        one.basePet[0].res = "A0001";
        if (damage > 0)
            one.sis.push_back({.id = 1, .level = 1, .selfCd = 1000, .grown1 = PlayerConst::ATK, .base1 = damage, .hits = 1});
        return one;
    }
    static PveWaveInfoData wave(PvePetInfoData enemy, int32_t timeLimit = 90000)
    {
        return {1, "battle_office", "", 100, 100, -1, 100, 100, 100, timeLimit, {std::move(enemy)}};
    }
    static StageBattle easy(size_t waves = 1) { return {{pet(1, 500, 1000)}, std::vector(waves, wave(pet(2, 300)))}; }

    void start(int32_t type, const StageBattle& battle)
    {
        Controller::battle().battleType = type;
        serverSays(GC_STAGE_BATTLE, with(battle, stageBattleLayout));
    }
    bool until(const std::function<bool()>& happened)
    {
        for (int frame = 0; frame < 600 && !happened(); ++frame) frames(1);
        return happened();
    }
    bool untilShown(const std::string& path)
    {
        return until([&] { return shows(path); });
    }
    std::string end(int32_t result, int32_t stars, std::vector<TowerPetInfoData> own = {},
                    std::vector<TowerPetInfoData> enemies = {})
    {
        return message(CG_STAGE_BATTLE_END, 7, result, stars, 0, with(own, towerPetLayout), with(enemies, towerPetLayout));
    }
    static void win()
    {
        serverSays(GC_STAGE_BATTLE_WIN, 1, 2, 3, 4, with(std::vector<PveCharterUpdateInfoData>(), charterUpdateLayout));
    }

    BattleView& screen = View::battle();
    const std::string pause = "main_battle.MB_Top.pause", autoMode = "main_battle.auto_mode";
};

}  // namespace

TEST_F(LiveBattle, EachKindTellsItsEndInItsOwnWay)
{
    using namespace BattleConst;
    const StageBattle lost{{pet(1, 500)}, {wave(pet(2, 300, 1000))}}, drawn{{pet(1, 500)}, {wave(pet(2, 300), 500)}};
    const StageBattle lesson{{}, {wave(pet(1, 500, 1000)), wave(pet(2, 300))}};
    const struct {
        int32_t type;
        StageBattle battle;
        std::string told;
        bool isLosePanel;
    } rows[] = {
        {TYPE_PVE, easy(), end(WIN, 3), false},
        {TYPE_PVE, lost, end(LOSE, 2), true},
        {TYPE_EVENTS_2, drawn, end(DRAW, 3), true},
        {TYPE_TOWER, easy(), end(WIN, 3, {{Long(1), 500, 0}}, {{Long(2), 0, 0}}), false},
        {TYPE_TOWER, drawn, end(WIN, 3, {{Long(1), 0, 0}}, {{Long(2), 0, 0}}), true},
        {TYPE_GUIDE_BATTLE, lesson, "", false},
    };
    for (const auto& row : rows) {
        start(row.type, row.battle);
        ASSERT_TRUE(until([&] { return screen.victoryCampPart() != -1; }));
        EXPECT_EQ(shows(pause), row.type != TYPE_GUIDE_BATTLE);
        frames(130);
        EXPECT_EQ(sent(), row.told) << row.type;
        EXPECT_EQ(shows("stage_lose"), row.isLosePanel) << row.type;
        screen.close();
    }
}

TEST_F(LiveBattle, WhoLeavesJustAfterAWinHasLostOnceAndTheNextBattleIsUntouched)
{
    start(BattleConst::TYPE_ANGEL_INVEST, easy());
    ASSERT_TRUE(until([&] { return screen.victoryCampPart() == BattleConst::WIN; }));
    frames(50);
    tap(pause);
    finger({middleOf(findOnScreen("mainbattle_menu.btn_exit")->boundsIn(nullptr))});
    EXPECT_TRUE(sent().starts_with(end(BattleConst::LOSE, 0)));

    start(BattleConst::TYPE_PVE, {{pet(1, 500)}, {wave(pet(2, 300))}});
    start(BattleConst::TYPE_PVE, easy());  // one runs already
    win();                                 // a late answer
    frames(200);
    EXPECT_EQ(sent(), "");
    EXPECT_TRUE(screen.battle->isBattleing && !shows("stage_result"));
}

TEST_F(LiveBattle, AutoStartsAWaitingWaveOnceButNeverTheLast)
{
    StageBattle battle = easy(3);
    battle.secrs[0].petBProps.push_back({PlayerConst::MPC, 10});
    start(BattleConst::TYPE_TOWER, battle);
    ASSERT_TRUE(untilShown("nextBattleBtn"));
    tap(autoMode);
    EXPECT_TRUE(shows("curtain"));
    tap(autoMode);  // off, under the curtain
    ASSERT_TRUE(untilShown("nextBattleBtn"));
    EXPECT_EQ(screen.battle->curBattleNum, 3);
    EXPECT_EQ(screen.battle->fighters[0]->data.curMP, 2 * BattleConst::KO_MONSTER_AWARDS_MP + 10);
    tap(autoMode);
    EXPECT_TRUE(shows("nextBattleBtn") && !shows("curtain"));
}

TEST_F(LiveBattle, WithoutAWaveToFightNothingStarts)
{
    for (auto [type, waves] :
         {std::pair(BattleConst::TYPE_PVE, 0), {BattleConst::TYPE_GUIDE_BATTLE, 1}, {BattleConst::TYPE_ARENA, 0}}) {
        Alert::wait();
        start(type, easy(size_t(waves)));
        settle();
        EXPECT_FALSE(shows("battle") || shows("waiting")) << type;
    }
    EXPECT_EQ(sent(), "");
}

TEST_F(LiveBattle, WhatIsMissingOrElsewhereHoldsNothingUp)
{
    StageBattle battle = easy();
    battle.waves[0].bg = "../map/Map_fade";
    battle.waves[0].pets[0].basePet[0].res = "../bones/A0002";
    battle.secrs[0].sis[0].castRes = "no such action";
    battle.secrs[0].sis[0].hitEffect = "Nothing|at all";
    start(BattleConst::TYPE_PVE, battle);
    ASSERT_TRUE(untilShown("figure6"));
    EXPECT_FALSE(dynamic_cast<SkeletonSprite&>(*findOnScreen("figure6")).armature());
    EXPECT_TRUE(until([&] { return !screen.isBattleLock(); }));
    for (const std::string& file :
         {URLConst::getBattleMap("../x"), URLConst::getSoundPath("..\\x"), URLConst::getCardList("..", false)[0]})
        EXPECT_EQ(file.find(".."), std::string::npos) << file;
}

TEST_F(LiveBattle, ABossKeepsItsSizeAndASizeThatIsNoneCountsAsOne)
{
    StageBattle battle{{pet(1, 500)}, {wave(pet(2, 300))}};
    battle.secrs[0].basePet[0].scale = "-2";
    battle.waves[0].pets[0].basePet[0].scale = "0.8";
    battle.waves[0].bossPosition = 0;
    battle.waves[0].bossSizeRate = 150;
    start(BattleConst::TYPE_PVE, battle);
    ASSERT_TRUE(until([&] { return screen.battle->curframes > 1; }));
    EXPECT_EQ(findOnScreen("figure0")->scaleY(), 1);
    EXPECT_NEAR(findOnScreen("figure6")->scaleY(), 1.2, 1e-6);
}

TEST_F(LiveBattle, OnlyAGlowingHeadThatIsNotGreyCastsItsUltimate)
{
    StageBattle battle{{pet(1, 500, 10)}, {wave(pet(2, 300))}};
    battle.secrs[0].sis[0].manual = 1;
    battle.secrs[0].sis[0].mpUse = 100;
    battle.secrs[0].petBProps.push_back({PlayerConst::MP_INIT, 100});
    start(BattleConst::TYPE_PVE, battle);
    const std::string head = "main_battle.MB_down.char_group_1", glow = head + ".ready";
    ASSERT_TRUE(untilShown(glow));
    Fighter& fighter = *screen.battle->fighters[0];
    screen.updateHeadState(*screen.battle->monsters[0], true);  // of the same slot
    EXPECT_TRUE(shows(glow));
    screen.updateHeadState(fighter, true);
    tap(head);
    EXPECT_TRUE(!shows(glow) && fighter.totalHurt == 0);
    screen.updateHeadState(fighter, false);
    tap(head);
    EXPECT_TRUE(!shows(glow) && fighter.totalHurt > 0);
}

TEST_F(LiveBattle, AnArenaDrawLeavesTheNextResultToTheCampaign)
{
    start(BattleConst::TYPE_ARENA, {{pet(1, 500)}, {wave(pet(2, 300), 500)}});
    EXPECT_TRUE(sent().starts_with("CG_ARENA_RESULT"));
    Controller::pve().keyStage = 1;
    start(BattleConst::TYPE_PVE, easy());
    ASSERT_TRUE(until([&] { return !screen.isBattleLock(); }));
    win();
    EXPECT_TRUE(untilShown("stage_result.btn_replay"));
    EXPECT_FALSE(Controller::battle().curPVPBattleResult);
}

TEST_F(LiveBattle, NumbersRiseOneAfterTheOtherWithHalvesRoundedUp)
{
    const auto texts = make<BattlePopTxt>();
    texts->popHP(-12.5, false);
    texts->popHP(12.5, false);
    EXPECT_EQ(texts->childCount(), 1u);
    frames(4);
    ASSERT_EQ(texts->childCount(), 2u);
    EXPECT_EQ(dynamic_cast<engine::TextField&>(*texts->child(size_t(0))).text(), "-12");
    EXPECT_EQ(dynamic_cast<engine::TextField&>(*texts->child(1)).text(), "+13");
    settle();
    EXPECT_EQ(texts->childCount(), 0u);
}
