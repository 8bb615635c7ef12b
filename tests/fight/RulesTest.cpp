// The rules one by one, each row worked out by hand.
#include <gtest/gtest.h>

#include "features/fight/Battle.h"
#include "features/fight/battleData.h"
#include "features/fight/steering.h"

using namespace PlayerConst;

namespace {

// A fighter with known values only. All properties from HP_MAX to HP_INIT become 0, then the
// percentages 100, and the given ones come last so that they can replace either.
FighterData with(std::initializer_list<std::pair<int32_t, double>> props)
{
    FighterData data;
    for (int32_t key = HP_MAX; key <= HP_INIT; ++key) data.dict.set(key, 0);
    for (int32_t key : {ADM, MDM, HEL, HELL, CDRP}) data.dict.set(key, 100);
    for (auto [key, value] : props) data.dict.set(key, value);
    return data;
}

}  // namespace

TEST(Skill, Damage)
{
    // The common shield takes physical damage, the skill shield magic damage, and the last one
    // what remains after a critical hit. In "all three" 100 - 40 and 100 - 60 leave 60 + 40, and
    // 70 less is 30. A critical hit counts one and a half times: 100 becomes 150, which leaves 50
    // of a last shield of 200.
    struct {
        const char* why;
        double physical, magic, added;  // the attacker's
        double common, skill, all;      // the target's shields
        bool crit;
        double damage, commonLeft, skillLeft, allLeft;
    } rows[] = {
        {"plain", 300, 100, 0, 0, 0, 0, false, 400, 0, 0, 0},
        {"critical", 300, 100, 0, 0, 0, 0, true, 600, 0, 0, 0},
        {"nothing left still hurts", 10, 0, -50, 0, 0, 0, false, 1, 0, 0, 0},
        {"a shield takes all", 30, 0, 0, 50, 0, 0, false, 0, 20, 0, 0},
        {"a shield breaks", 80, 0, 0, 50, 0, 0, false, 30, 0, 0, 0},
        {"the magic part goes past the common shield", 30, 0.5, 0, 50, 0, 0, false, 1, 20, 0, 0},
        {"a magic shield with no magic to take", 0, 0, 0, 0, 10, 0, false, 0, 0, 10, 0},
        {"the last shield takes the critical damage", 100, 0, 0, 0, 0, 200, true, 0, 0, 0, 50},
        {"all three", 100, 100, 0, 40, 60, 70, false, 30, 0, 0, 0},
    };
    SkillData skill;
    skill.level = 1;
    skill.normalAttackCoefficient = skill.magicAttackCoefficient = 1;
    for (auto& row : rows) {
        // Both are made anew for each row, because computeFinalHurt() uses up the target's
        // shields.
        FighterData attacker = with({{ATK, row.physical}, {MAG, row.magic}, {ADMA, row.added}}), target = with({});
        target.shields_common = row.common;
        target.shields_skill = row.skill;
        target.shields_all = row.all;
        EXPECT_DOUBLE_EQ(skill.computeFinalHurt(attacker, target, row.crit), row.damage) << row.why;
        EXPECT_DOUBLE_EQ(target.shields_common, row.commonLeft) << row.why;
        EXPECT_DOUBLE_EQ(target.shields_skill, row.skillLeft) << row.why;
        EXPECT_DOUBLE_EQ(target.shields_all, row.allLeft) << row.why;
    }

    // Growth counts from level 2, half of the defence counts, and two negatives make a wound.
    skill.level = 3;
    // At level 3 the growth is 5 + 2 * 10 = 25. Against a defence of 50 that makes 100 + 25 - 25 =
    // 100.
    skill.grown2 = ATK;
    skill.base2 = 5;
    skill.value2 = 10;
    FighterData attacker = with({{ATK, 100}}), target = with({{DEF, 50}});
    EXPECT_DOUBLE_EQ(skill.computeFinalHurt(attacker, target, false), 100);
    // Here 100 + 25 - 250 is -125, and a resistance of 200 against 100 makes the factor -1, so the
    // target loses 125.
    target = with({{DEF, 500}, {ADMR, 200}});
    EXPECT_DOUBLE_EQ(skill.computeFinalHurt(attacker, target, false), 125);
}

TEST(Skill, HealingAndLifeSteal)
{
    SkillData skill;
    skill.level = 1;
    skill.normalAttackCoefficient = 2;
    skill.bloodLevel = 50;
    // (100 * 2 + 10) is 210; 150 percent from the healer and 50 percent from the healed make
    // 157.5.
    EXPECT_DOUBLE_EQ(skill.computeFinalBlood(with({{ATK, 100}, {ADMA, 10}, {HEL, 150}}), with({{HELL, 50}})), 157.5);
    // Healing without any strength still gives 1.
    EXPECT_DOUBLE_EQ(skill.computeFinalBlood(with({}), with({})), 1);
    EXPECT_EQ(skill.addBlood(with({{LFS, 100}}), 1000, 50), 16);
    EXPECT_EQ(skill.addBlood(with({{LFS, 1}}), 10, 50), 1);  // a little is paid as 1
}

TEST(Skill, Chances)
{
    // The chance is the square root of hit / dodge, held between 0.3 and 1: 81 / 100 gives 0.9.
    // Without a dodge above 0 every attack hits, and a negative hit falls to the lower bound.
    struct {
        double hit, dodge, chance;
    } hits[] = {{81, 100, 0.9}, {0, 100, 0.3}, {200, 100, 1}, {5, 0, 1}, {0, 0, 1}, {50, -20, 1}, {-50, 20, 0.3}};
    for (auto& row : hits)
        EXPECT_DOUBLE_EQ(SkillData::hitChance(with({{HIT, row.hit}}), with({{DODGE_NEW, row.dodge}})), row.chance) << row.hit;

    // The rows fit half of (sum - resistance) / sum, held between 0 and 0.5, where sum is rating +
    // extra. 100 against 20 gives half of 0.8, so 0.4; 10 against -50 would give 3 and is cut to
    // 0.5. A sum of 0 or less gives no chance.
    struct {
        double rating, extra, resistance, chance;
    } crits[] = {{60, 40, 20, 0.4}, {10, 0, 20, 0}, {0, 0, 0, 0}, {10, -20, 50, 0}, {0, 0, -5, 0}, {10, 0, -50, 0.5}};
    for (auto& row : crits) {
        double chance = SkillData::critChance(with({{ACRI, row.rating}, {MCRI, row.extra}}), with({{ACRIR, row.resistance}}));
        EXPECT_DOUBLE_EQ(chance, row.chance) << row.rating << " + " << row.extra << " against " << row.resistance;
    }

    FighterData strong = with({});
    strong.level = 1000;
    // A much stronger target leaves the lowest chance, 0.1. Its resistance is taken off after that
    // bound, so the next line can reach 0 or less.
    EXPECT_DOUBLE_EQ(SkillData::ctrlChance(1, strong, 0), 0.1);
    EXPECT_LE(SkillData::ctrlChance(1, strong, 0.1), 0);
    EXPECT_DOUBLE_EQ(SkillData::ctrlChance(10, with({}), 0.2), 0.8);
}

TEST(Skill, Cooldowns)
{
    SkillData skill;
    skill.initCD = 2000;
    skill.skillkCD = 3000;
    FighterData owner = with({{CDRD, -500}});
    // Starts at 1, so the answer is one more than the calls of countdown() that were needed.
    auto ticksUntilReady = [&] {
        int ticks = 1;
        for (; !skill.isCanUseSkill(); ++ticks) skill.countdown();
        return ticks;
    };
    skill.initSkill(owner);
    // The first use waits for initCD: 2000 - 500 is 1500, at 50 a tick 30 countdowns, plus the one
    // counted at the start.
    EXPECT_EQ(ticksUntilReady(), 31);
    skill.resetCD(owner);
    // After a use skillkCD counts instead: 3000 - 500 is 2500, which takes 50 countdowns.
    EXPECT_EQ(ticksUntilReady(), 51);
}

TEST(Skill, HitsAreReadFromTheirText)
{
    // Commas part the hits, and an underscore parts the gap of a hit from its rate. A missing gap
    // reads as 0 and a missing rate as 1, but a written 0 stays: "1_,2_0," has three hits with the
    // rates 1, 0 and 1.
    struct {
        const char* text;
        std::vector<double> gaps, rates;
    } rows[] = {{"", {0}, {1}}, {"0.3", {0.3}, {1}}, {"0.3,0.2_0.5", {0.3, 0.2}, {1, 0.5}}, {"1_,2_0,", {1, 2, 0}, {1, 0, 1}}};
    for (auto& row : rows) {
        PveSkillInfoData sent;
        sent.hitsInterval = row.text;
        SkillData skill = getSkillList({sent}, {}).front();
        EXPECT_EQ(skill.hitGaps, row.gaps) << row.text;
        EXPECT_EQ(skill.hitGapRates, row.rates) << row.text;
    }
}

TEST(Targeting, RulesAndAreas)
{
    // Slots 0 to 2 are the front row and 3 to 5 stand behind them, so 1 and 4 share a line. Range
    // 1 reaches the line, 2 the row, 3 the target with its neighbours, and 4 everybody. The target
    // comes first in range 3, as in "1204". An unknown rule or range reaches nobody.
    struct {
        const char* standing;  // slots
        int32_t caster, rule, range;
        const char* reached;
    } rows[] = {
        {"012345", 4, 0, 0, "1"},   {"0345", 4, 0, 0, "0"},    {"34", 4, 0, 0, "4"},  // front of the line, then the nearest
        {"012345", 1, 1, 0, "4"},   {"0123", 5, 1, 0, "3"},    {"12", 0, 1, 0, "1"},  // back of the line
        {"012345", 0, 2, 0, "5"},   {"012", 0, 2, 0, "2"},                            // the random slot is 5
        {"012345", 0, 3, 0, "2"},   {"012345", 0, 4, 0, "0"},                         // 2 and 4 are the weakest
        {"012345", 0, 5, 0, "0"},   {"12345", 0, 6, 0, "5"},                          // energy is 100 a slot
        {"", 0, 3, 4, ""},          {"012345", 0, 7, 4, ""},   {"012345", 0, 0, 5, ""},     {"012345", 0, 0, 1, "03"},
        {"01345", 2, 1, 1, "5"},    {"345", 1, 1, 2, "345"},   {"012345", 1, 0, 3, "1204"}, {"012345", 0, 1, 3, "340"},
        {"012345", 2, 0, 3, "215"}, {"1245", 2, 0, 4, "1245"},
    };
    for (auto& row : rows) {
        // Owns the fighters. The camp below has plain pointers to them, null where nobody stands.
        std::vector<std::unique_ptr<Fighter>> all;
        Camp camp{};
        for (const char* slot = row.standing; *slot; ++slot) {
            FighterData data = with({{HP_MAX, 100}});
            data.locate = *slot - '0';
            // 2 and 4 are equally weak, and the lower slot wins the tie. For the strongest it is
            // slot 0 among those with 100.
            data.curHP = *slot == '2' || *slot == '4' ? 50 : 100;
            data.curMP = 100 * data.locate;
            all.push_back(std::make_unique<Fighter>(nullptr, 2, data));
            all.back()->isCanBeAtk = true;
            camp[size_t(data.locate)] = all.back().get();
        }
        std::string reached;
        // Without a target the text stays empty, which is what the rows without a reached slot
        // expect.
        if (Fighter* target = checkRule(camp, row.caster, row.rule, 5)) {
            for (Fighter* one : checkRange(*target, camp, row.range)) reached += char('0' + one->pos);
        }
        EXPECT_EQ(reached, row.reached) << row.standing << ": caster " << row.caster << ", rule " << row.rule << ", range "
                                        << row.range;
    }
}

TEST(Bullet, FollowsItsWayPointsAndAlwaysArrives)
{
    FighterData data = with({});
    data.locate = 1;
    Fighter shooter(nullptr, 2, data), target(nullptr, 1, data);
    SkillData skill;
    skill.bulletTrack = "0,-100|50,0|50,0";
    Bullet bullet(shooter, skill, {&target});
    EXPECT_EQ(bullet.vehicle.position, Vector2D(440, 400));
    EXPECT_EQ(bullet.targetPos, Vector2D(200, 420));

    // A flight ends after 201 ticks at the latest. The track without numbers needs exactly these;
    // the quick one and the one with nowhere to go may use them up.
    struct {
        const char* why;
        int32_t speed, start;
        const char* track;
        int fewest, most;  // ticks
    } rows[] = {
        {"the usual", 0, 0, "", 4, 12},
        {"slow", 5, 0, "", 40, 60},
        {"it starts where it aims", 0, 1, "", 1, 1},
        {"too quick to turn", 400, 0, "0,-300", 1, 201},
        {"nowhere to go", 30, 2, "", 1, 201},
        {"no numbers", 30, 0, "x,y|z", 201, 201},
    };
    for (auto& row : rows) {
        skill.bulletSpeed = row.speed;
        skill.bulletTatget = row.start;
        skill.bulletTrack = row.track;
        Bullet flying(shooter, skill, {&target});
        // Starts at 1, because the call of fly() that reports the arrival is a tick too.
        int ticks = 1;
        while (!flying.fly()) ++ticks;
        EXPECT_GE(ticks, row.fewest) << row.why;
        EXPECT_LE(ticks, row.most) << row.why;
    }
}

TEST(Steering, Behaviours)
{
    // A vector without length has no direction, so it gets the one to the right instead of a
    // division by zero.
    EXPECT_EQ(Vector2D().normalize(), Vector2D(1, 0));
    // The length of (3, 4) is 5; cut to 2.5, both parts are halved. A limit above the length
    // changes nothing.
    EXPECT_EQ(Vector2D(3, 4).truncate(2.5), Vector2D(1.5, 2));
    EXPECT_EQ(Vector2D(3, 4).truncate(10), Vector2D(3, 4));

    SteeredVehicle vehicle;
    vehicle.arrive({});  // there already: no force
    vehicle.update();
    EXPECT_EQ(vehicle.position, Vector2D());

    vehicle.seek({100, 0});
    vehicle.seek({0, 100});  // forces add up, and are cut once
    vehicle.update();
    // Two equal forces at right angles point to 45 degrees, which is 0.785398, and together they
    // are cut to a length of 1.
    EXPECT_NEAR(vehicle.velocity.length(), 1, 1e-12);
    EXPECT_NEAR(vehicle.velocity.angle(), 0.785398, 1e-6);

    vehicle.reset();
    // Dividing by a mass of -1 would push the vehicle away from its goal, to the left.
    vehicle.mass = -1;  // counts as the least
    vehicle.seek({100, 0});
    vehicle.update();
    EXPECT_EQ(vehicle.velocity, Vector2D(20, 0));

    vehicle.reset();
    vehicle.followPath({{5, 0}, {100, 0}});
    // The first way point is near enough to count as reached, so the vehicle already heads for the
    // second.
    EXPECT_EQ(vehicle.pathIndex, 1);
    vehicle.position = {95, 0};
    vehicle.followPath({{5, 0}, {100, 0}});
    // Near the last point the index stays there unless the path is a loop; then it goes back to 0.
    EXPECT_EQ(vehicle.pathIndex, 1);
    vehicle.followPath({{5, 0}, {100, 0}}, true);
    EXPECT_EQ(vehicle.pathIndex, 0);
}
