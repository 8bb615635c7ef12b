#pragma once
#include "features/shop/ShopData.h"
#include "layouts/shop_base.h"

// One shop's window: its look, the player's balance, its goods, and when those change or it closes.
class ShopBasePanel : public ShopBaseBasePanel {
public:
    void setData(const OpenShop& shop);
    void markSold(int32_t index);  // harmless outside the list

private:
    void configUI() override;
    void turn(int step);
    void showRefreshTime(Long refTime);
    void showTimeLeft();
    void tick();

    int32_t remainTime_ = 0;  // in seconds
};
