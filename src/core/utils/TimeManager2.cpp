/*
 * Drives one list of timeouts and intervals from the frame list. pass() hands the list the
 * milliseconds since the last pass, and it is taken off the frame list as soon as nothing is
 * waiting.
 */
#include "core/utils/TimeManager2.h"

#include "core/mvc/Core.h"
#include "core/utils/TimeUints.h"
#include "engine/Clock.h"

namespace {

TimeUints timeouts;
int32_t last = 0;  // ms, when the last pass ended: what its callbacks took is charged to nobody

void pass(int32_t now)
{
    timeouts.advance(now - last);
    last = toInt(engine::Clock::now());
    if (timeouts.empty()) TimeManager2::endTimer();
}

}  // namespace

int32_t TimeManager2::setTimeout(Callback<void()> callback, double dur)
{
    // Only for the first entry: a restart sets last to now, and would lose waiting entries the
    // time since the last pass.
    if (timeouts.empty()) startTimer();
    return timeouts.set(dur, std::move(callback));
}

int32_t TimeManager2::setInterval(Callback<void()> callback, double dur)
{
    if (timeouts.empty()) startTimer();
    return timeouts.every(dur, std::move(callback));
}

bool TimeManager2::clearTimeUint(int32_t handle)
{
    bool cleared = timeouts.clear(handle);
    if (timeouts.empty()) endTimer();
    return cleared;
}

void TimeManager2::clearAll()
{
    timeouts.clearAll();
    endTimer();
}

void TimeManager2::startTimer()
{
    // Without this, the time spent stopped would be charged to the entries in the first pass.
    last = toInt(engine::Clock::now());
    Core::addToFrameProcessList(pass);
}

void TimeManager2::endTimer() { Core::removeFromFrameProcessList(pass); }
