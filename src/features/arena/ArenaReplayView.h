#pragma once
#include "core/ui/panels/PanelView.h"
#include "features/arena/ArenaRecordInfoData.h"

// The player's recent fights, attacks and defences alike. Those of the last day can be watched again.
class ArenaReplayView : public PanelScreen<class ArenaReplayPanel> {
public:
    void updateReportList(const std::vector<ArenaRecordInfoData>& records);
    void show() override;  // does nothing while the list is on its way
    void clear() override { asking_.stop(); }

private:
    void request() override;
    void watch(const ArenaRecordInfoData& record);

    engine::Timer asking_;  // outlasts the closing
};
