#pragma once
#include <memory>

#include "engine/base/Clock.h"
#include "engine/base/Signal.h"

namespace engine {

// One thread, one loop. A frame runs in this order: touches and keys, due timers and what was asked
// for later(), sockets and transfers, frame listeners, tweens and other animation, layout, drawing.
// Every callee runs in its own guard. While the application is deactivated only timers, sockets and
// transfers go on.
class Loop {
public:
    static Loop& instance();

    Signal<> input;          // the window's touches and keys
    Signal<> poll;           // sockets and transfers look for news
    Signal<double> frame;    // frame listeners; the argument is the seconds since the last frame
    Signal<double> animate;  // tweens, skeletons, movers
    Signal<> layout;         // components that changed draw themselves
    Signal<> draw;           // the stage reaches the screen
    Signal<> activated, deactivated, exiting;

    void step(double seconds);  // one turn at once, as tests call it
    void turn();                // one turn when it is due, thirty a second: the window repeats this. Transfers go on meanwhile
    void activate(bool on);     // the window tells: false while minimised or hidden
    bool active() const { return active_; }
    int turns() const { return turns_; }         // how many were begun
    double lastTurn() const { return length_; }  // the seconds between the last two

    // Frames as quickly as they can be drawn, each counting a thirtieth of a second on the Clock.
    void fast(bool on);
    void hang(double ms);  // nothing runs for so long, as on a device that is busy or sleeps: for tests

    // Held while a transfer or a connection attempt is under way. Fast frames then take their real time, or the Clock
    // would run ahead of the network.
    struct UnderWay {
        UnderWay() { ++instance().underWay_; }
        UnderWay(const UnderWay&) : UnderWay() {}
        ~UnderWay() { --instance().underWay_; }
    };

private:
    bool active_ = true;
    int turns_ = 0, underWay_ = 0;
    double length_ = 0;
    double last_ = -1, due_ = 0;  // when the last turn began and the next one shall, on the Clock
    std::unique_ptr<Clock::Manual> fast_;
};

}  // namespace engine
