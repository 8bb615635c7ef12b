#pragma once
#include "core/mvc/Notification.h"
#include "core/ui/controls/Text.h"
#include "core/ui/controls/buttons.h"

// The clears that are left of the stage in hand, and the button that buys more. A normal stage shows neither.
class EliteClears : public engine::Object {
public:
    EliteClears(Ref<Text> count, const char* textKey, Ref<Button> buy);

    void updateRemain(int32_t remainCnt);
    void counterChanged(const Notification& note);  // UPDATE_REF_MESSAGE: after a purchase all are there again

private:
    Ref<Text> count_;
    const char* textKey_;
    Ref<Button> buy_;
};
