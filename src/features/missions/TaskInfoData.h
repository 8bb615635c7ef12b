#pragma once
#include "features/missions/TaskConst.h"
#include "model/items.h"

// A mission, or a task of the day.
struct TaskInfoData {
    int32_t id = 0;
    std::string icon, title, desc;
    std::string progress;  // as it is shown: "2/5"
    int32_t state = TaskConst::STATE_TYPE_0;
    std::vector<RewardSimpleInfoData> rewards;
    RewardSimpleInfoData forward;  // where its button leads
    int32_t type = 0;              // of a daily task

    bool isClaimable() const { return state == TaskConst::STATE_TYPE_1; }
    bool leadsToCharge() const { return type == TaskConst::TASK_TYPE_11; }
};

inline constexpr auto missionLayout = [](auto& wire, auto& task) {
    wire(task.id, task.icon, task.title, task.desc, task.progress, task.state);
    wire.list(task.rewards, taskRewardLayout);
    wire.record(task.forward, taskTargetLayout);
};
inline constexpr auto dailyTaskLayout = [](auto& wire, auto& task) {
    wire(task.id, task.icon, task.title, task.desc, task.progress, task.state);
    wire.list(task.rewards, taskRewardLayout);
    wire.record(task.forward, dailyTargetLayout);
    wire(task.type);
};
