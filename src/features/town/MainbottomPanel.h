#pragma once
#include "core/mvc/Notification.h"
#include "layouts/main_down.h"

// The six main buttons, with the dots that the client lights itself.
class MainbottomPanel : public MainDownBasePanel {
public:
    // Empty when there is no such button.
    Ref<ImageButton> getBtnByIndex(int32_t index) const;
    Ref<ImageButton> getBtn(const std::string& id) const { return named<ImageButton>(id); }

private:
    void configUI() override;
    void updateDot(const Notification& note);

    std::vector<Ref<ImageButton>> buttons_;
};
