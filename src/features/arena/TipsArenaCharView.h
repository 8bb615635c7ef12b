#pragma once
#include "core/ui/panels/PanelView.h"
#include "model/units.h"

// Another company's standing in the arena, with its defence.
class TipsArenaCharView : public PanelView {
public:
    void setData(const CompanyInfoData& company);

private:
    Ref<BasePanel> makePanel() override;
};
