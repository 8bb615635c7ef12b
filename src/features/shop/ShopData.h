#pragma once
#include "model/items.h"

// What a shop's message tells of each slot beside its item.
struct ShopParamInfoData {
    int32_t canBuyCnt = 0;      // the pieces that one purchase gives
    int32_t selledFlag = 0;     // 1: sold out
    std::vector<Long> secrIds;  // the player's secretaries who need the item
};
inline constexpr auto shopParamLayout = [](auto& wire, auto& slot) { wire(slot.canBuyCnt, slot.selledFlag, slot.secrIds); };

// A slot of a shop. It is bought whole.
struct ShopData : ShopParamInfoData {
    int32_t id = 0;
    std::string uuid, name, icon;
    int32_t ownCnt = 0, itemType = 0;
    int32_t sellPriceType = 0, sellPrice = 0;
    int32_t buyPriceType = 0, buyBasePrice = 0;  // for all its pieces
    std::string desc;
    int32_t quality = 0;
    int32_t index = 0;  // its place in the shop, by which it is bought

    bool isSoldOut() const { return selledFlag == 1; }
};

// A shop as it stands open.
struct OpenShop {
    int32_t id = 0;
    int32_t moneyType = 0, moneyCnt = 0;  // its currency, and what the player has of it
    std::string bg, name;
    Long refTime;            // of its next new goods, in ms since 1970
    int32_t remainTime = 0;  // the ms until a temporary shop closes
    std::vector<ShopData> goods;
};
inline constexpr auto openShopLayout = [](auto& wire, auto& shop) {  // the items and their parameters follow it
    wire(shop.id, shop.moneyType, shop.moneyCnt, shop.bg, shop.name, shop.refTime, shop.remainTime);
};
