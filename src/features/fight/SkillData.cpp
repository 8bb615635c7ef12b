/*
 * Works out what a hit does, how likely hits, crits and control are, and when a skill is ready
 * again. Damage passes the physical and magic shields in two parts, then the shield against all
 * damage as one sum, and uses them up on the way. Cooldowns are set from factors read from the
 * fighter's attributes.
 */
#include "features/fight/SkillData.h"

#include "features/fight/BattleConst.h"
#include "features/fight/FighterData.h"

using namespace PlayerConst;
using engine::greater;
using engine::lesser;

// The formulas keep the order of their operations, and pass on not-a-number: a missing attribute
// changes nothing in the end.

namespace {

// Takes damage off a shield. True when the shield held all of it.
bool absorb(double& shield, double& damage)
{
    // Not-a-number would slip past the comparison below and turn the shield itself into
    // not-a-number.
    if (std::isnan(damage)) return false;
    if (damage > shield) {
        damage -= shield;
        shield = 0;
        return false;
    }
    shield -= damage;
    damage = 0;
    return true;
}

}  // namespace

double SkillData::addition(int32_t attribute) const
{
    if (grown1 == attribute) return greater(0, grow1Num());
    if (grown2 == attribute) return greater(0, grow2Num());
    return 0;
}

double SkillData::hitGap(int32_t hit) const { return size_t(hit) < hitGaps.size() ? orNothing(hitGaps[size_t(hit)]) : 0; }

double SkillData::computeFinalHurt(const FighterData& attacker, FighterData& target, bool crit) const
{
    const FighterAttributes &A = attacker.dict, &D = target.dict;
    // ATK 200, a coefficient of 1.5, growth 20, DEF 100, ADM 100 and ADMR 20 give (300 + 20 - 50)
    // * 0.8 = 216.
    double physical = greater(0, (A[ATK] * normalAttackCoefficient + addition(ATK) - D[DEF] * 0.5) * (A[ADM] - D[ADMR]) * 0.01);
    double magic = greater(0, (A[MAG] * magicAttackCoefficient + addition(MAG) - D[MDF] * 0.5) * (A[MDM] - D[MDMR]) * 0.01);
    bool absorbed = false;
    if (target.shields_common > 0) absorbed = absorb(target.shields_common, physical);
    if (target.shields_skill > 0) absorbed = absorb(target.shields_skill, magic);
    // Magic damage left over cancels the success of the physical shield. A shield used up exactly
    // still counts, as no damage is left.
    if (target.shields_skill == 0 && magic > 0) absorbed = false;

    double total = greater(0, physical + magic + A[ADMA] - D[ADMS]) * (crit ? 1.5 : 1);
    if (target.shields_all > 0) absorbed = absorb(target.shields_all, total);
    if (target.shields_all == 0 && total > 0) absorbed = false;
    // A blow does at least 1 unless shields held all of it: 80 physical against shields_common
    // 100, with nothing else added, leaves 20 there and returns 0.
    return greater(absorbed ? 0 : 1, total);
}

double SkillData::computeFinalBlood(const FighterData& attacker, const FighterData& target) const
{
    const FighterAttributes& A = attacker.dict;
    double base = greater(0, A[ATK] * normalAttackCoefficient + addition(ATK)) +
                  greater(0, A[MAG] * magicAttackCoefficient + addition(MAG)) + A[ADMA];
    return greater(1, base) * A[HEL] * 0.01 * target.dict[HELL] * 0.01;
}

double SkillData::addBlood(const FighterData& attacker, double realATK, int32_t DTFRoleLevel) const
{
    double steal = attacker.dict[LFS];
    // realATK 500, LFS 60, target level 40 and bloodLevel 30 give 500 * 60 / 200 * 0.08 * 0.3 =
    // 3.6, rounded up to 4.
    return std::ceil(realATK * steal / (100 + steal + DTFRoleLevel) * 0.08 * bloodLevel * 0.01);
}

// Who has no dodge left is always hit, also when the attacker has no rating either.
double SkillData::hitChance(const FighterData& attacker, const FighterData& target)
{
    double dodge = target.dict[DODGE_NEW];
    if (dodge <= 0) return 1;
    // HIT 64 against a dodge of 100 gives 0.8; a ratio below 0.09 stays at 0.3.
    return greater(0.3, std::sqrt(greater(0, lesser(1, attacker.dict[HIT] / dodge))));
}

double SkillData::critChance(const FighterData& attacker, const FighterData& target)
{
    double rating = attacker.dict[ACRI] + attacker.dict[MCRI];
    if (rating <= 0) return 0;
    return lesser(1, greater(0, 1 - target.dict[ACRIR] / rating)) * 0.5;
}

double SkillData::ctrlChance(int32_t skillLevel, const FighterData& target, double extReduceRate)
{
    return greater(0.1, lesser(1, (skillLevel + 100.0) / (target.level + 100.0))) - extReduceRate;
}

void SkillData::readFactors(const FighterData& fighterData)
{
    // The members hide the constants of the same names, hence the qualifier. CDRP turns from
    // percent into a factor.
    CDRP = fighterData.dict[PlayerConst::CDRP] * 0.01;
    CDRD = fighterData.dict[PlayerConst::CDRD];
}

void SkillData::initSkill(const FighterData& fighterData)
{
    readFactors(fighterData);
    initSkillCD();
}

void SkillData::initSkillCD()
{
    curInitCD = initCD * CDRP + CDRD;
    curSkillCD = 0;
}

// The own cooldown waits for the initial one.
void SkillData::countdown()
{
    if (curInitCD > 0)
        curInitCD -= BattleConst::ACT_TIME;
    else if (curSkillCD > 0)
        curSkillCD -= BattleConst::ACT_TIME;
}

double SkillData::getCommonCD(const FighterData& fighterData)
{
    // Read again at each use, so that a changed attribute counts from the next cooldown on.
    readFactors(fighterData);
    return commandCD * CDRP + CDRD;
}

void SkillData::resetCD(const FighterData& fighterData)
{
    readFactors(fighterData);
    curSkillCD = skillkCD * CDRP + CDRD;
}
