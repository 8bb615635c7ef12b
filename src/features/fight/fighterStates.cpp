// What a fighter does in each of its states, and the steps of an attack.
#include <algorithm>

#include "features/fight/Battle.h"

// Only switches; the work of a state is done later by execute(), once for each visit. A fallen
// fighter refuses every change. exit() has to run before state_ is replaced, because it reads
// which state is being left.
void Fighter::changeState(FighterState state, bool isCover)
{
    if (isFallen || (state == state_ && !isCover)) return;
    exit();
    state_ = state;
    isExecuted_ = false;
    enter();
}

void Fighter::enter()
{
    switch (state_) {
    case FighterState::stand:
        if (scale == 1) return;
        battle->clock.timeouts.set(500, [this] {
            // Half a second later the fighter may already be in its next attack, whose scale must
            // not be touched.
            if (state_ == FighterState::stand) scaleFighter(false);
        });
        return;
    case FighterState::battleend:
        clearBuffs();
        scaleFighter(false);
        return;
    default: return;
    }
}

void Fighter::execute()
{
    if (isExecuted_ || state_ == FighterState::none) return;
    // Set before the work, since useSkill() or a hit can change the state at once, and
    // changeState() then clears the flag for the new state.
    isExecuted_ = true;
    switch (state_) {
    case FighterState::stand: return battle->view().idle(*this, buff_dizz);
    case FighterState::atk:
        if (!curSkill->isManual) scaleFighter(false);
        return useSkill();
    case FighterState::dtf: return takeQueuedHit();
    case FighterState::dead: return fall();
    case FighterState::battleend:
        battle->view().idle(*this, true);
        isExecuted_ = bulletList.empty();  // or asked again in the next tick
        if (isExecuted_) battle->later(1000, [this] { battle->waitFighterVictoryAction(*this); });
        return;
    case FighterState::none: return;
    }
}

void Fighter::exit()
{
    if (state_ == FighterState::atk) {
        // Voids the step that next() has handed out, so a late animation or timer can't carry on
        // an attack that was broken off.
        ++ticket_;
        isTapped_ = false;
        battle->clock.timeouts.clear(hitTimer_);
        fireBullets_.clear();
    }
    // Every visit takes one hit.
    if (state_ == FighterState::dtf && !std::exchange(isExecuted_, true)) takeQueuedHit();
}

void Fighter::fall()
{
    isFallen = true;
    if (data.dropMoneyCnt > 0) battle->view().addmoney(*this, data.dropMoneyCnt);
    if (!data.items.empty()) battle->later(500, [this] { battle->view().popBox(*this); });
    battle->record(RecordKeys::ACTION_DEAD, {globalPos});
    battle->dead(*this);
    if (beKOGlobalPos_ < 0) return;
    Fighter* winner = battle->getFighter(beKOGlobalPos_);
    if (!winner) return;
    winner->updateEnergy(BattleConst::KO_MONSTER_AWARDS_MP);
    battle->view().popTxt(*winner, "击退奖励\n+300怒气", "Enp");
}

// The attack's next step: void once the attack has been left, and never taken twice.
Callback<void()> Fighter::next(void (Fighter::*step)())
{
    // At ticket_ 4 a new step takes 5, and running it moves ticket_ to 6, so a second call
    // compares 5 with 6 and stops. The raise comes before the step, because the step may hand out
    // a ticket of its own that must stay valid.
    return {battle, [this, step, ticket = ++ticket_] {
                if (ticket != ticket_) return;
                ++ticket_;
                (this->*step)();
            }};
}

void Fighter::useSkill()
{
    iskillDefOneBlood_ = false;
    curSkill->resetCD(data);
    // MPCR is a percentage off the cost: at 20, a useEnergy of 1000 takes 800.
    updateEnergy(-(curSkill->useEnergy * (1 - data.dict[PlayerConst::MPCR] * 0.01)));
    if (curSkill->cutinPlay.empty()) return cast();
    // With cut-ins turned off the fighter is still scaled up, as cutinComplete() runs at once.
    if (!battle->settings().playCutIn) return cutinComplete();
    battle->record(RecordKeys::ACTION_CUTIN, {globalPos, data.res, curSkill->cutinPlay});
    battle->clock.playCutIn({data.res, curSkill->cutinPlay, camp == BattleConst::CAMP_PART1, next(&Fighter::cutinComplete)});
}

void Fighter::cutinComplete()
{
    scaleFighter(true);
    cast();
}

void Fighter::cast()
{
    const SkillData& skill = *curSkill;
    if (skill.castRes.empty()) return actionStep();
    battle->record(RecordKeys::ACTION_CAST, {globalPos, skill.castRes, skill.castSound, skill.castEffect});
    battle->view().playAudio(skill.castSound);
    battle->view().call(skill.castEffect, position, isMirror());
    battle->view().doAction(*this, skill.castRes, next(&Fighter::actionStep));
}

void Fighter::actionStep()
{
    Fighters targets = getAttackList(*curSkill);
    if (targets.empty()) return finishAttack();
    // Reset first, because getHitBullet() stamps hit_ on the bullets. They are made before the
    // first gap, since the shooting effect needs the position of the front one; with a target
    // there is at least one.
    hit_ = 0;
    fireBullets_ = getHitBullet(targets);

    const SkillData& skill = *curSkill;
    battle->view().doAction(*this, skill.shootRes, nullptr);
    battle->view().playAudio(skill.shootSound);
    battle->view().call(skill.shootEffect, fireBullets_.front()->vehicle.position, isMirror());
    std::vector<Value> event = {globalPos, skill.shootRes};
    if (!skill.shootSound.empty()) event.push_back(skill.shootSound);
    battle->record(RecordKeys::ACTION_SHOOT, event);
    waitForHit();
}

void Fighter::waitForHit() { hitTimer_ = battle->clock.timeouts.set(curSkill->hitGap(hit_) * 1000, next(&Fighter::fire)); }

// Hits without a gap of their own follow at once.
void Fighter::fire()
{
    isTapped_ = false;
    int ticket = ticket_;
    // With 3 hits and gaps of 0.3 and 0.2, the first hit comes after 0.3 seconds and the second
    // 0.2 later. Then hit_ is 2, no gap is left, and the loop fires the third at once.
    do {
        fireHit();
        if (ticket != ticket_) return;  // one of its own buffs has stopped it
        if (++hit_ >= std::min(curSkill->hits, SkillConst::MAX_HITS)) return finishAttack();
    } while (size_t(hit_) >= curSkill->hitGaps.size());
    waitForHit();
}

void Fighter::fireHit()
{
    const SkillData& skill = *curSkill;
    auto bullets = std::exchange(fireBullets_, {});
    // The first hit uses the bullets from actionStep(). Each later one finds that list empty and
    // chooses its targets anew, so it can reach others than the first did.
    if (bullets.empty()) bullets = getHitBullet(getAttackList(skill));

    std::vector<Value> event = {skill.id, globalPos};
    for (auto& bullet : bullets) {
        release(bullet);
        event.push_back(Value::list());
        for (Fighter* target : bullet->targetObjList) event.back().push(target->globalPos);
    }
    battle->record(RecordKeys::ACTION_BULLET, event);

    for (const BuffData& buff : skill.buffs) {
        if (!buff.isForCaster()) continue;
        for (Fighter* receiver : battle->getAttactRange(*this, buff.camp, buff.range, buff.rule))
            receiver->addBuff(buff, *this, skill);
    }
}

void Fighter::finishAttack()
{
    updateEnergy(curSkill->addEnergy);
    changeState(FighterState::stand);
}

// One projectile for each target, or one for all. The first carries the buffs for who is not struck.
std::vector<Ref<Bullet>> Fighter::getHitBullet(const Fighters& targets)
{
    Fighters others = getDtfBuffRoles(*curSkill, targets);
    std::vector<Ref<Bullet>> bullets;
    if (curSkill->bulletBehavior == SkillConst::BULLET_SINGLE) {
        // The exchange leaves an empty list for the later bullets, so the others don't get the
        // same buffs once per projectile.
        for (Fighter* target : targets) bullets.push_back(makeBullet(*curSkill, {target}, std::exchange(others, {})));
    } else if (!targets.empty()) {
        bullets.push_back(makeBullet(*curSkill, targets, std::move(others)));
    }
    for (size_t i = 0; i < bullets.size(); ++i) {
        // readyHurt() and takeHealing() look up the hit's share by this number.
        bullets[i]->hit = hit_;
        bullets[i]->index = int32_t(i);
    }
    return bullets;
}
