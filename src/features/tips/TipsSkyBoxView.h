#pragma once
#include "core/ui/panels/PanelView.h"

struct PveStageInfoData;

// What a chest of the tower holds.
class TipsSkyBoxView : public PanelScreen<class TipsSkyBoxPanel> {
public:
    void setData(const PveStageInfoData& floor);
};
