#pragma once
#include "core/ui/panels/PanelView.h"
#include "features/guild/records.h"
#include "layouts/guild_main.h"

class GuildMainPanel : public GuildMainBasePanel {
public:
    void setData(const OwnGuild& guild);

private:
    void configUI() override;
    void showActivityTip(Point finger);

    std::string activityTip_;
};

// The page of the player's own guild, from which all its dialogs open.
class GuildMainView : public PanelScreen<GuildMainPanel> {
    void refresh() override;  // who has left the guild meanwhile comes to the lobby
};
