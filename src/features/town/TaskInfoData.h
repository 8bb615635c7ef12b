/*
 * Holds one mission or daily task, with a layout for each of the two messages. Both fill the same
 * struct, so the views can treat them alike.
 */
#pragma once
#include "model/items.h"

// A mission, or a task of the day.
struct TaskInfoData {
    int32_t id = 0;
    std::string icon, title, desc;
    std::string progress;
    int32_t state = 0;
    std::vector<RewardSimpleInfoData> rewards;
    RewardSimpleInfoData forward;  // where its button leads
    int32_t type = 0;
};
// The order here is the order on the wire, not that of the struct.
inline constexpr auto missionLayout = [](auto& wire, auto& task) {
    wire(task.id, task.icon, task.title, task.desc, task.progress, task.state);
    wire.list(task.rewards, taskRewardLayout);
    wire.record(task.forward, taskTargetLayout);
};
inline constexpr auto dailyTaskLayout = [](auto& wire, auto& task) {
    wire(task.id, task.icon, task.title, task.desc, task.progress, task.state);
    wire.list(task.rewards, taskRewardLayout);
    wire.record(task.forward, dailyTargetLayout);
    // Only daily tasks carry a type, at the very end. A mission keeps 0.
    wire(task.type);
};
