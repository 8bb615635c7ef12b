#pragma once
#include "core/ui/controls/Group.h"

class List;

// Fits a dialog to what it shows, by making it higher or lower at a horizontal line: the parts that the line
// crosses change their height, and those below it move. One that zooms stays in the middle of the window.
void stretchAt(Group& dialog, double line, double by);

// The same, so that one of its parts gets this height. The part's y counts from the dialog's top.
inline void stretchTo(Group& dialog, Component& part, double height) { stretchAt(dialog, part.y() + 1, height - part.height()); }

// The same for a list: room for its rows, for one at least. With a half in `mostRows` the player sees that it scrolls.
void stretchToRows(Group& dialog, List& list, double pitch, double mostRows);
