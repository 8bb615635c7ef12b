/*
 * Walks through result_.inxs, with index_ at the prize whose turn it is. present() either gives
 * the prize to charGetNewView, and its flight waits for the notification to go on, or declines,
 * and flyIn() sends it off at once. A landing calls showGiveRewardsEffect again, until the entries
 * run out and the buttons return. Since flyIn() is what moves index_ past a prize, a presented one
 * is still current when its introduction ends.
 */
#include "features/luckydraw/LuckydrawResultView.h"

#include <algorithm>

#include "core/mvc/registry.h"
#include "features/luckydraw/LuckydrawResultPanel.h"
#include "features/secr/CharGetNewView.h"
#include "features/secr/SecrController.h"

DEFINE_SCREEN(luckydrawResultView, LuckydrawResultView)

void LuckydrawResultView::request()
{
    hear(NotificationConst::NOTIFY_GO_ON_SHOW_GIVE_SECR_EFFECT, {this, &LuckydrawResultView::goOnShowGiveSecrEffect});
    panel().showButtons(true);  // the last reveal may have been cut short, and only a new one ends with them
    open();
}

void LuckydrawResultView::closing()
{
    panel().stopFlight();
    // With the flag down, a notification that comes after closing starts no flight.
    isPresenting_ = false;
    result_ = {};
}

void LuckydrawResultView::setData(DrawResult result)
{
    // The flag falls before close(), so a notification sent while closing cannot fly in a prize of
    // the old draw.
    if (std::exchange(isPresenting_, false)) View::charGetNewView().close();
    result_ = std::move(result);
    index_ = 0;
    panel().onLanded = {this, &LuckydrawResultView::showGiveRewardsEffect};
    panel().begin(result_.inxs.size());
    showGiveRewardsEffect();
}

const SecrInfoData* LuckydrawResultView::secretaryAt(int32_t entry) const
{
    // Entry 1 is secrs[0]; 0, a negative entry or one past the end gives null.
    return entry > 0 && entry <= std::ssize(result_.secrs) ? &result_.secrs[size_t(entry - 1)] : nullptr;
}

const ItemInfoData* LuckydrawResultView::itemAt(int32_t entry) const
{
    // Entry -1 is items[0] and -2 is items[1]; with two items, -3 gives null.
    return entry < 0 && entry >= -std::ssize(result_.items) ? &result_.items[size_t(-entry - 1)] : nullptr;
}

void LuckydrawResultView::showGiveRewardsEffect()
{
    for (; index_ < result_.inxs.size(); ++index_) {
        const int32_t entry = result_.inxs[index_];
        // An entry that names no prize is passed over, but begin() has counted it and its place in
        // the grid stays empty.
        if (!secretaryAt(entry) && !itemAt(entry)) continue;
        isPresenting_ = present(entry);
        if (!isPresenting_) flyIn();
        return;
    }
    panel().showButtons(true);
}

bool LuckydrawResultView::present(int32_t entry)
{
    if (const SecrInfoData* secretary = secretaryAt(entry)) {
        View::charGetNewView().show();
        View::charGetNewView().setData(*secretary);
        return true;
    }
    // cinxs holds the entries themselves, such as -1, not positions in inxs.
    if (std::ranges::count(result_.cinxs, entry) == 0) return false;
    const ItemInfoData& fragments = *itemAt(entry);
    const Value owner = Controller::secr().getSecrInfoDataBySecrChipId(fragments.id);
    // Without an owner to present, the fragments fly in like a plain item.
    if (owner.isNone()) return false;
    View::charGetNewView().show();
    View::charGetNewView().setData(owner, true, fragments.useGetNum);
    return true;
}

void LuckydrawResultView::goOnShowGiveSecrEffect()
{
    if (View::charGetNewView().isActive()) return;  // an earlier showing has ended; ours is still to come
    if (std::exchange(isPresenting_, false)) flyIn();
}

void LuckydrawResultView::flyIn()
{
    // Moved on before the flight, so that the landing finds the next prize.
    const size_t place = index_++;
    const int32_t entry = result_.inxs[place];
    if (const SecrInfoData* secretary = secretaryAt(entry))
        panel().showGiveSecrEffect(*secretary, place);
    else
        panel().showGiveItemEffect(*itemAt(entry), place);
}
