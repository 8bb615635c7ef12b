#pragma once
#include "core/ui/panels/PanelView.h"
#include "layouts/enchant_select.h"

class EnchantSelectPanel : public DialogPanel<EnchantSelectBasePanel> {
    void configUI() override;
};

// Picks the secretary whose items the workshop shows.
class EnchantSelectView : public PanelScreen<EnchantSelectPanel> {
    void opened() override;
};
