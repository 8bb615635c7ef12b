/*
 * Receives the guild's server messages and passes them on in two ways. Those for the lobby and the
 * guild's page open their view, if it lets itself be opened, and hand the data straight to its
 * panel. The rest are sent out as notifications, under the names that the dialogs give when they
 * ask.
 */
#include "features/guild/GuildController.h"

#include "core/mvc/registry.h"
#include "features/guild/GuildMainView.h"
#include "features/guild/GuildView.h"

DEFINE_CONTROLLER(guild, GuildController)

namespace {

// Each of the two pages may be the answer to what the other has asked for.
bool opensInPlaceOf(const PanelView& other, PanelView& page)
{
    // An inactive page opens only if the other one wasn't left; when that test fails, openAnyway()
    // isn't called and nothing changes on the screen.
    return (page.isActive() || !other.wasLeft()) && page.openAnyway();
}

}  // namespace

void GuildController::gc_guild_data_list(std::vector<GuildInfoData> guilds)
{
    GuildView& lobby = View::guildView();
    // Read before opensInPlaceOf(), which may open the lobby: only a lobby that was already open
    // keeps its tab.
    const bool wasOpen = lobby.isActive();
    if (opensInPlaceOf(View::guildMainView(), lobby)) lobby.panel().setGuildListData(guilds, wasOpen);
}

void GuildController::gc_guild_create_view(std::vector<std::string> iconList, int32_t diamond)
{
    if (View::guildView().openAnyway()) View::guildView().panel().setGuildCreateData(std::move(iconList), diamond);
}

void GuildController::gc_guild_find(std::vector<GuildInfoData> guilds)
{
    if (View::guildView().openAnyway()) View::guildView().panel().setGuildSearchData(guilds);
}

void GuildController::gc_guild_member_list(OwnGuild guild)
{
    // Stored even when the page stays closed, since the settings dialog reads it from here.
    guildIcon_ = guild.icon;
    if (opensInPlaceOf(View::guildView(), View::guildMainView())) View::guildMainView().panel().setData(guild);
}

void GuildController::gc_guild_log(std::vector<LogInfoData> logs)
{
    notify(NotificationConst::NOTIFY_OPEN_GUILD_LOG_PANEL, logs);
}

void GuildController::gc_guild_join(GuildRoster applicants)
{
    notify(NotificationConst::NOTIFY_OPEN_GUILD_APPLY_PANEL, applicants);
}

void GuildController::gc_guild_member_manager(GuildRoster members)
{
    notify(NotificationConst::NOTIFY_OPEN_GUILD_MEMBER_PANEL, members);
}

void GuildController::gc_guild_setting(GuildSettings settings)
{
    notify(NotificationConst::NOTIFY_OPEN_GUILD_OPTION_PANEL, settings);
}

void GuildController::gc_guild_visit_view(std::vector<RewardSimpleInfoData> options)
{
    notify(NotificationConst::NOTIFY_OPEN_GUILD_VISIT_PANEL, options);
}

void GuildController::gc_guild_visit_reward_view(VisitBonus bonus)
{
    notify(NotificationConst::NOTIFY_OPEN_GUILD_VISIT_BONUS_PANEL, bonus);
}
