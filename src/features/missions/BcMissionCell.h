#pragma once
#include "features/missions/TaskInfoData.h"
#include "layouts/mission.h"

// A row knows its list, because it may outlast a change of the screen's mode.
struct MissionRow {
    TaskInfoData task;
    bool isDaily = false;
};
inline Value identityOf(const MissionRow& row) { return (row.isDaily ? -1 : 1) * int64_t(row.task.id); }

// A task with its rewards. A tap claims one that is done; the button leads to where the others are worked on.
class BcMissionCell : public BcMissionBaseCell {
    void configUI() override;
    void fill(const Value& row) override;
    void showRewards(const std::vector<RewardSimpleInfoData>& rewards);
};
