// What a hit does to the fighter that it reaches. The order of the steps is a rule of the game.
#include "features/fight/Battle.h"

// Each target counts once towards the release: a dead one here, a living one in takeHit(), now or
// from the queue. With three targets, one dead, one missed and one interrupted, the count is 2
// after this loop, and takeQueuedHit() brings the third.
void Bullet::strike()
{
    for (Fighter* target : targetObjList) {
        if (isReleased) return;
        if (target->isDead())
            hitTargetComplete();
        else
            target->hurt(this);
    }
}

void Bullet::hitTargetComplete()
{
    if (++hitTargetCnt == targetObjList.size()) isReleased = true;
}

void Fighter::hurt(const Ref<Bullet>& bullet)
{
    double damage = readyHurt(*bullet);
    if (damage > 0 && checkBreakSkill(bullet->skill, damage)) {
        // Queued before the change of state, since the dtf state finds its hit only in this list.
        hurtBulletList_.push_back(bullet);
        changeState(FighterState::dtf);
    } else {
        takeHit(*bullet, false);
    }
}

// Rolls the hit, and gives its damage before the hit's share of it.
double Fighter::readyHurt(Bullet& bullet)
{
    const SkillData& skill = bullet.skill;
    const FighterData& shooter = bullet.sourceObj.data;
    Bullet::Result& result = bullet.results[size_t(globalPos)];
    // These kinds aren't rolled. A damage of 0 breaks no skill, so hurt() hands them straight to
    // takeHit().
    if (skill.hurtType == SkillConst::HURTTYPE_1 || skill.hurtType == SkillConst::HURTTYPE_2) return 0;
    if (skill.type == SkillConst::SKILLTYPE_2) return 0;
    result.isBeMiss = !battle->hit(SkillData::hitChance(shooter, data));
    if (result.isBeMiss || buff_Invincible) return 0;

    result.isCrit = battle->hit(SkillData::critChance(shooter, data));
    double damage = skill.computeFinalHurt(shooter, data, result.isCrit);
    // The result takes only this hit's share, but the caller gets the whole. With 1000 damage and
    // a share of 0.3, 300 goes into hurtNum while checkBreakSkill() weighs 1000, so a skill of
    // many hits interrupts as well as one of a single hit.
    result.hurtNum = orNothing(damage * skill.hitRate(bullet.hit));
    return damage;
}

// The flags of the last skill cast count also while the fighter stands.
bool Fighter::checkBreakSkill(const SkillData& skill, double damage) const
{
    if (!curSkill) return true;
    if (skill.isCanBreakSkill && curSkill->isCanBeBreak) return true;
    // hurtBreak is a percentage of the full HP: at 10, a fighter with 5000 is interrupted from 500
    // damage on.
    return curSkill->isCanBeHurtBreak && damage >= data.MAX_HP() * battle->settings().hurtBreak * 0.01;
}

void Fighter::takeQueuedHit()
{
    if (hurtBulletList_.empty()) return;
    Ref<Bullet> bullet = hurtBulletList_.front();
    // Off the list before it is applied, because takeHit() can change the state and come back here
    // through exit(). A bullet released meanwhile is dropped without effect.
    hurtBulletList_.erase(hurtBulletList_.begin());
    if (!bullet->isReleased) takeHit(*bullet, true);
}

void Fighter::takeHit(Bullet& bullet, bool isBreakSkill)
{
    const SkillData& skill = bullet.skill;
    if (isBreakSkill) scaleFighter(false);
    // It may have died while the hit was queued, but the bullet must still count it, or its number
    // would stay short.
    if (isDead()) return bullet.hitTargetComplete();

    // Asked before HP and buffs change, so the trigger judges the target as the hit found it.
    ExtraEffect extra = checkExtraSkillEffect(bullet.sourceObj, skill);
    if (bullet.results[size_t(globalPos)].isBeMiss) {
        popText(RecordKeys::POPTEXT_MISS, battle->settings().miss, "HPp");
        battle->record(RecordKeys::ACTION_HURT, {globalPos, 1});
        return bullet.hitTargetComplete();
    }
    battle->view().call(skill.hurtEffect, position - Vector2D(0, 100), isMirror());
    if (skill.hurtType == SkillConst::HURTTYPE_1)
        takeHealing(bullet, extra);
    else if (skill.hurtType == SkillConst::HURTTYPE_2 || skill.type == SkillConst::SKILLTYPE_2)
        checkDTFBuff(bullet);
    else
        takeDamage(bullet, extra, isBreakSkill);
    bullet.hitTargetComplete();
}

Fighter::ExtraEffect Fighter::checkExtraSkillEffect(const Fighter& shooter, const SkillData& skill) const
{
    ExtraEffect extra;
    switch (skill.extrigger) {
    case SkillConst::EXTRIGGER_1: extra.isFired = data.curHP / data.MAX_HP() <= skill.extriggernum / 100.0; break;
    case SkillConst::EXTRIGGER_2: extra.isFired = true; break;
    case SkillConst::EXTRIGGER_3: extra.isFired = buff_charm || buff_confusion || buff_dizz || buff_silence || buff_sleep; break;
    case SkillConst::EXTRIGGER_4:
        extra.isFired = true;
        // A count of 3 with an exeffectvalue of 10 gives 0.3. If exeffect is EXEFFECT_1 too,
        // hurtAdditionRate adds 0.1 and takeHealing() multiplies by 1.4.
        extra.addHealRate = double(battle->getLeaveNumByCamp(shooter.camp)) * skill.exeffectvalue * 0.01;
        break;
    }
    if (extra.isFired && skill.exeffect == SkillConst::EXEFFECT_1) extra.hurtAdditionRate = skill.exeffectvalue * 0.01;
    if (extra.isFired && skill.exeffect == SkillConst::EXEFFECT_2) extra.atkHpAddRate = skill.exeffectvalue * 0.01;
    return extra;
}

// What a list lacks at its end is left out.
void Fighter::recordHurt(const SkillData& skill, const Value& crit, double change, bool isBreakSkill)
{
    std::vector<Value> event = {globalPos, nullptr, crit, change};
    // The place in the list gives the meaning, so an interruption without an effect puts an empty
    // value fifth to keep the 1 sixth.
    if (!skill.hurtEffect.empty() || isBreakSkill) event.push_back(skill.hurtEffect.empty() ? Value() : Value(skill.hurtEffect));
    if (isBreakSkill) event.push_back(1);
    battle->record(RecordKeys::ACTION_HURT, event);
}

void Fighter::takeHealing(Bullet& bullet, const ExtraEffect& extra)
{
    const SkillData& skill = bullet.skill;
    double amount = skill.computeFinalBlood(bullet.sourceObj.data, data) * (1 + extra.hurtAdditionRate + extra.addHealRate);
    // Cut to whole numbers before and after the share: 103.9 becomes 103, half of that is 51.5,
    // and 51 is healed.
    amount = orNothing(std::trunc(std::trunc(amount) * skill.hitRate(bullet.hit)));
    updateHP(amount, {});
    checkDTFBuff(bullet);
    recordHurt(skill, nullptr, amount, false);
}

void Fighter::takeDamage(Bullet& bullet, const ExtraEffect& extra, bool isBreakSkill)
{
    const SkillData& skill = bullet.skill;
    Fighter& shooter = bullet.sourceObj;
    const Bullet::Result& result = bullet.results[size_t(globalPos)];
    double damage = result.hurtNum * (1 + extra.hurtAdditionRate);
    updateHP(-damage, {.isCrit = result.isCrit});
    if (isBreakSkill) {
        battle->view().doAction(*this, "damaged", nullptr);
        battle->view().startQuake(*this);
    }
    // The record rounds towards zero, -12.7 to -12, while updateHP() and totalHurt get the
    // unrounded damage.
    recordHurt(skill, int32_t(result.isCrit), std::ceil(-damage), isBreakSkill);

    shooter.totalHurt += damage;
    shooter.addBlood(skill.addBlood(shooter.data, damage, data.level));
    // Energy for the part of the HP lost: 500 of 5000 HP, with MAX_MP 1000 and MPI 50, gives 0.1 *
    // 1000 * 0.5 = 50.
    updateEnergy(damage / data.MAX_HP() * data.MAX_MP() * data.dict[PlayerConst::MPI] * 0.01);
    shooter.checkMyInvalidBuff();
    reflect(shooter, damage);
    checkDTFBuff(bullet);
    if (skill.extrigger != SkillConst::EXTRIGGER_2) shooter.addBlood(extra.atkHpAddRate * shooter.data.MAX_HP());
    // Comes last, so a deadly hit has already brought the shooter its gains, the reflected damage
    // and the buffs.
    if (isDead()) knockedOutBy(shooter, skill, extra);
}

// BRBD is a fixed amount and BRBP a percentage: 20 and 10 against 300 damage send back 20 + 30 =
// 50. It goes to updateHP(), not through takeDamage(), so two reflecting fighters don't answer
// each other endlessly.
void Fighter::reflect(Fighter& shooter, double damage) const
{
    double share = data.dict[PlayerConst::BRBP];
    double reflected = data.dict[PlayerConst::BRBD] + (share > 0 ? damage * share / 100 : 0);
    if (reflected > 0) shooter.updateHP(-reflected, {});
}

void Fighter::knockedOutBy(Fighter& shooter, const SkillData& skill, const ExtraEffect& extra)
{
    beKOGlobalPos_ = shooter.globalPos;
    // The flag is tested last, so only a kill that pays sets it. It stays set until the shooter's
    // next useSkill(): three kills with one skill heal once.
    if (skill.extrigger == SkillConst::EXTRIGGER_2 && skill.exeffect == SkillConst::EXEFFECT_2 &&
        !std::exchange(shooter.iskillDefOneBlood_, true))
        shooter.addBlood(extra.atkHpAddRate * shooter.data.MAX_HP());
    changeState(FighterState::dead, false);
}

void Fighter::checkDTFBuff(Bullet& bullet)
{
    Fighters recipients = {this};
    recipients.insert(recipients.end(), bullet.dtfBuffRole.begin(), bullet.dtfBuffRole.end());
    for (Fighter* recipient : recipients) {
        for (const BuffData& buff : bullet.skill.buffs) {
            if (!buff.isForStruck()) continue;
            double chance = SkillData::ctrlChance(bullet.skill.level, recipient->data, recipient->passiveReduceCtrlRate_);
            if (buff.type != BuffConst::TYPE_3 || battle->hit(chance)) recipient->addBuff(buff, bullet.sourceObj, bullet.skill);
        }
    }
}
