/*
 * Moves a content container behind a clipped window, by finger, wheel or call, along one axis.
 * Changes of position end in place(), which moves content and thumb and then tells onScroll. A
 * touch passes from touched() to drag(), which notes a trail; on release the trail gives a speed,
 * and glide() runs on each frame until the content rests within its ends. Position grows as the
 * finger moves towards the start of the axis, hence the reversed signs in the speeds.
 */
#include "core/ui/controls/Scroller.h"

#include "core/ui/UIConst.h"
#include "engine/base/Clock.h"
#include "engine/base/Loop.h"
#include "engine/display/Stage.h"

using namespace engine;

namespace {
constexpr double THUMB_INSET = 5, THUMB_GAP = 1;
constexpr double FRICTION = 3;     // a glide loses this share of its speed in a second
constexpr double SPRING = 12;      // how hard the ends pull back
constexpr double SLOWEST = 10;     // points a second at which a glide ends
constexpr double TRAIL_MS = 100;   // how far back the finger's speed is measured
constexpr double SLOW_MS = 50;     // a frame that takes longer
constexpr double WHEEL_STEP = 96;  // points for a notch

// The innermost one under the pointer that has something to scroll.
void turnWheel(Point at, double notches)
{
    // A scroller whose content fits is passed over in favour of one around it; one that is already
    // at its end still takes the notch.
    for (DisplayObject* up = Stage::instance().hitTest(at); up; up = up->parent())
        if (auto* scroller = dynamic_cast<Scroller*>(up); scroller && scroller->maxPosition() > 0)
            return scroller->scrollTo(scroller->position() + notches * WHEEL_STEP);
}
}  // namespace

Scroller::Scroller(double width, double height, bool horizontal) : width_(width), height_(height), horizontal_(horizontal) {}

void Scroller::init()
{
    add(content_ = make<Container>());
    onTouch().add({this, &Scroller::touched});
    Stage::instance().onWheel.add(turnWheel);
    // content_ has to exist by now, as resize() ends in place(), which moves it.
    resize(width_, height_);
}

void Scroller::resize(double width, double height)
{
    width_ = width;
    height_ = height;
    const Rect view{0, 0, width, height};
    clip(&view);
    contentLength(length_);
}

void Scroller::contentLength(double length)
{
    // Taken before length_ changes, so that a pull past the end survives in a drag or glide. At
    // 220 with a maximum of 200, 20 are beyond; if the maximum drops to 150, the position becomes
    // 170. At rest it is simply clamped.
    const double beyond = std::max(0.0, position_ - maxPosition());
    length_ = length;
    if (dragging_ || gliding_)
        place(std::min(position_, maxPosition() + beyond));
    else
        scrollTo(position_);
}

void Scroller::scrollTo(double position)
{
    // The frame handler may still be registered; its next run finds no speed and nothing beyond
    // the ends, and removes itself.
    speed_ = 0;
    gliding_ = false;
    place(std::clamp(position, 0.0, maxPosition()));
}

void Scroller::place(double position)
{
    // Not clamped, since drags and glides may pass the ends. position_ keeps the value as given
    // and nearest() affects only where the content stands, so small steps still add up. onScroll
    // comes last, when content and thumb are in place.
    position_ = position;
    const double at = -nearest(position);
    content_->place(horizontal_ ? at : 0, horizontal_ ? 0 : at);
    placeThumb();
    onScroll();
}

DisplayObject* Scroller::hitTest(Point local)
{
    if (!visible() || !touchable() || !localBounds().contains(local)) return nullptr;
    DisplayObject* inner = Container::hitTest(local);
    return inner ? inner : this;  // the gaps between rows drag it too
}

void Scroller::touched(TouchEvent& touch)
{
    switch (touch.phase) {
    case TouchPhase::began:
        began_ = touch.stage;
        trail_.clear();
        // A touch that stops a glide presses nothing.
        if (std::exchange(speed_, 0) != 0) Stage::instance().claimTouch(this);
        break;
    case TouchPhase::moved: drag(touch); break;
    default:
        // A touch that did not become a drag ends here. After a drag the glide starts even without
        // speed, because it also brings the content back from beyond an end.
        if (!std::exchange(dragging_, false)) return;
        speed_ = fingerSpeed();
        gliding_ = true;
        Loop::instance().animate.add({this, &Scroller::glide});
        break;
    }
}

void Scroller::drag(TouchEvent& touch)
{
    const Point way = touch.stage - began_;
    // More than 60 degrees off the scrolling axis counts as across: for a vertical list, a way of
    // 40 across and 20 down has a length of about 45, and 20 is less than half of it. This matters
    // only until the drag has begun.
    const bool isAcross = std::abs(along(way)) < way.length() / 2;
    if (!dragging_ && (maxPosition() == 0 || isAcross || way.length() < UIConst::TOUCH_MOVE_DIS)) return;
    if (!std::exchange(dragging_, true)) Stage::instance().claimTouch(this);
    trail_.push_back({Clock::now(), along(touch.in(this)), Loop::instance().turns()});
    // Measured from the previous touch point and not from began_, so the content does not jump by
    // the distance it took to start the drag.
    const double step = along(touch.in(this)) - along(toLocal(touch.previous));
    const bool isBeyond = position_ < 0 || position_ > maxPosition();
    place(position_ - (isBeyond ? step / 2 : step));
}

// Over the last moment, since several moves may come in one frame; 0 when the finger rested before it lifted.
double Scroller::fingerSpeed()
{
    const double frame = Loop::instance().lastTurn() * 1000;
    if (frame > SLOW_MS) return speedBetweenFrames(frame);
    while (!trail_.empty() && trail_.front().when < Clock::now() - TRAIL_MS) trail_.pop_front();
    if (trail_.size() < 2) return 0;
    // From 300 to 240 in 80 ms gives 750 points a second. Counting at least 10 ms keeps moves that
    // come almost together from giving a huge speed or a division by zero.
    return (trail_.front().at - trail_.back().at) / std::max(trail_.back().when - trail_.front().when, 10.0) * 1000;
}

// On a slow device a frame brings all moves since the one before, so only whole frames tell how long they took.
double Scroller::speedBetweenFrames(double frame) const
{
    // No move in this turn or the one before means that the finger had rested.
    if (trail_.empty() || Loop::instance().turns() - trail_.back().turn > 1) return 0;
    const Moment& last = trail_.back();
    const auto earlier = std::find_if(trail_.rbegin(), trail_.rend(), [&](const Moment& one) { return one.turn < last.turn; });
    const Moment& from = earlier == trail_.rend() ? trail_.front() : *earlier;
    // Counts at least a whole frame: from 400 to 300 in 70 ms, with a frame of 80 ms, gives 1250
    // points a second.
    return (from.at - last.at) / std::max(last.when - from.when, frame) * 1000;
}

void Scroller::glide(double seconds)
{
    if (!dragging_) {
        const double end = std::clamp(position_, 0.0, maxPosition()), beyond = position_ - end;
        // At 60 frames a second a glide keeps 0.95 of its speed per frame, and 0.8 beyond an end.
        // The limits here and on the pull below keep a long frame from reversing the speed or
        // pulling past the end.
        speed_ *= std::max(0.0, 1 - (beyond != 0 ? SPRING : FRICTION) * seconds);
        if (std::abs(speed_) >= SLOWEST || std::abs(beyond) >= 0.5)
            return place(position_ + speed_ * seconds - beyond * std::min(1.0, SPRING * seconds));
        scrollTo(end);
    }
    // Reached at rest or when a new drag has taken over; touched() adds the handler again on
    // release.
    Loop::instance().animate.remove({this, &Scroller::glide});
}

void Scroller::thumb(const Ref<Texture>& texture, double first, double stretch)
{
    Rect grid = horizontal_ ? Rect{first, 0, stretch, texture->height()} : Rect{0, first, texture->width(), stretch};
    add(thumb_ = make<NineSlice>(texture, grid));
    thumb_->touchable(false);
    placeThumb();
}

void Scroller::contentEdge(double edge)
{
    // Without a thumb the edge is not kept, so thumb() has to come first.
    if (!thumb_ || edge_ == edge) return;
    edge_ = edge;
    placeThumb();
}

double Scroller::thumbAcross() const
{
    const double room = horizontal_ ? height_ : width_, thickness = horizontal_ ? thumb_->height() : thumb_->width();
    // With 300 of room and a thumb 8 thick, it stands at 287; content reaching to 295 pushes it to
    // 296, and wider content to 301 at most.
    return std::max(room - thickness - THUMB_INSET, std::min(edge_, room) + THUMB_GAP);
}

void Scroller::placeThumb()
{
    if (!thumb_) return;
    thumb_->visible(maxPosition() > 0);
    const double way = viewLength() - 2 * THUMB_INSET;
    const double shortest = along({thumb_->texture()->width(), thumb_->texture()->height()});
    // In a view of 410 with content of 820, the way is 400 and the thumb 200 long; at position
    // 205, half of the maximum, it stands at 105. It does not get shorter than its texture.
    const double length = std::max(shortest, way * viewLength() / std::max(length_, 1.0));
    const double share = maxPosition() > 0 ? std::clamp(position_ / maxPosition(), 0.0, 1.0) : 0;
    const double at = THUMB_INSET + (way - length) * share;
    if (horizontal_) {
        thumb_->width(length);
        thumb_->place(at, thumbAcross());
    } else {
        thumb_->height(length);
        thumb_->place(thumbAcross(), at);
    }
    // The thumb may stand outside the window, so the clip set by resize() is widened to take it
    // in.
    const Rect view = localBounds().with(thumb_->boundsIn(this));
    clip(&view);
}
