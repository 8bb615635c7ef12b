#pragma once
#include "core/ui/panels/PanelView.h"
#include "features/fight/BattleReportDataParse.h"

// What follows a replay. Not written yet.
class ArenaReplayMenuView : public PanelView {
public:
    void setData(BattleReportDataParse reader) { reportDataParse = std::move(reader); }
    void show() override {}

    BattleReportDataParse reportDataParse;

private:
    Ref<BasePanel> makePanel() override { return {}; }
};
