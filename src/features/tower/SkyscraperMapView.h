#pragma once
#include "core/ui/panels/PanelView.h"

struct ChapterData;

// The tower's floors with their chests. It opens when the tower's chapter has come.
class SkyscraperMapView : public PanelView {
public:
    void show() override;  // asks for it, unless it is open
    void onShowPanel(const ChapterData& tower);

private:
    Ref<BasePanel> makePanel() override;
    class SkyscraperMapPanel& panel();
    void opened() override;
    void closing() override;
};
