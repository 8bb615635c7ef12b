#pragma once
#include "core/ui/panels/PanelView.h"
#include "model/units.h"

// Another player's company in a few words.
class TipsNormalCharView : public PanelScreen<class TipsNormalCharPanel> {
public:
    void setData(const CompanyInfoData& company);
};
