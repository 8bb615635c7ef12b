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
    // refTime: of its next new goods, in ms since 1970. remainTime: the ms until a temporary shop closes.
    void gc_shop_data(int32_t id, int32_t moneyType, int32_t moneyCnt, const std::string& bg, const std::string& name,
                      Long refTime, int32_t remainTime, const std::vector<ItemInfoData>& items,
                      const std::vector<ShopParamInfoData>& params);
    void gc_shop_item_selld(int32_t id, int32_t index);

private:
    std::vector<int32_t> ids_;
};
