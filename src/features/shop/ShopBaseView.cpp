/*
 * Sends for a shop's goods and shows them when OPEN_SHOP arrives, so the window opens on the
 * answer and not on the request. The same handler takes the first answer, a change of shop and new
 * goods of the same shop, and tells them apart by shownId_. shopId steers the first request and
 * the exit, while curShopId, which the controller takes from each answer, steers refreshing and
 * sold marks.
 */
#include "features/shop/ShopBaseView.h"

#include "core/mvc/registry.h"
#include "core/utils/TimeManager.h"
#include "features/bag/ItemController.h"
#include "features/shop/ShopBasePanel.h"
#include "features/shop/ShopBuyView.h"
#include "features/shop/ShopController.h"
#include "features/shop/ShopMessage.h"
#include "features/shop/ShopSalesView.h"
#include "features/town/FunctionList.h"
#include "model/BuildConst.h"

DEFINE_SCREEN(shopBaseView, ShopBaseView)

void ShopBaseView::enter(int32_t shop)
{
    shopId = shop;
    show();
}

void ShopBaseView::request()
{
    hear(NotificationConst::OPEN_SHOP, {this, &ShopBaseView::showShop});
    hear(NotificationConst::UPDATE_SHOP, {this, &ShopBaseView::markSold});
    ShopCGMessage::CG_SHOP_DATA(FunctionList::functionID, shopId);
}

void ShopBaseView::refresh() { ShopCGMessage::CG_SHOP_DATA(FunctionList::functionID, Controller::shop().curShopId); }

void ShopBaseView::showShop(const Notification& note)
{
    const auto& shop = note.args[0].as<OpenShop>();
    // std::exchange stores the new id and yields the old one, so the comparison is with the shop
    // shown before.
    const bool isOther = std::exchange(shownId_, shop.id) != shop.id;
    // The purchase dialog sends a slot index together with curShopId, so it may stay open only
    // while that slot still holds the same offer.
    if (isOther || !View::shopBuyView().panel().isOfferedBy(shop)) View::shopBuyView().close();
    panel().setData(shop);
    if (isOther) panel().shopMain_goodsList->updateListPositionByPosition(0);
    if (panel().isWanted()) return;

    open();
    if (!isActive()) return;
    const std::vector<Value> junk = Controller::item().getCanSalesList();
    if (junk.empty()) return;
    View::shopSalesView().show();
    View::shopSalesView().setData(junk);
}

void ShopBaseView::markSold(const Notification& note)
{
    // An index belongs to one shop: slot 3 sold elsewhere must not mark slot 3 here.
    if (note.args[0].integer() == Controller::shop().curShopId) panel().markSold(note.args[1].integer());
}

void ShopBaseView::closing()
{
    TimeManager::unregister(TimeConst::TIME_UPDATE_SHOP_LEFT_TIEM);
    View::shopBuyView().close();
    if (!isClosing()) return;  // it has not opened, and leads nowhere
    // shopId still names the shop that was entered, so paging from SHOP_ID_4 to another shop does
    // not change the exit.
    if (shopId == ShopConst::SHOP_ID_4) FunctionList::showFunction(BuildConst::BUILD_SKYSCRAPER);
    if (shopId == ShopConst::SHOP_ID_5) FunctionList::showFunction(BuildConst::BUILD_PVP);
}
