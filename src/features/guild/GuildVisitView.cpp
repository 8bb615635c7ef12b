/*
 * Shows up to three ways of visiting one guild member. toggle() keeps the member, the request goes
 * out, and the answer's notification fills the panel with that member and the options before the
 * window opens. A click on an option sends the member's uuid with the option's index.
 */
#include "features/guild/GuildVisitView.h"

#include "core/mvc/registry.h"
#include "core/res/lang.h"
#include "features/guild/GuildMessage.h"
#include "features/guild/members.h"
#include "model/CurrencyConst.h"
#include "widgets/pictures.h"

DEFINE_SCREEN(guildVisitView, GuildVisitView)

void GuildVisitView::toggle(const MemberInfoData& member)
{
    member_ = member;
    PanelView::show();
}

void GuildVisitView::request()
{
    hear(NotificationConst::NOTIFY_OPEN_GUILD_VISIT_PANEL, {this, &GuildVisitView::onShowPanel});
    GuildCGMessage::CG_GUILD_VISIT_VIEW();
}

void GuildVisitView::onShowPanel(const Notification& note)
{
    panel().setData(member_, note.args[0].as<std::vector<RewardSimpleInfoData>>());
    open();
}

void GuildVisitPanel::setData(const MemberInfoData& member, const std::vector<RewardSimpleInfoData>& options)
{
    showMemberCard(searchGroup, member);
    const std::array places{searchGroup_visit0, searchGroup_visit1, searchGroup_visit2};
    for (size_t index = 0; index < places.size(); ++index) {
        // With two options, places 0 and 1 are filled and place 2 is hidden; options past the
        // third are not shown.
        places[index]->visible(index < options.size());
        if (index < options.size()) make<GuildVisitProxy>(places[index])->setData(int32_t(index), options[index], member);
    }
}

void GuildVisitProxy::setData(int32_t index, const RewardSimpleInfoData& option, const MemberInfoData& member)
{
    upgradePrice->text(option.shopType == GuildConst::FREE_VISIT ? getLang("lang_61") : std::to_string(option.shopCnt));
    showPicture(moneyTypeIcon, CurrencyConst::getCurrencyResByType(option.shopType, true));
    getVit->text(getLang("getVit", {option.cnt}));
    // The uuid is copied, since the member reference may no longer hold at the time of the click.
    btnVisit0->onClick = [uuid = member.uuid, index] { GuildCGMessage::CG_GUILD_VISIT(uuid, index); };
}
