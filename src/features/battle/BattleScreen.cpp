/*
 * Carries the stage on which a battle is shown. open() builds the scene and hooks it to the frame
 * loop and the notifications, and close() undoes both. Each wave goes through transitionEffect,
 * whose curtain callbacks change the map, ask the deriving class for its fighters, place their
 * figures and finally call startBattle. The player's wishes arrive as codes in funCallBack. The
 * clock is borrowed, so the deriving class must keep it until close() has returned.
 */
#include "features/battle/BattleScreen.h"

#include "core/alert/Alert.h"
#include "core/figure/SkeletonManager.h"
#include "core/mvc/registry.h"
#include "core/res/URLConst.h"
#include "core/res/lang.h"
#include "core/sound/SoundManager.h"
#include "core/sys/Global.h"
#include "core/ui/panels/Screen.h"
#include "engine/base/Loop.h"
#include "features/battle/BattlePopTxt.h"
#include "features/battle/BattleResultView.h"
#include "features/battle/BattleUI.h"
#include "features/battle/FighterUI.h"
#include "features/battle/battlePanels.h"
#include "features/fight/Fighter.h"
#include "features/pve/PveController.h"
#include "widgets/parts.h"

using namespace BattleConst;

BattleScreen::BattleScreen() = default;
BattleScreen::~BattleScreen() = default;

// Finds the screen through the owner that open() sets on its scene. A background with another kind
// of owner fails the cast and gives null, as does no background.
BattleScreen* BattleScreen::current()
{
    const Ref<BaseScene>& scene = View::screen().currentBg();
    return scene ? dynamic_cast<BattleScreen*>(scene->owner.get()) : nullptr;
}

engine::DisplayObject* BattleScreen::content() { return view.get(); }

void BattleScreen::open(int32_t type, BattleClock& clock, bool isShowTime)
{
    battleType = type;
    clock_ = &clock;
    // The speed chosen in an earlier battle is put on the new clock here, and on its button below,
    // so that the two agree from the start.
    clock.fps = fps_;
    view = make<BattleUI>();
    view->owner = this;
    view->funCallback = {this, &BattleScreen::funCallBack};
    view->initBattleUI(type, isShowTime);
    view->updateFps(fps_);
    updateAutModeUI();
    // Global positions run through the first camp and then the second, so the remainder is the
    // slot within a camp: MAX_ROLE_CNT + 2 is slot 2 of CAMP_PART2. Each position gets one text,
    // 160 above its feet and kept below the top bar.
    for (int32_t pos = 0; isGlobalPos(pos); ++pos) {
        const Point feet = slotPoint(isSlot(pos) ? CAMP_PART1 : CAMP_PART2, pos % MAX_ROLE_CNT);
        view->txtLayout->add(texts_[size_t(pos)] = make<BattlePopTxt>())->place(feet.x, feet.y - 160);
        texts_[size_t(pos)]->ceiling = view->topBarHeight();
    }
    View::switchScene(*this);
    engine::Loop::instance().frame.add({this, &BattleScreen::frame});
    Core::subscribeNotification(NotificationConst::BATTLE_EXIT, {this, &BattleScreen::leaveToTown});
    Core::subscribeNotification(NotificationConst::BACK_CONNECT_LOGIN, {this, &BattleScreen::showPauseMenu});
    Core::subscribeNotification(NotificationConst::NOTIFY_HIDE_PANEL_EFFECT_COMPLETE, {this, &BattleScreen::panelGone});
}

void BattleScreen::close()
{
    // BattleView::show() closes before it opens, even when nothing is open; such a call ends here.
    if (!view) return;
    // All hooks go before any panel is hidden below. Otherwise the end of a hiding effect could
    // reach panelGone and bring the result back.
    engine::Loop::instance().frame.remove({this, &BattleScreen::frame});
    Core::unsubscribeNotification(NotificationConst::BATTLE_EXIT, {this, &BattleScreen::leaveToTown});
    Core::unsubscribeNotification(NotificationConst::BACK_CONNECT_LOGIN, {this, &BattleScreen::showPauseMenu});
    Core::unsubscribeNotification(NotificationConst::NOTIFY_HIDE_PANEL_EFFECT_COMPLETE, {this, &BattleScreen::panelGone});
    if (pauseMenuUI_) pauseMenuUI_->hide();
    View::battleResult().close();
    view->owner = nullptr;  // or its going would close the next battle
    // The member is emptied before the scene is destroyed, so a close() that comes back from the
    // destruction stops at the check above.
    std::exchange(view, nullptr)->destroy();
    figures_ = {};
    texts_ = {};
    flying_.clear();
    clock_ = nullptr;
    isStill_ = false;
    SoundManager::stopMusic();
    SkeletonManager::removeAll();
}

void BattleScreen::leaveToTown()
{
    // Removed ahead of close(), so that a panel which finishes hiding on the way to the town does
    // not reopen the result.
    Core::unsubscribeNotification(NotificationConst::NOTIFY_HIDE_PANEL_EFFECT_COMPLETE, {this, &BattleScreen::panelGone});
    View::Any::mainScene().show();
}

void BattleScreen::frame(double seconds)
{
    // The loop counts in seconds, the fight in milliseconds: 0.04 becomes 40. Projectiles are
    // moved after the fight has taken its step.
    view->boxUI->enterFrame(seconds * 1000);
    enterFrame(seconds * 1000);
    moveBullets();
}

// The pause menu, or the dialog of a late answer, had taken the result's place.
void BattleScreen::panelGone()
{
    // While another panel is still up the result stays away; it returns when the last one has
    // gone.
    if (View::screen().panel->childCount() == 0) reopenResult();
}

void BattleScreen::reopenResult() { View::battleResult().reopen(); }

void BattleScreen::updateAutModeUI()
{
    // Stage-like battles offer auto mode only once all stars are reached, arena and tower without
    // that condition, other types not at all. In the arena the box starts ticked, and funCallBack
    // keeps it so.
    const bool isStage = battleType == TYPE_PVE || battleType == TYPE_ANGEL_INVEST || battleType == TYPE_EVENTS_2;
    view->autoMode->visible(isStage ? Controller::pve().star >= PveConst::ALL_STARS
                                    : battleType == TYPE_ARENA || battleType == TYPE_TOWER);
    view->autoMode->selected(battleType == TYPE_ARENA);
}

void BattleScreen::funCallBack(int32_t code)
{
    if (!view) return;  // the menu takes a moment to leave
    switch (code) {
    case VIEWFUN_AUTOMODE:
        // Other types have been dealt with by the deriving class before it passes the code on. In
        // the arena the tick is put back and the player is told why.
        if (battleType != TYPE_ARENA) return;
        view->autoMode->selected(true);
        return Alert::showText(getLang("arena_noauto"));
    case VIEWFUN_PAUSE: return showPauseMenu();
    // Ends the same Pause::menu that showPauseMenu() began.
    case VIEWFUN_GOON: pauseMenuUI_->hide(); return clock_->goon(Pause::menu);
    // The result view may not have had a record yet, so it is given the battle type by which it
    // chooses the way out.
    case VIEWFUN_EXIT: View::battleResult().battleType = battleType; return View::battleResult().funCallback(VIEWFUN_RESULT_EXIT);
    case VIEWFUN_FPS_CHANGE:
        // Steps to the next speed and wraps round: in a list of three, index 2 gives 3 % 3 = 0. A
        // speed that is not in the list counts as index 3 and gives 4 % 3 = 1.
        clock_->fps = fps_ = FPS_LIST[size_t(std::ranges::find(FPS_LIST, fps_) - FPS_LIST.begin() + 1) % FPS_LIST.size()];
        return view->updateFps(fps_);
    }
}

void BattleScreen::showPauseMenu()
{
    if (!view) return;
    if (!pauseMenuUI_) {
        pauseMenuUI_ = make<MainbattleMenuPanel>();
        if (battleType == TYPE_ARENA) pauseMenuUI_->speakOfReplay();
        pauseMenuUI_->funCallBack = {this, &BattleScreen::funCallBack};
    }
    clock_->pause(Pause::menu);
    // Set at each showing, because the answer of isAtStake() changes once the battle's end has
    // been told.
    sayWhatLeavingMeans();
    pauseMenuUI_->show();
}

void BattleScreen::sayWhatLeavingMeans()
{
    if (pauseMenuUI_) pauseMenuUI_->exitTips->text(getLang(isAtStake() ? "battle_exitTips" : "battle_replayExitTips"));
}

void BattleScreen::transitionEffect(const Wave& wave)
{
    BattleMapFade& curtain = *view->battleFadeUI;
    view->nextBattleBtn->visible(false);
    // The callback runs after the caller's Wave may be gone, so it holds a copy. Inside,
    // updateBattleData() must come before updateTimer(), since it sets the time that is shown. The
    // fighters are handed back to the curtain, and onLoaded places that same list.
    curtain.onCovered = [this, wave, &curtain] {
        view->updateBattleUI(wave.map, wave.music);
        view->updateBattleCnt(wave.number, wave.count);
        const Fighters fighters = updateBattleData();
        view->updateTimer(clock_->battleTimerSec);
        curtain.onLoaded = [this, fighters] { placeFigures(fighters); };
        return fighters;
    };
    curtain.onGone = {this, &BattleScreen::startBattle};
    curtain.play(wave.map, wave.number == 1);
}

void BattleScreen::initHeadView(const Fighters& fighters)
{
    // All places are emptied first, so a slot without a fighter does not keep the head of an
    // earlier battle. Enemies have no head and are passed over.
    for (const Ref<BattleHead>& each : view->headList) each->initData(nullptr);
    for (const Fighter* fighter : fighters)
        if (BattleHead* own = head(*fighter)) own->initData(&fighter->data);
}

// The own side stays from wave to wave.
void BattleScreen::placeFigures(const Fighters& fighters)
{
    // With the enemy half emptied, the check for an existing figure below skips only the own side,
    // whose figures go on standing.
    for (Ref<FighterUI>& enemy : std::span(figures_).subspan(MAX_ROLE_CNT)) discard(enemy);
    for (int32_t first : {0, MAX_ROLE_CNT}) {
        // rolePosSort sets the order in which figures join the layer, not where they stand. A slot
        // is turned into a global position by adding the camp's first one: slot 2 of the enemy is
        // MAX_ROLE_CNT + 2.
        for (int32_t slot : rolePosSort) {
            const auto fighter = std::ranges::find(fighters, first + slot, &Fighter::globalPos);
            Ref<FighterUI>& shown = figures_[size_t(first + slot)];
            if (fighter == fighters.end() || shown) continue;
            view->fightLayout->add(shown = make<FighterUI>());
            shown->stand(**fighter);
            // A figure placed while the fight stands still must stand still as well.
            shown->standStill(isStill_);
        }
    }
}

void BattleScreen::playResultEffect(bool isWin)
{
    SoundManager::playAudio(isWin ? URLConst::SOUND_WIN : URLConst::SOUND_LOSE);
    // The point is given in the fight layer's coordinates, but the effect is not added to that
    // layer, hence the conversion.
    const Point at = view->fightLayout->toStage({Global::FULL_WIDTH / 2, 353});  // where the result's panel will cover it
    SkeletonManager::showEffect(isWin ? URLConst::UI_WIN : URLConst::UI_LOSE, view.get(), at.x, at.y, false);
}
