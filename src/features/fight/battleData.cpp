/*
 * Turns the server's message into the fighters, skills and buffs that a battle works with. For
 * each pet the attributes are filled in first, then its buffs are grouped by skill id and handed
 * to the skills with that id. Opponents are then scaled by the rates of their wave, while the
 * player's own fighters get their slot and total power instead. Starting health comes last,
 * because it copies the finished maximum.
 */
#include "features/fight/battleData.h"

#include "features/fight/BattleConst.h"

using namespace PlayerConst;

namespace {

FighterData getFighter(const PvePetInfoData& pet)
{
    FighterData unit = getFighterData(pet.basePet, pet.petBProps);
    unit.skills = getSkillList(pet.sis, getBuffDict(pet.buffs1, pet.buffs2));
    unit.items = pet.items;
    return unit;
}

// The rates are percents.
void strengthen(FighterData& unit, const PveWaveInfoData& wave)
{
    // The boss is known by its place alone; whoever stands at bossPosition gets the boss rates,
    // the others the monster rates.
    bool isBoss = unit.locate == wave.bossPosition;
    double damage = (isBoss ? wave.bossDamageRate : wave.monsterDpsRate) * 0.01;
    double health = (isBoss ? wave.bossHpRate : wave.monsterHpRate) * 0.01;
    // A rate of 150 turns ADM 100 into 150. An attribute that was never set stays not-a-number.
    unit.dict.set(ADM, unit.dict[ADM] * damage);
    unit.dict.set(MDM, unit.dict[MDM] * damage);
    unit.dict.set(HP_MAX, unit.dict[HP_MAX] * health);
    // The scale is kept as text, so it goes through a number and back: 2 at a bossSizeRate of 150
    // becomes 3.
    if (isBoss) unit.scale = toText(toNumber(unit.scale) * (wave.bossSizeRate * 0.01));
}

WaveInfoData getWave(const PveWaveInfoData& sent, bool isWhole)
{
    WaveInfoData wave{sent.id, sent.bg, sent.music, sent.timeLimit, {}};
    for (const PvePetInfoData& pet : sent.pets) {
        FighterData& unit = wave.pets.emplace_back(getFighter(pet));
        strengthen(unit, sent);
        // Has to follow strengthen(), which changes HP_MAX; before it, the unit would start with
        // the health it had without the wave's rate.
        if (isWhole) unit.dict.set(HP_INIT, unit.dict[HP_MAX]);
        unit.dropMoneyCnt = pet.dropMoneyCnt;
    }
    return wave;
}

}  // namespace

// The tower alone carries health over from fight to fight.
BattleData getBattleData(const StageBattle& message, int32_t battleType, const std::function<int32_t(Long)>& ownSlot,
                         const std::vector<PveBattlePowerInfoData>& pbpis)
{
    BattleData data;
    bool isWhole = battleType != BattleConst::TYPE_TOWER;
    for (const PvePetInfoData& pet : message.secrs) {
        FighterData& unit = data.myRoles.emplace_back(getFighter(pet));
        // Replaces the place that came with the pet by the one the caller gives for its id.
        unit.locate = ownSlot(unit.id);
        if (isWhole) unit.dict.set(HP_INIT, unit.dict[HP_MAX]);
        // Comes after HP_INIT is set, so that a weight on that key counts the value the fight
        // starts with.
        unit.testTotalPower(pbpis);
    }
    for (const PveWaveInfoData& wave : message.waves) data.waves.push_back(getWave(wave, isWhole));
    return data;
}

FighterData getFighterData(const std::vector<PveCharterInfoData>& basePet, const std::vector<KeyValuePairFloatData>& petBProps)
{
    FighterData unit;
    // Assigns only the base part of the unit, so its attributes, skills and shields stay as they
    // were. Of several entries the last one counts; with none the defaults remain.
    if (!basePet.empty()) static_cast<PveCharterInfoData&>(unit) = basePet.back();
    // A key sent twice keeps its last value, and set() ignores keys outside the attribute range.
    for (const KeyValuePairFloatData& prop : petBProps) unit.dict.set(prop.key, prop.value);
    return unit;
}

BuffDict getBuffDict(const std::vector<PveBuffInfoData>& buffs1, const std::vector<PveBuffInfoData>& buffs2)
{
    BuffDict dict;
    // Within one skill the buffs of buffs1 stand before those of buffs2, each list in the order it
    // was sent.
    for (const auto* buffs : {&buffs1, &buffs2}) {
        for (const PveBuffInfoData& sent : *buffs) {
            BuffData& buff = dict[sent.skillId].emplace_back();
            buff.skillId = sent.skillId;
            buff.id = sent.buffId;
            buff.camp = sent.buffCamp;
            buff.range = sent.buffScope;
            buff.rule = sent.buffChoose;
            // propNum starts as the base value; buffGrown is only stored here and not yet added.
            buff.baseNum = buff.propNum = sent.buffBase;
            buff.buffGrown = sent.buffGrown;
            buff.dur = sent.buffLast;
            buff.type = sent.type1;
            buff.type2 = sent.type2;
            buff.effect = sent.effectId;
            buff.isCover = sent.stack != 0;
        }
    }
    return dict;
}

void readHits(std::string_view hitsInterval, SkillData& skill)
{
    // Reads entries of the form gap_share, parted by commas. "0.2_0.4,0.3" gives the gaps 0.2 and
    // 0.3 and the shares 0.4 and 1, so both lists always grow together.
    while (true) {
        std::string_view entry = hitsInterval.substr(0, hitsInterval.find(','));
        // Without an underscore find() returns npos; the limit here and on the next line keeps
        // substr() from throwing for a start past the end.
        size_t gap = std::min(entry.find('_'), entry.size());
        std::string_view rate = entry.substr(std::min(gap + 1, entry.size()));
        skill.hitGaps.push_back(toNumber(entry.substr(0, gap)));
        skill.hitGapRates.push_back(rate.empty() ? 1 : toNumber(rate.substr(0, rate.find('_'))));
        // The last entry has no comma behind it and fills the rest of the text. Otherwise a comma
        // follows, so removing one character more stays within the text.
        if (entry.size() == hitsInterval.size()) return;
        hitsInterval.remove_prefix(entry.size() + 1);
    }
}

std::vector<SkillData> getSkillList(const std::vector<PveSkillInfoData>& sis, const BuffDict& buffDict)
{
    std::vector<SkillData> skills;
    for (const PveSkillInfoData& sent : sis) {
        SkillData& skill = skills.emplace_back();
        skill.id = sent.id;
        skill.level = sent.level;
        skill.type = sent.type;
        skill.commandCD = sent.worldCd;
        skill.skillkCD = sent.selfCd;
        skill.initCD = sent.initialCd;
        skill.isCanBeBreak = sent.skillBreak != 0;
        skill.isCanBeHurtBreak = sent.hurtBreak != 0;
        skill.isCanBeFlash = sent.beDodge != 0;
        skill.isCanBreakSkill = sent.otherBreak != 0;
        skill.camp = sent.camp;
        skill.range = sent.scope;
        skill.rule = sent.choose;
        skill.priority = sent.priority;
        skill.isManual = sent.manual != 0;
        skill.addEnergy = sent.mpAdd;
        skill.useEnergy = sent.mpUse;
        skill.hurtType = sent.dmgType;
        skill.normalAttackCoefficient = sent.aDmgRate;
        skill.magicAttackCoefficient = sent.mDmgRate;
        skill.grown1 = sent.grown1;
        skill.base1 = sent.base1;
        skill.value1 = sent.value1;
        skill.grown2 = sent.grown2;
        skill.base2 = sent.base2;
        skill.value2 = sent.value2;
        skill.bloodLevel = sent.lfsRate;
        // The count is sent apart from the intervals and may be larger; hitGap() and hitRate()
        // then answer 0 and 1 for the hits past the lists.
        skill.hits = sent.hits;
        readHits(sent.hitsInterval, skill);
        skill.bulletSpeed = sent.bulletSpeed;
        skill.bulletTatget = sent.bulletTatget;
        skill.bulletTrack = sent.bulletTrack;
        skill.bulletBehavior = sent.bulletHit;
        skill.castRes = sent.castRes;
        skill.shootRes = sent.shootRes;
        skill.castEffect = sent.castEffect;
        skill.shootEffect = sent.shootEffect;
        skill.bulletEffect = sent.bulletEffect;
        skill.hitEffect = sent.hitEffect;
        skill.hurtEffect = sent.hurteffect;
        skill.castSound = sent.castSound;
        skill.shootSound = sent.shootSound;
        skill.bulletSound = sent.bulletSound;
        skill.hitSound = sent.hitSound;
        skill.cutinPlay = sent.cutinplay;
        skill.shootDelay = sent.shooteffectlag;
        skill.hurtDelay = sent.hurtlag;
        skill.slot = sent.slot;
        skill.extrigger = sent.extrigger;
        skill.extriggernum = sent.extriggernum;
        skill.exeffect = sent.exeffect;
        skill.exeffectvalue = sent.exeffectvalue;
        // Each skill gets its own copy, also when two share an id. A skill without an entry keeps
        // an empty list.
        if (auto buffs = buffDict.find(skill.id); buffs != buffDict.end()) skill.buffs = buffs->second;
    }
    return skills;
}
