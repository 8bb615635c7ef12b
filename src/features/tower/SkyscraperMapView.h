#pragma once
#include "core/ui/panels/PanelView.h"

struct ChapterData;

// The tower's floors with their chests. It opens when the tower's chapter has come.
class SkyscraperMapView : public PanelScreen<class SkyscraperMapPanel> {
public:
    void onShowPanel(const ChapterData& tower);

private:
    void request() override;
    void opened() override;
    void closing() override;
};
