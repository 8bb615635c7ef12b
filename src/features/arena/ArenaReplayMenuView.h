#pragma once
#include "core/ui/panels/PanelView.h"
#include "features/fight/BattleReportDataParse.h"

// What follows a replay: both sides with their parties, and the ways to watch again, to the damage, and to the arena.
class ArenaReplayMenuView : public PanelScreen<class ArenaReplayMenuPanel> {
public:
    void setData(BattleReportDataParse reader);
    void show() override { toggle(); }
    void clear() override { reportDataParse = {}; }

    BattleReportDataParse reportDataParse;

private:
    Ref<BasePanel> makePanel() override;
    void compare() const;
};
