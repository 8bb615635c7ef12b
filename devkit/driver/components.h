#pragma once
#include <string>

#include "engine/display/DisplayObject.h"

// What is on the screen, as scripts name it: Driver.h tells how a path is written.

// Null when it is not there, or not visible. Scrolls a list to the row that the path names.
engine::DisplayObject* findOnScreen(const std::string& path);
engine::DisplayObject& need(const std::string& path);  // the same, or throws script::NotYet
bool isKnownPath(const std::string& path);             // a layout has it, or it is on screen

std::string textOf(engine::DisplayObject& component);      // as the player reads it
std::string labelOf(const engine::DisplayObject& object);  // its name or path, or that of the nearest around it

bool isWithin(const engine::DisplayObject* object, const engine::DisplayObject* outer);  // or is it
bool isBehind(const engine::DisplayObject& one, const engine::DisplayObject& other);     // both on the stage
bool listens(engine::DisplayObject& object);                    // to touches, and not just to all of the screen's
engine::DisplayObject* listenerOf(engine::DisplayObject* hit);  // the innermost that hears a touch there, if any

engine::Rect stageBox();
inline engine::Point middleOf(const engine::Rect& box) { return {box.x + box.width / 2, box.y + box.height / 2}; }

// One line for each visible component, and for what else has a name or a text.
std::string describe(engine::Container& object);
std::string describeScreen();
