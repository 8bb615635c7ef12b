#pragma once
#include "core/ui/panels/PanelView.h"
#include "layouts/company.h"

// The company's card, and the doors to all that changes it.
class CompanyPanel : public DialogPanel<CompanyBasePanel> {
public:
    void setData();  // from the player's properties

private:
    void configUI() override;
};

class CompanyView : public PanelScreen<CompanyPanel> {
    void opened() override;
};
