/*
 * Fills three dialogs about one member or applicant and sends what their buttons decide. showFor()
 * calls setData() before the dialog is shown, and setData() keeps the member or the uuid that the
 * button handlers read later. The handlers capture the panel and not the member, so the set made
 * in configUI() serves whoever was filled in last.
 */
#include "features/guild/memberCards.h"

#include "core/log/Log.h"
#include "core/mvc/registry.h"
#include "core/res/lang.h"
#include "core/utils/StringUtils.h"
#include "features/chat/ChatMsgData.h"
#include "features/guild/GuildMessage.h"
#include "features/guild/GuildVisitView.h"
#include "features/guild/members.h"
#include "features/player/CommonMessage.h"
#include "model/NewEventConst.h"

DEFINE_SCREEN(guildMainInfoView, GuildMainInfoView)
DEFINE_SCREEN(guildApplyInfoView, GuildApplyInfoView)
DEFINE_SCREEN(guildMemberInfoView, GuildMemberInfoView)

namespace {

std::string dateAndTime(Long ms)
{
    // Adds no separator of its own between the two parts.
    return StringUtils::getYearMonthDayByMilliseconds(ms.toNumber()) + StringUtils::milliSecondToString(ms.toNumber());
}

}  // namespace

void GuildMainInfoPanel::configUI()
{
    searchGroup_btnToTalk->onClick = {this, &GuildMainInfoPanel::talk};
    searchGroup_btnToVisit->onClick = [this] {
        // Before the first setData() there is no member, and the click does nothing.
        if (member_) View::guildVisitView().toggle(*member_);
    };
}

void GuildMainInfoPanel::setData(const MemberInfoData& member)
{
    member_ = member;
    showMemberCard(searchGroup, member);
    searchGroup_activePower->text(getLang("activePowerM", {member.weekactive}));
    searchGroup_lastLoginTime->text(getLang("lastLoginTime", {dateAndTime(member.lasttime)}));
    searchGroup_btnToVisit->visible(canBeVisited(member));
    // Alone, the other button stands in the middle.
    const double centred = (searchGroup->width() - searchGroup_btnToTalk->width()) / 2;
    // Mirrors the visit button about the middle, which fits two buttons of equal width. In a group
    // 600 wide with a button 100 wide, centred is 250: a visit button at 400 puts this one at 100,
    // and without it this one stands at 250.
    searchGroup_btnToTalk->x(canBeVisited(member) ? 2 * centred - searchGroup_btnToVisit->x() : centred);
}

void GuildMainInfoPanel::talk()
{
    if (!member_) return Log::error("帮会成员发起聊天，数据为null");
    Core::sendNotification(NotificationConst::CHAT_PRIVATE_SPONSOR, Value::of(ChatMsgData(*member_)));
}

void GuildApplyInfoPanel::configUI()
{
    mainGroup_btnToMaster->onClick = [this] { decide(GuildConst::ACCEPT); };
    mainGroup_btnNo->onClick = [this] { decide(GuildConst::REFUSE); };
}

void GuildApplyInfoPanel::setData(const MemberInfoData& applicant)
{
    uuid_ = applicant.uuid;
    showMemberCard(mainGroup, applicant);
    mainGroup_applyTime->text(getLang("applyTime", {dateAndTime(applicant.applyTime)}));
}

void GuildApplyInfoPanel::decide(int32_t decision)
{
    GuildCGMessage::CG_GUILD_JOIN_STATE(uuid_, decision);
    // The GUILD_APPLY notice is cancelled after either decision, without waiting for an answer to
    // the message before.
    CommonCGMessage::CG_NOTICE_CANCEL(NewEventConst::GUILD_APPLY);
}

void GuildMemberInfoPanel::configUI()
{
    searchGroup_btnToMaster->onClick = [this] { GuildCGMessage::CG_GUILD_MEMBER_OPER(GuildConst::MAKE_LEADER, uuid_); };
    searchGroup_btnToSubmaster->onClick = [this] { GuildCGMessage::CG_GUILD_MEMBER_OPER(GuildConst::MAKE_ELDER, uuid_); };
    searchGroup_btnQuit->onClick = [this] { GuildCGMessage::CG_GUILD_MEMBER_OPER(GuildConst::EXPEL, uuid_); };
}

void GuildMemberInfoPanel::setData(const MemberInfoData& member)
{
    uuid_ = member.uuid;
    showMemberCard(searchGroup, member);
}
