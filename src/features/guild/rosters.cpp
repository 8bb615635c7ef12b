/*
 * Shows the guild's applicants and its members as two lists, each filled by the server's answer to
 * its own request. A tap on a row opens the card of the member in it. Applicants are handed to the
 * list in the order they arrived, while the member panel keeps its own copy, which both setData()
 * and sort() put in order through showMembers().
 */
#include "features/guild/rosters.h"

#include "core/mvc/registry.h"
#include "core/res/lang.h"
#include "features/guild/GuildMessage.h"
#include "features/guild/memberCards.h"
#include "features/guild/members.h"
#include "model/orders.h"
#include "widgets/tabs.h"

DEFINE_SCREEN(guildGuildApplyView, GuildGuildApplyView)
DEFINE_SCREEN(guildGuildmemberView, GuildGuildmemberView)

namespace {

// One cell for both lists: the template arguments fix which screen a tap opens and whether asksFor
// is seen.
template <auto card, bool isApplicant> class RosterCell : public MemberRow<BcGuildMemberlist2BaseCell> {
    void configUI() override
    {
        asksFor->visible(isApplicant);
        onTap([this] { card().showFor(member()); });
    }
};
using BcGuildMemberlist2Cell = RosterCell<View::guildApplyInfoView, true>;
using BcGuildMemberlist1Cell = RosterCell<View::guildMemberInfoView, false>;

std::string headCount(const GuildRoster& roster) { return getLang("menberNum", {roster.memberCnt, roster.memberCntMax}); }

}  // namespace

void GuildGuildApplyView::request() { ask(GuildCGMessage::CG_GUILD_JOIN_VIEW, NotificationConst::NOTIFY_OPEN_GUILD_APPLY_PANEL); }

void GuildGuildApplyPanel::configUI() { main_guildMemberList->setCellRender<BcGuildMemberlist2Cell>(); }

void GuildGuildApplyPanel::setData(const GuildRoster& applicants)
{
    main_menberNum->text(headCount(applicants));
    main_noTips->visible(applicants.members.empty());
    main_hint->visible(!applicants.members.empty());
    main_guildMemberList->dataProvider(applicants.members);
}

void GuildGuildmemberView::request()
{
    ask(GuildCGMessage::CG_GUILD_MEMBER_MANAGER, NotificationConst::NOTIFY_OPEN_GUILD_MEMBER_PANEL);
}

void GuildGuildmemberPanel::configUI()
{
    mailMain_guildMemberList->setCellRender<BcGuildMemberlist1Cell>();
    mailMain_btnLastLoginTime->onClick = [this] { sort(false); };
    mailMain_btnActive7->onClick = [this] { sort(true); };
}

void GuildGuildmemberPanel::setData(const GuildRoster& roster)
{
    // A copy, since showMembers() sorts it in place and a later sort() works on it without asking
    // the server again.
    members_ = roster.members;
    mailMain_nocheckNum->text(headCount(roster));
    // While isWanted() holds, new data keeps the order the player chose; otherwise the list starts
    // with the last login again.
    if (!isWanted()) isByActivity_ = false;
    showMembers();
}

void GuildGuildmemberPanel::sort(bool byActivity)
{
    isByActivity_ = byActivity;
    showMembers();
    // A new order puts other members at the old position, so the list goes back to its start;
    // setData() does not do this.
    mailMain_guildMemberList->updateListPositionByPosition(0);
}

void GuildGuildmemberPanel::showMembers()
{
    if (isByActivity_)
        Order::SORT_ACTIVE7(members_);
    else
        Order::SORT_LAST_LOGIN_TIME(members_);
    mailMain_guildMemberList->dataProvider(members_);
    markTab(*mailMain_btnLastLoginTime, !isByActivity_);
    markTab(*mailMain_btnActive7, isByActivity_);
}
