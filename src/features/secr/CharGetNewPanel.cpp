/*
 * Stages the arrival of a new secretary in two acts. setData hides the welcome and loads her card,
 * which spins in once loaded and then settles; the card's callback leads to reveal, which swaps it
 * for her figure, her name and the OK button. Card, figure and burst are made for each newcomer
 * and discarded before the next one, so setData can interrupt a presentation at any point.
 */
#include "features/secr/CharGetNewPanel.h"

#include <numbers>

#include "core/figure/SkeletonManager.h"
#include "core/mvc/registry.h"
#include "core/res/URLConst.h"
#include "core/res/lang.h"
#include "core/sys/Global.h"
#include "core/ui/panels/Screen.h"
#include "engine/display/Tween.h"
#include "features/platform/Analytics.h"
#include "features/platform/MemoryModeManager.h"
#include "features/secr/CharGetNewView.h"
#include "widgets/parts.h"

namespace {
constexpr double FULL_TURN = 2 * std::numbers::pi;
constexpr double NEWCOMER_SCALE = 1.6;  // figures are made for the battle, where twelve share the screen
}  // namespace

void CharGetNewPanel::configUI()
{
    part("bigSecrCard", card_);
    btnOk->onClick = {this, &BasePanel::close};
}

void CharGetNewPanel::showWelcome(bool shown) { setVisible(shown, podium, effect, titleBg, newName, newTitle, btnOk); }

void CharGetNewPanel::setData(const Newcomer& newcomer)
{
    removeCard();
    clearEffect();
    showWelcome(false);
    secrRes_ = newcomer.card;
    newName->text(newcomer.name);
    newTitle->text(newcomer.isHave ? getLang("lang_43", {newcomer.stars, newcomer.chipNum}) : getLang("getNewChar"));
    Analytics::onEventLabel(getLang("currency_type_desc_10"), newcomer.name);

    // The card is a child of the screen's prompt layer, not of this panel, so closing and
    // destroying the panel have to remove it explicitly.
    card_ = View::screen().prompt->add(make<Card>());
    card_->funCallback = {this, &CharGetNewPanel::reveal};
    card_->onLoadCompleteCallback = {this, &CharGetNewPanel::spinIn};
    // Loading starts last: if it finishes at once, both callbacks are already in place.
    card_->initRes(newcomer.card, true, newcomer.type, newcomer.quality, newcomer.stars);
}

void CharGetNewPanel::spinIn()
{
    // Needs the loaded card, whose size is known only now. With the pivot in its middle the card
    // turns about itself, and place puts that middle on the window's.
    card_->pivotX(card_->width() / 2);
    card_->pivotY(card_->height() / 2);
    card_->place(toInt(Global::WIN_WIDTH) >> 1, toInt(Global::WIN_HEIGHT) >> 1);
    // In low memory mode the card does not spin; a timer leads to the same settle, so the guide is
    // notified either way.
    if (MemoryModeManager::isLowMemoryMode()) return settling_.once(600, {this, &CharGetNewPanel::settle});

    // No faster than 80 degrees a frame: from there on the eye sees a flicker, not a turn.
    const auto lastTurn = [this] {
        engine::Tween::run(card_.get(), 0.1, {{"rotation", FULL_TURN}, {"scaleX", 1}, {"scaleY", 1}},
                           {.end = {this, &CharGetNewPanel::settle}});
    };
    card_->scale(0.3);
    // The card grows from 0.3 to 0.6 in 0.6 seconds, then to full size in another 0.1, after which
    // it settles.
    engine::Tween::run(card_.get(), 0.6, {{"rotation", 4 * FULL_TURN}, {"scaleX", 0.6}, {"scaleY", 0.6}}, {.end = lastTurn});
}

void CharGetNewPanel::settle()
{
    card_->registerEvent();
    notify(NotificationConst::GUIDE_VIEW_COMPLETE);
}

void CharGetNewPanel::reveal()
{
    removeCard();
    showWelcome(true);
    burst_ =
        SkeletonManager::showEffect(URLConst::UI_getChar, effect.get(), effect->width() / 2, effect->height() / 2, true, false);
    role_ = effect->add(make<Role>());
    // The figure stands two thirds down: in an effect area 600 high, at 400.
    role_->place(effect->width() / 2, effect->height() * 2 / 3);
    role_->scale(NEWCOMER_SCALE);
    role_->initRes(secrRes_ + "|" + Role::STAND, {}, true, false);
}

void CharGetNewPanel::removeCard()
{
    if (!card_) return;
    // The timer and the tweens end in settle, which uses card_. They are stopped first, so that
    // none of them fires after the card is gone.
    settling_.stop();
    engine::Tween::stopAll(card_.get());
    discard(card_);
}

void CharGetNewPanel::clearEffect()
{
    discard(burst_);
    discard(role_);
}

void CharGetNewPanel::destroy()
{
    removeCard();
    CharGetNewBasePanel::destroy();
}
