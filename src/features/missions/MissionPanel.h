#pragma once
#include "features/missions/TaskInfoData.h"
#include "layouts/mission.h"

class MissionPanel : public MissionBasePanel {
public:
    void setData(const std::vector<TaskInfoData>& tasks, bool isDaily);  // a list that is in view already keeps its place
    bool isDaily() const { return isDaily_; }

private:
    void configUI() override;

    bool isDaily_ = false;
};
