#pragma once
#include "core/net/Wire.h"

// Something that is sold for money.
struct ChargeInfoData {
    int32_t id = 0;
    std::string icon;
    int32_t isRecommend = 0;
    std::string name;
    int32_t price = 0;  // in the channel's currency
    std::string desc;
};
inline constexpr auto productLayout = [](auto& wire, auto& product) {
    wire(product.id, product.icon, product.isRecommend, product.name, product.price, product.desc);
};

// What the purchase screen opens with.
struct ChargeScreenData {
    int32_t vipLevel = 0;
    int32_t vipExpCur = 0, vipExpMax = 0;  // held, and needed for the next level
    int32_t scale = 1;                     // the experience that one unit of money brings
    int32_t vipLevelMax = 0;
    std::vector<ChargeInfoData> charges;
};
inline constexpr auto chargeScreenLayout = [](auto& wire, auto& screen) {
    wire(screen.vipLevel, screen.vipExpCur, screen.vipExpMax, screen.scale, screen.vipLevelMax);
    wire.list(screen.charges, productLayout);
};
