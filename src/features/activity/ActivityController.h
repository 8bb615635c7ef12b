#pragma once
#include "core/mvc/IController.h"
#include "features/activity/ActivityInfoData.h"

// The current activities, and the tiers of the one that was entered last. Every answer opens their screen.
class ActivityController : public IController {
public:
    void destory() override;

    void enter(int32_t id);
    void claim(int32_t tier);

    void gc_activity_list(std::vector<ActivityInfoData> activities);
    void gc_activity_enter(ActivityDetails activity);
    void gc_activity_reward(int32_t id, int32_t tier, int32_t status);  // tiers count from 0

private:
    std::vector<ActivityInfoData> activities_;
    ActivityDetails entered_;
    int32_t chosenId_ = 0;  // asked for last
};
