#pragma once
#include "core/ui/panels/PanelView.h"
#include "layouts/accountInput.h"

// Where the player types a name and a password, on its own. The login screen holds another.
class AccountInputView : public PanelScreen<AccountInputBasePanel> {
public:
    void show() override { toggle(); }
};
