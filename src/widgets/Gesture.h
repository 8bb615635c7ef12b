#pragma once
#include "core/ui/controls/widgets.h"

// What one finger does on an object: a tap, a press with its release, or a hold that repeats faster and faster.
// A touch that is cancelled, as when a list begins to scroll or the screen closes, ends what has begun and is no tap.
//
//     auto hold = Gesture::on(*staminaBar);
//     hold->onPress = {this, &TopPanel::showTip};
//     hold->onRelease = Tips::hideBorderTips;
class Gesture : public engine::Object {
public:
    static Ref<Gesture> on(engine::DisplayObject& target);  // the target keeps it

    Callback<void(Point stage)> onPress;
    Callback<void()> onRelease;  // once for each press, however it ends
    Callback<void()> onTap;      // after the release; not after a hold

    // With onRepeat a press becomes a hold after a second, until the finger lifts or strays.
    Callback<void(int count)> onRepeat;  // 1, 2, 3, ...
    Callback<void()> onHoldEnd;          // once for each hold, however it ends
    void endHold();                      // the finger may stay, but does nothing more

    void enabled(bool value);  // switching it off cancels

private:
    void touched(const engine::TouchEvent& touch);
    void press(Point at);
    void repeat(int count);
    void release();

    Ref<SpeedUp> repeater_;
    Point pressedAt_;
    bool enabled_ = true, pressed_ = false, holding_ = false, mayTap_ = false;
};
