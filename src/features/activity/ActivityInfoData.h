#pragma once
#include "model/items.h"

namespace ActivityConst {
inline constexpr int32_t UNFINISHED = 0, CLAIMABLE = 1, CLAIMED = 2;  // the status of a tier
}

// An activity's icon.
struct ActivityInfoData {
    int32_t id = 0;
    std::string icon;
    int32_t status = 0;  // CLAIMABLE while one of its tiers is
};
inline constexpr auto activityIconLayout = [](auto& wire, auto& activity) { wire(activity.id, activity.icon, activity.status); };

// An activity as it is entered.
struct ActivityDetails {
    int32_t id = 0;
    Long startTime, endTime;  // ms since 1970
    std::string name, actDesc;
    std::vector<ActivityRewardInfoData> tiers;
};
inline constexpr auto activityLayout = [](auto& wire, auto& activity) {
    wire(activity.id, activity.startTime, activity.endTime, activity.name, activity.actDesc);
    wire.list(activity.tiers, activityRewardLayout);
};
