/*
 * Gives each button of the menu its dialog; only dismissing the guild has no screen of its own and
 * puts a question to the player instead.
 */
#include "features/guild/GuildMenuView.h"

#include "core/alert/question.h"
#include "core/mvc/registry.h"
#include "core/res/lang.h"
#include "features/guild/GuildMessage.h"

DEFINE_SCREEN(guildMenuView, GuildMenuView)

void GuildMenuPanel::configUI()
{
    groupBase_btnGuildApply->onClick = [] { View::Any::guildGuildApplyView().show(); };
    groupBase_btnGuildmember->onClick = [] { View::Any::guildGuildmemberView().show(); };
    groupBase_btnChangeguildInfo->onClick = [] { View::Any::guildChangeMessageView().show(); };
    groupBase_btnGuildOption->onClick = [] { View::Any::guildGuildOptionView().show(); };
    groupBase_btnAllmail->onClick = [] { View::Any::guildAllMailView().show(); };
    // The sender is passed uncalled, so pressing the button doesn't by itself send anything.
    groupBase_btnGuilddismiss->onClick = [] { Alert::ask(getLang("lang_100"), GuildCGMessage::CG_GUILD_FREE); };
}
