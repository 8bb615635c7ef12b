/*
 * Turns a finished battle's record into a win or a lose panel and leads the player out again. Each
 * panel is built on first use and kept; updateData picks one, reopen shows the pick again and
 * close forgets it. Both panels send their button code to funCallback, which ends the battle scene
 * first and then opens the place that fits the battle type.
 */
#include "features/battle/BattleResultView.h"

#include "core/mvc/registry.h"
#include "features/battle/BattleView.h"
#include "features/battle/battlePanels.h"
#include "features/guide/GuideManager.h"
#include "features/pve/PveController.h"
#include "features/pve/PveMessage.h"
#include "features/town/FunctionList.h"

using namespace BattleConst;

DEFINE_SCREEN(battleResult, BattleResultView)

BattleResultView::BattleResultView()
{
    // Null unless the win panel is the one in play: after close() shown_ is null while won_ still
    // exists, so the two differ.
    part("pveView", [this](const Value&) { return shown_ == won_.get() ? won_ : nullptr; });
}

BattleResultView::~BattleResultView() = default;

StageResultPanel& BattleResultView::pveView()
{
    if (!won_) (won_ = make<StageResultPanel>())->funcallback = {this, &BattleResultView::funCallback};
    return *won_;
}

StageLosePanel& BattleResultView::pveLoseView()
{
    if (!lost_) (lost_ = make<StageLosePanel>())->funcallback = {this, &BattleResultView::funCallback};
    return *lost_;
}

void BattleResultView::updateData(const RecordResultInfo& record)
{
    battleType = record.type;
    const bool canReplay = battleType == TYPE_PVE && Controller::pve().keyStage == 1;
    if (record.result == WIN) {
        pveView().updateData(record, canReplay);
        if (const Ref<Battle>& battle = View::battle().battle)
            GuideManager::checkWave(GuideManager::NEXT, battle->curBattleNum, {});
        shown_ = &pveView();
    } else if (record.result == LOSE || record.result == DRAW) {
        // A draw takes the lose panel too, with both sides' figures for comparison.
        pveLoseView().setCompareData(record.dataComparePets1, record.dataComparePets2);
        shown_ = &pveLoseView();
    }
    reopen();
}

void BattleResultView::reopen()
{
    if (shown_) shown_->show();
}

void BattleResultView::close()
{
    // shown_ is cleared before the hiding starts, so a reopen() that comes meanwhile finds nothing
    // to bring back.
    if (shown_) std::exchange(shown_, nullptr)->hide();
    if (won_) won_->listItem->dataProvider(Value::list());
}

void BattleResultView::funCallback(int32_t code)
{
    if (!BattleScreen::current()) return;  // a second tap, while the panel leaves
    // battleType is this view's own copy, so the switch below does not depend on the battle that
    // is being left.
    notify(NotificationConst::BATTLE_EXIT);
    switch (battleType) {
    case TYPE_PVE:
        if (code == VIEWFUN_RESULT_EXIT) return Controller::pve().battlePreStage();
        return PveCGMessage::CG_STAGE_ENTER(FunctionList::functionID, Controller::pve().stageId);
    case TYPE_ARENA: return View::Any::arenaView().show();
    case TYPE_TOWER: return View::Any::skyscraperMapView().show();
    case TYPE_ANGEL_INVEST:
    case TYPE_EVENTS_2: return View::Any::eventsDifficultView().show();
    }
}
