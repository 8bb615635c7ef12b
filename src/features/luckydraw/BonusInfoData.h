#pragma once
#include "model/secretaries.h"

// A pool to draw from. One draw and ten draws from the same chest are two pools.
struct BonusInfoData {
    int32_t id = 0, gid = 0;  // both together tell it from the others
    std::string name, icon;
    int32_t quality = 0;
    Long remainTime;                            // when its next draw is free, in ms on the server's clock
    int32_t freeRemailCnt = 0, freeMaxCnt = 0;  // free draws left today, and in a day
    int32_t moneyType = 0, moneyCnt = 0;        // the price of one request
    int32_t bonusDiamondFirst = 0;              // 1 while the first draw's promise stands, then 0
    std::vector<SecrInfoData> secrs;            // who is featured this week, then the three of the day
};
inline constexpr auto poolLayout = [](auto& wire, auto& pool) {
    wire(pool.id, pool.gid, pool.name, pool.icon, pool.quality, pool.remainTime, pool.freeRemailCnt, pool.freeMaxCnt,
         pool.moneyType, pool.moneyCnt, pool.bonusDiamondFirst);
    wire.list(pool.secrs, showcaseLayout);
};

// What a draw has brought.
struct DrawResult {
    std::vector<SecrInfoData> secrs;
    std::vector<ItemInfoData> items;  // useGetNum of each
    std::vector<int32_t> inxs;        // the order of the prizes: 1 is the first secretary, -1 the first item
    std::vector<int32_t> cinxs;       // those items among them that stand for a secretary who is there already
};
inline constexpr auto drawResultLayout = [](auto& wire, auto& result) {
    wire.list(result.secrs, drawnSecretaryLayout);
    wire.list(result.items, itemLayout);
    wire(result.inxs, result.cinxs);
};
