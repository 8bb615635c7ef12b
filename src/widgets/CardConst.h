#pragma once
#include "core/names.h"

namespace CardConst {

enum : int { CLOSE_CARD = 1, SCALE_CARD };  // what the corner button of a big and of a small card asks for

// The layers, from front to back. Only the outermost may reach past the frame.
enum : int { OUT_LAYOUT = 1, BORDER_LAYOUT, LAYOUT_EFFECT, LAYOUT_ARM, LAYOUT_BODY, LAYOUT_EFFECT2, LAYOUT_BG };
inline constexpr int CARD_LAYOUT_NUM = LAYOUT_BG;

// How far a finger goes before a drag takes a direction.
inline constexpr double TOUCH_MOVEDIST_X = 5, TOUCH_MOVEDIST_Y = 10;
// A move whose two distances differ by less than this follows one axis only: in points, and in g.
inline constexpr double TOUCH_HV_Prior_DIST = 50, ACC_HV_Prior_DIST = 0.1;

struct Size {
    const char* element;  // of card.xml
    const char* mark;     // in the names of textures
    Rect frame;
    double overhang;  // of the art, on every side
    Point name, stars, type;
    double starGap;
};
inline constexpr Size SMALL{"x1", "s", {0, 0, 212, 376}, 15, {52, 10}, {64.5, 349}, {6, 17}, -3};
inline constexpr Size BIG{"x2", "l", {0, 0, 640, 1136}, 50, {156, 30}, {193, 1055}, {20, 53}, -6};

}  // namespace CardConst
