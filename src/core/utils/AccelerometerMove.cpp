/*
 * Turns tilt readings into a last horizontal and a last vertical direction, and hands both to
 * updateAccDir() at each reading, changed or not.
 */
#include "core/utils/AccelerometerMove.h"

#include <cmath>

namespace {
constexpr double MOVEDISTX = 0.2, MOVEDISTY = 0.3;  // in g
}

void AccelerometerMove::initAcc() { engine::device::listenToTilt({this, &AccelerometerMove::tilted}); }
void AccelerometerMove::removeEvent() { engine::device::ignoreTilt({this, &AccelerometerMove::tilted}); }
void AccelerometerMove::tilted(const engine::device::Tilt& tilt) { updateDic(tilt.x, tilt.y, tilt.z); }

void AccelerometerMove::updateDic(double x, double y, double)
{
    // Measured from the last reading that counted, so a slow tilt adds up: from 0, readings of 0.1
    // and 0.15 change nothing, and 0.25 gives LEFT.
    const double distanceX = std::abs(x - x_), distanceY = std::abs(y - y_);
    if (distanceX >= MOVEDISTX) {
        horizontal_ = x_ > x ? RIGHT : LEFT;
        x_ = x;
    }
    if (distanceY >= MOVEDISTY) {
        vertical_ = y_ > y ? UP : DOWN;
        y_ = y;
    }
    updateAccDir(horizontal_, vertical_, NONE, distanceX, distanceY, 0);
}
