/*
 * A fight is shown to one Spectator and the replay of its record to another, and what both noted
 * down must agree. The live one is handed to the Battle as its view; the other reads the record in
 * watch(), builds a BattleReport and feeds it frames until the result is shown. The remaining
 * tests write tiny records with duel() and check how a replay treats late events, fallen units and
 * floods of effects. Every watch() also checks that no projectile or worn effect is left over.
 */
#include <gtest/gtest.h>

#include <map>

#include "devkit/server/sampleBattle.h"
#include "engine/io/json.h"
#include "features/fight/BattleReport.h"
#include "features/fight/arena.h"

namespace {

// Writes down what a fight and its replay must have in common.
struct Spectator : IBattleView {
    // Kept in order, so a replay in which the same units fall in another sequence fails too.
    void deadFighter(Fighter& fighter) override { fallen.push_back(fighter.globalPos); }
    void playCutIn(const std::string&, const std::string&, bool) override { ++cutIns; }
    void popTxt(Fighter&, const std::string& text, const char*) override { ++texts[text]; }
    void call(const std::string&, Point, bool) override { ++effects; }
    // A set, so an effect put on twice is worn once, and taking off one that isn't worn changes
    // nothing.
    void addEffect(Fighter& fighter, int32_t id, const std::string&) override { worn.insert({fighter.globalPos, id}); }
    void removeEffect(Fighter& fighter, int32_t id) override { worn.erase({fighter.globalPos, id}); }
    // emplace() leaves an existing entry alone, so the first energy shown for each fighter stays,
    // whatever comes later.
    void updateEnergy(Fighter& fighter, double, bool) override { firstEnergy.emplace(fighter.globalPos, fighter.data.curMP); }
    void addBullet(const Ref<Bullet>& bullet) override
    {
        // Counted before the early return below: a projectile that is not noted among the aims
        // still has to end in one of the three methods that count down.
        ++flying;
        if (std::ranges::all_of(bullet->targetObjList, &Fighter::isFallen)) return;  // a replay leaves these out
        aims.push_back({bullet->skill.id, bullet->targetPos.x, bullet->targetPos.y});
    }
    void toBang(Bullet&) override { --flying; }
    void unHitToBang(Bullet&) override
    {
        --flying;
        ++bursts;
    }
    // Unlike unHitToBang() this adds no burst, which lets a test tell a projectile that vanished
    // from one that went off.
    void dropBullet(const Bullet&) override { --flying; }
    void readyBattle(bool, const Callback<void()>& start) override
    {
        // The replay has to set up its wave before start() runs it. In a live fight there is no
        // replay and the wave starts at once.
        if (replay) replay->prepareWave();
        start();
    }
    void battleResult() override { ++results; }

    // Answers the frames that it took.
    int watch(const Bytes& record)
    {
        // value() throws when the record is refused, so watch() is for records that can be read.
        replay = make<BattleReport>(BattleReportDataParse::analysisBattleReport(record).value(), *this);
        readyBattle(true, {replay, &BattleReport::start});
        int frames = 0;
        // The bound turns a replay that never ends into a failed check below instead of a test
        // that hangs.
        for (; results == 0 && frames < 30000; ++frames) replay->enterFrame(33);
        EXPECT_EQ(results, 1);
        EXPECT_EQ(flying, 0);
        EXPECT_TRUE(worn.empty());
        return frames;
    }

    // Empty in the spectator of a live fight; readyBattle() tells the two uses apart by it.
    Ref<BattleReport> replay;
    std::vector<int32_t> fallen;
    // Skill id, then x and y of the aim.
    std::vector<std::tuple<int32_t, double, double>> aims;
    std::map<std::string, int> texts;
    std::map<int32_t, double> firstEnergy;
    std::set<std::pair<int32_t, int32_t>> worn;
    int cutIns = 0, effects = 0, bursts = 0, flying = 0, results = 0;
};

// One against one, with these events.
Bytes duel(const std::string& events, int32_t waves = 1)
{
    // One unit in slot 0 with 100 health. Both sides use it, so events call the first side's unit
    // 0 and the other one 6.
    const std::string side = R"([{"0":[0],"1":[[1,1]],"2":[100,100,0,100]}])";
    std::string defence = side, rounds = "[" + events + "]";
    // Each further wave brings the same opponent and the same events again.
    for (int32_t wave = 1; wave < waves; ++wave) {
        defence += "," + side;
        rounds += ",[" + events + "]";
    }
    // The null fills entry 0 of the events, since waves count from 1.
    return engine::deflate(engine::asBytes(R"({"0":["1.0"],"6":[2,600000],"1":[)" + side + R"(],"2":[)" + defence +
                                           R"(],"3":[null,)" + rounds + "]}"));
}

// Repeats the text 5000 times with commas between. The text may itself hold two events, which then
// makes 10000.
std::string often(const std::string& event)
{
    std::string all = event;
    for (int i = 1; i < 5000; ++i) all += "," + event;
    return all;
}

}  // namespace

TEST(Replay, ShowsWhatTheFightShowed)
{
    for (uint64_t seed : {1, 2, 3}) {
        StageBattle message = sampleBattle(9000);
        for (auto* side : {&message.secrs, &message.waves[0].pets}) {
            for (PvePetInfoData& pet : *side) {
                pet.sis[2].scope = SkillConst::RANGE_4;  // a healing for the whole side
                pet.sis[2].bulletHit = SkillConst::BULLET_RANGE_ALL;
                pet.sis[2].initialCd = 1000;
            }
        }
        message.waves.push_back(message.waves[0]);
        // The second wave was copied above and stays full; only the first is cut to three units.
        // With seed 1 both are full.
        if (seed != 1) message.waves[0].pets.resize(3);  // with these the second wave is reached
        BattleData data = getBattleData(message, BattleConst::TYPE_ARENA, [](Long id) { return int32_t(id.low()) - 1; }, {});
        for (FighterData& unit : data.myRoles) {
            unit.dict.set(PlayerConst::MP_INIT, 400);
            // With dodge at twice the unit's own hit, enough attacks on this side fail for the
            // "miss" texts to be compared.
            unit.dict.set(PlayerConst::DODGE_NEW, 2 * unit.dict[PlayerConst::HIT]);
        }
        Spectator live, later;
        const auto battle = make<Battle>(data.myRoles, data.waves, BattleSettings{.seed = seed}, &live);
        battle->run();
        later.watch(BattleReportDataParse::getReportBinary(*battle, {}, {}));

        // Makes sure that the fight had something to show; two empty lists would agree as well.
        EXPECT_TRUE(!live.fallen.empty() && live.cutIns > 0 && live.texts["miss"] > 0);
        EXPECT_EQ(later.fallen, live.fallen);
        EXPECT_EQ(later.aims, live.aims);
        EXPECT_EQ(later.cutIns, live.cutIns);
        EXPECT_EQ(later.texts["miss"], live.texts["miss"]);
        EXPECT_EQ(later.firstEnergy[0], 400);
        EXPECT_EQ(later.replay->curBattleNum, battle->curBattleNum);
        for (const DataCompare& shown : later.replay->compareData(BattleConst::CAMP_PART1)) {
            const Fighters fought = battle->getAllBattleFighters(BattleConst::CAMP_PART1);
            // Rows are matched by position, so the order of the two lists doesn't matter.
            const auto same = std::ranges::find(fought, shown.row, &Fighter::pos);
            ASSERT_NE(same, fought.end());
            EXPECT_EQ(shown.totalHurt, (*same)->totalHurt);
        }
    }
}

TEST(Replay, WhatIsLateOrForTheFallenIsSkipped)
{
    Spectator seen;
    seen.watch(duel(R"({"f":2,"a1":5,"a2":[0,-10]},{"f":1,"a1":5,"a2":[0,-20]},{"f":2,"a1":9,"a2":[6]},{"f":3,"a1":9,"a2":[6]},
                       {"f":3,"a1":1,"a2":[1,0,[6]]},{"f":3,"a1":5,"a2":[0,"x"]},{"f":3,"a1":99,"a2":[0]})"));
    // Of 100 health only the first event takes 10. The loss of 20 goes back to frame 1 after frame
    // 2 and is skipped, and "x" is no amount.
    EXPECT_EQ(seen.replay->getFighter(0)->data.curHP, 90);
    // The second death of 6 is not shown again.
    EXPECT_EQ(seen.fallen, std::vector{6});
    EXPECT_TRUE(seen.aims.empty());
}

TEST(Replay, AProjectileVanishesWithItsShooter)
{
    Spectator seen;
    // The shooter falls one frame after the shot. The event at frame 99 keeps the replay going
    // long enough for a projectile that stayed in the air to arrive and be noticed.
    seen.watch(duel(R"({"f":1,"a1":1,"a2":[1,0,[6]]},{"f":2,"a1":9,"a2":[0]},{"f":99,"a1":5,"a2":[6,-1]})"));
    EXPECT_EQ(seen.aims.size(), 1u);
    EXPECT_EQ(seen.bursts, 0);
}

TEST(Replay, NoRecordFloodsTheScreenOrKeepsTheViewerForLong)
{
    // In turn: no events, two floods in frame 0, thirty waves with a long wait in each, and thirty
    // that are over quickly.
    for (const Bytes& record : {duel(""), duel(often(R"({"f":0,"a1":10,"a2":[0,"A","c"]})")),
                                duel(often(R"({"f":0,"a1":11,"a2":[0,"a","s","e"]},{"f":0,"a1":1,"a2":[1,0,[6],[0]]})")),
                                duel(R"({"f":5000,"a1":5,"a2":[0,1]})", 30), duel(R"({"f":1,"a1":5,"a2":[0,1]})", 30)}) {
        Spectator seen;
        // watch() advances 33 ms a frame, so this allows the longest fight and three seconds more,
        // however many waves there are.
        EXPECT_LT(seen.watch(record), (BattleConst::LONGEST_FIGHT + 3000) / 33);
        EXPECT_LT(size_t(seen.effects) + seen.aims.size(), 400u);
    }
}
