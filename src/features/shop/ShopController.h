#pragma once
#include "core/mvc/IController.h"
#include "features/shop/ShopData.h"

// The shops that the player may open, and the one that the server told last. Its slots go to the screen.
class ShopController : public IController {
public:
    void destory() override { ids_.clear(); }

    const std::vector<int32_t>& ids() const { return ids_; }
    int32_t curShopId = 0;

    void gc_shop_list(std::vector<int32_t> ids) { ids_ = std::move(ids); }
    void gc_shop_data(OpenShop shop, const std::vector<ItemInfoData>& items, const std::vector<ShopParamInfoData>& params);
    void gc_shop_item_selld(int32_t id, int32_t index);

private:
    std::vector<int32_t> ids_;
};
