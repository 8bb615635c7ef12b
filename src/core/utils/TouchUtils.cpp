/*
 * Recognises taps by comparing where a touch ends with where it began, so a listener must pass on
 * the began phase too.
 */
#include "core/utils/TouchUtils.h"

#include "core/ui/UIConst.h"
#include "core/ui/controls/Component.h"

using engine::TouchPhase;

bool TouchUtils::getIsTouch(const engine::TouchEvent& touch)
{
    static engine::Point began;
    if (touch.phase == TouchPhase::began) began = touch.stage;
    if (touch.phase != TouchPhase::ended || (touch.stage - began).length() >= UIConst::TOUCH_MOVE_DIS) return false;
    touch.current->dispatch(ComponentEvent::TRIGGERED, touch.current);
    return true;
}
