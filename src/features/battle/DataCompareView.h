#pragma once
#include "core/ui/panels/PanelView.h"
#include "features/fight/BattleReportDataParse.h"

// Who has dealt how much damage: a column for each side, the bars of both on one scale.
class DataCompareView : public PanelScreen<class DataComparePanel> {
public:
    void setCompareData(const std::vector<DataCompare>& pets1, const std::vector<DataCompare>& pets2);
    void show() override { toggle(); }
};
