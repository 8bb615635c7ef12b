/*
 * Ties each guild message from the server to the controller method that takes it. Where a layout
 * is given, it goes with the records that the method receives, so a change to one has to be
 * matched in the other.
 */
#include "features/guild/GuildMessage.h"

#include "features/guild/GuildController.h"

DEFINE_MESSAGES(GuildGCMessage)
{
    using enum MessageType;
    hear(GC_GUILD_DATA_LIST, &GuildController::gc_guild_data_list, guildLayout);
    // No layout here: the method takes just strings and a number, no records.
    hear(GC_GUILD_CREATE_VIEW, &GuildController::gc_guild_create_view);
    hear(GC_GUILD_FIND, &GuildController::gc_guild_find, guildLayout);
    hear(GC_GUILD_MEMBER_LIST, &GuildController::gc_guild_member_list, ownGuildLayout);
    hear(GC_GUILD_LOG, &GuildController::gc_guild_log, guildLogLayout);
    hear(GC_GUILD_JOIN, &GuildController::gc_guild_join, applicantRosterLayout);
    hear(GC_GUILD_MEMBER_MANAGER, &GuildController::gc_guild_member_manager, memberRosterLayout);
    hear(GC_GUILD_SETTING, &GuildController::gc_guild_setting, guildSettingsLayout);
    hear(GC_GUILD_VISIT_VIEW, &GuildController::gc_guild_visit_view, visitPriceLayout);
    hear(GC_GUILD_VISIT_REWARD_VIEW, &GuildController::gc_guild_visit_reward_view, visitBonusLayout);
}
