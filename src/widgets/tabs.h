#pragma once
#include "core/ui/controls/buttons.h"

// For a button that uses "tab_button": the current one is raised and light.
inline void markTab(Button& tab, bool isCurrent)
{
    tab.skin(BaseButton::Look::up, isCurrent ? "tab_on" : "tab_n");
    tab.offsets({.up = isCurrent ? 0.0 : 4.0});
}
