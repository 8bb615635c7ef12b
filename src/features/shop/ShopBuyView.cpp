/*
 * Shows one slot as a purchase dialog and sends the order for it. setData takes a copy of the
 * slot, and the later steps work on that copy: the layout, the comparison with newly arrived
 * goods, and the order itself. The panel is laid out from top to bottom, first the description and
 * then the secretaries' box below it, so the order of the calls in setData matters.
 */
#include "features/shop/ShopBuyView.h"

#include "core/mvc/registry.h"
#include "core/res/URLConst.h"
#include "core/res/lang.h"
#include "core/ui/panels/stretch.h"
#include "features/platform/Analytics.h"
#include "features/player/currencies.h"
#include "features/secr/SecrController.h"
#include "features/shop/ShopController.h"
#include "features/shop/ShopMessage.h"
#include "features/town/FunctionList.h"
#include "widgets/cells.h"
#include "widgets/prices.h"

DEFINE_SCREEN(shopBuyView, ShopBuyView)

void showPriceOf(const ShopData& goods, const Ref<SkinImage>& icon, Text& amount)
{
    // The price covers the whole slot, so it is not multiplied by canBuyCnt. Having exactly the
    // price is enough: 100 against 100 is not short.
    const bool isShort = CurrencyConst::getCurrencyNumByCurrencyType(goods.buyPriceType) < goods.buyBasePrice;
    showPrice(icon, amount, goods.buyPriceType, goods.buyBasePrice, isShort);
}

void ShopBuyPanel::configUI()
{
    selectItem_spiritNeedchar_needList->setCellRender<CharSelectBaseCell>();
    selectItem_btnBuy->onClick = {this, &ShopBuyPanel::buy};
    selectItem_btnClose->onClick = {this, &BasePanel::close};
}

void ShopBuyPanel::setData(const ShopData& goods)
{
    // The copy keeps the dialog independent of the shop's own list, which is replaced with each
    // answer.
    goodsData_ = goods;
    make<ItemProxy>(selectItem_selectIcon)->setIcon(goods.icon, goods.quality);
    selectItem_selectName->text(nameInItsColour({.name = goods.name, .quality = goods.quality}));
    selectItem_selectNum->text(getLang("holdNum", {goods.ownCnt}));
    selectItem_buyNum->text(getLang("buyNum", {goods.canBuyCnt}));
    showPriceOf(goods, selectItem_moneyIcon, *selectItem_buyPrice);
    showDescription();
    showNeeders();
}

bool ShopBuyPanel::isOfferedBy(const OpenShop& shop) const
{
    const auto offer = [](const ShopData& slot) {
        // std::tie makes a tuple of references, compared field by field. They point into
        // shop.goods and goodsData_, which both outlive the comparison. ownCnt is left out, so a
        // change in what the player holds does not count as another offer.
        return std::tie(slot.id, slot.canBuyCnt, slot.selledFlag, slot.buyPriceType, slot.buyBasePrice);
    };
    // As size_t, a negative index becomes a huge number, so the one bounds check below rejects it
    // too.
    const auto index = size_t(goodsData_.index);
    return index < shop.goods.size() && offer(shop.goods[index]) == offer(goodsData_);
}

void ShopBuyPanel::showDescription()
{
    constexpr double most = 160, air = 12;
    Text& text = *selectItem_selectDetailedText;
    text.text(goodsData_.desc);
    // A text 100.2 high asks for 101 + 12 = 113; one 170 high would ask for 182 and is held at
    // 160.
    stretchTo(*this, text, std::min(std::ceil(text.textBounds().height) + air, most));
}

void ShopBuyPanel::showNeeders()
{
    std::vector<Value> needers;
    for (Long id : goodsData_.secrIds) needers.push_back(Controller::secr().getSecrInfoDataBySecrId(id));
    selectItem_spiritNeedchar_needList->showFromTop(needers);
    selectItem_spiritNeedchar->visible(!needers.empty());

    // Their box stands between the description and the price.
    constexpr double gap = 8;
    // Read after showDescription has fitted the panel to the text, so that the box follows the
    // description's present lower edge.
    const double line = selectItem_selectDetailedM->y() + selectItem_selectDetailedM->height();
    // A box 100 high takes 116, a gap above and one below it; without secretaries a single gap of
    // 8 remains.
    const double room = needers.empty() ? gap : selectItem_spiritNeedchar->height() + 2 * gap;
    stretchAt(*this, line, line + room - selectItem_buyBg->y());
    selectItem_spiritNeedchar->y(line + gap);
}

void ShopBuyPanel::buy()
{
    const ShopData& goods = goodsData_;
    // The order names the slot by its place in the shop, not by the item's id, so the index must
    // be the one that gc_shop_data gave.
    ShopCGMessage::CG_SHOP_ITEM_BUY(FunctionList::functionID, Controller::shop().curShopId, goods.index);
    close();
    Analytics::buy(goods.name, getLang("currency_type_desc_1"), goods.canBuyCnt, goods.buyBasePrice,
                   getLang(URLConst::getCurrencyDescByType(goods.buyPriceType)),
                   getLang("BUILD_" + std::to_string(FunctionList::functionID)));
}
