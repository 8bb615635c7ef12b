#pragma once
#include "core/ui/panels/PanelView.h"
#include "features/login/LoginUIPanel.h"

// The first screen after the start, and the one to which every way out of the game leads.
class LoginUIView : public PanelScreen<LoginUIPanel> {
public:
    void show() override;
    void destroy() override { close(); }  // the way back to login leaves what was typed
    void updateBtnLoginLabel() { panel().updateBtnLoginLabel(); }

private:
    void request() override;
    void opened() override;
    void closing() override;

    bool isFirst_ = true;  // later the player finds what was typed
};
