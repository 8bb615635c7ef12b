/*
 * Replays a recorded fight in two steps: setBattleReport stores the record and show parses and
 * starts it, so a running replay is untouched until the new one proves readable. recordResult_
 * marks the player's own attack and decides the ending, the result screen if it is set and the
 * arena menu if not. It can be replaced by rewarded() while the replay runs.
 */
#include "features/battle/BattleReportView.h"

#include "core/alert/Alert.h"
#include "core/figure/SkeletonManager.h"
#include "core/mvc/registry.h"
#include "core/res/lang.h"
#include "features/arena/ArenaReplayMenuView.h"
#include "features/battle/BattleResultView.h"
#include "features/battle/BattleUI.h"
#include "features/platform/MemoryModeManager.h"

using namespace BattleConst;

DEFINE_SCREEN(battleReportPlayView, BattleReportView)

void BattleReportView::setBattleReport(const Bytes& reportObj, int32_t ownCamp, std::optional<RecordResultInfo> recordResult)
{
    next_ = reportObj;
    ownCamp_ = ownCamp;
    nextResult_ = std::move(recordResult);
}

void BattleReportView::show()
{
    // Both stored values are taken out at once, so an unreadable record leaves nothing behind for
    // the next call.
    auto record = BattleReportDataParse::analysisBattleReport(std::exchange(next_, {}));
    auto result = std::exchange(nextResult_, {});
    if (!record) {
        Alert::showText(getLang("battle_replayUnreadable"));
        // When a battle screen is already up it stays, as close() has not been reached.
        if (!BattleScreen::current()) View::Any::arenaView().show();
        return;
    }
    // Must come before recordResult_ is set, because close() clears it.
    close();
    recordResult_ = std::move(result);
    battle = make<BattleReport>(std::move(*record), *this);
    battle->playCutIn = MemoryModeManager::PLAYCUTIN();
    battle->miss = getLang("miss");
    // Whatever the record claims: the type decides where leaving leads, and what is then asked of the server.
    open(TYPE_ARENA, battle->clock, recordResult_.has_value());
    view->updateReportCompanys(battle->reports.company1, battle->reports.company2);
    readyBattle(true, {});
}

bool BattleReportView::rewarded(const RecordResultInfo& result)
{
    // Replaces a result but does not introduce one, so a replay of some other fight keeps ending
    // in the menu. False tells the caller to keep the rewards itself.
    if (recordResult_) recordResult_ = result;
    return recordResult_.has_value();
}

void BattleReportView::close()
{
    // The base screen was opened on battle->clock, so it closes while battle still exists.
    BattleScreen::close();
    battle = nullptr;
    recordResult_.reset();
    isInMenu_ = false;
}

void BattleReportView::readyBattle(bool, const Callback<void()>&)
{
    transitionEffect({battle->curBattleNum, battle->maxBattleNum(), battle->reports.map, battle->reports.music});
}

Fighters BattleReportView::updateBattleData()
{
    // The empty callback means the wave does not wait for these effects.
    SkeletonManager::loadRes(battle->buffEffects(), {});
    const Fighters standing = battle->prepareWave();
    initHeadView(standing);
    return standing;
}

void BattleReportView::reopenResult()
{
    BattleScreen::reopenResult();
    // The menu comes back only if the replay had already reached it and it is not open now.
    if (isInMenu_ && !View::arenaReplayMenu().isActive()) showMenu();
}

void BattleReportView::battleResult()
{
    const std::optional<RecordResultInfo>& result = recordResult_ ? recordResult_ : battle->reports.resultInfo;
    if (!result) return showMenu();
    // The result is compared with a camp, so the same record is a victory for one side and a
    // defeat for the other.
    playResultEffect(result->result == ownCamp_);
    // Rewards that arrive within this second still count, because the handler reads recordResult_
    // afresh.
    battle->clock.wallClock.set(1000, {this, &BattleReportView::battleResultHandler});
}

void BattleReportView::battleResultHandler()
{
    if (!recordResult_) return showMenu();
    recordResult_->dataComparePets1 = battle->compareData(CAMP_PART1);
    recordResult_->dataComparePets2 = battle->compareData(CAMP_PART2);
    View::battleResult().updateData(*recordResult_);
}

void BattleReportView::showMenu()
{
    // Works on a copy, so the comparison data do not end up in the record being played.
    BattleReportDataParse reports = battle->reports;
    if (reports.resultInfo) {
        reports.resultInfo->dataComparePets1 = battle->compareData(CAMP_PART1);
        reports.resultInfo->dataComparePets2 = battle->compareData(CAMP_PART2);
    }
    isInMenu_ = true;
    View::arenaReplayMenu().setData(std::move(reports));
    View::arenaReplayMenu().show();
}
