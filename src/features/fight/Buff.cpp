/*
 * Runs the life of one buff. Making it applies the effect and starts its clock; checkAction() then
 * counts down a period tick by tick, repeats a TYPE_0 effect when the period ends, and removes the
 * buff once isRemove() finds a reason. useBuff() and removeBuffEff() are a pair: what the first
 * sets on the target, the second works out from data to take back, so the type and a property's
 * strength must not change in between. Every ending goes through removeBuff(), which acts once.
 */
#include "features/fight/Buff.h"

#include "features/fight/Battle.h"

using namespace BuffConst;

Buff::Buff(Fighter& giver, Fighter& holder, const SkillData& skill, const BuffData& buff)
    : source(giver), target(holder), data(buff), isDurBuff(buff.dur > 0 || buff.dur == -1), sourceSkillType_(skill.type)
{
    setStrength(skill);
}

void Buff::init()
{
    if (isDurBuff && !data.effect.empty()) {
        target.battle->view().addEffect(target, effectId_ = target.battle->nextId(), data.effect);
        Vector2D at = target.position + Vector2D(target.battle->settings().offset);
        target.battle->record(RecordKeys::ACTION_EFFET, {data.id, target.globalPos, data.effect, 1, 0, toInt(at.x), toInt(at.y)});
    }
    useBuff();
    initCD();
}

void Buff::initCD()
{
    curCD_ = isDurBuff ? EVER_TIME : 0;
    // With a dur of 3, and if a period were 1000 ms, 1000 run now and 2000 wait. A dur of -1 makes
    // the rest negative, which is why the checks below ask for -1 as well.
    curTotalCD_ = isDurBuff ? data.dur * 1000 - EVER_TIME : 0;
}

void Buff::checkAction()
{
    if (!isDurBuff) return removeBuff();
    if (curCD_ > 0) curCD_ -= BattleConst::ACT_TIME;
    if (curCD_ <= 0 && data.type == TYPE_0) useBuff();
    // The refill comes before isRemove() looks, so a curCD_ of 0 there means that no time is left.
    // With 500 ms waiting and a period of 1000, the rest falls to -500 and the buff ends at once.
    if (curCD_ <= 0 && (curTotalCD_ > 0 || data.dur == -1)) {
        curCD_ = EVER_TIME;
        curTotalCD_ -= EVER_TIME;
    }
    if (isRemove()) removeBuff();
}

bool Buff::isRemove() const
{
    const FighterData& holder = target.data;
    // A shield of whichever kind still on the holder keeps a TYPE_4 buff until its time is up.
    if (data.type == TYPE_4 && holder.shields_common == 0 && holder.shields_skill == 0 && holder.shields_all == 0) return true;
    if (sourceSkillType_ == SkillConst::SKILLTYPE_2 && source.isDead()) return true;
    if (curTotalCD_ > 0) return false;
    if (curTotalCD_ < 0 && data.dur != -1) return true;
    return curCD_ <= 0;
}

void Buff::updateBuffData(const BuffData& newData, const SkillData& skill)
{
    // This has to read the old data, so it comes first: a bonus of 10 that becomes 15 is taken off
    // as 10, then added as 15.
    removeBuffEff();
    data = newData;
    setStrength(skill);
    useBuff();
    initCD();
}

// A control holds until its holder has lost as much health as the buff is strong.
void Buff::checkAccHurt(double hurt)
{
    if (data.type != TYPE_3) return;
    // Lost health comes in negative: a strength of 100 is 40 after a change of -60, and -40 more
    // ends the buff. Healing adds to it.
    data.propNum += hurt;
    if (data.propNum <= 0) removeBuff();
}

void Buff::removeBuff()
{
    if (std::exchange(isEnded_, true)) return;
    // forgetBuff() drops the holder's reference, which may be the last one, and the lines after it
    // still use members.
    Ref<Buff> alive = this;
    target.forgetBuff(*this);
    if (!data.effect.empty()) target.battle->record(RecordKeys::ACTION_REMOVE_BUFF, {data.id, target.globalPos});
    if (effectId_ != 0) target.battle->view().removeEffect(target, effectId_);
    removeBuffEff();
}

void Buff::useBuff()
{
    switch (data.type) {
    case TYPE_0:
        if (data.type2 == TYPE2_0) changeHP();
        if (data.type2 == TYPE2_1) target.updateEnergy(data.propNum);
        break;
    case TYPE_1:
    case TYPE_2: changeProperty(true); break;
    case TYPE_3: setCtrlSkill(true); break;
    case TYPE_4: setShield(true); break;
    case TYPE_5: target.buff_Invincible = true; break;
    }
}

void Buff::removeBuffEff()
{
    switch (data.type) {
    case TYPE_1:
    case TYPE_2: changeProperty(false); break;
    case TYPE_3: setCtrlSkill(false); break;
    case TYPE_4: setShield(false); break;
    case TYPE_5: target.buff_Invincible = false; break;
    }
}

// Poison never knocks out.
void Buff::changeHP()
{
    double amount = data.propNum;
    // Healing alone is scaled, by both percentages: 200 with a HEL of 100 and a HELL of 150 gives
    // 300.
    if (amount > 0)
        amount = orNothing(amount * source.data.dict[PlayerConst::HEL] * 0.01 * target.data.dict[PlayerConst::HELL] * 0.01);
    target.updateHP(amount, {.isCanKo = data.propNum > 0});
    target.battle->record(RecordKeys::ACTION_HP, {target.globalPos, std::ceil(amount)});
}

void Buff::changeProperty(bool isAdd)
{
    double amount = isAdd ? data.propNum : -data.propNum;
    if (data.type2 == PlayerConst::HP_MAX) {
        target.data.EXTRA_MAX_HP += amount;
        target.battle->record(RecordKeys::ACTION_HP_MAX, {target.globalPos, std::ceil(amount)});
    } else if (data.type2 == PlayerConst::MP_MAX) {
        target.data.EXTRA_MP_MP += amount;
        target.battle->record(RecordKeys::ACTION_MP_MAX, {target.globalPos, std::ceil(amount)});
    } else {
        target.data.dict.set(data.type2, getType2Value(isAdd));
    }
}

double Buff::getType2Value(bool isAdd) const
{
    double value = target.data.dict[data.type2];
    if (data.type == TYPE_1) return isAdd ? value + data.propNum : value - data.propNum;
    if (data.propNum == 0) return value;  // nothing could bring it back
    return isAdd ? value * data.propNum : value / data.propNum;
}

void Buff::setCtrlSkill(bool isSet)
{
    switch (data.type2) {
    case TYPE2_2: target.buff_confusion = isSet; return;
    case TYPE2_3: target.buff_silence = isSet; return;
    case TYPE2_4: target.buff_charm = isSet; return;
    case TYPE2_5:
    case TYPE2_6: break;
    default: return;
    }
    // Stunned again while dizzy, the holder isn't put back to idle or recorded a second time.
    if (target.buff_dizz == isSet) return;
    target.buff_dizz = isSet;
    if (data.type2 == TYPE2_6 || !isSet) target.buff_sleep = isSet;  // who wakes sleeps no more
    if (isSet) {
        target.changeState(FighterState::stand);
        target.battle->record(RecordKeys::ACTION_PLAYAC, {target.globalPos, "idle", 1});
    }
    target.battle->view().updateHeadState(target, isSet);
}

// Shields of one kind don't add up.
void Buff::setShield(bool isSet)
{
    FighterData& holder = target.data;
    double* shields[] = {&holder.shields_common, &holder.shields_skill, &holder.shields_all};
    if (data.type2 < TYPE_4_0 || data.type2 > TYPE_4_2) return;
    // The type is the index, so the array above must keep the order of TYPE_4_0 to TYPE_4_2.
    double& shield = *shields[data.type2];
    // With 300 left, a new shield of 200 leaves 300.
    shield = isSet ? engine::greater(shield, data.propNum) : 0;
}
