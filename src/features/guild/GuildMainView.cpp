/*
 * Fills the page of the player's own guild: its head, the activity figures and the list of
 * members. setData() runs when the controller passes on a member list, and also prepares the
 * activity tip, which appears when a finger presses one of three activity controls and goes when
 * it is released. The buttons open the guild's dialogs. refresh() asks the server again; the
 * answer may be the list of guilds instead, and then it is the controller that opens the lobby.
 */
#include "features/guild/GuildMainView.h"

#include "core/mvc/registry.h"
#include "core/res/lang.h"
#include "core/ui/panels/Screen.h"
#include "features/guild/GuildMessage.h"
#include "features/guild/GuildVisitView.h"
#include "features/guild/memberCards.h"
#include "features/guild/members.h"
#include "widgets/Gesture.h"
#include "widgets/Tips.h"
#include "widgets/pictures.h"

DEFINE_SCREEN(guildMainView, GuildMainView)

namespace {

class BcGuildMemberlistCell : public MemberRow<BcGuildMemberlistBaseCell> {
    void configUI() override
    {
        btnVisit->onClick = [this] { View::guildVisitView().toggle(member()); };
        bgMail->onTap([this] {
            // The player's own row opens no info dialog.
            if (!isPlayer(member())) View::guildMainInfoView().showFor(member());
        });
    }
    void fill(const Value& row) override
    {
        // This override replaces the base's fill(), which therefore has to be called for the rest
        // of the row.
        MemberRow::fill(row);
        btnVisit->visible(canBeVisited(member()));
    }
};

}  // namespace

void GuildMainView::refresh() { GuildCGMessage::CG_GUILD_ENTER(); }

void GuildMainPanel::configUI()
{
    panelEffectType = PanelEffect::slide;
    guildMemberList->setCellRender<BcGuildMemberlistCell>();
    groupGuildInfo_btnGuildMenu->onClick = [] { View::Any::guildMenuView().show(); };
    groupGuildInfo_btnGuildlog->onClick = [] { View::Any::guildLogView().show(); };
    btnGuildShop->onClick = [] { View::Any::guildVisitBonusView().show(); };
    for (const auto& hold : {Gesture::on(*activePowerIcon), Gesture::on(*activeTitle), Gesture::on(*activePower)}) {
        hold->onPress = {this, &GuildMainPanel::showActivityTip};
        hold->onRelease = Tips::hideBorderTips;
    }
}

void GuildMainPanel::setData(const OwnGuild& guild)
{
    showPicture(groupGuildInfo_guildIcon, guild.icon);
    groupGuildInfo_guildName->text(guild.name);
    groupGuildInfo_guildId->text(getLang("guild_number", {guild.fgid}));
    groupGuildInfo_guildPeopleNum->text(getLang("peopleNum", {guild.memberCnt, guild.memberCntMax}));
    groupGuildInfo_guildMessage->text(guild.notice);
    guildMemberList->dataProvider(guild.members);

    const auto player = std::ranges::find_if(guild.members, isPlayer);
    // Shown to elders and the leader. A player missing from the list gets no menu, and the end()
    // test keeps role from being read in that case.
    groupGuildInfo_btnGuildMenu->visible(player != guild.members.end() && player->role != GuildConst::MEMBER);
    activePower->text(std::to_string(guild.active));
    activityTip_ = getLang("lang_68", {guild.maxActive, guild.maxDayactive, guild.curDayActive, guild.maxDayactive});
}

void GuildMainPanel::showActivityTip(Point finger)
{
    constexpr double aboveFinger = 190;
    // A press at y = 500 puts the tip at 310.
    Tips::showBorderTips(*View::screen().prompt, finger.x, finger.y - aboveFinger, activityTip_);
}
