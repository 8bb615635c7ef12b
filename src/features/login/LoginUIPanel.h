#pragma once
#include "core/res/Resource.h"
#include "core/ui/panels/BasePanel.h"
#include "layouts/accountInput.h"
#include "layouts/login_UI.h"

// The game's name, the account, the server and the button that enters.
class LoginUIPanel : public LoginUIBasePanel {
public:
    void setData(bool isInitLoginUIPanel = true);  // the last server, and if so wanted the last account
    void updateServer(const GameServer& server);
    void updateAccountInput(const std::string& userName, const std::string& password);
    void updateBtnLoginLabel();  // the channel knows the player, or no longer does

    Ref<AccountInputBasePanel> accountInput;

private:
    void configUI() override;
    void fitBackground();
};
