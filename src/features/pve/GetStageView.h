#pragma once
#include "core/ui/panels/PanelView.h"

// Where the fragments of the selected secretary come from: the stages that drop them, or the shop that sells them.
class GetStageView : public PanelScreen<class GetStagePanel> {
    void refresh() override;
    void opened() override;
};
