/*
 * configUI() hands ask() the input and the button, and entered() sends the text to the server and
 * closes at once, without waiting for an answer; one dialog serves the guild's notice, the other a
 * letter to its members.
 */
#include "features/guild/editors.h"

#include "core/mvc/registry.h"
#include "core/res/lang.h"
#include "features/guild/GuildMessage.h"

DEFINE_SCREEN(guildChangeMessageView, GuildChangeMessageView)
DEFINE_SCREEN(guildAllMailView, GuildAllMailView)

void GuildChangeMessagePanel::configUI()
{
    ask(PanelType::dialog, searchGroup_textInput, *searchGroup_btnOK, getLang("lang_98"));
}

void GuildChangeMessagePanel::entered(const std::string& notice)
{
    GuildCGMessage::CG_GUILD_NOTICE(notice);
    close();
}

void GuildAllMailPanel::configUI() { ask(PanelType::dialog, letterMain_mailInput, *letterMain_btnGet, getLang("lang_98")); }

void GuildAllMailPanel::entered(const std::string& letter)
{
    GuildCGMessage::CG_GUILD_MAIL(letter);
    close();
}
