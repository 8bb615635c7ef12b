#pragma once
#include "core/ui/panels/PanelView.h"
#include "features/sign/SignControll.h"
#include "layouts/loginbonus_base.h"

class LoginbonusBasePanel : public LoginbonusBaseBasePanel {
public:
    void setData(std::string desc, int32_t month, int32_t cnt, const std::vector<SignData>& entries);
    void upData(int32_t index, const Value& entry);  // from 1

private:
    void configUI() override;

    std::string desc_;
};

// The month's sign-ins. It opens when they have come.
class LoginbonusBaseView : public PanelScreen<LoginbonusBasePanel> {
    void request() override;
    void onShowSignPanel(const Notification& note);
    void onUpdateSignPanel(const Notification& note);
};
