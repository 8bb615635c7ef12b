/*
 * Scrolls a container along one axis inside a clipped view. Changes of position go through
 * place(), which moves the content and the thumb and then calls onScroll. touched() follows the
 * finger and measures its speed; on release advance() takes over in the animation loop, slows the
 * glide and pulls the content back from beyond its ends.
 */
#include "core/ui/Scroller.h"

#include "core/res/UIConst.h"
#include "engine/Clock.h"
#include "engine/Loop.h"
#include "engine/Stage.h"

using namespace engine;

namespace {
constexpr double THUMB_INSET = 5;
constexpr double FRICTION = 3;  // a glide loses this share of its speed in a second
constexpr double SPRING = 12;   // how hard the ends pull back
constexpr double SLOWEST = 10;  // points a second at which a glide ends
}  // namespace

Scroller::Scroller(double width, double height, bool horizontal) : width_(width), height_(height), horizontal_(horizontal) {}

void Scroller::init()
{
    // The content must exist before resize(), whose place() moves it.
    add(content_ = make<Container>());
    onTouch().add({this, &Scroller::touched});
    resize(width_, height_);
}

void Scroller::resize(double width, double height)
{
    width_ = width;
    height_ = height;
    const Rect view{0, 0, width, height};
    clip(&view);
    place(std::clamp(position_, 0.0, maxPosition()));
}

void Scroller::contentLength(double length)
{
    length_ = length;
    // During a drag or glide the position may lie beyond the ends, and clamping would make the
    // content jump. advance() brings it back later, so just the thumb is adjusted.
    if (!dragging_ && speed_ == 0)
        place(std::clamp(position_, 0.0, maxPosition()));
    else
        placeThumb();
}

void Scroller::scrollTo(double position)
{
    speed_ = 0;
    place(std::clamp(position, 0.0, maxPosition()));
}

void Scroller::thumb(const Ref<Texture>& texture, double first, double stretch)
{
    if (thumb_) thumb_->destroy();
    // The grid lets the texture stretch along the scrolling axis alone; across it the full size is
    // kept.
    Rect grid = horizontal_ ? Rect{first, 0, stretch, texture->height()} : Rect{0, first, texture->width(), stretch};
    add(thumb_ = make<NineSlice>(texture, grid));
    thumb_->touchable(false);
    placeThumb();
}

DisplayObject* Scroller::hitTest(Point local)
{
    if (!visible() || !touchable() || !localBounds().contains(local)) return nullptr;
    DisplayObject* inner = Container::hitTest(local);
    return inner ? inner : this;  // the gaps between rows drag it too
}

void Scroller::touched(TouchEvent& touch)
{
    const double now = Clock::now();
    switch (touch.phase) {
    case TouchPhase::began:
        began_ = touch.stage;
        speed_ = 0;
        dragging_ = false;
        break;
    case TouchPhase::moved: {
        const Point way = touch.stage - began_;
        if (!dragging_) {
            // A short movement is not yet a drag, and content that fits its view cannot be dragged
            // at all.
            if (maxPosition() == 0 || std::abs(along(way)) < UIConst::TOUCH_MOVE_DIS) return;
            dragging_ = true;
            Stage::instance().claimTouch(this);
        }
        double step = along(touch.in(this)) - along(toLocal(touch.previous));
        // The position grows against the finger: 10 points up in 20 ms is a step of -10 and a
        // speed of 500 points a second. The lower limit avoids dividing by zero when two events
        // share a time.
        speed_ = -step / std::max(0.001, (now - fingerTime_) / 1000);
        bool beyond = position_ < 0 || position_ > maxPosition();
        // Beyond an end the content follows at half the finger's pace.
        place(position_ - (beyond ? step / 2 : step));
        break;
    }
    default:
        if (!dragging_) return;
        dragging_ = false;
        if (now - fingerTime_ > 100) speed_ = 0;  // it rested before it lifted
        Loop::instance().animate.add({this, &Scroller::advance});
        break;
    }
    fingerTime_ = now;
}

void Scroller::advance(double seconds)
{
    const double end = std::clamp(position_, 0.0, maxPosition());
    const double beyond = position_ - end;
    // At 600 points a second, a frame of 0.02 s leaves 564 and moves 11.28 points. Content 30
    // beyond an end is also pulled back by 7.2. The limits 0 and 1 keep a very long frame from
    // reversing the speed or springing past the end.
    speed_ *= std::max(0.0, 1 - (beyond != 0 ? SPRING : FRICTION) * seconds);
    double next = position_ + speed_ * seconds - beyond * std::min(1.0, SPRING * seconds);
    bool arrived = std::abs(speed_) < SLOWEST && std::abs(beyond) < 0.5;
    // A new drag takes over from the glide and must not have its position overwritten. Otherwise
    // the glide stops exactly on the clamped position.
    if (arrived || dragging_) {
        Loop::instance().animate.remove({this, &Scroller::advance});
        if (dragging_) return;
        speed_ = 0;
        next = end;
    }
    place(next);
}

void Scroller::place(double position)
{
    position_ = position;
    if (!content_) return;
    const double at = -nearest(position);
    horizontal_ ? content_->x(at) : content_->y(at);
    placeThumb();
    // Called last, so that the listener finds the new position and the content already moved.
    if (onScroll) onScroll();
}

void Scroller::placeThumb()
{
    if (!thumb_) return;
    thumb_->visible(maxPosition() > 0);
    const double way = viewLength() - 2 * THUMB_INSET;
    // A view of 300 on content of 1000 leaves a track of 290 and a thumb of 87, but never less
    // than the texture's height. Halfway through, the thumb stands at 5 + 203 / 2 = 106.5.
    const double length = std::max(thumb_->texture()->height(), way * viewLength() / std::max(length_, 1.0));
    // Clamped, so the thumb stays in its track while the content is pulled beyond an end.
    const double share = maxPosition() > 0 ? std::clamp(position_ / maxPosition(), 0.0, 1.0) : 0;
    const double at = THUMB_INSET + (way - length) * share;
    if (horizontal_) {
        thumb_->width(length);
        thumb_->place(at, height_ - thumb_->height() - THUMB_INSET);
    } else {
        thumb_->height(length);
        thumb_->place(width_ - thumb_->width() - THUMB_INSET, at);
    }
}

void Scroller::destroy()
{
    // A glide may still be running; the loop must not call advance() on a destroyed scroller.
    Loop::instance().animate.remove({this, &Scroller::advance});
    Container::destroy();
}
