#pragma once
#include "core/ui/panels/PanelView.h"
#include "features/company/PickerPanel.h"
#include "layouts/pickers.h"

// The borders that the company's portrait can wear. Their list opens it.
class ChangeFramePanel : public PickerPanel<ChangeFrameBasePanel> {
    void configUI() override;
};

class ChangeFrameView : public PanelScreen<ChangeFramePanel> {
public:
    void gc_company_border_list(const std::vector<Value>& rows);  // each an IconOrBorderInfoData, or a divider's text

private:
    void opened() override;
    void refresh() override;
};
