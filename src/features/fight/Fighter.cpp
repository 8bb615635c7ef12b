/*
 * Runs one fighter through a battle. setData() readies health, energy and skills, initBattle()
 * starts a wave, and checkAction() is the tick: halos, buffs, projectiles, the choice of a skill,
 * execute(), and death last. buffList and bulletList can change while they are being walked,
 * because a buff may end others and a projectile leaves when it arrives. Both therefore stay
 * sorted by id, which an entry gets just before it is appended, and forEachNow() finds its way by
 * id.
 */
#include "features/fight/Fighter.h"

#include <algorithm>

#include "engine/base/log.h"
#include "features/fight/Battle.h"

namespace {

constexpr ptrdiff_t mostBuffs = 2000;  // of one id on one fighter; a long fight piles up a few hundred

// Once for each entry that is there now. One that leaves before its turn is passed over.
template <class List, class Function> void forEachNow(const List& list, Function function)
{
    if (list.empty()) return;
    // Each step searches again by id, since the function may add or erase entries and spoil an
    // iterator. With ids 3, 5 and 9, if 3 removes 5 and adds 12, then 9 is next and 12 waits for
    // the next walk. Ids must be above 0.
    for (int32_t last = list.back()->id, done = 0; done < last;) {
        auto next = std::upper_bound(list.begin(), list.end(), done, [](int32_t id, auto& entry) { return id < entry->id; });
        if (next == list.end() || (*next)->id > last) return;
        auto entry = *next;
        done = entry->id;
        function(entry);
    }
}

}  // namespace

// itsData has been moved from by the time pos is set, so pos reads data. Members are initialized
// in the order of their declaration, so data must stay declared before pos, and camp and pos
// before globalPos and position.
Fighter::Fighter(Battle* itsBattle, int32_t itsCamp, FighterData itsData)
    : battle(itsBattle), data(std::move(itsData)), camp(itsCamp), pos(data.locate),
      globalPos(camp == BattleConst::CAMP_PART1 ? pos : BattleConst::MAX_ROLE_CNT + pos),
      position(BattleConst::slotPoint(camp, pos))
{}

void Fighter::setData()
{
    data.EXTRA_MAX_HP = data.EXTRA_MP_MP = 0;
    data.curHP = data.HPInitial();
    // updateEnergy() needs a battle for its view and record; without one the energy changes
    // silently.
    if (battle)
        updateEnergy(data.MPInitial());
    else
        data.changeMP(data.MPInitial());

    auto addPassive = [&](int32_t kind, double value) {
        if (kind == SkillConst::PASSIVE_TYPE1) passiveReduceMP_ += value;
        // A percentage becomes a fraction here: 25 adds 0.25.
        if (kind == SkillConst::PASSIVE_TYPE2) passiveReduceCtrlRate_ += value / 100;
    };
    for (SkillData& skill : data.skills) {
        skill.initSkill(data);
        // This points into data.skills, so the list must not grow or be replaced afterwards.
        if (skill.isManual) manualSkill = &skill;
        if (skill.type != SkillConst::SKILLTYPE_3) continue;
        addPassive(skill.grown1, skill.grow1Num());
        addPassive(skill.grown2, skill.grow2Num());
    }
    // A second pass, because a passive may stand behind the skills it makes cheaper. Passives of
    // 15 and 10 bring a cost of 100 down to 75.
    for (SkillData& skill : data.skills) skill.useEnergy = toInt(engine::greater(0, skill.useEnergy - passiveReduceMP_));
}

void Fighter::initBattle()
{
    beKOGlobalPos_ = -1;
    isHaleSkill_ = false;
    scale = 1;
    changeState(FighterState::stand);
    commonSkillCD_ = 0;
    totalHurt = 0;
    isCanBeAtk = true;
    for (SkillData& skill : data.skills) skill.initSkillCD();
    battle->view().initFighter(*this);
}

void Fighter::checkAction()
{
    if (!battle->isBattleing) changeState(FighterState::battleend, false);
    castHaloSkills();
    forEachNow(buffList, [](const Ref<Buff>& buff) { buff->checkAction(); });
    // Halos released above are already in the list and fly in this same tick.
    forEachNow(bulletList, [this](const Ref<Bullet>& bullet) {
        if (bullet->fly()) arrive(bullet);
    });
    checkSkills();
    execute();
    if (isDead()) changeState(FighterState::dead);
}

// A halo works from the start of the wave.
void Fighter::castHaloSkills()
{
    // Set before casting and cleared by initBattle(), so a halo that finds no target isn't tried
    // again in this wave.
    if (std::exchange(isHaleSkill_, true)) return;
    for (const SkillData& skill : data.skills) {
        if (skill.type != SkillConst::SKILLTYPE_2) continue;
        Fighters targets = getAttackList(skill);
        if (!targets.empty()) release(makeBullet(skill, targets, getDtfBuffRoles(skill, targets)));
    }
}

// Cooldowns run only while the fighter may choose.
void Fighter::checkSkills()
{
    if (isDead() || !battle->isBattleing || buff_dizz) return;
    SkillData* chosen = nullptr;
    for (SkillData& skill : data.skills) {
        if (skill.type != SkillConst::SKILLTYPE_0) continue;
        // The choice comes before this tick's countdown. Of equal priorities the first in the list
        // wins, and one of -1 or less is never chosen.
        if (isCandidate(skill) && skill.priority > (chosen ? chosen->priority : -1)) chosen = &skill;
        skill.countdown();
        if (skill.isManual && skill.isCanUseSkill()) checkSuperSkill(skill);
    }
    if (commonSkillCD_ > 0) commonSkillCD_ = engine::greater(0, commonSkillCD_ - BattleConst::ACT_TIME);
    // After a tap curSkill is already set and paid for, so no other choice may replace it. The
    // cooldowns above have still run.
    if (!chosen || isTapped_) return;

    commonSkillCD_ = chosen->getCommonCD(data);
    if (chosen->isManual && battle->isAuto) lightHead(false);
    curSkill = chosen;
    changeState(FighterState::atk);
}

bool Fighter::isCandidate(const SkillData& skill) const
{
    if (!skill.isCanUseSkill() || !(skill.useEnergy <= data.curMP)) return false;
    // The shared cooldown holds back only skills that aren't manual.
    if (!skill.isManual) return commonSkillCD_ <= 0;
    // Silence stops just the manual skill. Without auto, the first camp's waits for superSkill(),
    // while the second camp's is chosen here either way.
    return !buff_silence && (battle->isAuto || camp == BattleConst::CAMP_PART2);
}

void Fighter::checkSuperSkill(const SkillData& skill)
{
    bool isPaid = skill.useEnergy <= data.curMP, isOwn = camp == BattleConst::CAMP_PART1;
    // The head changes only when isCanUseSuperSkill and the energy disagree, so the view isn't
    // told again every tick.
    if (!isCanUseSuperSkill && isPaid) {
        if (!isOwn) return;
        lightHead(true);
        if (battle->view().checkBattleGuide(*this, {battle, [this] { battle->clock.goon(Pause::tutorial); }}))
            battle->clock.pause(Pause::tutorial);
    } else if (isCanUseSuperSkill && !isPaid && isOwn) {
        lightHead(false);
    }
}

void Fighter::lightHead(bool isReady)
{
    isCanUseSuperSkill = isReady;
    battle->view().updateSuperSkillCDView(*this, isReady);
}

void Fighter::superSkill()
{
    isCanUseSuperSkill = false;
    // Energy is checked again, as it may have been spent since the head lit up.
    if (isFallen || !manualSkill || !(data.curMP >= manualSkill->useEnergy)) return;
    commonSkillCD_ = manualSkill->commandCD;
    changeState(FighterState::atk);
    curSkill = manualSkill;
    isTapped_ = true;
    updateEnergy(-curSkill->useEnergy);
}

void Fighter::updateHP(double amount, HPChange how)
{
    if (isFallen) return;
    amount = orNothing(amount);
    // A buff that wears off leaves the list during this loop. Going backwards with the size
    // checked again keeps the index valid, and the Ref keeps the buff alive through its own
    // removal.
    for (size_t i = buff_sleep ? buffList.size() : 0; i-- > 0;) {
        if (i < buffList.size()) Ref<Buff>(buffList[i])->checkAccHurt(amount);
    }
    if (amount == 0) {
        if (how.isTold) popText(RecordKeys::POPTEXT_IMMUNE, battle->settings().immune, "HPm");
        return;
    }
    // Asked before the change, so that who had no health left isn't raised to 1. Without shields,
    // 30 health and a change of -50 that can't knock out leaves 1.
    bool isKept = !how.isCanKo && data.curHP > 0;
    data.changeHP(amount);
    if (isKept) data.curHP = std::max(data.curHP, 1.0);
    battle->view().updateHP(*this, amount, how.isCrit);
}

void Fighter::addBlood(double amount)
{
    if (amount > 0) updateHP(amount, {.isTold = false});
}

// The record keeps what was asked for, not what there was room for.
void Fighter::updateEnergy(double amount, bool isPop)
{
    amount = orNothing(amount);
    data.changeMP(amount);
    battle->view().updateEnergy(*this, amount, isPop);
    std::vector<Value> event = {globalPos, std::ceil(amount)};
    if (isPop) event.push_back(1);
    battle->record(RecordKeys::ACTION_MP, event);
}

void Fighter::popText(int32_t kind, const std::string& text, const char* font)
{
    battle->view().popTxt(*this, text, font);
    battle->record(RecordKeys::ACTION_POPTEXT, {globalPos, kind, text});
}

void Fighter::nextReplyBloodMP()
{
    // Untold, or a fighter with an HPC of 0 would pop the immune text.
    updateHP(data.dict[PlayerConst::HPC], {.isTold = false});
    updateEnergy(data.dict[PlayerConst::MPC], true);
}

void Fighter::scaleFighter(bool isUp)
{
    if (!isUp && scale == 1) return;
    double seconds = isUp ? 0.5 : 0.4;
    scale = isUp ? BattleConst::SCALEXY : 1;
    battle->view().scaleFighter(*this, seconds);
    battle->record(RecordKeys::ACTION_SCALE, {globalPos, seconds, scale});
}

void Fighter::addBuff(const BuffData& buff, Fighter& caster, const SkillData& skill)
{
    if (isFallen) return;
    auto isSame = [&](const Ref<Buff>& held) { return held->data.id == buff.id; };
    auto same = std::find_if(buffList.begin(), buffList.end(), isSame);
    // Without isCover, buffs of one id pile up side by side. The Ref matters because the renewed
    // buff acts at once and might end itself.
    if (buff.isCover && same != buffList.end()) return Ref<Buff>(*same)->updateBuffData(buff, skill);
    if (std::count_if(same, buffList.end(), isSame) >= mostBuffs) {
        if (!std::exchange(isOverflowLogged_, true)) engine::log("a fighter can hold no more of buff " + std::to_string(buff.id));
        return;
    }
    auto given = make<Buff>(caster, *this, skill, buff);
    given->id = battle->nextId();  // only now: what it does at once may have brought others
    buffList.push_back(given);
}

// Only drops the reference. To end a buff call its removeBuff(), which comes here and also undoes
// the effect.
void Fighter::forgetBuff(const Buff& buff)
{
    std::erase_if(buffList, [&](auto& held) { return held == &buff; });
}

// Ends the buffs without duration now instead of at their next tick.
void Fighter::checkMyInvalidBuff()
{
    forEachNow(buffList, [](const Ref<Buff>& buff) {
        if (!buff->isDurBuff) buff->removeBuff();
    });
}

// The newest goes first, so sums and factors are undone in reverse. 80 plus 20, times 2, is 200;
// back again, 200 halved less 20 is 80, while the other order would give 90.
void Fighter::clearBuffs()
{
    while (!buffList.empty()) Ref<Buff>(buffList.back())->removeBuff();
}

void Fighter::dead()
{
    for (auto& bullet : hurtBulletList_) bullet->isReleased = true;
    hurtBulletList_.clear();
    // Projectiles that have arrived are no longer in this list, so they still strike.
    for (auto& bullet : std::exchange(bulletList, {})) {
        bullet->isReleased = true;
        battle->view().unHitToBang(*bullet);
    }
    clearBuffs();
    state_ = FighterState::none;
    data.curHP = 0;
    data.shields_common = data.shields_skill = data.shields_all = 0;
    // setData() adds to these, so old passives would count twice if the fighter were set up again.
    passiveReduceCtrlRate_ = passiveReduceMP_ = 0;
    isCanBeAtk = false;
}

Fighters Fighter::getAttackList(const SkillData& skill)
{
    int32_t side = skill.camp, rule = skill.rule;
    if (buff_confusion || buff_charm) {
        // Charm aims at the fighter's own side. Confusion takes the other side when hit(0.5)
        // succeeds, else its own, and decides if both are set. The skill keeps its range.
        side = buff_confusion && battle->hit(0.5) ? SkillConst::CAMP_0 : SkillConst::CAMP_1;
        rule = SkillConst::TARGETRULE_2;
    }
    return battle->getAttactRange(*this, side, skill.range, rule);
}

// The last of the buffs for who is struck decides who gets them all as well.
Fighters Fighter::getDtfBuffRoles(const SkillData& skill, const Fighters& targets)
{
    auto buff = std::find_if(skill.buffs.rbegin(), skill.buffs.rend(), [](auto& one) { return one.isForStruck(); });
    if (buff == skill.buffs.rend() || buff->camp == BuffConst::CAMP_3) return {};
    Fighters area = battle->getAttactRange(*this, buff->camp, buff->range, buff->rule);
    // The targets get the buffs anyway and would otherwise get them twice.
    std::erase_if(area, [&](Fighter* one) { return std::find(targets.begin(), targets.end(), one) != targets.end(); });
    return area;
}

Ref<Bullet> Fighter::makeBullet(const SkillData& skill, Fighters targets, Fighters dtfBuffRole)
{
    // There must be at least one target, because the constructor aims at the first.
    auto bullet = make<Bullet>(*this, skill, std::move(targets));
    bullet->dtfBuffRole = std::move(dtfBuffRole);
    return bullet;
}

void Fighter::release(const Ref<Bullet>& bullet)
{
    // Numbered on release, not when made, so that the order of the list holds.
    bullet->id = battle->nextId();
    bulletList.push_back(bullet);
    battle->view().addBullet(bullet);
}

// From here on it strikes, even if its shooter falls.
void Fighter::arrive(const Ref<Bullet>& bullet)
{
    // The argument must not refer to an element of bulletList itself, which this erases;
    // forEachNow() hands over its own copy.
    std::erase(bulletList, bullet);
    battle->view().toBang(*bullet);
    // The delay is in seconds, so 0.3 waits 300 ms. The captured Ref keeps the projectile alive
    // until then, now that the list has let it go.
    if (bullet->skill.hurtDelay > 0)
        battle->clock.timeouts.set(bullet->skill.hurtDelay * 1000, [bullet] { bullet->strike(); });
    else
        bullet->strike();
}
