#pragma once
#include "core/ui/panels/PanelView.h"
#include "features/arena/ArenaRecordInfoData.h"

// The player's recent fights, attacks and defences alike. Those of the last day can be watched again.
class ArenaReplayView : public PanelScreen<class ArenaReplayPanel> {
public:
    void updateReportList(const std::vector<ArenaRecordInfoData>& records);
    void clear() override { asking_.stop(); }

    bool isRequestReporting = false;  // the list is on its way, and is not asked for again

private:
    void request() override;
    void closing() override { isRequestReporting = false; }
    void watch(const ArenaRecordInfoData& record);

    engine::Timer asking_;  // outlasts the closing
};
