#pragma once
#include "core/ui/controls/Scroller.h"
#include "core/ui/controls/Text.h"

// A text that scrolls when it is longer than its room.
class ScrollText : public Text {
public:
    ScrollText() { shrinks_ = false; }

protected:
    void draw() override;

private:
    Ref<Scroller> scroller_;
};
