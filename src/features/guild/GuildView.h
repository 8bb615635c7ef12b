#pragma once
#include "core/ui/panels/PanelView.h"
#include "features/guild/records.h"
#include "layouts/guild.h"

class GuildPanel : public GuildBasePanel {
public:
    enum Tab { NO_TAB, GUILD_LIST, GUILD_CREATE, GUILD_SEARCH };

    void setGuildListData(const std::vector<GuildInfoData>& guilds, bool keepsTab);  // which asks again
    void setGuildCreateData(std::vector<std::string> iconList, int32_t diamond);
    void setGuildSearchData(const std::vector<GuildInfoData>& searchList);  // the tab stays
    void updateGuildCreateIcon(const std::string& icon);

private:
    void configUI() override;
    void chooseTab(Tab tab);
    void showTab(Tab tab);
    void pickIcon();
    void search(int32_t fgid);

    Tab tapBarType = NO_TAB;
    std::optional<int32_t> soughtId_;
    std::vector<std::string> iconList_;
    std::string buildCreateIcon_;
};

// The lobby, for a player without a guild: those to join, the founding of one, and the search by id.
class GuildView : public PanelScreen<GuildPanel> {
    void refresh() override;
    void opened() override;
    void closing() override;
    void onUpdateIcon(const Notification& note);
    void onUpdateInputHandler() { panel().createGroup_nameInput->visible(true); }
};
