#pragma once
#include "core/ui/panels/PanelView.h"
#include "layouts/system_option.h"

// The switch for all sound, which the device remembers, and the door to the chat's blacklist.
class SystemOptionPanel : public DialogPanel<SystemOptionBasePanel> {
public:
    void updateSound();  // the switch says what a press will do

private:
    void configUI() override;
    void switchSound();
};

class SystemOptionView : public PanelScreen<SystemOptionPanel> {
    void opened() override { panel().updateSound(); }
};
