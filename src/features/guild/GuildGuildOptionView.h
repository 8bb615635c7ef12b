#pragma once
#include "features/guild/records.h"
#include "layouts/guild_guildOption.h"
#include "widgets/AnsweredScreen.h"

class GuildGuildOptionPanel : public DialogPanel<GuildGuildOptionBasePanel> {
public:
    void setData(const GuildSettings& settings);
    void updateGuildIcon(const std::string& icon);

private:
    void configUI() override;
    void chooseRule(int32_t rule);
    void stepLevel(int32_t step);
    void pickIcon();
    void confirm();

    GuildSettings settings_;  // as edited so far
    std::string selectIcon_;
};

// The guild's icon and who may join it. Only the OK button sends.
class GuildGuildOptionView : public AnsweredScreen<GuildGuildOptionPanel, GuildSettings> {
    void request() override;
    void refresh() override {}  // what is edited stays
    void onUpdateIcon(const Notification& note);
};
