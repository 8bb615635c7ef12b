#pragma once
#include "features/charge/ChargeInfoData.h"
#include "features/charge/ChargeVipProxy.h"

// The player's VIP level above one of two pages: the products, or the privileges.
class ChargeBasePanel : public ChargeBaseBasePanel {
public:
    void setData(const ChargeScreenData& screen);
    void updateData(int32_t vipLevel, int32_t vipExpCur, int32_t vipExpMax);  // the pages stay as they are

    bool isShowChargeList() const { return baseMain_GCharge->visible(); }
    void showPage(bool isChargeList);
    void turnToNextLevel();  // the pager, to the level above the player's; it stays where he paged to, until he rises

    Ref<ChargeVipProxy> pager;

private:
    void configUI() override;
    void changeVipProxy();

    int32_t scale_ = 1, vipLevel_ = 0, maxVipLevel_ = 0;
    std::optional<int32_t> nextVipLevel_;  // until the pager has been turned there
};
