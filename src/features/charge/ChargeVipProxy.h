#pragma once
#include <array>

#include "engine/display/Tween.h"
#include "layouts/charge_base.h"

// The privileges of one VIP level at a time, on two pages that slide past each other. Its level changes with the tap;
// arrows, captions and text follow together, when the text is there.
class ChargeVipProxy : public ChargeVipBaseProxy {
public:
    using ChargeVipBaseProxy::ChargeVipBaseProxy;
    void init() override;

    void setData(int32_t vipLevel, int32_t maxVipLevel);
    int32_t level() const { return level_; }
    Callback<void()> onTurn;  // the text of level() is wanted
    void updateVipInfo(const std::string& desc);

private:
    void turn(int step);
    void slide(int direction);

    struct Sheet {
        Ref<ScrollText> text;
        engine::Tween motion;
    };
    std::array<Sheet, 2> pages_;  // the first is in front
    int32_t level_ = 1, maxLevel_ = 1;
    int direction_ = 0;  // of the last tap, until its text has come
};
