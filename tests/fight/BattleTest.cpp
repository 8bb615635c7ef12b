/*
 * Runs fights in memory, without a screen, and checks them by what is left of health, energy and
 * buffs, or by the events in the battle's own record. A battle is built from two sides and its
 * settings. run() takes it to its end, while begin() followed by step() goes tick by tick and lets
 * a test reach in between; fighters exist once begin() has been called. A tick is 50 milliseconds,
 * 20 to a second, and most of the expected numbers follow from that. With a view attached,
 * enterFrame() turns real time into ticks.
 */
#include <gtest/gtest.h>

#include "devkit/server/sampleBattle.h"
#include "engine/base/log.h"
#include "engine/io/json.h"
#include "features/fight/arena.h"

using namespace PlayerConst;

// Counts the program's allocations. A test takes two readings and compares them.
extern int allocations;

namespace {

FighterData unit(int32_t slot, double health, std::vector<SkillData> skills = {})
{
    PvePetInfoData pet = sampleUnit(slot, health);
    FighterData data = getFighterData(pet.basePet, pet.petBProps);
    // Replaces the sample's own skills. Without an argument the unit has none: it stands there and
    // can be hit, but never strikes.
    data.skills = std::move(skills);
    return data;
}

// A blow at the front place of the line, every second.
SkillData blow(double damage)
{
    SkillData skill;
    skill.id = 1;
    skill.level = 1;
    skill.skillkCD = 1000;
    // The damage comes from base1, but attack has a part in it: in the table of hits below, an ATK
    // that is not a number turns a blow of 100 into nothing.
    skill.grown1 = ATK;
    skill.base1 = damage;
    skill.hits = 1;
    skill.hitGaps = {0};
    return skill;
}

// The limit is in milliseconds, so a wave lasts 90 seconds unless a test says otherwise.
WaveInfoData wave(std::vector<FighterData> pets, int32_t timeLimit = 90000)
{
    return {1, "map", "music", timeLimit, std::move(pets)};
}

BattleSettings seeded(uint64_t seed = 1)
{
    BattleSettings settings;
    settings.seed = seed;
    return settings;
}

// The recorded events of one kind as "tick:arguments", blank between them.
std::string recorded(const Battle& battle, int32_t kind, int32_t wave = 1)
{
    std::string all;
    Value events = engine::readJson(battle.events().text(battle.events().size()));
    for (const Value& event : events[wave].items()) {
        if (event["a1"].integer() != kind) continue;
        all += (all.empty() ? "" : " ") + event["f"].text() + ":";
        engine::writeJson(all, event["a2"]);
    }
    return all;
}

// Ids of the player's units begin at 1 and slots at 0.
int32_t ownSlot(Long id) { return int32_t(id.low()) - 1; }

}  // namespace

TEST(Battle, TheSameSeedGivesTheSameRecord)
{
    auto fight = [](uint64_t seed) { return fightArena(sampleBattle(20000), ownSlot, {}, {}, seeded(seed)); };
    auto first = fight(5), again = fight(5), other = fight(6);
    EXPECT_EQ(first->reportBytes, again->reportBytes);
    EXPECT_EQ(first->result, again->result);
    EXPECT_NE(first->reportBytes, other->reportBytes);
    EXPECT_EQ(first->dataComparePets1.size(), 6u);
    // Without any data there is no fight, and the result is empty instead of a battle with nobody
    // in it.
    EXPECT_FALSE(fightArena({}, ownSlot, {}, {}, seeded()));
}

TEST(Battle, RandomBattlesEnd)
{
    // The standard fixes the numbers of this generator for a given seed, so the same 60 battles
    // are fought on every platform. Nothing is compared: the test passes when every fight comes
    // back.
    std::mt19937 random(11);
    for (int i = 0; i < 60; ++i) {
        Bytes bytes(200);
        for (uint8_t& byte : bytes) byte = uint8_t(random());
        fightArena(
            randomBattle(bytes), [](Long id) { return int32_t(id.low()); }, {}, {}, seeded());
    }
}

TEST(Battle, TimeRunsOut)
{
    struct : IBattleView {
        void countdownTimer(double ms) override { shown.push_back(ms); }
        std::vector<double> shown;
    } view;
    Battle battle({unit(0, 100)}, {wave({unit(0, 100)}, 1000)}, seeded(), &view);
    battle.run();
    EXPECT_EQ(battle.victoryCampPart, BattleConst::DRAW);
    EXPECT_EQ(battle.curframes, 22);
    // From 1000, 21 countdowns of 50 lead to -50. Time is therefore up below zero and not at zero.
    EXPECT_EQ(view.shown.size(), 21u);
    EXPECT_EQ(view.shown.back(), -50);

    // This limit is over two million seconds, while 100000 ticks are 5000. What ends the fight is
    // a bound on the ticks, not the clock.
    Battle endless({unit(0, 100)}, {wave({unit(0, 100)}, INT32_MAX)}, seeded());
    endless.run();
    EXPECT_EQ(endless.victoryCampPart, BattleConst::DRAW);
    EXPECT_LE(endless.curframes, 100000);
}

TEST(Battle, GoesOnFromWaveToWave)
{
    FighterData weak = unit(1, 10);
    // Two blows of 50 fell the first opponent with 90. The second takes 60 a blow, which ends the
    // hero after two and the weak one after one, so the third wave is never reached.
    Battle battle({unit(0, 100, {blow(50)}), weak}, {wave({unit(0, 90)}), wave({unit(0, 1000, {blow(60)})}), wave({unit(0, 1)})},
                  seeded());
    battle.run();
    EXPECT_EQ(battle.victoryCampPart, BattleConst::LOSE);
    EXPECT_EQ(battle.curBattleNum, 2);
    EXPECT_EQ(battle.getStarCnt(), 1);
    // The first three characters are the tick, of two digits, and its colon. What stays is the
    // position: opponents count from 6.
    EXPECT_EQ(recorded(battle, RecordKeys::ACTION_DEAD).substr(3), "[6]");
    EXPECT_EQ(recorded(battle, RecordKeys::ACTION_MP, 2).substr(0, 8), "0:[6,0] ");  // only the new opponent is set up
    // Both have fallen by now, and the camp still lists them.
    EXPECT_EQ(battle.getAllBattleFighters(1).size(), 2u);

    // Nobody comes in the second wave: its list of events is empty, and the third keeps its own.
    Battle gap({unit(0, 100, {blow(50)})}, {wave({unit(0, 1)}), wave({}), wave({unit(0, 1)})}, seeded());
    gap.run();
    EXPECT_EQ(gap.victoryCampPart, BattleConst::WIN);
    // The texts include the tick, so equal texts also show that ticks start again from 0 with each
    // wave.
    EXPECT_EQ(recorded(gap, RecordKeys::ACTION_DEAD, 3), recorded(gap, RecordKeys::ACTION_DEAD));

    // The last two fall together, in the moment in which the time runs out as well.
    Battle both({unit(0, 10)}, {wave({unit(0, 10)}, 50)}, seeded());
    both.begin();
    both.step();
    for (Camp* camp : {&both.fighters, &both.monsters}) (*camp)[0]->updateHP(-10, {});
    both.run();
    EXPECT_EQ(both.getLeaveNumByCamp(1) + both.getLeaveNumByCamp(2), 0);
    EXPECT_EQ(both.victoryCampPart, BattleConst::DRAW);
}

TEST(Battle, BuffsActAndEnd)
{
    // All these buffs share the id 1, which is what lets one cover another. Seconds below zero
    // mean the whole wave.
    auto buff = [](int32_t type, int32_t type2, double strength, double seconds, bool isCover = false) {
        BuffData data;
        data.id = 1;
        data.type = type;
        data.type2 = type2;
        data.baseNum = strength;
        data.dur = seconds;
        data.isCover = isCover;
        return data;
    };
    struct {
        const char* why;
        std::vector<BuffData> buffs;
        int ticks;
        double health, attack;  // out of 1000 that began with 500, and 10
        size_t left;
    } rows[] = {
        {"heals at 0, 1, 2 seconds", {buff(0, 0, 100, 3)}, 59, 800, 10, 1},
        {"and at 3, when it ends", {buff(0, 0, 100, 3)}, 60, 900, 10, 0},
        {"a part of a second acts once", {buff(0, 0, 100, 0.5)}, 1, 600, 10, 0},
        {"poison leaves 1", {buff(0, 0, -300, 5)}, 25, 1, 10, 1},
        {"for the whole wave", {buff(1, ATK, 5, -1)}, 500, 500, 15, 1},
        {"two of them", {buff(1, ATK, 5, 1), buff(1, ATK, 5, 2)}, 20, 500, 15, 1},
        {"once only, when it covers", {buff(1, ATK, 5, 2, true), buff(1, ATK, 7, 2, true)}, 10, 500, 17, 1},
        {"times, and back", {buff(2, ATK, 4, 1)}, 20, 500, 10, 0},
        {"times nothing", {buff(2, ATK, 0, 1)}, 20, 500, 10, 0},
        {"an empty shield", {buff(4, 0, 0, 9)}, 1, 500, 10, 0},
    };
    // The heal of 100 acts at ticks 0, 20 and 40, so 59 ticks leave 800; tick 60 brings the last
    // 100 and removes it. The poison of 300 takes 500 to 200 and then stops at 1. After an attack
    // multiplied by 0 the old 10 has to come back, which no division could give.
    for (auto& row : rows) {
        Battle battle({unit(0, 1000)}, {wave({unit(0, 1000)})}, seeded());
        battle.begin();
        Fighter &holder = *battle.fighters[0], &giver = *battle.monsters[0];
        // Set after begin(), as there is no fighter to set it on before. Half health leaves room
        // for both healing and poison.
        holder.data.curHP = 500;
        holder.data.dict.set(ATK, 10);
        for (const BuffData& data : row.buffs) holder.addBuff(data, giver, blow(0));
        for (int i = 0; i < row.ticks; ++i) battle.step();
        EXPECT_DOUBLE_EQ(holder.data.curHP, row.health) << row.why;
        EXPECT_DOUBLE_EQ(holder.data.dict[ATK], row.attack) << row.why;
        EXPECT_EQ(holder.buffList.size(), row.left) << row.why;
    }

    // Sleep ends with the damage that it is worth, and the sleeper's cooldowns stand still.
    Battle battle({unit(0, 1000, {blow(1)})}, {wave({unit(0, 1000)})}, seeded());
    battle.begin();
    Fighter& sleeper = *battle.fighters[0];
    sleeper.data.skills[0].curInitCD = 100;
    sleeper.addBuff(buff(3, 6, 150, 60), *battle.monsters[0], blow(0));
    for (int i = 0; i < 50; ++i) battle.step();
    EXPECT_EQ(sleeper.data.skills[0].curInitCD, 100);
    // The sleep is worth 150 damage: 149 leave it on and one more ends it. Its 60 seconds are far
    // from over after 50 ticks, so it cannot be time that wakes the sleeper.
    sleeper.updateHP(-149, {});
    EXPECT_TRUE(sleeper.buff_sleep);
    sleeper.updateHP(-1, {});
    EXPECT_FALSE(sleeper.buff_sleep || sleeper.buff_dizz);

    // A stun makes its holder take a waiting hit at once, which brings a buff of its own. Both end.
    SkillData poisonous = blow(1);
    poisonous.buffs = {buff(0, 0, -1, 1)};
    make<Bullet>(*battle.monsters[0], poisonous, Fighters{&sleeper})->strike();
    sleeper.addBuff(buff(3, 5, 1, 1), *battle.monsters[0], blow(0));
    // Not a tick has passed since the strike. The waiting hit was taken inside addBuff(), so its
    // poison is already there beside the stun.
    EXPECT_EQ(sleeper.buffList.size(), 2u);
    for (int i = 0; i < 20; ++i) battle.step();
    EXPECT_EQ(sleeper.buffList.size(), 0u);
}

TEST(Battle, AHeapOfOneBuffKeepsNoOtherOut)
{
    // Static, so the log function can use it without capturing anything and it still exists if
    // something is logged after the test. Hence also the reset: a repeated run would go on from
    // the old count.
    static int logged;
    logged = 0;
    engine::setLog([](const std::string&) { ++logged; });
    Battle battle({unit(0, 1000)}, {wave({unit(0, 1000)})}, seeded());
    battle.begin();
    Fighter &holder = *battle.fighters[0], &giver = *battle.monsters[0];
    const BuffData stronger{.id = 1, .type = BuffConst::TYPE_1, .type2 = ATK, .baseNum = 1, .dur = -1};
    const BuffData stun{.id = 2, .type = BuffConst::TYPE_3, .type2 = BuffConst::TYPE2_5, .dur = 1};
    // 100 more than the limit of 2000. The surplus is dropped with one line in the log, not one
    // for each, and the other buff after it still finds room.
    for (int i = 0; i < 2100; ++i) holder.addBuff(stronger, giver, blow(0));
    EXPECT_EQ(holder.buffList.size(), 2000u);
    EXPECT_EQ(logged, 1);
    holder.addBuff(stun, giver, blow(0));
    EXPECT_TRUE(holder.buff_dizz);
}

TEST(Battle, ATappedUltimateStrikesBeforeTheNextSkill)
{
    SkillData ultimate = blow(500), jab = blow(1);
    ultimate.isManual = true;
    ultimate.useEnergy = 100;
    // The strike comes 0.3 seconds after the cast begins, which leaves a gap for the stun to fall
    // into.
    ultimate.hitGaps = {0.3};
    jab.id = 2;
    FighterData hero = unit(0, 1000, {jab, ultimate});
    hero.dict.set(MP_INIT, 100);
    BattleSettings settings = seeded();
    // The ultimate now waits for superSkill(), although its energy is there from the start.
    settings.isAuto = false;
    for (bool isStunned : {false, true}) {
        Battle battle({hero}, {wave({unit(0, 1000)}, 5000)}, settings);
        battle.begin();
        Fighter &fighter = *battle.fighters[0], &target = *battle.monsters[0];
        fighter.superSkill();
        if (isStunned) fighter.addBuff({.type = BuffConst::TYPE_3, .type2 = BuffConst::TYPE2_5, .dur = 1}, target, jab);
        battle.run();
        // In five seconds the jabs take a few points of 1000, so being down to half can only come
        // from the ultimate.
        EXPECT_EQ(target.data.curHP <= 500, !isStunned);
        EXPECT_NE(recorded(battle, RecordKeys::ACTION_BULLET).find(":[2,"), std::string::npos) << "it goes on fighting";
    }
}

TEST(Battle, NobodyStandsOutsideTheSlots)
{
    Battle battle({unit(5, 100)}, {wave({unit(0, 100)})}, seeded());
    battle.begin();
    EXPECT_EQ(battle.getFighter(5), battle.fighters[5]);
    EXPECT_EQ(battle.getFighter(6), battle.monsters[0]);
    // Positions 0 to 5 are the player's and 6 to 11 the opponents'. The extreme values are there
    // because subtracting 6 from the lowest one would overflow.
    for (int32_t pos : {-1, 12, 13, INT32_MIN, INT32_MAX}) EXPECT_EQ(battle.getFighter(pos), nullptr) << pos;
}

TEST(Battle, AHitDoesWhatItsSkillSays)
{
    using namespace SkillConst;
    struct Row {
        const char* why;
        // Changes the plain blow of 100 or the two fighters before the hit. Each row gets a new
        // battle and a new blow, so no row affects another.
        std::function<void(SkillData&, Fighter& shooter, Fighter& target)> given;
        double target, shooter, energy;  // what is left of 500 health each, and the energy that the target gains
    };
    auto extra = [](SkillData& skill, int32_t trigger, int32_t number, int32_t effect, int32_t value) {
        skill.extrigger = trigger;
        skill.extriggernum = number;
        skill.exeffect = effect;
        skill.exeffectvalue = value;
    };
    // Whole points arrive: 9.7 at a rate of 0.5 heals 4 and not 4.85, which gives 504.
    auto heal = [](SkillData& skill, double amount, double rate) {
        skill.hurtType = HURTTYPE_1;
        skill.base1 = amount;
        skill.hitGapRates = {rate};
    };
    // Both stand at 500 of 1000, which is 50 percent, and the trigger for low health still holds
    // at exactly 50: 20 percent more makes 120 and leaves 380. At 49 it does not. What the
    // attacker regains is 5 percent of the full 1000, so 50.
    const Row rows[] = {
        {"energy comes from damage", [](auto&, auto&, auto& target) { target.data.dict.set(MPI, 50); }, 400, 500, 50},
        {"half a hit", [](auto& skill, auto&, auto&) { skill.hitGapRates = {0.5}; }, 450, 500, 0},
        {"a hit of nothing", [](auto& skill, auto&, auto&) { skill.hitGapRates = {0}; }, 500, 500, 0},
        {"low health", [&](auto& skill, auto&, auto&) { extra(skill, EXTRIGGER_1, 50, EXEFFECT_1, 20); }, 380, 500, 0},
        {"not low enough", [&](auto& skill, auto&, auto&) { extra(skill, EXTRIGGER_1, 49, EXEFFECT_1, 20); }, 400, 500, 0},
        {"the attacker regains", [&](auto& skill, auto&, auto&) { extra(skill, EXTRIGGER_4, 0, EXEFFECT_2, 5); }, 400, 550, 0},
        {"only for a knock-out", [&](auto& skill, auto&, auto&) { extra(skill, EXTRIGGER_2, 0, EXEFFECT_2, 5); }, 400, 500, 0},
        {"which this is",
         [&](auto& skill, auto&, auto&) {
             extra(skill, EXTRIGGER_2, 0, EXEFFECT_2, 5);
             skill.base1 = 900;
         },
         0, 550, 0},
        {"under control",
         [&](auto& skill, auto&, auto& target) {
             extra(skill, EXTRIGGER_3, 0, EXEFFECT_1, 50);
             target.buff_silence = true;
         },
         350, 500, 0},
        {"reflected",
         [](auto&, auto&, auto& target) {
             // The first is a share of the damage and the second a fixed amount: 10 percent of 100
             // and 5 more cost the shooter 15.
             target.data.dict.set(BRBP, 10);
             target.data.dict.set(BRBD, 5);
         },
         400, 485, 0},
        {"invincible, with thorns",
         [](auto&, auto&, auto& target) {
             target.buff_Invincible = true;
             // The fixed part comes back even though the hit itself takes nothing.
             target.data.dict.set(BRBD, 5);
         },
         500, 495, 0},
        {"life steal",
         [](auto& skill, auto& shooter, auto&) {
             skill.bloodLevel = 1000;
             shooter.data.dict.set(LFS, 130);
         },
         400, 540, 0},
        {"healing is cut twice", [&](auto& skill, auto&, auto&) { heal(skill, 9.7, 0.5); }, 504, 500, 0},
        {"healing grows with the two survivors",
         [&](auto& skill, auto&, auto&) {
             heal(skill, 100, 1);
             extra(skill, EXTRIGGER_4, 0, EXEFFECT_1, 10);
         },
         630, 500, 0},
        {"a missing attribute", [](auto&, auto& shooter, auto&) { shooter.data.dict.set(ATK, NaN); }, 500, 500, 0},
    };
    for (const Row& row : rows) {
        // The second unit does nothing but live: the row about survivors needs two on the
        // shooter's side.
        Battle battle({unit(0, 1000), unit(1, 1000)}, {wave({unit(0, 1000)})}, seeded());
        battle.begin();
        Fighter &shooter = *battle.fighters[0], &target = *battle.monsters[0];
        shooter.data.curHP = target.data.curHP = 500;
        SkillData skill = blow(100);
        row.given(skill, shooter, target);
        // The shot is made by hand, past cooldown and aiming. No unit here has a skill, so nothing
        // else strikes during the two steps.
        make<Bullet>(shooter, skill, Fighters{&target})->strike();
        battle.step();  // a hit that interrupts is taken in the target's own turn
        battle.step();
        EXPECT_DOUBLE_EQ(target.data.curHP, row.target) << row.why;
        EXPECT_DOUBLE_EQ(shooter.data.curHP, row.shooter) << row.why;
        EXPECT_DOUBLE_EQ(target.data.curMP, row.energy) << row.why;
        // The shooter gains energy for a knock-out and for nothing else in the table.
        EXPECT_EQ(shooter.data.curMP, row.target == 0 ? BattleConst::KO_MONSTER_AWARDS_MP : 0) << row.why;
    }
}

TEST(Battle, ABreakingHitEndsAnAttack)
{
    SkillData volley = blow(1);
    volley.hits = 5;
    volley.hitGaps = {1, 1, 1, 1, 1};
    // Longer than the fight's 9 seconds, so each skill is used once.
    volley.skillkCD = 90000;
    volley.isCanBeBreak = true;
    SkillData breaker = blow(1);
    breaker.initCD = 1500;
    breaker.skillkCD = 90000;
    breaker.bulletTatget = SkillConst::BULLET_RELATIVE_1;
    for (bool isBreaking : {true, false}) {
        breaker.isCanBreakSkill = isBreaking;
        Battle battle({unit(0, 1000, {volley})}, {wave({unit(0, 1000, {breaker})}, 9000)}, seeded());
        battle.run();
        std::string shots = recorded(battle, RecordKeys::ACTION_BULLET);
        // The volley would fire at every full second, and the breaker hits at 1.5. Broken, the
        // volley has got one shot out, which makes 2 with the breaker's; unbroken it is 5 and 1.
        EXPECT_EQ(std::count(shots.begin(), shots.end(), ':'), isBreaking ? 2 : 6);  // with the breaker's own
    }
}

TEST(Battle, HitsComeAtTheirTimesAndAtMostFifty)
{
    SkillData three = blow(0);
    three.hurtType = SkillConst::HURTTYPE_2;
    three.skillkCD = 90000;
    three.hits = 3;
    three.hitGaps = {0.3, 0.2, 0.2f};  // the last is a little longer, as a 32-bit real: another tick
    Battle battle({unit(0, 100, {three})}, {wave({unit(0, 100)}, 5000)}, seeded());
    battle.run();
    // A gap counts the tick in which it starts. The cast is at tick 1, so 0.3 seconds, six ticks,
    // end at 6, and the next four at 9. The last gap is a trace above 0.2 and needs a fifth tick:
    // 13.
    EXPECT_EQ(recorded(battle, RecordKeys::ACTION_BULLET), "6:[1,0,[6]] 9:[1,0,[6]] 13:[1,0,[6]]");

    three.hitGaps = {NaN, 0.2, NaN};
    Battle unread({unit(0, 100, {three})}, {wave({unit(0, 100)}, 5000)}, seeded());
    unread.run();
    // A gap that is not a number counts as none: the first shot goes out with the cast, and the
    // third shares a tick with the second.
    EXPECT_EQ(recorded(unread, RecordKeys::ACTION_BULLET), "1:[1,0,[6]] 4:[1,0,[6]] 4:[1,0,[6]]");

    three.hits = INT32_MAX;
    // One gap serves all the hits here, and being 0 it would let all of them out in one tick.
    three.hitGaps = {0};
    Battle many({unit(0, 100, {three})}, {wave({unit(0, 100)}, 5000)}, seeded());
    many.run();
    std::string shots = recorded(many, RecordKeys::ACTION_BULLET);
    EXPECT_EQ(std::count(shots.begin(), shots.end(), ':'), 50);
}

TEST(Battle, StandsStillForCutIns)
{
    SkillData ultimate = blow(10);
    ultimate.cutinPlay = "cutin_1";
    ultimate.isManual = true;
    ultimate.castRes = "ult";
    ultimate.skillkCD = 90000;
    Battle battle({unit(0, 100, {ultimate}), unit(1, 100, {ultimate})}, {wave({unit(0, 100)}, 1000)}, seeded());
    battle.begin();
    int passes = 0;
    for (; battle.curframes < 2; ++passes) battle.step();
    // The tick count stands still while a cut-in plays. Each takes 21 passes, and the second waits
    // for the first: run together, they would need about half as many.
    EXPECT_EQ(passes, 1 + 2 * 21);
    battle.run();
    EXPECT_EQ(recorded(battle, RecordKeys::ACTION_CUTIN), "1:[0,\"Role_0\",\"cutin_1\"] 1:[1,\"Role_1\",\"cutin_1\"]");
    // Cut-in and cast carry the same tick in the record, however many passes lie between them.
    EXPECT_EQ(recorded(battle, RecordKeys::ACTION_CAST), "1:[0,\"ult\",\"\",\"\"] 1:[1,\"ult\",\"\",\"\"]");
}

// Ours shoots first and falls to poison before its shot takes effect.
TEST(Battle, OnlyWhatHasArrivedOutlivesItsShooter)
{
    for (bool isArrived : {true, false}) {
        SkillData shot = blow(70);
        shot.skillkCD = 90000;
        shot.hurtDelay = isArrived ? 1 : 0;
        shot.bulletTatget = isArrived ? 1 : 0;
        shot.bulletSpeed = isArrived ? 0 : 5;
        // The second unit keeps the side alive. Otherwise the shooter's fall would end the battle
        // before the shot could take effect.
        Battle battle({unit(0, 100, {shot}), unit(1, 100)}, {wave({unit(0, 100)}, 9000)}, seeded());
        battle.begin();
        for (int i = 0; i < 10; ++i) battle.step();
        battle.fighters[0]->updateHP(-100, {});
        for (int i = 0; i < 100; ++i) battle.step();
        // A fallen fighter's place becomes null, so code that goes through a camp has to expect
        // gaps.
        EXPECT_EQ(battle.fighters[0], nullptr);
        EXPECT_EQ(battle.monsters[0]->data.curHP, isArrived ? 30 : 100);
    }
}

TEST(Battle, AQuietTickAllocatesNothing)
{
    FighterData waiting = unit(0, 1000, {blow(1)});
    // 60 seconds are 1200 ticks, more than the 1030 of this test, so the blow never comes and the
    // ticks stay quiet.
    waiting.skills[0].initCD = 60000;
    Battle battle({waiting, unit(4, 1000)}, {wave({waiting, unit(5, 1000)})}, seeded());
    battle.begin();
    BuffData buff;
    buff.type = BuffConst::TYPE_1;
    buff.type2 = ATK;
    buff.dur = -1;
    battle.fighters[0]->addBuff(buff, *battle.monsters[0], waiting.skills[0]);
    // Gives the lists and buffers time to reach their size before the count begins.
    for (int i = 0; i < 30; ++i) battle.step();
    int before = allocations;
    for (int i = 0; i < 1000; ++i) battle.step();
    EXPECT_EQ(allocations, before);
    // Shows that the ticks were really played, as a battle that stands still would allocate
    // nothing either.
    EXPECT_EQ(battle.curframes, 1030);
}

TEST(Battle, ShownItWaitsForTheView)
{
    struct : IBattleView {
        void doAction(Fighter&, const std::string& action, const Callback<void()>& end) override
        {
            // Only the end of the cast is kept, to be called when the test likes. The ends of
            // other actions are dropped, and the fight goes on without them.
            if (action == "cast") castEnds.push_back(end);
        }
        int getBoxLength() override { return boxes; }
        void battleResult() override { isOver = true; }
        std::vector<Callback<void()>> castEnds;
        int boxes = 1;  // nobody has opened it yet
        bool isOver = false;
    } view;
    SkillData ultimate = blow(100);
    ultimate.castRes = "cast";
    ultimate.isManual = true;
    ultimate.useEnergy = 100;
    ultimate.bulletTatget = 1;
    BattleSettings settings = seeded();
    settings.isLive = true;
    settings.isAuto = settings.isBattleRecord = false;
    FighterData hero = unit(0, 1000, {ultimate});
    hero.dict.set(MP_INIT, 150);
    {
        Battle battle({hero}, {wave({unit(0, 100)})}, settings, &view);
        battle.begin();
        for (int i = 0; i < 100; ++i) battle.enterFrame(33);
        // 100 frames of 33 milliseconds are 3300, and at 50 to a tick that makes 66.
        EXPECT_EQ(battle.curframes, 66);
        battle.clock.pause(Pause::menu);
        battle.clock.pause(Pause::tutorial);
        battle.clock.goon(Pause::tutorial);  // lifts only its own
        for (int i = 0; i < 100; ++i) battle.enterFrame(33);
        // The time spent in the pause is not saved up, or these frames would be played all at once
        // later.
        EXPECT_EQ(battle.curframes, 66);
        battle.clock.goon(Pause::menu);

        Fighter& fighter = *battle.fighters[0];
        EXPECT_TRUE(fighter.isCanUseSuperSkill && view.castEnds.empty());  // it is the player's to cast
        fighter.superSkill();
        for (int i = 0; i < 30; ++i) battle.enterFrame(33);
        ASSERT_EQ(view.castEnds.size(), 1u);
        // The cast asks for 100 and takes the whole 150.
        EXPECT_EQ(fighter.data.curMP, 0);
        view.castEnds[0]();
        // Without a guard this second call would let the skill strike again.
        view.castEnds[0]();  // comes once
        for (int i = 0; i < 10; ++i) battle.enterFrame(33);
        EXPECT_EQ(battle.victoryCampPart, BattleConst::WIN);
        for (int i = 0; i < 200; ++i) battle.enterFrame(33);
        // The fight is won, but the result waits as long as the view reports a box, here for more
        // than six seconds.
        EXPECT_FALSE(view.isOver);
        view.boxes = 0;
        for (int i = 0; i < 70; ++i) battle.enterFrame(33);
        EXPECT_TRUE(view.isOver);
    }
    // The view outlives the battle and still holds the callback, so the callback must notice by
    // itself that its battle no longer exists.
    view.castEnds[0]();  // the battle is gone, and nothing happens
}
