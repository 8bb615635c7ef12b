#pragma once
#include "core/mvc/IController.h"

// The next exchange of diamonds for gold.
struct GoldOffer {
    int32_t cur = 0, max = 0;  // exchanges left today, and those of a day
    int32_t diamond = 0, gold = 0;

    bool isExhausted() const { return diamond == -1 || cur == 0; }
};

// Gold and stamina for diamonds. Prices and limits are the server's.
class GoldController : public IController {
public:
    void gc_gold_view(int32_t cur, int32_t max, int32_t diamond, int32_t gold);
    void gc_phy_view(int32_t diamond, int32_t phy);  // asks the player
};
