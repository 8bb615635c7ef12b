#pragma once
#include <string>
#include <vector>

#include "engine/display/DisplayObject.h"

// Looks at what is in front: all that no mask or backdrop of the whole stage hides. It needs no pixels.

// A sentence for each text that is cut off, is drawn too small or leaves its box, each pair of controls that overlap, and each
// text or control that is off the stage or under the town's bars. Where that is meant, the element or one around it says so in
// its layout: cuts="true" for its box and the stage, overlaps="true" for other controls and the bars. What a list has scrolled
// away, and what stands in a scene that is wider than the stage, is where it should be.
std::vector<std::string> layoutFaults();

struct Touchable {
    engine::DisplayObject* object;
    engine::Rect box;  // what is seen of it, on the stage
};
std::vector<Touchable> touchables();  // all that listen to touches, from back to front
