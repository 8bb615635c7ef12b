#pragma once
#include "core/ui/panels/PanelView.h"
#include "model/units.h"

// Another player's company in a few words.
class TipsNormalCharView : public PanelView {
public:
    void setData(const CompanyInfoData& company);

private:
    Ref<BasePanel> makePanel() override;
};
