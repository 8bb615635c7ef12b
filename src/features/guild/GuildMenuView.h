#pragma once
#include "core/ui/panels/PanelView.h"
#include "layouts/guild_menu.h"

class GuildMenuPanel : public DialogPanel<GuildMenuBasePanel> {
    void configUI() override;
};

// The officers' menu. It offers the same to an elder as to the leader: the server knows who may do what.
class GuildMenuView : public PanelScreen<GuildMenuPanel> {};
