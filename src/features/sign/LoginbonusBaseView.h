#pragma once
#include "features/sign/SignControll.h"
#include "layouts/loginbonus_base.h"
#include "widgets/AnsweredScreen.h"

class LoginbonusBasePanel : public LoginbonusBaseBasePanel {
public:
    void setData(const SignMonth& month);
    void scrollToDue();
    void upData(int32_t index, const Value& entry);  // from 1

private:
    void configUI() override;

    std::string desc_;
    bool isLate_ = false;  // in the month
};

// The month's sign-ins. It opens when they have come.
class LoginbonusBaseView : public AnsweredScreen<LoginbonusBasePanel, SignMonth> {
    void request() override;
    void opened() override { panel().scrollToDue(); }
    void onUpdateSignPanel(const Notification& note);
};
