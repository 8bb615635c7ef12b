#pragma once
#include "layouts/main_top.h"

// The company at a glance, above every panel. It follows the player's properties by itself.
class MaintopPanel : public MainTopBasePanel {
public:
    void setData();

private:
    void configUI() override;
    void showPowerTips();
    void hidePowerTips();
};
