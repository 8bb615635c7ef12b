#pragma once
#include <cstdint>
#include <string>
#include <vector>

struct FighterData;

// What the numbers of a buff mean.
namespace BuffConst {
inline constexpr int32_t EVER_TIME = 1000;  // a lasting buff acts again after this time, ms

inline constexpr int32_t TYPE_0 = 0;  // health or energy, by type2
inline constexpr int32_t TYPE_1 = 1;  // added to the attribute type2
inline constexpr int32_t TYPE_2 = 2;  // the attribute type2 times this
inline constexpr int32_t TYPE_3 = 3;  // control, by type2
inline constexpr int32_t TYPE_4 = 4;  // shield, by type2
inline constexpr int32_t TYPE_5 = 5;  // invincible

inline constexpr int32_t TYPE2_0 = 0;  // health
inline constexpr int32_t TYPE2_1 = 1;  // energy
inline constexpr int32_t TYPE2_2 = 2;  // confusion: strikes a random side
inline constexpr int32_t TYPE2_3 = 3;  // silence: no ultimate
inline constexpr int32_t TYPE2_4 = 4;  // charm: strikes its own side
inline constexpr int32_t TYPE2_5 = 5;  // stun
inline constexpr int32_t TYPE2_6 = 6;  // sleep: a stun that damage ends

inline constexpr int32_t TYPE_4_0 = 0;  // against physical damage
inline constexpr int32_t TYPE_4_1 = 1;  // against magic damage
inline constexpr int32_t TYPE_4_2 = 2;  // against all damage

inline constexpr int32_t CAMP_0 = 0;  // whom the skill strikes, and the opponents that the buff chooses
inline constexpr int32_t CAMP_1 = 1;  // the caster's side, at each hit
inline constexpr int32_t CAMP_2 = 2;  // the caster's side; with range 0 the caster
inline constexpr int32_t CAMP_3 = 3;  // whom the skill strikes
}  // namespace BuffConst

// One buff that a skill gives.
struct BuffData {
    int32_t id = 0;
    int32_t skillId = 0;
    int32_t type = 0, type2 = 0;
    std::string effect;  // shown on the figure while it lasts
    double buffGrown = 0, baseNum = 0;
    double dur = 0;                         // seconds; -1 for the rest of the wave; 0 acts once
    bool isCover = false;                   // given again it refreshes the one that runs
    int32_t camp = 0, range = 0, rule = 0;  // who gets it
    double propNum = 0;                     // its strength at the skill's level

    bool isForStruck() const { return camp == BuffConst::CAMP_0 || camp == BuffConst::CAMP_3; }
    bool isForCaster() const { return camp == BuffConst::CAMP_1 || camp == BuffConst::CAMP_2; }
};

// What the numbers of a skill mean.
namespace SkillConst {
inline constexpr int32_t SKILLTYPE_0 = 0;  // active
inline constexpr int32_t SKILLTYPE_1 = 1;
inline constexpr int32_t SKILLTYPE_2 = 2;  // halo: cast once in each wave
inline constexpr int32_t SKILLTYPE_3 = 3;  // passive

inline constexpr int32_t CAMP_0 = 0;  // opponents
inline constexpr int32_t CAMP_1 = 1;  // own side
inline constexpr int32_t CAMP_2 = 2;  // own side; with range 0 the fighter itself

inline constexpr int32_t RANGE_0 = 0;  // the target alone
inline constexpr int32_t RANGE_1 = 1;  // and the other place of its line
inline constexpr int32_t RANGE_2 = 2;  // its row
inline constexpr int32_t RANGE_3 = 3;  // and its neighbours
inline constexpr int32_t RANGE_4 = 4;  // everybody

inline constexpr int32_t TARGETRULE_0 = 0;  // front place of the caster's line
inline constexpr int32_t TARGETRULE_1 = 1;  // back place of the caster's line
inline constexpr int32_t TARGETRULE_2 = 2;  // random
inline constexpr int32_t TARGETRULE_3 = 3;  // least share of health
inline constexpr int32_t TARGETRULE_4 = 4;  // highest share of health
inline constexpr int32_t TARGETRULE_5 = 5;  // least energy
inline constexpr int32_t TARGETRULE_6 = 6;  // most energy

inline constexpr int32_t HURTTYPE_0 = 0;  // damage
inline constexpr int32_t HURTTYPE_1 = 1;  // healing
inline constexpr int32_t HURTTYPE_2 = 2;  // buffs only

inline constexpr int32_t BULLET_SINGLE = 0;     // one projectile for each target
inline constexpr int32_t BULLET_RANGE = 1;      // one for all, at the first
inline constexpr int32_t BULLET_LINE1 = 2;      // one for all, at the lowest slot
inline constexpr int32_t BULLET_LINE2 = 3;      // one for all, at the middle of the line or row
inline constexpr int32_t BULLET_RANGE_ALL = 4;  // one for all, at the middle of the side

inline constexpr int32_t BULLET_RELATIVE_0 = 0;  // starts at the shooter
inline constexpr int32_t BULLET_RELATIVE_1 = 1;  // starts where it aims
inline constexpr int32_t BULLET_RELATIVE_2 = 2;  // starts at (0, 0) and follows its way points only

inline constexpr int32_t PASSIVE_TYPE1 = 1;  // skills cost less energy
inline constexpr int32_t PASSIVE_TYPE2 = 2;  // resists control, percent

inline constexpr int32_t EXTRIGGER_1 = 1;  // the target's health is low
inline constexpr int32_t EXTRIGGER_2 = 2;  // always; its healing comes from a knock-out only
inline constexpr int32_t EXTRIGGER_3 = 3;  // the target is under control
inline constexpr int32_t EXTRIGGER_4 = 4;  // always, and healing grows with the surviving friends
inline constexpr int32_t EXEFFECT_1 = 1;   // more damage and healing
inline constexpr int32_t EXEFFECT_2 = 2;   // the attacker regains health

inline constexpr int32_t MAX_HITS = 50;  // of one use
}  // namespace SkillConst

// One skill of one fighter, with the formulas of battle.
struct SkillData {
    int32_t id = 0, level = 0, type = 0;
    double initCD = 0;     // ms before its first use in a wave
    double commandCD = 0;  // ms for which it holds back the fighter's other skills
    double skillkCD = 0;   // ms before it can be used again
    bool isCanBeBreak = false, isCanBeHurtBreak = false, isCanBeFlash = false, isCanBreakSkill = false;
    int32_t camp = 0, range = 0, rule = 0;
    int32_t priority = 0;
    bool isManual = false;  // the fighter's ultimate
    int32_t addEnergy = 0, useEnergy = 0;
    int32_t hurtType = 0;
    double normalAttackCoefficient = 0, magicAttackCoefficient = 0;
    int32_t grown1 = 0;
    double base1 = 0, value1 = 0;
    int32_t grown2 = 0;
    double base2 = 0, value2 = 0;
    int32_t bloodLevel = 0;  // life steal, percent
    int32_t hits = 0;
    std::vector<double> hitGaps;      // seconds before each hit
    std::vector<double> hitGapRates;  // each hit's share of damage or healing
    std::vector<BuffData> buffs;
    int32_t bulletSpeed = 0, bulletTatget = 0;
    std::string bulletTrack;  // way points: "0,-100|50,0"
    int32_t bulletBehavior = 0;
    std::string castRes, shootRes;
    std::string castEffect, shootEffect, bulletEffect, hitEffect, hurtEffect;
    std::string castSound, shootSound, bulletSound, hitSound;
    std::string cutinPlay;
    double shootDelay = 0;
    double hurtDelay = 0;  // seconds from the arrival to the blow
    int32_t slot = 0;
    int32_t extrigger = 0, extriggernum = 0, exeffect = 0, exeffectvalue = 0;

    double grow1Num() const { return base1 + value1 * (level - 1.0); }
    double grow2Num() const { return base2 + value2 * (level - 1.0); }
    double hitGap(int32_t hit) const;
    double hitRate(int32_t hit) const { return size_t(hit) < hitGapRates.size() ? hitGapRates[size_t(hit)] : 1; }

    // What one hit does. The damage uses up the shields of who is hit.
    double computeFinalHurt(const FighterData& ATK, FighterData& DTF, bool crit) const;
    double computeFinalBlood(const FighterData& ATK, const FighterData& DTF) const;
    double addBlood(const FighterData& ATK, double realATK, int32_t DTFRoleLevel) const;

    // Chances, from 0 to 1.
    static double hitChance(const FighterData& ATK, const FighterData& DTF);
    static double critChance(const FighterData& ATK, const FighterData& DTF);
    static double ctrlChance(int32_t skillLevel, const FighterData& DTF, double extReduceRate);

    // Cooldowns, shortened by what the fighter's attributes are when it uses a skill.
    void initSkill(const FighterData& fighterData);
    void initSkillCD();
    void countdown();
    bool isCanUseSkill() const { return curInitCD <= 0 && curSkillCD <= 0; }
    double getCommonCD(const FighterData& fighterData);
    void resetCD(const FighterData& fighterData);

    double curInitCD = 0, curSkillCD = 0;  // ms left

private:
    void readFactors(const FighterData& fighterData);
    double addition(int32_t attribute) const;

    double CDRP = 1, CDRD = 0;
};
