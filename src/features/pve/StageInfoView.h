#pragma once
#include "core/ui/panels/PanelView.h"

struct StageDetailData;

// A stage of the campaign or of an event before it is fought: its enemies, its drops, its price.
class StageInfoView : public PanelView {
public:
    void setData(const StageDetailData& stage);

private:
    Ref<BasePanel> makePanel() override;
    class StageInfoPanel& panel();
    void opened() override;
};
