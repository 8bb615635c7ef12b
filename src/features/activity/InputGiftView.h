#pragma once
#include "layouts/input_gift.h"
#include "widgets/TextDialog.h"

// Redeems a gift code. It stays open until the server has accepted one.
class InputGiftPanel : public TextDialogPanel<InputGiftBasePanel> {
    void configUI() override;
    void entered(const std::string& code) override;
};

class InputGiftView : public TextDialog<InputGiftPanel> {
public:
    void show() override { toggle(); }
};
