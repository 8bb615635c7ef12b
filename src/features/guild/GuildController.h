#pragma once
#include "core/mvc/IController.h"
#include "features/guild/records.h"

// Hands the guild's messages to their screens. These ask anew whenever they open, so nothing but the icon is kept.
class GuildController : public IController {
public:
    const std::string& guildIcon() const { return guildIcon_; }  // of the player's own guild
    void destory() override { guildIcon_.clear(); }

    // These open the lobby or the guild's page, also unasked.
    void gc_guild_data_list(std::vector<GuildInfoData> guilds);
    void gc_guild_create_view(std::vector<std::string> iconList, int32_t diamond);
    void gc_guild_find(std::vector<GuildInfoData> guilds);
    void gc_guild_member_list(OwnGuild guild);

    // These reach only a screen that has asked.
    void gc_guild_log(std::vector<LogInfoData> logs);
    void gc_guild_join(GuildRoster applicants);
    void gc_guild_member_manager(GuildRoster members);
    void gc_guild_setting(GuildSettings settings);
    void gc_guild_visit_view(std::vector<RewardSimpleInfoData> options);
    void gc_guild_visit_reward_view(VisitBonus bonus);

private:
    std::string guildIcon_;
};
