/*
 * Moves objects towards their aims once a frame, and turns tilt readings into directions. start()
 * registers frame(), which steps each object and drops those that have arrived; pause() keeps the
 * aims, clear() forgets them. AccelerometerMove measures each reading against the last one that
 * counted.
 */
#include "core/ui/MoveTween.h"

#include "core/mvc/Core.h"

namespace {

// True when it has arrived.
bool approach(double& at, double to, double step)
{
    // The last step is cut short, so the aim is never overshot: from 0 to 10 by 4 goes 4, 8, 10.
    if (std::abs(to - at) <= step) {
        at = to;
        return true;
    }
    at += to < at ? -step : step;
    return false;
}

constexpr double MOVEDISTX = 0.2, MOVEDISTY = 0.3;  // in g

}  // namespace

void MoveTween::start() { Core::addToFrameProcessList({this, &MoveTween::frame}); }
void MoveTween::pause() { Core::removeFromFrameProcessList({this, &MoveTween::frame}); }

void MoveTween::clear()
{
    pause();
    movers_.clear();
}

void MoveTween::add(engine::DisplayObject* target, double toX, double toY, double speed, double addSpeed)
{
    auto found =
        std::find_if(movers_.begin(), movers_.end(), [&](const Mover& mover) { return mover.target->name() == target->name(); });
    if (found == movers_.end()) found = movers_.insert(found, Mover());
    *found = {target, {toX, toY}, speed, addSpeed};
}

void MoveTween::frame(int32_t)
{
    std::erase_if(movers_, [](Mover& mover) {
        Point at{mover.target->x(), mover.target->y()};
        // Both axes are stepped before the results are combined; a direct && would hold y back
        // until x had arrived.
        const bool isX = approach(at.x, mover.to.x, mover.speed), isY = approach(at.y, mover.to.y, mover.speed);
        mover.target->place(at.x, at.y);
        mover.speed += mover.addSpeed;
        return isX && isY;
    });
}

void AccelerometerMove::initAcc() { engine::device::listenToTilt({this, &AccelerometerMove::tilted}); }
void AccelerometerMove::removeEvent() { engine::device::ignoreTilt({this, &AccelerometerMove::tilted}); }
void AccelerometerMove::tilted(const engine::device::Tilt& tilt) { updateDic(tilt.x, tilt.y, tilt.z); }

void AccelerometerMove::updateDic(double x, double y, double)
{
    const double distanceX = std::abs(x - x_), distanceY = std::abs(y - y_);
    if (distanceX >= MOVEDISTX) {
        horizontal_ = x_ > x ? RIGHT : LEFT;
        // The reference moves only when a change counts, so slow tilting adds up: 0.15 is too
        // little, but 0.25 after it counts from 0.
        x_ = x;
    }
    if (distanceY >= MOVEDISTY) {
        vertical_ = y_ > y ? UP : DOWN;
        y_ = y;
    }
    updateAccDir(horizontal_, vertical_, NONE, distanceX, distanceY, 0);
}
