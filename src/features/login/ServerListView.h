#pragma once
#include "core/ui/panels/PanelView.h"
#include "layouts/server_List.h"

// The servers in groups of ten, and before them the roles that this account has played. What is chosen goes
// to the login screen, which then closes this one.
class ServerListPanel : public DialogPanel<ServerListBasePanel> {
public:
    void setData(const Value& roles);
    void updatesnList(int index, const std::string& sListTitle);  // shows a group

private:
    void configUI() override;
    Value roles_, groups_;
};

class ServerListView : public PanelScreen<ServerListPanel> {
    void opened() override;
};
