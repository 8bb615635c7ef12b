#pragma once
#include "core/ui/panels/PanelView.h"
#include "model/units.h"

// Another company's standing in the arena, with its defence.
class TipsArenaCharView : public PanelScreen<class TipsArenaCharPanel> {
public:
    void setData(const CompanyInfoData& company);
};
