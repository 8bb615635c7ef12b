#pragma once
#include "core/ui/panels/PanelView.h"
#include "features/pve/PveStageInfoData.h"

// Clears a stage that has all its stars without a battle, and lists what each sweep brought.
class StageSweepView : public PanelScreen<class StageSweepPanel> {
public:
    void setData(const SweepOfferData& offer);
    void updateSweepList(int32_t remainCnt, int32_t ownCnt, const std::vector<PveSweepInfoData>& sweeps);

private:
    void refresh() override;
    void opened() override;
};
