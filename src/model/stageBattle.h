#pragma once
#include "model/units.h"

// Everything a battle needs, as the server sends it in answer to every battle start, and what it tells
// and hears at the end.

struct PveSkillInfoData {
    int32_t id = 0, level = 0, type = 0;
    int32_t worldCd = 0;    // cooldown for all skills of the fighter after a cast
    int32_t selfCd = 0;     // this skill's own
    int32_t initialCd = 0;  // at the start of a wave
    int32_t skillBreak = 0, hurtBreak = 0, beDodge = 0, otherBreak = 0;
    int32_t camp = 0, scope = 0, choose = 0;  // whose side, how far, chosen how
    int32_t priority = 0;
    int32_t manual = 0;
    int32_t mpAdd = 0, mpUse = 0;
    int32_t dmgType = 0;
    double aDmgRate = 0, mDmgRate = 0;
    int32_t grown1 = 0;
    double base1 = 0, value1 = 0;
    int32_t grown2 = 0;
    double base2 = 0, value2 = 0;
    std::string grownDescription;
    int32_t lfsRate = 0;
    int32_t hits = 0;
    std::string hitsInterval;  // "0.3,0.2_0.5": seconds before each hit, with its share of the damage
    double shooteffectlag = 0, hurtlag = 0;
    int32_t bulletSpeed = 0, bulletTatget = 0;
    std::string bulletTrack;
    int32_t bulletHit = 0;
    std::string castRes, shootRes;
    std::string castEffect, shootEffect, bulletEffect, hitEffect, hurteffect;
    std::string castSound, shootSound, bulletSound, hitSound;
    int32_t slot = 0;
    std::string cutinplay;
    int32_t extrigger = 0, extriggernum = 0, exeffect = 0, exeffectvalue = 0;
};
inline constexpr auto skillLayout = [](auto& wire, auto& skill) {
    wire(skill.id, skill.level, skill.type, skill.worldCd, skill.selfCd, skill.initialCd, skill.skillBreak, skill.hurtBreak,
         skill.beDodge, skill.otherBreak, skill.camp, skill.scope, skill.choose, skill.priority, skill.manual, skill.mpAdd,
         skill.mpUse, skill.dmgType, skill.aDmgRate, skill.mDmgRate);
    wire(skill.grown1, skill.base1, skill.value1, skill.grown2, skill.base2, skill.value2, skill.grownDescription, skill.lfsRate,
         skill.hits, skill.hitsInterval, skill.shooteffectlag, skill.hurtlag);
    wire(skill.bulletSpeed, skill.bulletTatget, skill.bulletTrack, skill.bulletHit, skill.castRes, skill.shootRes,
         skill.castEffect, skill.shootEffect, skill.bulletEffect, skill.hitEffect, skill.hurteffect, skill.castSound,
         skill.shootSound, skill.bulletSound, skill.hitSound);
    wire(skill.slot, skill.cutinplay, skill.extrigger, skill.extriggernum, skill.exeffect, skill.exeffectvalue);
};

struct PveBuffInfoData {
    int32_t skillId = 0;  // the skill that gives it
    int32_t buffId = 0;
    int32_t buffCamp = 0, buffScope = 0, buffChoose = 0;  // whose side, how far, chosen how
    double buffBase = 0, buffGrown = 0;
    int32_t buffLast = 0;  // seconds
    int32_t type1 = 0, type2 = 0;
    std::string effectId;
    int32_t stack = 0;  // not 0: given again it refreshes the one that runs
};
inline constexpr auto buffLayout = [](auto& wire, auto& buff) {
    wire(buff.skillId, buff.buffId, buff.buffCamp, buff.buffScope, buff.buffChoose, buff.buffBase, buff.buffGrown, buff.buffLast,
         buff.type1, buff.type2, buff.effectId, buff.stack);
};

// One fighter, own or enemy.
struct PvePetInfoData {
    std::vector<PveCharterInfoData> basePet;  // the last one counts
    std::vector<KeyValuePairFloatData> petBProps;
    std::vector<PveSkillInfoData> sis;
    std::vector<PveBuffInfoData> buffs1, buffs2;
    std::vector<PveItemInfoData> items;  // what it drops
    int32_t dropMoneyCnt = 0;
};
inline constexpr auto petLayout = [](auto& wire, auto& pet) {
    wire.list(pet.basePet, battleUnitLayout);
    wire.list(pet.petBProps, keyValueFloatLayout);
    wire.list(pet.sis, skillLayout);
    wire.list(pet.buffs1, buffLayout);
    wire.list(pet.buffs2, buffLayout);
    wire.list(pet.items, battleDropLayout);
    wire(pet.dropMoneyCnt);
};

struct PveWaveInfoData {
    int32_t id = 0;
    std::string bg, music;
    double monsterDpsRate = 0, monsterHpRate = 0;  // percent
    int32_t bossPosition = 0;                      // the slot of the wave's boss
    double bossSizeRate = 0, bossDamageRate = 0, bossHpRate = 0;
    int32_t timeLimit = 0;  // ms
    std::vector<PvePetInfoData> pets;
};
inline constexpr auto waveLayout = [](auto& wire, auto& wave) {
    wire(wave.id, wave.bg, wave.music, wave.monsterDpsRate, wave.monsterHpRate, wave.bossPosition, wave.bossSizeRate,
         wave.bossDamageRate, wave.bossHpRate, wave.timeLimit);
    wire.list(wave.pets, petLayout);
};

struct StageBattle {
    std::vector<PvePetInfoData> secrs;   // the player's fighters
    std::vector<PveWaveInfoData> waves;  // the enemies, in the order in which they are fought
};
inline constexpr auto stageBattleLayout = [](auto& wire, auto& battle) {
    wire.list(battle.secrs, petLayout);
    wire.list(battle.waves, waveLayout);
};

// How a fighter stands at the end of a tower battle, told to the server.
struct TowerPetInfoData {
    Long uuid;
    int32_t curHp = 0, curSp = 0;
};
inline constexpr auto towerPetLayout = [](auto& wire, auto& pet) { wire(pet.uuid, pet.curHp, pet.curSp); };

// A secretary's experience after a win.
struct PveCharterUpdateInfoData {
    Long id;
    int32_t level = 0;
    int32_t preExp = 0, exp = 0;  // before and after
    int32_t petLevelReward = 0;   // levels gained
};
inline constexpr auto charterUpdateLayout = [](auto& wire, auto& update) {
    wire(update.id, update.level, update.preExp, update.exp, update.petLevelReward);
};
