/*
 * Shows the visit count and the reward to collect, from the answer that request() asks for;
 * claim() requests the reward and closes the dialog without waiting for a reply.
 */
#include "features/guild/GuildVisitBonusView.h"

#include "core/mvc/registry.h"
#include "core/res/lang.h"
#include "features/guild/GuildMessage.h"
#include "widgets/prices.h"

DEFINE_SCREEN(guildVisitBonusView, GuildVisitBonusView)

void GuildVisitBonusView::request()
{
    ask(GuildCGMessage::CG_GUILD_VISIT_REWARD_VIEW, NotificationConst::NOTIFY_OPEN_GUILD_VISIT_BONUS_PANEL);
}

void GuildVisitBonusPanel::configUI() { baseGroup_btnGetBonus->onClick = {this, &GuildVisitBonusPanel::claim}; }

void GuildVisitBonusPanel::setData(const VisitBonus& bonus)
{
    baseGroup_visitTimes->text(getLang("visitTimes", {bonus.remianCnt, bonus.maxCnt}));
    baseGroup_moneyTypeIcon->visible(!bonus.rewards.empty());
    // Without a reward a text takes the price's place, and the return keeps front() from being
    // called on an empty vector. Of several rewards only the first is shown.
    if (bonus.rewards.empty()) return baseGroup_upgradePrice->text(getLang("lang_62"));

    const RewardSimpleInfoData& reward = bonus.rewards.front();
    showPrice(baseGroup_moneyTypeIcon, *baseGroup_upgradePrice, reward.type, reward.cnt);
}

void GuildVisitBonusPanel::claim()
{
    GuildCGMessage::CG_GUILD_VISIT_REWARD();
    close();
}
