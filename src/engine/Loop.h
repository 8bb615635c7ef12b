#pragma once
#include "engine/Callback.h"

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

    void step(double seconds);  // one turn; the window calls it, tests call it
    void activate(bool on);
    bool active() const { return active_; }

private:
    bool active_ = true;
};

}  // namespace engine
