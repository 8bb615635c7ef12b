/*
 * Keeps the pools of the lucky draw and sends the draws. A list from the server is merged into
 * pools_, from which the times and the free count are taken before the listeners are notified. A
 * purchase is remembered in lastDraw_, so that drawAgain can repeat it, and its answer goes on to
 * the result view.
 */
#include "features/luckydraw/BonusController.h"

#include <algorithm>

#include "core/alert/Alert.h"
#include "core/log/Log.h"
#include "core/mvc/registry.h"
#include "features/luckydraw/BonusMessage.h"
#include "features/luckydraw/LuckydrawResultView.h"

DEFINE_CONTROLLER(bonus, BonusController)

namespace {
using PoolKey = std::pair<int32_t, int32_t>;
PoolKey keyOf(const BonusInfoData& pool) { return {pool.gid, pool.id}; }
// Written as gid, then id, like keyOf.
constexpr PoolKey GOLD_SINGLE{1, 1}, DIAMOND_SINGLE{2, 3};
}  // namespace

void BonusController::init()
{
    // What was drawn last over a lost connection may not have been told.
    Core::subscribeNotification(NotificationConst::LOGIN_COMPELETE, {this, [this] { pools_.reset(); }});
}

void BonusController::destory()
{
    pools_.reset();
    goldTime_ = diamondTime_ = 0;
    freeRemailCnt_ = 0;
    lastDraw_ = {};
}

void BonusController::draw(const BonusInfoData& pool, int32_t times)
{
    lastDraw_ = {pool.id, pool.name, times, pool.moneyType, pool.moneyCnt};
    drawAgain();
}

void BonusController::drawAgain()
{
    Log::info("抽奖", lastDraw_.id);
    Alert::wait();  // a second tap would pay for another draw
    BonusCGMessage::CG_BONUS_BUY(lastDraw_.id);
}

void BonusController::gc_bonus_data_list(const std::vector<BonusInfoData>& pools)
{
    const bool isFirst = !pools_;
    if (isFirst) pools_ = pools;
    for (const BonusInfoData& pool : pools) {
        Log::info("奖池", pool.id, pool.gid, pool.name, pool.freeRemailCnt, pool.freeMaxCnt, pool.moneyType, pool.moneyCnt);
        const auto held = std::ranges::find(*pools_, keyOf(pool), keyOf);
        // Replaced where it stands, because the panel's cell picks the pools by their position.
        if (!isFirst && held != pools_->end()) *held = pool;
    }
    // Goes through the held pools, not the received ones, so a list without the single draws
    // leaves their values as they were.
    for (const BonusInfoData& pool : *pools_) {
        if (keyOf(pool) == DIAMOND_SINGLE) diamondTime_ = pool.remainTime.toNumber();
        if (keyOf(pool) != GOLD_SINGLE) continue;
        goldTime_ = pool.remainTime.toNumber();
        freeRemailCnt_ = pool.freeRemailCnt;
    }
    notify(NotificationConst::NOTIFY_OPEN_LUCK_DRAW_PANEL, *pools_);
}

void BonusController::gc_bonus_buy_list(DrawResult result)
{
    Alert::close();
    // Opening turns the result's buttons on and setData hides them for the reveal, so the order
    // matters.
    View::luckydrawResultView().show();
    View::luckydrawResultView().setData(std::move(result));
}
