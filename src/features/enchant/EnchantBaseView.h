#pragma once
#include "core/ui/panels/PanelView.h"
#include "features/enchant/EnchantBasePanel.h"

// The workshop: an item that a secretary wears is fed materials from the bag. Every opening begins with nobody picked.
class EnchantBaseView : public PanelScreen<EnchantBasePanel> {
    void opened() override;
};
