#pragma once
#include "engine/base/geometry.h"

namespace engine {

class DisplayObject;

enum class TouchPhase { began, moved, ended, cancelled };

// One finger. Every "began" is followed by exactly one "ended" or "cancelled"; a cancelled touch is
// never a release, a click or a tap.
struct TouchEvent {
    TouchPhase phase = TouchPhase::began;
    Point stage, previous;             // stage points
    DisplayObject* target = nullptr;   // the object that was pressed, also after the finger has left it
    DisplayObject* current = nullptr;  // the object whose listener runs now
    bool isSecond = false;             // of a double tap: on the same thing, less than a letter aside
    Point in(const DisplayObject* object) const;
};

}  // namespace engine
