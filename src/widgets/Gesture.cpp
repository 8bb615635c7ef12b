/*
 * Turns the touches on one object into press, release, tap and hold. A beginning touch starts the
 * press, the repeater may make it a hold, and a touch that ends passes through release() before a
 * tap is told.
 */
#include "widgets/Gesture.h"

#include "core/utils/TouchUtils.h"

Ref<Gesture> Gesture::on(engine::DisplayObject& target)
{
    auto gesture = make<Gesture>();
    // The listener's own reference keeps the gesture alive.
    target.onTouch().add([gesture](const engine::TouchEvent& touch) { gesture->touched(touch); });
    return gesture;
}

void Gesture::enabled(bool value)
{
    enabled_ = value;
    if (!enabled_) release();
}

void Gesture::touched(const engine::TouchEvent& touch)
{
    using enum engine::TouchPhase;
    if (touch.phase == began ? !enabled_ : !pressed_) return;
    if (touch.phase == moved) {
        if (onRepeat && (touch.stage - pressedAt_).length() > UIConst::TOUCH_MOVE_DIS) endHold();
        return;
    }
    // Read first, because release() clears it through endHold().
    const bool isTap = mayTap_;
    if (touch.phase != began) release();
    const bool endsNearby = TouchUtils::getIsTouch(touch);  // which the tutorial hears, after a hold too
    if (touch.phase == began) press(touch.stage);
    if (isTap && endsNearby) onTap();
}

void Gesture::press(Point at)
{
    pressed_ = mayTap_ = true;
    pressedAt_ = at;
    if (onRepeat) {
        repeater_ = make<SpeedUp>();
        repeater_->callBackFun = {this, &Gesture::repeat};
        repeater_->startSpeedUp();
    }
    onPress(at);
}

void Gesture::repeat(int count)
{
    holding_ = true;
    mayTap_ = false;
    onRepeat(count);
}

void Gesture::endHold()
{
    mayTap_ = false;
    if (repeater_) repeater_->stopSpeedUp();
    // The flag falls before the callback runs, so ending the hold again from inside it reports
    // nothing twice.
    if (std::exchange(holding_, false)) onHoldEnd();
}

void Gesture::release()
{
    if (!std::exchange(pressed_, false)) return;
    endHold();
    onRelease();
}
