#include "features/shop/ShopController.h"

#include "core/mvc/registry.h"

DEFINE_CONTROLLER(shop, ShopController)

void ShopController::gc_shop_data(int32_t id, int32_t moneyType, int32_t moneyCnt, const std::string& bg, const std::string& name,
                                  Long refTime, int32_t remainTime, const std::vector<ItemInfoData>& items,
                                  const std::vector<ShopParamInfoData>& params)
{
    curShopId = id;
    Value shopList = Value::list();
    for (size_t i = 0; i < items.size(); ++i) {
        const ItemInfoData& item = items[i];
        const ShopParamInfoData slot = i < params.size() ? params[i] : ShopParamInfoData{.selledFlag = 1};
        shopList.push(
            Value::of(ShopData{slot, item.id, item.uuid, item.name, item.icon, item.ownCnt, item.itemType, item.sellPriceType,
                               item.sellPrice, item.buypricetype, item.buybaseprice, item.desc, item.quality, int32_t(i)}));
    }
    notify(NotificationConst::OPEN_SHOP, id, moneyType, moneyCnt, bg, name, refTime, remainTime, shopList);
}

void ShopController::gc_shop_item_selld(int32_t id, int32_t index) { notify(NotificationConst::UPDATE_SHOP, id, index); }
