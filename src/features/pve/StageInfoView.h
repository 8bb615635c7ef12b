#pragma once
#include "core/ui/panels/PanelView.h"

struct StageDetailData;

// A stage of the campaign or of an event before it is fought: its enemies, its drops, its price.
class StageInfoView : public PanelScreen<class StageInfoPanel> {
public:
    void setData(const StageDetailData& stage);

private:
    void refresh() override;
    void opened() override;
};
