#pragma once
#include "core/mvc/Notification.h"
#include "core/ui/controls/Group.h"
#include "engine/display/Tween.h"

// The button over the town that opens the chat box, with a dot while lines are unread. It follows a finger that drags it,
// and springs back from the edges.
class ChatBoxIcon : public Group {
public:
    void init() override;

private:
    void showDot(const Notification& note);
    void touched(const engine::TouchEvent& touch);
    void glideTo(Point corner, Callback<void()> end = {});
    void bounce();

    Ref<Component> dotrImg_;
    Point pressedAt_;
    bool isMove_ = false;
    engine::Tween tween_;
};
