/*
 * Decides when the offers open. request first listens for the pools and then shows the held ones
 * or asks the server, and showPools serves both ways as well as later updates.
 */
#include "features/luckydraw/LuckydrawBaseView.h"

#include "core/mvc/registry.h"
#include "core/utils/TimeManager.h"
#include "features/luckydraw/BonusController.h"
#include "features/luckydraw/BonusMessage.h"
#include "features/luckydraw/LuckydrawBasePanel.h"

DEFINE_SCREEN(luckydrawBaseView, LuckydrawBaseView)

void LuckydrawBaseView::request()
{
    hear(NotificationConst::NOTIFY_OPEN_LUCK_DRAW_PANEL, {this, &LuckydrawBaseView::showPools});
    if (Controller::bonus().isHaveOpenBonusPanel())
        showPools();
    else
        BonusCGMessage::CG_BONUS_ENTER();
}

void LuckydrawBaseView::refresh() { BonusCGMessage::CG_BONUS_ENTER(); }

void LuckydrawBaseView::showPools()
{
    panel().setData(Controller::bonus().rewardList());
    open();
}

void LuckydrawBaseView::closing()
{
    // A running countdown has registered its tick by one of these names, and would go on without
    // the panel.
    TimeManager::unregister(TimeConst::TIME_UPDATE_LUCKY_DRAW_GOLD_TIME);
    TimeManager::unregister(TimeConst::TIME_UPDATE_LUCKY_DRAW_DIAMOND_TIME);
}
