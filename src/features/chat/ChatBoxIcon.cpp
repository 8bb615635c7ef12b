/*
 * Opens the chat box on a click and moves the icon on a drag. touched() tells the two apart
 * through isMove_, which the click handler reads. Each move of a drag starts a new glide towards
 * the finger, and bounce() runs when a glide ends, to bring the icon back from an edge.
 */
#include "features/chat/ChatBoxIcon.h"

#include <cmath>

#include "core/mvc/registry.h"
#include "core/sys/Global.h"
#include "engine/base/random.h"
#include "layouts/group_talkbutton.h"

void ChatBoxIcon::init()
{
    Group::init();
    styleName("group_talkbutton");
    const auto parts = make<GroupTalkbuttonBaseProxy>(Ref<Group>(this));
    dotrImg_ = parts->dotR;
    dotrImg_->visible(false);
    parts->btnTalk->onClick = [this] {
        if (!isMove_) View::Any::talkBox().show();
    };
    onTouch().add({this, &ChatBoxIcon::touched});
    Core::subscribeNotification(NotificationConst::CHAT_HAVE_UNREAD_MESSAGE, {this, &ChatBoxIcon::showDot});
}

void ChatBoxIcon::showDot(const Notification& note) { dotrImg_->visible(note.args[0].flag()); }

// The button within hears a touch first, so its click still knows of the drag.
void ChatBoxIcon::touched(const engine::TouchEvent& touch)
{
    constexpr double minDistance = 20, half = 40;
    if (touch.phase != engine::TouchPhase::moved) {
        isMove_ = false;
        pressedAt_ = touch.stage;
        return;
    }
    const Point at = touch.stage;
    // Once set, the flag holds until a phase other than a move. Pressed at (100, 100), a move to
    // (115, 110) is still a click, one to (121, 110) is a drag, even if the finger then returns.
    isMove_ |= std::abs(at.x - pressedAt_.x) >= minDistance || std::abs(at.y - pressedAt_.y) >= minDistance;
    if (isMove_) glideTo({at.x - half, at.y - half}, {this, &ChatBoxIcon::bounce});
}

void ChatBoxIcon::glideTo(Point corner, Callback<void()> end)
{
    tween_.stop();
    tween_ = engine::Tween::run(this, 0.3, {{"x", corner.x}, {"y", corner.y}}, {.easing = "easeOutBack", .end = std::move(end)});
}

// Takes a new place only for the axis that is too near an edge. With a width of 640 and x at 610,
// a draw of 0.5 gives 640 - 80 - 40 = 520. This glide has no end callback, so one bounce doesn't
// lead to another.
void ChatBoxIcon::bounce()
{
    constexpr double side = 40, randomW = 80, margin = 140, randomH = 60;
    const double width = Global::WIN_WIDTH, height = Global::WIN_HEIGHT;
    Point corner{x(), y()};
    if (x() >= width - side) corner.x = width - 2 * side - engine::randomReal() * randomW;
    if (x() <= -side) corner.x = engine::randomReal() * randomW;
    if (y() >= height - margin) corner.y = height - margin - engine::randomReal() * randomH;
    if (y() < margin) corner.y = margin + engine::randomReal() * randomH;
    if (corner.x != x() || corner.y != y()) glideTo({std::trunc(corner.x), std::trunc(corner.y)});
}
