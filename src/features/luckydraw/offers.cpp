/*
 * Fills the offers and turns their buttons into draws. In a ChestOfferProxy, setData works out the
 * seconds until the free draw, and showState registers or drops the tick, which counts down and
 * calls showState again. The buttons read the pools kept by the latest setData, so what is drawn
 * belongs to the price on show. The VIP offer has one button and no countdown.
 */
#include "features/luckydraw/offers.h"

#include "core/log/Log.h"
#include "core/mvc/registry.h"
#include "core/net/Stamp.h"
#include "core/res/lang.h"
#include "core/utils/StringUtils.h"
#include "core/utils/TimeManager.h"
#include "features/luckydraw/BonusController.h"
#include "widgets/ItemProxy.h"
#include "widgets/parts.h"
#include "widgets/prices.h"

namespace {

void showChest(const BonusInfoData& pool, const Ref<Group>& picture, Text& title)
{
    make<ItemProxy>(picture)->setIcon(pool.icon, pool.quality);
    title.text(getLang("buyGoods", {pool.name}));
}

}  // namespace

ChestOfferProxy::ChestOfferProxy(Ref<Group> group, const char* tickName, std::string buttonName)
    : DrawOfferBaseProxy(std::move(group)), tickName_(tickName), buttonName_(std::move(buttonName))
{}

void ChestOfferProxy::init()
{
    DrawOfferBaseProxy::init();
    // For the gold chest this gives baseGoldbuy_btnGoldbuy1 and baseGoldbuy_btnGoldbuy10.
    part(buttonName_ + "1", btnOne);
    part(buttonName_ + "10", btnTen);
    btnOne->onClick = {this, [this] { Controller::bonus().draw(one_, BonusController::BUY_ONE); }};
    btnTen->onClick = {this, [this] { Controller::bonus().draw(ten_, BonusController::BUY_TEN); }};
}

void ChestOfferProxy::setData(const BonusInfoData& one, const BonusInfoData& ten, FreeDraw free)
{
    one_ = one;
    ten_ = ten;
    free_ = std::move(free);
    showChest(one, bcItem, *title);
    showPrice(priceOne, one.moneyType, one.moneyCnt);
    showPrice(priceTen, ten.moneyType, ten.moneyCnt);

    // With no free draw left the time does not count, and 0 keeps the countdown from starting.
    secondsLeft_ = free_.isLeft ? Stamp::secondsUntil(free_.time) : 0;
    Log::debug(tickName_, free_.time, Stamp::getServerNowSec(), secondsLeft_);
    showState(secondsLeft_ > 0);
}

// It counts by itself, not by the clock, and shows 00:00 for a second.
void ChestOfferProxy::tick()
{
    // Taken before the subtraction: from 1 the tick goes to 0 and still shows the countdown, and
    // the next one finds 0, shows the final text and unregisters.
    const bool isWaiting = secondsLeft_ > 0;
    secondsLeft_ = std::max(secondsLeft_ - 1, 0.0);
    showState(isWaiting);
}

void ChestOfferProxy::showState(bool isWaiting)
{
    // While waiting, the price stays, as the button still draws. It gives way to the free label
    // only when a free draw is left and its time has come.
    const bool isFree = free_.isLeft && !isWaiting;
    state->text(isWaiting ? getLang("lang_42", {StringUtils::secondToString(secondsLeft_)}) : free_.text);
    priceOne->visible(!isFree);
    priceFree->visible(isFree);
    if (isWaiting)
        TimeManager::registerTick(tickName_, {this, &ChestOfferProxy::tick});
    else
        TimeManager::unregister(tickName_);
}

void BaseVipBuyProxy::init()
{
    DrawVipOfferBaseProxy::init();
    btnVipbuy->onClick = {this, [this] { Controller::bonus().draw(pool_, BonusController::BUY_ONE); }};
    // In the order of pool.secrs: the week's secretary, then the three of the day.
    for (const Ref<Group>& face : {weekhotFace, dayhotFace0, dayhotFace1, dayhotFace2})
        heads_.emplace_back(make<SecretaryHeadProxy>(face))->isShowTips(true);
}

void BaseVipBuyProxy::setData(const BonusInfoData& pool)
{
    pool_ = pool;
    showChest(pool, bcItem, *vpbuyTitle);
    showPrice(vipbuyPrice, pool.moneyType, pool.moneyCnt);
    showEach(heads_, pool.secrs);
}
