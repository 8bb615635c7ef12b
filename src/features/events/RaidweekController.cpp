/*
 * Hands the server's lists of events and difficulties on to the screens by notification, without
 * storing them.
 */
#include "features/events/RaidweekController.h"

#include "core/mvc/NotificationConst.h"
#include "core/mvc/registry.h"

DEFINE_CONTROLLER(raidweek, RaidweekController)

void RaidweekController::gc_raidweek_data_list(const std::vector<RaidweekInfoData>& raids)
{
    notify(NotificationConst::NOTIFY_OPEN_ANGEL_INVEST_PANEL, raids);
}

void RaidweekController::gc_raidweek_diffculty_list(const EventDifficulties& event)
{
    // Set before the notification, so that its listeners already find the new value.
    curDiffculty = event.curDiffculty;
    notify(NotificationConst::NOTIFY_OPEN_ANGEL_INVEST_DIFFICULTY_PANEL, event);
}
