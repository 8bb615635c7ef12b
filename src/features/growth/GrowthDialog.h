#pragma once
#include "core/ui/panels/BasePanel.h"

// A popup over the detail screen, from the class of its layout.
template <class Base> class GrowthDialog : public Base {
protected:
    GrowthDialog()
    {
        this->panelType(PanelType::dialog);
        this->panelEffectType = PanelEffect::zoom;
    }
};
