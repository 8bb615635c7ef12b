/*
 * Lets the player choose how many pieces of one stack to sell, and sends the request. The panel
 * works on its own copy of the stack; while it is open, each OPEN_BAG_PANEL makes it fetch the
 * stack again by uuid. All changes of the number go through count(), which keeps it in range and
 * redraws the totals.
 */
#include "features/bag/ItemSalesView.h"

#include "core/mvc/registry.h"
#include "core/res/lang.h"
#include "core/utils/StringUtils.h"
#include "features/bag/ItemController.h"
#include "features/bag/ItemMessage.h"
#include "model/CurrencyConst.h"
#include "widgets/ItemProxy.h"
#include "widgets/pictures.h"
#include "widgets/prices.h"

DEFINE_SCREEN(sell, ItemSalesView)

void ItemSalesView::opened() { hear(NotificationConst::OPEN_BAG_PANEL, {&panel(), &ItemSalesPanel::bagChanged}); }

void ItemSalesPanel::configUI()
{
    // Widened before the step, so that not even the largest int32_t can overflow on the way to the
    // clamp.
    selectItem_btnMinus->onClick = [this] { count(int64_t(sellNum_) - 1); };
    selectItem_btnPlus->onClick = [this] { count(int64_t(sellNum_) + 1); };
    selectItem_btnMax->onClick = [this] { count(itemInfoData_.ownCnt); };
    selectItem_btnSales->onClick = {this, &ItemSalesPanel::sell};
}

void ItemSalesPanel::setData(const ItemInfoData& stack)
{
    itemInfoData_ = stack;
    make<ItemProxy>(selectItem_selectIcon)->setData(stack);
    selectItem_selectName->text(nameInItsColour(stack));
    selectItem_selectNum->text(getLang("holdNum", {stack.ownCnt}));
    showPrice(selectItem_selectMoneyicon, *selectItem_moneyNum, stack.sellPriceType, stack.sellPrice);
    showPicture(selectItem_getMoneyicon, CurrencyConst::getCurrencyResByType(stack.sellPriceType, false));
    // Comes last, as count() reads the copy set above. An empty stack turns the 1 into 0.
    count(1);
}

void ItemSalesPanel::bagChanged()
{
    const Value stack = Controller::item().stackOf(itemInfoData_.uuid);
    if (stack.isNone()) return close();
    // Saved because setData() goes back to 1. If 5 were chosen and 3 are left, count() makes it 3.
    const int32_t chosen = sellNum_;
    setData(stack.as<ItemInfoData>());
    count(chosen);
}

void ItemSalesPanel::count(int64_t pieces)
{
    // The inner max keeps the upper bound from falling below 0, which std::clamp does not allow.
    sellNum_ = int32_t(std::clamp<int64_t>(pieces, 0, std::max(itemInfoData_.ownCnt, 0)));
    selectItem_salesNumText->text(StringUtils::outOf(sellNum_, itemInfoData_.ownCnt));
    selectItem_getMoneyText->text(std::to_string(int64_t(sellNum_) * itemInfoData_.sellPrice));
}

void ItemSalesPanel::sell()
{
    ItemCGMessage::CG_ITEM_SELL(itemInfoData_.uuid, sellNum_);
    close();
}
