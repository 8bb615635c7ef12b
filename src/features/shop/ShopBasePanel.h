#pragma once
#include "layouts/shop_base.h"

// One shop's window: its look, the player's balance, its goods, and when those change or it closes.
class ShopBasePanel : public ShopBaseBasePanel {
public:
    void setData(int32_t moneyType, int32_t moneyCnt, const std::string& bg, const std::string& name, Long refTime,
                 int32_t remainTime, const Value& shopList);
    void markSold(int32_t index);  // harmless outside the list

private:
    void configUI() override;
    void turn(int step);
    void showRefreshTime(Long refTime);
    void showTimeLeft();
    void tick();

    int32_t remainTime_ = 0;  // in seconds
};
