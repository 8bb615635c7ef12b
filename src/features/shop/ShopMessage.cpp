/*
 * Binds each shop message from the server to its controller method; the layouts stand in the order
 * of the method's parameters.
 */
#include "features/shop/ShopMessage.h"

#include "features/shop/ShopController.h"

DEFINE_MESSAGES(ShopGCMessage)
{
    hear(MessageType::GC_SHOP_LIST, &ShopController::gc_shop_list);
    hear(MessageType::GC_SHOP_DATA, &ShopController::gc_shop_data, openShopLayout, itemLayout, shopParamLayout);
    hear(MessageType::GC_SHOP_ITEM_SELLD, &ShopController::gc_shop_item_selld);
}
