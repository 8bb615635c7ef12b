#pragma once
#include "core/ui/Scroller.h"
#include "core/ui/Text.h"

// A text that scrolls when it is longer than its room.
class ScrollText : public Text {
protected:
    void draw() override;

private:
    Ref<Scroller> scroller_;
};
