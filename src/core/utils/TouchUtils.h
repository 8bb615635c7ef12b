#pragma once
#include "engine/display/DisplayObject.h"

namespace TouchUtils {

// Whether this touch ends a tap on the object whose listener runs: less than 30 points from where it
// began. The tutorial hears of it on the object.
bool getIsTouch(const engine::TouchEvent& touch);

}  // namespace TouchUtils
