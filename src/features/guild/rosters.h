#pragma once
#include "features/guild/records.h"
#include "layouts/guild_rosters.h"
#include "widgets/AnsweredScreen.h"

// The officers' two lists. A tap on a row opens that company's card in the list's place.

class GuildGuildApplyPanel : public DialogPanel<GuildGuildApplyBasePanel> {
public:
    void setData(const GuildRoster& applicants);

private:
    void configUI() override;
};

class GuildGuildApplyView : public AnsweredScreen<GuildGuildApplyPanel, GuildRoster> {
    void request() override;
};

class GuildGuildmemberPanel : public DialogPanel<GuildGuildmemberBasePanel> {
public:
    void setData(const GuildRoster& roster);  // by the last login

private:
    void configUI() override;
    void sortBy(void (*order)(std::vector<MemberInfoData>&), const Ref<Button>& chosen);

    std::vector<MemberInfoData> members_;
};

class GuildGuildmemberView : public AnsweredScreen<GuildGuildmemberPanel, GuildRoster> {
    void request() override;
};
