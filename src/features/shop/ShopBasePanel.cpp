/*
 * Shows one shop with its goods, its currency and either a countdown or the time of the next
 * refresh. setData fills everything from an opened shop and decides between the two times. Turning
 * to another shop and refreshing only send requests. A tap on goods opens the purchase view, and
 * markSold updates a single row without a new list.
 */
#include "features/shop/ShopBasePanel.h"

#include <algorithm>

#include "core/alert/Alert.h"
#include "core/mvc/registry.h"
#include "core/net/Stamp.h"
#include "core/res/lang.h"
#include "core/utils/StringUtils.h"
#include "core/utils/TimeManager.h"
#include "features/player/currencies.h"
#include "features/shop/ShopBuyView.h"
#include "features/shop/ShopController.h"
#include "features/shop/ShopMessage.h"
#include "features/town/FunctionList.h"
#include "widgets/ItemProxy.h"
#include "widgets/prices.h"

namespace {

class BcGoodsCell : public BcGoodsBaseCell {
    void configUI() override
    {
        // Reads the row at the tap, so a cell that has been filled anew offers what it shows now.
        onTap([this] { choose(data().as<ShopData>()); });
    }

    void fill(const Value& row) override
    {
        const ShopData& goods = row.as<ShopData>();
        upgradeName->text(goods.name);
        showPriceOf(goods, moneyTypeIcon, *upgradePrice);
        soldoutIcon->visible(goods.isSoldOut());
        bcItem_needIcon->visible(!goods.secrIds.empty());
        make<ItemProxy>(bcItem)->setIcon(goods.icon, goods.quality, goods.canBuyCnt);
        bcItem_itemNum->text(std::to_string(goods.canBuyCnt));  // a single one too
    }

    static void choose(const ShopData& goods)
    {
        if (goods.isSoldOut()) return Alert::showText(getLang("lang_84"));
        View::shopBuyView().show();
        View::shopBuyView().setData(goods);
    }
};

}  // namespace

void ShopBasePanel::configUI()
{
    panelEffectType = PanelEffect::zoom;
    isClosePanelByClickMask = true;
    part("btnClose", shopMain_btnClose);
    shopMain_goodsList->setCellRender<BcGoodsCell>();
    shopMain_btnClose->onClick = {this, &BasePanel::close};
    shopMain_btnPrevious->onClick = [this] { turn(-1); };
    shopMain_btnNext->onClick = [this] { turn(1); };
    // The shop id is read at each click, as the panel can turn to another shop after this is set.
    shopMain_btnRefresh->onClick = [] { ShopCGMessage::CG_SHOP_REFRESH(FunctionList::functionID, Controller::shop().curShopId); };
}

void ShopBasePanel::setData(const OpenShop& shop)
{
    CurrencyConst::setCurrencyNumByCurrencyType(shop.moneyType, shop.moneyCnt);
    shopMain_shopTitle->text(shop.name);
    shopMain_shopStyle1->visible(shop.bg == "shop_style1");
    // Any background other than shop_style1 falls back to this one, so exactly one style is seen.
    shopMain_shopStyle0->visible(!shopMain_shopStyle1->visible());
    showPrice(shopMain_mainTypeIcon, *shopMain_mainTypePrice, shop.moneyType, shop.moneyCnt);
    shopMain_goodsList->dataProvider(shop.goods);
    shopMain_empty->visible(shop.goods.empty());

    const bool hasOthers = Controller::shop().ids().size() >= 2;
    shopMain_btnPrevious->visible(hasOthers);
    shopMain_btnNext->visible(hasOthers);

    // From milliseconds to seconds, the unit of the countdown.
    remainTime_ = shop.remainTime / 1000;
    if (remainTime_ <= 0) return showRefreshTime(shop.refTime);
    showTimeLeft();
    TimeManager::registerTick(TimeConst::TIME_UPDATE_SHOP_LEFT_TIEM, {this, &ShopBasePanel::tick});
}

void ShopBasePanel::markSold(int32_t index)
{
    // A negative index stands for no row, and one without a row in the list is passed over below.
    if (index < 0) return;
    const Value row = shopMain_goodsList->dataProvider()[index];
    if (row.isNone()) return;
    row.as<ShopData>().selledFlag = 1;
    shopMain_goodsList->updateDataByIndex(index, row);
}

// Goes round in a circle. With three shops, a step on from index 2 gives 3, which wraps to 0, and
// a step back from 0 gives -1, which takes the last. If the current shop is not in the list,
// forward starts at the first and back at the last.
void ShopBasePanel::turn(int step)
{
    const std::vector<int32_t>& ids = Controller::shop().ids();
    if (ids.empty()) return;
    const auto current = std::ranges::find(ids, Controller::shop().curShopId);
    const ptrdiff_t next = (current == ids.end() ? -1 : current - ids.begin()) + step;
    ShopCGMessage::CG_SHOP_DATA(FunctionList::functionID, next < 0 ? ids.back() : ids[size_t(next) % ids.size()]);
}

void ShopBasePanel::showRefreshTime(Long refTime)
{
    // Stops the countdown a shop shown before may have started; it would overwrite this text and
    // close the panel.
    TimeManager::unregister(TimeConst::TIME_UPDATE_SHOP_LEFT_TIEM);
    const double time = refTime.toNumber();
    const std::string day = getLang(Stamp::getCurrentDay() == Stamp::getDayByMilliseconds(time) ? "lang_25" : "lang_26");
    shopMain_selectNum->text(getLang("refreshTime", {day, Stamp::getHourByMilliseconds(time)}));
}

void ShopBasePanel::showTimeLeft() { shopMain_selectNum->text(getLang("lang_106", {StringUtils::secondToString(remainTime_)})); }

void ShopBasePanel::tick()
{
    showTimeLeft();
    // The text is set before counting down: with 2 seconds left, one tick shows 2, and the next
    // shows 1 and closes the panel.
    if (--remainTime_ <= 0) close();
}
