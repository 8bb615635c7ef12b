#include "core/utils/TouchUtils.h"

using engine::TouchPhase;

bool TouchUtils::getIsTouch(const engine::TouchEvent& touch)
{
    static engine::Point began;
    if (touch.phase == TouchPhase::began) began = touch.stage;
    if (touch.phase != TouchPhase::ended || (touch.stage - began).length() >= 30) return false;
    touch.current->dispatch("Button_triggered", touch.current);
    return true;
}
