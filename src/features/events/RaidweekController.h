#pragma once
#include "core/mvc/IController.h"
#include "features/events/RaidweekInfoData.h"

// The weekly events. Their lists live in the screens that show them.
class RaidweekController : public IController {
public:
    void destory() override { activityID = curDiffculty = 0; }

    void gc_raidweek_data_list(const std::vector<RaidweekInfoData>& raids);
    void gc_raidweek_diffculty_list(const EventDifficulties& event);

    int32_t activityID = 0;  // the hall that was asked for last: 1 or 2
    int32_t curDiffculty = 0;
};
