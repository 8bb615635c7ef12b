#pragma once
#include <string_view>
#include <utility>
#include <vector>

#include "engine/display/DisplayObject.h"

namespace engine {

// Eases from 0 to 1 by name: linear, easeIn, easeOut, easeInOut, easeOutIn, easeInBack, easeOutBack,
// easeInOutBack; unknown names are linear.
double ease(std::string_view name, double progress);

// Moves named numeric properties of an object from their values at the start to others. The object
// lives while its tween runs. The handle may be dropped: the tween goes on; it can never stop another one.
//
//     auto slide = Tween::run(panel, 0.3, {{"x", 0}}, {.easing = "easeOut", .end = {this, &Panel::opened}});
//     slide.stop();  // runs no callback
class Tween {
public:
    struct Options {
        std::string easing = "linear";
        double delay = 0;              // seconds; the start values are read when it is over
        Callback<void()> update = {};  // in every frame
        Callback<void()> end = {};     // the tween is off the clock before this runs
    };
    using Targets = std::vector<std::pair<std::string, double>>;

    static Tween run(DisplayObject* object, double seconds, Targets targets, Options options);
    static Tween run(DisplayObject* object, double seconds, Targets targets)
    {
        return run(object, seconds, std::move(targets), Options());
    }
    static void stopAll(const DisplayObject* object);

    void stop();
    bool running() const;

private:
    struct State;
    WeakRef<State> state_;
};

}  // namespace engine
