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
    void setData(const GuildRoster& roster);  // it opens in the order of the last login

private:
    void configUI() override;
    void sort(bool byActivity);
    void showMembers();

    std::vector<MemberInfoData> members_;
    bool isByActivity_ = false;
};

class GuildGuildmemberView : public AnsweredScreen<GuildGuildmemberPanel, GuildRoster> {
    void request() override;
};
