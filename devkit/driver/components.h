#pragma once
#include <string>

#include "engine/display/DisplayObject.h"

// What is on the screen, as scripts name it.

// The component at a full dotted layout path; "LIST[3].NAME" is NAME in the layout of that list's row 3,
// "TABS[1]" the tab bar's tab 1.
// What has no layout is found by the names of display objects, each somewhere below the one before.
// Null when it is not there, or not visible.
engine::DisplayObject* findOnScreen(const std::string& path);

std::string textOf(engine::DisplayObject& component);  // as the player reads it

// One line for each visible component, and for what else has a name or a text.
std::string describeScreen();
