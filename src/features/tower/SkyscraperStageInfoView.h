#pragma once
#include "core/ui/panels/PanelView.h"

// Who holds a floor of the tower, and what is left of them. The floor that is still to be won can be challenged here.
class SkyscraperStageInfoView : public PanelScreen<class SkyscraperStageInfoPanel> {
public:
    void show() override {}        // it needs a floor
    void toggle(int32_t stageId);  // asks for that one, unless it is open

private:
    void request() override;
    void showEnemy(const Notification& note);

    int32_t stageId_ = 0;
};
