#pragma once
#include "engine/base/Callback.h"

namespace engine {

// A wall-clock timer: it goes on while the application is deactivated. It belongs to who owns it and
// stops with it. Due timers run at their place in the frame, each in its own guard, in the order in
// which they fell due; a repeating one that fell behind runs once and goes on from now.
//
//     reconnect_.once(2000, {this, &Data::reconnect});
class Timer {
public:
    Timer() = default;
    Timer(const Timer&) = delete;
    ~Timer() { stop(); }

    void once(double ms, Callback<void()> callback);
    void every(double ms, Callback<void()> callback);
    void stop();
    bool running() const { return id_ != 0; }

    static void runDue();  // the loop calls this in every turn

private:
    void start(double ms, bool repeats, Callback<void()> callback);
    int id_ = 0;
};

// Runs a function at the next turn of the loop: never inside the call that asked for it.
void later(Callback<void()> callback);

}  // namespace engine
