#pragma once
#include "core/ui/panels/PanelView.h"
#include "features/company/PickerPanel.h"
#include "layouts/pickers.h"

// The portraits that the company can wear, and below a divider those that are locked. It asks for them as it opens.
class ChangeFacePanel : public PickerPanel<ChangeFaceBasePanel> {
    void configUI() override;
};

class ChangeFaceView : public PanelScreen<ChangeFacePanel> {
    void request() override;
};
