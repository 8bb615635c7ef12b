#pragma once
#include "core/ui/panels/PanelView.h"
#include "features/company/CompanyLevelupData.h"
#include "layouts/company_levelup.h"

// The company before and after its new level, and the buildings that this opens.
class CompanyLevelupPanel : public CompanyLevelupBasePanel {
public:
    void setData(const CompanyLevelupData& up);

private:
    void configUI() override;
};

class CompanyLevelupView : public PanelScreen<CompanyLevelupPanel> {
public:
    void setData(const CompanyLevelupData& up);  // with fireworks, each time
};
