/*
 * Shows one fighter as an animated figure that carries its health bar and the effects of its
 * buffs. stand has to come first: it creates the bar and sets the home position and unit size from
 * which quakes and scaling work. updateHpBar shows the bar at once, and when the bar's own
 * movement is complete, fadeHpBar takes it away again. fall removes the effects, fades the figure
 * and destroys it.
 */
#include "features/battle/FighterUI.h"

#include "core/figure/SkeletonManager.h"
#include "core/res/URLConst.h"
#include "core/utils/FilterUtils.h"
#include "engine/base/random.h"
#include "features/fight/Fighter.h"

using engine::Tween;

void FighterUI::stand(const Fighter& fighter)
{
    name("figure" + std::to_string(fighter.globalPos));
    home_ = fighter.position;
    place(home_.x, home_.y);
    const double wanted = toNumber(fighter.data.scale);
    // NaN fails the first test and infinity the second. Like a scale of 0 or less, they leave the
    // figure at size 1.
    unitScale_ = wanted > 0 && std::isfinite(wanted) ? wanted : 1;
    scale(unitScale_);
    initRes(fighter.data.res, {}, true, false);
    mirror(fighter.isMirror());
    doAction(STAND, {}, true);

    add(hpBar_ = make<ProcessBar>());
    hpBar_->styleName(fighter.camp == BattleConst::CAMP_PART1 ? "battleHP" : "battleHP_foe");
    hpBar_->move(-hpBar_->width() / 2, -ROLE_HEIGHT);
    hpBar_->visible(false);
    hpBar_->tweenCompleteCallback = {this, &FighterUI::fadeHpBar};
}

void FighterUI::scaleTo(double fightScale, double seconds)
{
    // Reckoned from the unit's size, not the present one, so that calls do not multiply: a unit of
    // 1.5 at 1.2 is 1.8 however often it is asked for.
    const double target = unitScale_ * fightScale;
    scaling_.stop();
    // Written as a negation so that NaN, too, sets the size at once.
    if (!(seconds > 0)) return scale(target);
    scaling_ = Tween::run(this, seconds, {{"scaleX", target}, {"scaleY", target}});
}

void FighterUI::standStill(bool isStill)
{
    const auto tell = isStill ? &SkeletonSprite::pause : &SkeletonSprite::goon;
    (this->*tell)();
    for (const auto& [id, effect] : effects_) (*effect.*tell)();
}

void FighterUI::updateHpBar(double share)
{
    share = orNothing(share);
    // A fade still running from the last change would go on to hide the bar that is shown again
    // here.
    barFade_.stop();
    hpBar_->bar(share <= 0.3 ? URLConst::header_exp2 : URLConst::header_exp);
    hpBar_->alpha(1);
    hpBar_->visible(true);
    hpBar_->num(share);
}

void FighterUI::fadeHpBar()
{
    barFade_.stop();
    barFade_ = Tween::run(hpBar_.get(), HP_HIDE_DUR, {{"alpha", 0}}, {.end = {this, [this] { hpBar_->visible(false); }}});
}

void FighterUI::flash()
{
    if (!armature()) return;
    ColorUtil::setFilter(armature().get(), 0.4);
    flash_.once(80, {this, [this] { armature()->filter(nullptr); }});
}

void FighterUI::startQuake()
{
    quake_.stop();
    // A random 0 puts the figure 2 to the left of home and 0.5 puts it at home, since floor(2.5)
    // is 2. The end sets x back, as the last jump may have left it aside.
    quake_ =
        Tween::run(this, 0.15, {},
                   {.update = [this] { x(home_.x - 2 + std::floor(engine::randomReal() * 5)); }, .end = [this] { x(home_.x); }});
}

void FighterUI::addEffect(int32_t id, const std::string& effect)
{
    // An id carries one effect. Assigning alone would drop the old sprite from the map without
    // destroying it.
    removeEffect(id);
    const Ref<SkeletonSprite>& shown = effects_[id] = SkeletonManager::showEffect(effect, this, 0, 0, true, false);
    shown->mirror(mirror());
}

void FighterUI::removeEffect(int32_t id)
{
    // An unknown id gives an empty node, and nothing happens.
    if (auto kept = effects_.extract(id)) kept.mapped()->destroy();
}

// It stays as the blow has thrown it.
void FighterUI::fall()
{
    while (!effects_.empty()) removeEffect(effects_.begin()->first);
    doAction(DAMAGED);
    fall_.once(200, {this, &SkeletonSprite::stop});
    Tween::run(this, 1, {{"alpha", 0.1}}, {.end = {this, &SkeletonSprite::destroy}});
}
