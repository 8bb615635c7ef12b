#pragma once
#include "core/ui/panels/PanelView.h"

// The offers of the lucky draw. It opens with the pools that the store holds, or when they have come.
class LuckydrawBaseView : public PanelScreen<class LuckydrawBasePanel> {
    void request() override;
    void refresh() override;
    void closing() override;
    void showPools();
};
