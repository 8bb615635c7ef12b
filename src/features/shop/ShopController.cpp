/*
 * Joins the parallel lists of a shop message into slots and passes the finished shop to the screen
 * by notification.
 */
#include "features/shop/ShopController.h"

#include "core/mvc/registry.h"

DEFINE_CONTROLLER(shop, ShopController)

void ShopController::gc_shop_data(OpenShop shop, const std::vector<ItemInfoData>& items,
                                  const std::vector<ShopParamInfoData>& params)
{
    // Set before the notification, because its listeners compare with it and send it back.
    curShopId = shop.id;
    for (size_t i = 0; i < items.size(); ++i) {
        const ItemInfoData& item = items[i];
        // An item without parameters counts as sold out: with 3 items and 2 parameter records,
        // slot 2 gets selledFlag 1.
        const ShopParamInfoData slot = i < params.size() ? params[i] : ShopParamInfoData{.selledFlag = 1};
        shop.goods.push_back({slot, item.id, item.uuid, item.name, item.icon, item.ownCnt, item.itemType, item.sellPriceType,
                              item.sellPrice, item.buypricetype, item.buybaseprice, item.desc, item.quality, int32_t(i)});
    }
    notify(NotificationConst::OPEN_SHOP, shop);
}

void ShopController::gc_shop_item_selld(int32_t id, int32_t index) { notify(NotificationConst::UPDATE_SHOP, id, index); }
