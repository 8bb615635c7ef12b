// What a fight or its record asks to be shown.
#include "core/figure/SkeletonManager.h"
#include "core/res/URLConst.h"
#include "core/sound/SoundManager.h"
#include "features/battle/BattlePopTxt.h"
#include "features/battle/BattleScreen.h"
#include "features/battle/BattleUI.h"
#include "features/battle/FighterUI.h"
#include "features/fight/Fighter.h"

// Null once deadFighter has emptied the place, so callers have to test it. globalPos is used as an
// index unchecked.
FighterUI* BattleScreen::figure(const Fighter& fighter) const { return figures_[size_t(fighter.globalPos)].get(); }

// Heads are found by pos, not by the globalPos that leads to figures and texts. For the other camp
// there is none, and callers pass over that part.
BattleHead* BattleScreen::head(const Fighter& fighter) const
{
    return fighter.camp == BattleConst::CAMP_PART1 ? view->headList[size_t(fighter.pos)].get() : nullptr;
}

void BattleScreen::countdownTimer(double ms) { view->updateTimer(ms); }
int BattleScreen::getBoxLength() { return view->boxUI->getBoxLength(); }

void BattleScreen::standStill(bool isStill)
{
    isStill_ = isStill;
    for (const Ref<FighterUI>& shown : figures_)
        if (shown) shown->standStill(isStill);
    // This halts the animation of projectiles, not their flight: their places are set in
    // moveBullets.
    for (const auto& [bullet, shown] : flying_) (*shown.*(isStill ? &SkeletonSprite::pause : &SkeletonSprite::goon))();
}

void BattleScreen::playCutIn(const std::string& res, const std::string& cutin, bool isMirror)
{
    view->cutInUI->play(res, cutin, isMirror);
}

void BattleScreen::endCutIns() { view->cutInUI->end(); }

// Zero seconds set the size without a tween, and an amount of 0 fills the bars without a flash or
// a number.
void BattleScreen::initFighter(Fighter& fighter)
{
    scaleFighter(fighter, 0);
    updateHP(fighter, 0, false);
}

void BattleScreen::doAction(Fighter& fighter, const std::string& action, const Callback<void()>& end)
{
    FighterUI* shown = figure(fighter);
    // end is called even when there is nothing to play, so that whatever waits for the action goes
    // on.
    if (!shown || action.empty()) return end();
    shown->doAction(action, end);
}

// After any action a figure idles by itself.
void BattleScreen::idle(Fighter& fighter, bool isAtOnce)
{
    if (isAtOnce) loopAction(fighter, Role::STAND);
}

void BattleScreen::loopAction(Fighter& fighter, const std::string& action)
{
    // A loop that is already running is left alone, so repeated calls do not start it afresh.
    if (FighterUI* shown = figure(fighter); shown && shown->curAni() != action) shown->doAction(action, {}, true);
}

void BattleScreen::scaleFighter(Fighter& fighter, double seconds)
{
    if (FighterUI* shown = figure(fighter)) shown->scaleTo(fighter.scale, seconds);
}

void BattleScreen::startQuake(Fighter& fighter)
{
    if (FighterUI* shown = figure(fighter)) shown->startQuake();
}

// amount is the signed change: -120 flashes and pops a number, 80 only pops it, 0 just refreshes
// the bars. The bars are read from fighter.data, which must already hold the new health. Without a
// figure only the head is updated.
void BattleScreen::updateHP(Fighter& fighter, double amount, bool isCrit)
{
    if (BattleHead* own = head(fighter)) own->updateBars(fighter.data);
    FighterUI* shown = figure(fighter);
    if (!shown) return;
    shown->updateHpBar(fighter.data.curHP / fighter.data.MAX_HP());
    if (amount < 0) shown->flash();
    if (amount != 0) texts_[size_t(fighter.globalPos)]->popHP(amount, isCrit);
}

void BattleScreen::updateEnergy(Fighter& fighter, double amount, bool isPop)
{
    if (BattleHead* own = head(fighter)) own->updateBars(fighter.data);
    // Needs no figure, unlike the number in updateHP. Losses and gains with isPop off move just
    // the bars.
    if (isPop && amount > 0) texts_[size_t(fighter.globalPos)]->popMP(amount);
}

void BattleScreen::popTxt(Fighter& fighter, const std::string& text, const char* font)
{
    texts_[size_t(fighter.globalPos)]->popTxt(text, font);
}

void BattleScreen::updateSuperSkillCDView(Fighter& fighter, bool isReady)
{
    BattleHead* own = head(fighter);
    if (!own) return;
    // Comes after the test for a head, so the other camp makes no sound.
    if (isReady) SoundManager::playAudio(URLConst::SOUND_BATTLE_ENERGYMAX);
    own->updateSuperSkillCDView(isReady);
}

void BattleScreen::updateHeadState(Fighter& fighter, bool isGrey)
{
    // Death is added here, or the end of a greying state would give a dead fighter's head its
    // colour back.
    if (BattleHead* own = head(fighter)) own->updateHeadState(isGrey || fighter.isDead());
}

void BattleScreen::deadFighter(Fighter& fighter)
{
    if (BattleHead* own = head(fighter)) own->dead();
    // The place is emptied before the fall, so later calls find no figure and cannot disturb the
    // fade. A second call has nothing left to let fall.
    if (auto shown = std::exchange(figures_[size_t(fighter.globalPos)], nullptr)) shown->fall();
}

void BattleScreen::addEffect(Fighter& fighter, int32_t id, const std::string& effect)
{
    // Without an effect no entry is made, and removing the id later does no harm.
    if (FighterUI* shown = figure(fighter); shown && !effect.empty()) shown->addEffect(id, effect);
}

void BattleScreen::removeEffect(Fighter& fighter, int32_t id)
{
    if (FighterUI* shown = figure(fighter)) shown->removeEffect(id);
}

// A projectile without an effect is not listed. moveBullets then passes it by, and dropBullet
// returns without finding it.
void BattleScreen::addBullet(const Ref<Bullet>& bullet)
{
    const std::string& effect = bullet->skill.bulletEffect;
    if (!effect.empty())
        flying_.emplace_back(bullet, SkeletonManager::showEffect(effect, view->skillLayout.get(), 0, 0, true, false));
}

// There are three frames to two ticks: without the way that it has made since, a projectile would stutter.
void BattleScreen::moveBullets()
{
    for (const auto& [bullet, shown] : flying_) {
        // Only the picture runs ahead; the projectile's own position stays as the last tick left
        // it. At 100 with a velocity of 12 and a share of 0.5 it is drawn at 106.
        const Vector2D at = bullet->vehicle.position + bullet->vehicle.velocity * clock_->tickShare();
        shown->place(at.x, at.y);
        shown->rotation(bullet->rotation());
    }
}

void BattleScreen::dropBullet(const Bullet& bullet)
{
    // Compared by address: two projectiles of the same skill are still two entries.
    const auto found = std::ranges::find_if(flying_, [&](const auto& one) { return one.first.get() == &bullet; });
    if (found == flying_.end()) return;
    found->second->destroy();
    flying_.erase(found);
}

// The target list must not be empty, as its first entry tells which way the effect faces. Dropping
// comes last, because it gives up the Ref held in flying_ while effect and sound still read the
// projectile.
void BattleScreen::toBang(Bullet& bullet)
{
    call(bullet.skill.hitEffect, bullet.vehicle.position, bullet.targetObjList.front()->isMirror());
    playAudio(bullet.skill.hitSound);
    dropBullet(bullet);
}

// Only what flew at the enemy bursts in the air.
void BattleScreen::unHitToBang(Bullet& bullet)
{
    // Without a hit effect the projectile just vanishes, and its hit sound is left out as well.
    if (bullet.targetObjList.front()->isMirror() && !bullet.skill.hitEffect.empty()) return toBang(bullet);
    dropBullet(bullet);
}

void BattleScreen::call(const std::string& effect, Point at, bool isMirror)
{
    if (!effect.empty()) SkeletonManager::showEffect(effect, view->skillLayout.get(), at.x, at.y, false)->mirror(isMirror);
}

void BattleScreen::playAudio(const std::string& sound) { SoundManager::playAudio(sound); }

void BattleScreen::addmoney(Fighter& fallen, int32_t amount)
{
    // The number belongs to the place, not the figure, so it can pop after deadFighter has taken
    // the figure away.
    texts_[size_t(fallen.globalPos)]->popDropMoney(amount);
    view->addBoxMoney(amount);
}

void BattleScreen::popBox(Fighter& fallen)
{
    // The position is one within fightLayout and has to be turned into stage coordinates for the
    // box.
    view->boxUI->popBox(fallen.data.items, view->fightLayout->toStage(fallen.position));
}
