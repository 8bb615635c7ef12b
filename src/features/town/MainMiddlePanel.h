#pragma once
#include "core/mvc/Notification.h"
#include "layouts/main_middle.h"

// Sign-in, charge and activities: the small buttons below the top bar.
class MainMiddlePanel : public MainMiddleBasePanel {
    void configUI() override;
    void leaveOutCharge();
    void hideDots();
    void updateDots(const Notification& note);
};
