#pragma once
#include "layouts/guild_editors.h"
#include "widgets/TextDialog.h"

// The guild's notice. Its page shows the new one when the server has sent it back.
class GuildChangeMessagePanel : public TextDialogPanel<GuildChangeMessageBasePanel> {
    void configUI() override;
    void entered(const std::string& notice) override;
};
class GuildChangeMessageView : public TextDialog<GuildChangeMessagePanel> {};

// A letter to every member.
class GuildAllMailPanel : public TextDialogPanel<GuildAllMailBasePanel> {
    void configUI() override;
    void entered(const std::string& letter) override;
};
class GuildAllMailView : public TextDialog<GuildAllMailPanel> {};
