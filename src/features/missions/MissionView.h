#pragma once
#include "core/ui/panels/PanelView.h"
#include "features/missions/MissionPanel.h"

// The missions or the daily tasks. It opens when its list has come.
class MissionView : public PanelScreen<MissionPanel> {
public:
    std::string panelType = TaskConst::TASK;  // the mode of the next show(): TASK or DAILY_TASK

    void show() override;  // when it is open in the other mode, the old rows stay until the new ones have come

private:
    void request() override;
    void inFront() override;
    void showList(const Notification& note);

    bool isDaily_ = false;  // the list that was asked for last
};
