#include "engine/base/Loop.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <thread>

#include "engine/base/Timer.h"

namespace engine {
namespace {

using Real = std::chrono::steady_clock;
using Ms = std::chrono::duration<double, std::milli>;

constexpr double frameMs = 1000.0 / 30;

}  // namespace

Loop& Loop::instance()
{
    static Loop& loop = *new Loop;  // never destroyed: what ends after main() may still unsubscribe
    return loop;
}

void Loop::step(double seconds)
{
    ++turns_;
    length_ = seconds;
    input.guarded("input");
    Timer::runDue();
    poll.guarded("sockets and transfers");
    if (!active_) return;
    frame.guarded("frame", seconds);
    animate.guarded("animation", seconds);
    layout.guarded("layout");
    draw.guarded("drawing");
}

void Loop::turn()
{
    if (fast_) {
        for (auto end = Real::now() + Ms(frameMs); underWay_ > 0 && Real::now() < end;) {
            poll.guarded("sockets and transfers");
            std::this_thread::sleep_for(Ms(0.5));
        }
        fast_->advance(frameMs);
        return step(frameMs / 1000);
    }
    // What is loaded one after the other need not wait for a frame each time.
    for (double wait; (wait = due_ - Clock::now()) > 0;) {
        if (underWay_ > 0) poll.guarded("sockets and transfers");
        std::this_thread::sleep_for(Ms(underWay_ > 0 ? std::min(wait, 0.5) : wait));
    }
    double now = Clock::now(), passed = last_ < 0 ? frameMs : now - last_;
    last_ = now;
    due_ = std::max(due_ + frameMs, now);
    step(passed / 1000);
}

void Loop::hang(double ms)
{
    if (fast_)
        fast_->advance(ms);
    else
        std::this_thread::sleep_for(Ms(ms));
}

void Loop::activate(bool on)
{
    if (active_ == on) return;
    active_ = on;
    if (on)
        activated.guarded("activation");
    else
        deactivated.guarded("deactivation");
}

void Loop::fast(bool on)
{
    // From a round time, the same in every run: its last digits decide whether 100 ms are over after three frames or four.
    const double start = std::ceil(Clock::now() / 10000) * 10000;
    if (on != bool(fast_)) fast_ = on ? std::make_unique<Clock::Manual>(start, Clock::date()) : nullptr;
}

}  // namespace engine
