#pragma once
#include "core/names.h"

// One item of what a step of the tutorial draws.
struct TutorUIData {
    explicit TutorUIData(const Xml& element);

    Xml xml;           // effects and images are built from it
    std::string type;  // "arrow", "shape", "eff" or "image"
    std::string fadein;

    // An arrow.
    std::string res, dir, parent;
    int32_t offsetX, offsetY;

    // A shape: the hole in the mask.
    std::string shape;  // "rect" or "circle"
    double alpha;
    int32_t x, y, w, h, rad, r;
    uint32_t color;   // ARGB, under the mask and in the hole
    bool autoLayout;  // the box is the target's, with w and h as margins
};
