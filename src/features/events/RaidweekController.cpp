#include "features/events/RaidweekController.h"

#include "core/mvc/NotificationConst.h"
#include "core/mvc/registry.h"

DEFINE_CONTROLLER(raidweek, RaidweekController)

void RaidweekController::gc_raidweek_data_list(const std::vector<RaidweekInfoData>& raids)
{
    notify(NotificationConst::NOTIFY_OPEN_ANGEL_INVEST_PANEL, raids);
}

void RaidweekController::gc_raidweek_diffculty_list(int32_t remainCnt, int32_t totalCnt, int32_t phyConsume, int32_t current,
                                                    const std::vector<RaidweekStageInfoData>& items)
{
    curDiffculty = current;
    notify(NotificationConst::NOTIFY_OPEN_ANGEL_INVEST_DIFFICULTY_PANEL, remainCnt, totalCnt, phyConsume, current, items);
}
