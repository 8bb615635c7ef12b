#pragma once
#include "core/ui/panels/BasePanel.h"

// Fits a dialog that zooms to what it shows, by making it higher or lower at a horizontal line: the parts that
// the line crosses change their height, those below it move, and the dialog stays in the middle of the window.
void stretchAt(BasePanel& dialog, double line, double by);

// The same, so that one of its parts gets this height. The part's y counts from the dialog's top.
inline void stretchTo(BasePanel& dialog, Component& part, double height)
{
    stretchAt(dialog, part.y() + 1, height - part.height());
}
