/*
 * Steps each object towards its aim once a frame between start() and pause(), and forgets those
 * that have arrived. pause() keeps the aims for a later start(), while clear() drops them.
 */
#include "core/utils/MoveTween.h"

#include "core/mvc/Core.h"

namespace {

// True when it has arrived.
bool approach(double& at, double to, double step)
{
    // The last step is shortened to land exactly: from 0 to 10 by 4 goes 4, 8, 10.
    if (std::abs(to - at) <= step) {
        at = to;
        return true;
    }
    at += to < at ? -step : step;
    return false;
}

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
        // Both axes are moved before the results are combined; calling approach() inside the &&
        // would hold y still until x had arrived.
        const bool isX = approach(at.x, mover.to.x, mover.speed), isY = approach(at.y, mover.to.y, mover.speed);
        mover.target->place(at.x, at.y);
        mover.speed += mover.addSpeed;
        return isX && isY;
    });
}
