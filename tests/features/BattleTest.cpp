/*
 * Plays battles through the real screen: a battle message goes in, frames are run until something
 * happens, and the tests read what is shown and what was sent to the server. `start` opens a live
 * battle, while arena fights are computed by `fightArena` and their record is handed to the replay
 * player. Most fights are arranged so that their outcome is certain, with one side striking hard
 * or neither striking at all. Controllers and views are shared between tests, so the fixture
 * closes what a battle leaves open, and a test closes the screen before it starts another battle
 * on it.
 */
#include "FeatureTest.h"
#include "core/alert/Alert.h"
#include "core/res/URLConst.h"
#include "core/ui/panels/Screen.h"
#include "devkit/server/sampleBattle.h"
#include "engine/io/json.h"
#include "features/arena/ArenaReplayMenuView.h"
#include "features/arena/ArenaReplayView.h"
#include "features/battle/BattleControler.h"
#include "features/battle/BattlePopTxt.h"
#include "features/battle/BattleReportView.h"
#include "features/battle/BattleUI.h"
#include "features/battle/BattleView.h"
#include "features/battle/DataCompareView.h"
#include "features/fight/arena.h"
#include "features/player/HumanController.h"
#include "features/pve/PveController.h"
#include "features/secr/SecrController.h"
#include "features/town/FunctionList.h"

namespace {

struct LiveBattle : FeatureTest {
    // This number comes back as the first field of the message that ends a battle; `end` relies on
    // it.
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
    // A sure and quick win: 1000 damage meets 300 health, and the enemy does not strike back.
    static StageBattle easy(size_t waves = 1) { return {{pet(1, 500, 1000)}, std::vector(waves, wave(pet(2, 300)))}; }

    void start(int32_t type, const StageBattle& battle)
    {
        // The type is not part of the message, so it has to be set before the battle arrives.
        Controller::battle().battleType = type;
        serverSays(GC_STAGE_BATTLE, with(battle, stageBattleLayout));
    }
    // Gives up after 600 frames, so a battle that hangs fails the test and does not block it. The
    // condition is asked once more at the end, so it should not change anything itself.
    bool until(const std::function<bool()>& happened)
    {
        for (int frame = 0; frame < 600 && !happened(); ++frame) frames(1);
        return happened();
    }
    bool untilShown(const std::string& path)
    {
        return until([&] { return shows(path); });
    }
    // Builds the text that `sent` should give. The two lists of pets are filled for towers and
    // stay empty for the other kinds.
    std::string end(int32_t result, int32_t stars, std::vector<TowerPetInfoData> own = {},
                    std::vector<TowerPetInfoData> enemies = {}, int32_t power = 0)
    {
        return message(CG_STAGE_BATTLE_END, 7, result, stars, power, with(own, towerPetLayout), with(enemies, towerPetLayout));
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
    // In `lost` the own pet cannot strike and meets 1000 damage. In `drawn` nobody strikes, and
    // the limit of 500 runs out long before the usual 90000.
    const StageBattle lost{{pet(1, 500)}, {wave(pet(2, 300, 1000))}}, drawn{{pet(1, 500)}, {wave(pet(2, 300), 500)}};
    // A guide battle brings no own side: the striker stands in the first wave and the enemy in the
    // second, so this type needs two waves.
    const StageBattle lesson{{}, {wave(pet(1, 500, 1000)), wave(pet(2, 300))}};
    const struct {
        int32_t type;
        StageBattle battle;
        std::string told;
        bool isLosePanel;
        // Weights for the power that is told. In the third row 500 health times 0.501 is 250.5,
        // which counts as 251 in the expected sum.
        std::vector<PveBattlePowerInfoData> weights = {};
    } rows[] = {
        {TYPE_PVE, easy(), end(WIN, 3), false},
        {TYPE_PVE, lost, end(LOSE, 2), true},
        {TYPE_PVE, easy(), end(WIN, 3, {}, {}, 251 + 51), false, {{PlayerConst::HP_MAX, 0.501}}},
        {TYPE_EVENTS_2, drawn, end(DRAW, 3), true},
        {TYPE_TOWER, easy(), end(WIN, 3, {{Long(1), 500, 0}}, {{Long(2), 0, 0}}), false},
        {TYPE_TOWER, drawn, end(WIN, 3, {{Long(1), 0, 0}}, {{Long(2), 0, 0}}), true},
        {TYPE_GUIDE_BATTLE, lesson, "", false},
    };
    for (const auto& row : rows) {
        Controller::secr().pbpis = row.weights;
        start(row.type, row.battle);
        // The camp is -1 as long as nobody has won. The message and the panel come later, after
        // the banner, which the 130 frames below leave time for.
        ASSERT_TRUE(until([&] { return screen.victoryCampPart() != -1; }));
        EXPECT_EQ(shows(pause), row.type != TYPE_GUIDE_BATTLE);
        frames(130);
        // Reading also empties what was collected, so a row sees its own messages and none of the
        // row before.
        EXPECT_EQ(sent(), row.told) << row.type;
        EXPECT_EQ(shows("stage_lose"), row.isLosePanel) << row.type;
        // Without this the next row would be ignored, because a running battle is not replaced.
        screen.close();
    }
}

TEST_F(LiveBattle, WhoLeavesJustAfterAWinHasLostOnceAndTheNextBattleIsUntouched)
{
    start(BattleConst::TYPE_ANGEL_INVEST, easy());
    ASSERT_TRUE(until([&] { return screen.victoryCampPart() == BattleConst::WIN; }));
    // Far enough to be after the win, but before the win is told to the server; leaving in this
    // gap has to count as a defeat.
    frames(50);
    tap(pause);
    finger({middleOf(findOnScreen("mainbattle_menu.btn_exit")->boundsIn(nullptr))});
    // The defeat must come first, with no win told ahead of it. Other messages may follow when the
    // screen is left.
    EXPECT_TRUE(sent().starts_with(end(BattleConst::LOSE, 0)));

    // Nobody strikes here, so this battle still runs after 200 frames. Had the easy one taken its
    // place, it would be over and told by then.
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
    // Adds 10 energy, which the sum below expects once, beside the awards for two beaten waves.
    battle.secrs[0].petBProps.push_back({PlayerConst::MPC, 10});
    start(BattleConst::TYPE_TOWER, battle);
    ASSERT_TRUE(untilShown("nextBattleBtn"));
    EXPECT_TRUE(leads("battle.autoMode", autoMode) && leads("battle.MB_Top.pause", pause));
    // Switching to automatic while a wave waits starts that wave at once, which the curtain shows.
    tap(autoMode);
    EXPECT_TRUE(shows("curtain"));
    tap(autoMode);  // off, under the curtain
    ASSERT_TRUE(untilShown("nextBattleBtn"));
    // Automatic was switched off again before the second wave was fought, so the third has to wait
    // for the player.
    EXPECT_EQ(screen.battle->curBattleNum, 3);
    EXPECT_EQ(screen.battle->fighters[0]->data.curMP, 2 * BattleConst::KO_MONSTER_AWARDS_MP + 10);
    // The last wave is left to the player: the button stays and no curtain falls, although
    // automatic is on.
    tap(autoMode);
    EXPECT_TRUE(shows("nextBattleBtn") && !shows("curtain"));
}

TEST_F(LiveBattle, WithoutAWaveToFightNothingStarts)
{
    for (auto [type, waves] :
         {std::pair(BattleConst::TYPE_PVE, 0), {BattleConst::TYPE_GUIDE_BATTLE, 1}, {BattleConst::TYPE_ARENA, 0}}) {
        // Puts up the waiting sign as a request would, so the test also sees that a refused battle
        // takes it down again.
        Alert::wait();
        start(type, easy(size_t(waves)));
        settle();
        EXPECT_FALSE(shows("battle") || shows("waiting")) << type;
    }
    // This includes the arena, which tells its result as soon as a proper battle arrives.
    EXPECT_EQ(sent(), "");
}

TEST_F(LiveBattle, WhatIsMissingOrElsewhereHoldsNothingUp)
{
    StageBattle battle = easy();
    // Background, figure, action and effect all name something that cannot be loaded. The battle
    // has to go on without them.
    battle.waves[0].bg = "../map/Map_fade";
    battle.waves[0].pets[0].basePet[0].res = "../bones/A0002";
    battle.secrs[0].sis[0].castRes = "no such action";
    battle.secrs[0].sis[0].hitEffect = "Nothing|at all";
    start(BattleConst::TYPE_PVE, battle);
    // Figures 0 to 5 are the own side, so 6 is the enemy in the first place.
    ASSERT_TRUE(untilShown("figure6"));
    EXPECT_FALSE(dynamic_cast<SkeletonSprite&>(*findOnScreen("figure6")).armature());
    EXPECT_TRUE(until([&] { return !screen.isBattleLock(); }));
    // Names from the server become parts of paths; neither kind of slash may let one climb out of
    // its folder.
    for (const std::string& file :
         {URLConst::getBattleMap("../x"), URLConst::getSoundPath("..\\x"), URLConst::getCardList("..", false)[0]})
        EXPECT_EQ(file.find(".."), std::string::npos) << file;
}

TEST_F(LiveBattle, ABossKeepsItsSizeAndASizeThatIsNoneCountsAsOne)
{
    StageBattle battle{{pet(1, 500)}, {wave(pet(2, 300))}};
    battle.secrs[0].basePet[0].scale = "-2";
    battle.waves[0].pets[0].basePet[0].scale = "0.8";
    // The enemy in place 0 is the boss. Its own scale of 0.8 is kept and multiplied by 150
    // percent, which gives the 1.2 below; the "-2" of the other pet is no size and counts as 1.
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
    // The energy at the start equals the cost, so the head glows without a fight first. As the
    // skill is manual, no damage is done before a tap.
    battle.secrs[0].sis[0].mpUse = 100;
    battle.secrs[0].petBProps.push_back({PlayerConst::MP_INIT, 100});
    start(BattleConst::TYPE_PVE, battle);
    const std::string head = "main_battle.MB_down.char_group_1", glow = head + ".ready";
    ASSERT_TRUE(untilShown(glow));
    Fighter& fighter = *screen.battle->fighters[0];
    // The enemy in the same place has no head of its own here, so greying it must leave the
    // player's head alone.
    screen.updateHeadState(*screen.battle->monsters[0], true);  // of the same slot
    EXPECT_TRUE(shows(glow));
    screen.updateHeadState(fighter, true);
    tap(head);
    // A tap on a grey head casts nothing; the damage still being 0 proves it.
    EXPECT_TRUE(!shows(glow) && fighter.totalHurt == 0);
    screen.updateHeadState(fighter, false);
    tap(head);
    EXPECT_TRUE(!shows(glow) && fighter.totalHurt > 0);
}

TEST_F(LiveBattle, AnArenaDrawLeavesTheNextResultToTheCampaign)
{
    start(BattleConst::TYPE_ARENA, {{pet(1, 500)}, {wave(pet(2, 300), 500)}});
    // An arena fight is decided on arrival: the result is sent before a single frame is run.
    EXPECT_TRUE(sent().starts_with("CG_ARENA_RESULT"));
    Controller::pve().keyStage = 1;
    start(BattleConst::TYPE_PVE, easy());
    ASSERT_TRUE(until([&] { return !screen.isBattleLock(); }));
    win();
    EXPECT_TRUE(untilShown("stage_result.btn_replay"));
    // A result kept from the arena would otherwise be taken for that of the campaign battle.
    EXPECT_FALSE(Controller::battle().curPVPBattleResult);
}

TEST_F(LiveBattle, OnlyAStageThatStaysOpenIsOfferedAgainAlsoAfterADefeat)
{
    for (const int32_t keyStage : {0, 1}) {
        Controller::pve().keyStage = keyStage;
        // The defeat comes first because it must not change what the win afterwards offers; that
        // depends on `keyStage` alone.
        start(BattleConst::TYPE_PVE, {{pet(1, 500)}, {wave(pet(2, 300, 1000))}});
        ASSERT_TRUE(untilShown("stage_lose"));
        // Frees the screen for the second battle of this round.
        screen.close();
        start(BattleConst::TYPE_PVE, easy());
        ASSERT_TRUE(until([&] { return !screen.isBattleLock(); }));
        win();
        ASSERT_TRUE(untilShown("stage_result.btn_continue"));
        EXPECT_EQ(shows("stage_result.btn_replay"), keyStage == 1);
        screen.close();
    }
}

TEST_F(LiveBattle, ThePauseMenuSaysWhatLeavingMeansAtThatMoment)
{
    const std::string tip = "mainbattle_menu.exit_tips";
    start(BattleConst::TYPE_PVE, easy());
    ASSERT_TRUE(until([&] { return screen.victoryCampPart() == BattleConst::WIN; }));
    frames(50);  // under the banner
    tap(pause);
    // The text says that leaving now counts as a defeat. The win is known here but not yet sent.
    EXPECT_EQ(reads(tip), "现在退出即判负");
    frames(40);
    EXPECT_EQ(sent(), end(BattleConst::WIN, 3));
    // The battle goes on behind the open menu. Once the win has been sent, the same menu has to
    // change its text to say that the result is not affected.
    EXPECT_EQ(reads(tip), "不影响战斗结果");
}

TEST_F(LiveBattle, DamageIsToldInFull)
{
    // The first number is beyond 32 bits and loses its fraction; rounding would give 3000000001.
    // The second is cut to a quadrillion so that it still fits as plain digits.
    View::dataCompare().setCompareData({{.totalHurt = 3e9 + 0.7}, {.row = 1, .totalHurt = 1e308}}, {});
    View::dataCompare().show();
    settle();
    EXPECT_EQ(reads("data_compare.atk_group_0.num_damage"), "3000000000");
    EXPECT_EQ(reads("data_compare.atk_group_1.num_damage"), "1000000000000000");
}

TEST_F(LiveBattle, ALongStageNameKeepsItsOrnamentsOnTheResult)
{
    Controller::pve().name = "天使投资人大会·夏季公开邀请入门资格赛";
    start(BattleConst::TYPE_PVE, easy());
    ASSERT_TRUE(until([&] { return !screen.isBattleLock(); }));
    win();
    ASSERT_TRUE(untilShown("stage_result.name_left"));
    // The ornament stands to the left of the name, so a name that takes too much room would push
    // it towards the edge.
    EXPECT_GT(findOnScreen("stage_result.name_left")->x(), 16);
}

TEST_F(LiveBattle, NumbersRiseOneAfterTheOtherWithHalvesRoundedUp)
{
    const auto texts = make<BattlePopTxt>();
    // Halves go up on the number line, not away from zero: -12.5 becomes -12 and 12.5 becomes 13.
    texts->popHP(-12.5, false);
    texts->popHP(12.5, false);
    // The second number waits its turn and appears a few frames later, so the two do not start on
    // top of each other.
    EXPECT_EQ(texts->childCount(), 1u);
    frames(4);
    ASSERT_EQ(texts->childCount(), 2u);
    EXPECT_EQ(dynamic_cast<engine::TextField&>(*texts->child(size_t(0))).text(), "-12");
    EXPECT_EQ(dynamic_cast<engine::TextField&>(*texts->child(1)).text(), "+13");
    settle();
    EXPECT_EQ(texts->childCount(), 0u);
}

TEST_F(LiveBattle, TheNumbersOfAVolleyCoverNeitherEachOtherNorThoseOfTheNextRow)
{
    const auto texts = make<BattlePopTxt>();
    texts->place(320, 190);
    // From 190 up to 100 there are 90 pixels, room for three lines of 30. The fourth number of a
    // volley therefore has to start a new column.
    texts->ceiling = 100;  // the top row has the least room
    for (int hit = 0; hit < 6; ++hit) texts->popHP(-100, false);
    for (; texts->childCount() > 0; frames(1)) {
        const auto at = [&](size_t i) { return Point{texts->child(i)->x(), texts->child(i)->y()}; };
        // A later number must stay 30 below an earlier one or 50 to its side. This is checked at
        // every frame, since they move and fade at different times.
        for (size_t i = 0; i < texts->childCount(); ++i)
            for (size_t j = 0; j < i; ++j) EXPECT_TRUE(at(i).y - at(j).y >= 30 || std::abs(at(i).x - at(j).x) >= 50);
        // The columns are compared while all six are there; once the first is gone, the indices
        // mean other numbers.
        EXPECT_TRUE(texts->childCount() < 6 || at(3).x != at(2).x);  // there are three lines above the next row's
    }
}

TEST_F(LiveBattle, EnergyReadsAsTheServerMeantIt)
{
    const auto texts = make<BattlePopTxt>();
    // As a double this float is 12.300000190734863. It has to be turned into text as a float to
    // read 12.3.
    texts->popMP(12.3F);
    ASSERT_EQ(texts->childCount(), 1u);
    EXPECT_EQ(textOf(*texts->child(0)), "+12.3");
}

TEST_F(LiveBattle, NothingRisesIntoTheTopBar)
{
    const auto texts = make<BattlePopTxt>();
    texts->place(320, 190);
    texts->ceiling = 100;
    texts->popHP(-5, true);
    texts->popMP(5);
    texts->popDropMoney(5);
    double highest = texts->y();
    // Smaller y is higher, so this keeps the highest point reached over the whole flight. The
    // numbers must come close to the ceiling of 100 without crossing it.
    for (; texts->childCount() > 0; frames(1)) highest = std::min(highest, texts->boundsIn(nullptr).y);
    EXPECT_GE(highest, 100);
    EXPECT_LT(highest, 110);
}

TEST_F(LiveBattle, AWinShowsItsRewardsAlsoWhenItsRecordCameFirst)
{
    const StageBattle battle{{pet(1, 5000, 300)}, {wave(pet(2, 500, 10))}};
    start(BattleConst::TYPE_ARENA, battle);
    // Computes the same fight again without the screen, to get the record that the server would
    // send.
    const auto fought = fightArena(battle, [](Long) { return 0; }, {}, {}, {});
    Controller::battle().playBattleReport(fought->reportBytes);
    frames(10);
    // The rewards arrive when the record has been playing for ten frames. The result panel still
    // has to show these 777.
    Controller::battle().gc_stage_battle_win(0, 777, 0, {});
    ASSERT_TRUE(untilShown("stage_result"));
    EXPECT_TRUE(until([] { return reads("stage_result.money_num") == "777"; }));
}

TEST_F(LiveBattle, AnAttackIsUploadedAndItsReplayEndsInItsResultOnlyOnce)
{
    StageBattle battle{{pet(1, 500, 100.7)}, {wave(pet(2, 5000, 300))}};
    battle.waves[0].pets[0].basePet[0].locate = 2;
    start(BattleConst::TYPE_ARENA, battle);
    const auto fought = fightArena(battle, [](Long) { return 0; }, {.name = "<b>Ann"}, {}, {});
    EXPECT_TRUE(sent().starts_with("CG_ARENA_RESULT{ '\\0', '\\0', '\\0', '\\x2'"));

    Controller::battle().playBattleReport(fought->reportBytes);
    frames(1);
    // A player's name is shown letter by letter and is not read as markup.
    EXPECT_EQ(reads("main_battle.MB_Top.atk_char.atk_name"), "<b>Ann");
    EXPECT_TRUE(shows("main_battle.MB_Top.MB_top_timer") && !shows(pause));
    tap(autoMode);
    EXPECT_TRUE(View::battleReportPlayView().scene()->autoMode->selected());
    ASSERT_TRUE(untilShown("stage_lose"));
    settle();
    tap("stage_lose.btn_data");
    // Strikes of 100.7 add up to a fraction, which the panel cuts off.
    EXPECT_EQ(reads("data_compare.atk_group_0.num_damage"), toText(std::trunc(fought->dataComparePets1[0].totalHurt)));
    EXPECT_TRUE(shows("data_compare.def_group_2") && !shows("data_compare.def_group_0"));
    // Showing the panel while it is open closes it.
    View::dataCompare().show();
    settle();
    EXPECT_FALSE(shows("data_compare"));

    // The first playing has used up the attack's own result. The same record is now a mere replay:
    // it gets a title, ends in the replay menu and tells the server nothing.
    Controller::battle().playBattleReport(fought->reportBytes);
    EXPECT_TRUE(shows("main_battle.MB_Top.replay_title"));
    EXPECT_TRUE(until([] { return View::arenaReplayMenu().reportDataParse.resultInfo.has_value(); }));
    EXPECT_FALSE(shows("stage_lose"));
    EXPECT_EQ(sent(), "");
}

TEST_F(LiveBattle, AStoredFightEndsAsItsViewerFared)
{
    const StageBattle lost{{pet(1, 500)}, {wave(pet(2, 300, 1000))}};
    const struct {
        StageBattle fight;
        // The name carries the ids of attacker and defender. The viewer is 7, so "Bob,8,7" makes
        // him the defender, who wins when the attack is lost and loses when it succeeds.
        const char *name, *banner;
    } rows[] = {{lost, "Bob,8,7", "UI_win"}, {easy(), "Bob,8,7", "UI_lose"}, {easy(), "Bob,7,8", "UI_win"}};
    const auto hasBanner = [](const std::string& name) {
        const BattleUI& scene = *View::battleReportPlayView().scene();
        for (size_t i = 0; i < scene.childCount(); ++i)
            if (const auto* effect = dynamic_cast<SkeletonSprite*>(scene.child(i)); effect && effect->curAni() == name)
                return true;
        return false;
    };
    Controller::human().saveHumanDataDic({.id = Long(7)}, "");
    // This attack of the player's own stays unanswered. The stored fights below must not be taken
    // for its answer, or they would end in its defeat panel.
    start(BattleConst::TYPE_ARENA, lost);  // its record never comes
    EXPECT_TRUE(shows("waiting"));
    Alert::close();
    for (const auto& row : rows) {
        View::arenaReplay().show();
        // Choosing the record comes before its report, because the report itself arrives here
        // without the two ids.
        notify(NotificationConst::NOTIFY_ARENA_LOOK_REPLAY, ArenaRecordInfoData{.name = row.name});
        const auto fought = fightArena(row.fight, [](Long) { return 0; }, {}, {}, {});
        serverSays(GC_ARENA_REPORT, "", "", fought->reportBytes);
        EXPECT_TRUE(until([&] { return hasBanner(row.banner); })) << row.name << row.banner;
        EXPECT_TRUE(untilShown("arena_replayMenu") && !shows("stage_lose")) << row.name;
    }
}

TEST_F(LiveBattle, AReplayShowsAtEveryWaveWhoStillStands)
{
    StageBattle battle{{pet(1, 5000, 1000), pet(3, 1)}, {wave(pet(2, 3000, 300)), wave(pet(2, 3000))}};
    // The function gives each pet its place: pet 3 stands in place 0 and pet 1 in place 1. The
    // heads are numbered from one, so they are groups 1 and 2.
    const auto fought = fightArena(battle, [](Long id) { return id == Long(3) ? 0 : 1; }, {}, {}, {});
    Controller::battle().playBattleReport(fought->reportBytes);
    const auto& replay = View::battleReportPlayView().battle;
    ASSERT_TRUE(until([&] { return replay->curBattleNum == 2; }));
    // Pet 3 had 1 health and fell in the first wave. Its head is still there when the second
    // begins and then has to go, while that of pet 1 stays.
    EXPECT_TRUE(shows("main_battle.MB_down.char_group_1"));
    EXPECT_TRUE(until([] { return !shows("main_battle.MB_down.char_group_1"); }));
    EXPECT_TRUE(shows("main_battle.MB_down.char_group_2"));
}

TEST_F(LiveBattle, AForgedRecordPlaysToItsEndOrNotAtAll)
{
    // Three bytes that do not unpack to a record: no battle screen may open.
    Controller::battle().playBattleReport({1, 2, 3});
    EXPECT_FALSE(BattleScreen::current());

    // Stands for both sides below. It mixes huge numbers, wrong kinds of values, places that do
    // not exist and names that are paths.
    const std::string side =
        R"([[{"0":[0,"1e308","../A0001",-7,99,"x","","../../icon",-1,77],"2":["Infinity",0,"x",null],"3":[[],[]],
        "1":[[1,2000000000,9,"x,1e999|1e308,1e308",3,"","","","","UI_Effect|UI_win","/etc|x"]]}]])";
    // This record unpacks and parses, so it has to play. Its events also name places without a
    // figure and damage that would overflow when added up.
    Controller::battle().playBattleReport(engine::deflate(engine::asBytes(
        R"({"0":["1.0"],"6":[1,-5,[],{},"/",1e99,"","","",0,"../../map","../../x.mp3"],"4":[1,7,99],"5":[[1e308],[-1]],"1":)" +
        side + R"(,"2":)" + side + R"(,"3":[null,[{"f":0,"a1":1,"a2":[1,0,[6,6,99],7]},{"f":0,"a1":0,"a2":[-1,6,"../e|x",1]},
        {"f":1,"a1":16,"a2":[0,1e308,-1e308]},{"f":1,"a1":3,"a2":[6,0,1,-1e308,"|",1]},{"f":2,"a1":10,"a2":[0,"../A","../c"]},
        {"f":2,"a1":7,"a2":[0,1e308]},{"f":2,"a1":7,"a2":[0,1e308]},{"f":3,"a1":17,"a2":[0,{},1]},{"f":20,"a1":9,"a2":[6]}]]})")));
    ASSERT_TRUE(BattleScreen::current());
    EXPECT_FALSE(shows(pause));  // it claims to be the campaign's
    EXPECT_TRUE(until([] {
        // Draws every frame as well, so the odd sizes and positions pass through the drawing too
        // and not just through the battle's arithmetic.
        testWindow().picture();
        const auto& result = View::arenaReplayMenu().reportDataParse.resultInfo;
        return result && result->result == 99;
    }));
}
