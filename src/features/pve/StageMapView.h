#pragma once
#include "core/ui/panels/PanelView.h"
#include "features/pve/PveController.h"

// The map of a chapter. It opens when the chapter has come.
class StageMapView : public PanelScreen<class StageMapPanel> {
public:
    void show() override { openPanel({}); }
    void openPanel(const MapPlace& place);  // asks for it, unless the map is open
    void onShowPanel(const ChapterData& chapter);
    void clear() override { openPanelType = PveConst::BACK_TO_TOWN; }

    int32_t openPanelType = PveConst::BACK_TO_TOWN;  // set by PveController::enterMap

private:
    Ref<BasePanel> makePanel() override;
    void request() override;
    void refresh() override;
    void refused() override;
    void settled() override;
    void closing() override;
    void leave();

    MapPlace asked_;
};
