#pragma once
#include "core/ui/panels/PanelView.h"
#include "features/company/PickerPanel.h"
#include "layouts/pickers.h"

class SelectIconPanel : public PickerPanel<SelectIconBasePanel> {
    void configUI() override;
};

// Icons to pick from, for whoever shows and fills it. A pick is NOTIFY_SELECT_ICON and leaves it open; every
// way of closing it sends NOTIFY_CLOSE_SELECT_ICON_PANEL.
class SelectIconView : public PanelScreen<SelectIconPanel> {
public:
    void setData(const std::vector<std::string>& textures) { panel().setData(textures); }

private:
    void closing() override { notify(NotificationConst::NOTIFY_CLOSE_SELECT_ICON_PANEL); }
};
