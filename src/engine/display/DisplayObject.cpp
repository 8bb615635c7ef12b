/*
 * Holds the state of one node in the display tree: its place, look, parent and listeners. Setters
 * go through set(), which marks the screen as stale only when a value differs. Conversions between
 * objects all rest on matrixTo(), which chains the matrices up the parents; bounds, sizes and
 * stage points follow from it. Listeners are made at first use, and events run them at once.
 */
#include "engine/display/DisplayObject.h"

#include <algorithm>
#include <map>
#include <stdexcept>

#include "engine/base/numbers.h"
#include "engine/display/Painter.h"
#include "engine/display/Stage.h"
#include "engine/display/shapes.h"
#include "engine/gpu/Renderer.h"

namespace engine {

// The transparent comparison lets off() and dispatch() look up a string_view without building a
// string.
struct DisplayObject::Listeners {
    Signal<TouchEvent&> touch;
    std::map<std::string, Signal<const Event&>, std::less<>> events;
};

DisplayObject::DisplayObject() = default;
DisplayObject::~DisplayObject() = default;

void DisplayObject::changed() { Renderer::stale = true; }

void DisplayObject::x(double value) { set(x_, value); }
void DisplayObject::y(double value) { set(y_, value); }
void DisplayObject::pivotX(double value) { set(pivotX_, value); }
void DisplayObject::pivotY(double value) { set(pivotY_, value); }
void DisplayObject::scaleX(double value) { set(scaleX_, value); }
void DisplayObject::scaleY(double value) { set(scaleY_, value); }
// Not-a-number fails the comparison and becomes 0.
void DisplayObject::alpha(double value) { set(alpha_, value > 0 ? std::min(value, 1.0) : 0); }
void DisplayObject::visible(bool value) { set(visible_, value); }
void DisplayObject::blend(Blend value) { set(blend_, value); }

void DisplayObject::place(double px, double py)
{
    x(px);
    y(py);
}

void DisplayObject::scale(double value)
{
    scaleX(value);
    scaleY(value);
}

void DisplayObject::rotation(double radians)
{
    // 4 becomes about -2.28, the same direction. Values already within -pi to pi are left as they
    // are.
    if (std::abs(radians) > M_PI) radians = std::remainder(radians, 2 * M_PI);
    if (!set(rotation_, radians)) return;
    sin_ = std::sin(float(radians));  // exact to a thousandth of a point across the screen, and much faster
    cos_ = std::cos(float(radians));
}

void DisplayObject::filter(const ColorMatrix* matrix)
{
    // Compares the contents when both exist; otherwise there is nothing to do only if both are
    // missing. A copy is kept, so the caller's matrix may go.
    if (matrix && filter_ ? *matrix == *filter_ : !matrix && !filter_) return;
    filter_ = matrix ? std::make_unique<ColorMatrix>(*matrix) : nullptr;
    changed();
}

double DisplayObject::width() const { return boundsIn(parent_).width; }
double DisplayObject::height() const { return boundsIn(parent_).height; }

// Measured at scale 1, so that a size of 0 can be left again; a mirrored object stays mirrored.
void DisplayObject::width(double value)
{
    double side = scaleX_ < 0 ? -1 : 1;
    scaleX(side);
    // Measuring 50 at scale 1, a width of 100 gives scale 2. The qualified call measures the real
    // bounds even where a subclass overrides width(). With nothing to measure, the scale stays at
    // 1 or -1.
    if (double measured = DisplayObject::width(); measured > 0) scaleX(side * value / measured);
}

void DisplayObject::height(double value)
{
    double side = scaleY_ < 0 ? -1 : 1;
    scaleY(side);
    if (double measured = DisplayObject::height(); measured > 0) scaleY(side * value / measured);
}

namespace {

struct Property {
    std::string_view name;
    double (DisplayObject::*get)() const;
    void (DisplayObject::*set)(double);
};
using D = DisplayObject;
// "scale" reads the horizontal scale but writes both. Width and height are virtual, so a
// subclass's own versions are called through these pointers too.
constexpr Property properties[] = {
    {"x", &D::x, &D::x},
    {"y", &D::y, &D::y},
    {"alpha", &D::alpha, &D::alpha},
    {"rotation", &D::rotation, &D::rotation},
    {"scale", &D::scaleX, &D::scale},
    {"scaleX", &D::scaleX, &D::scaleX},
    {"scaleY", &D::scaleY, &D::scaleY},
    {"width", &D::width, &D::width},
    {"height", &D::height, &D::height},
    {"pivotX", &D::pivotX, &D::pivotX},
    {"pivotY", &D::pivotY, &D::pivotY},
};

const Property* find(std::string_view name)
{
    auto found = std::find_if(std::begin(properties), std::end(properties), [&](auto& one) { return one.name == name; });
    return found == std::end(properties) ? nullptr : found;
}

}  // namespace

double DisplayObject::property(std::string_view name) const
{
    const Property* found = find(name);
    return found ? (this->*found->get)() : NaN;
}

void DisplayObject::property(std::string_view name, double value)
{
    if (const Property* found = find(name)) (this->*found->set)(value);
}

// The tree

Stage* DisplayObject::stage() const
{
    const DisplayObject* top = this;
    while (top->parent_) top = top->parent_;
    // A tree that is not hung into the stage has another top, and gives null.
    Stage& stage = Stage::instance();
    return top == &stage ? &stage : nullptr;
}

bool DisplayObject::contains(const DisplayObject* object) const
{
    while (object && object != this) object = object->parent_;
    return object;
}

void DisplayObject::removeFromParent()
{
    if (parent_) parent_->remove(this);
}

void DisplayObject::destroy()
{
    // The parent may hold the last reference, and the steps below still use the object.
    Ref<DisplayObject> alive(this);
    removeFromParent();
    dropListeners();
    endLife();
}

// Climbs until it meets the other object, whose own matrix is then left out. If it is no ancestor,
// the climb ends above the top, and the inverse of the other's way leads down again; that needs
// both to be in one tree. For null the top's matrix is included.
Matrix DisplayObject::matrixTo(const DisplayObject* other) const
{
    Matrix way;
    const DisplayObject* at = this;
    for (; at && at != other; at = at->parent_) way = way.in(at->matrix());
    return at == other ? way : way.in(other->matrixTo(nullptr).inverse());
}

Rect DisplayObject::boundsIn(const DisplayObject* other) const
{
    Rect own = localBounds();
    Matrix way = matrixTo(other);
    // All four corners are needed, as any of them can be outermost after a turn: a square of 10
    // turned by 45 degrees covers about 14.1 each way.
    Point corners[] = {way.apply({own.x, own.y}), way.apply({own.right(), own.y}), way.apply({own.x, own.bottom()}),
                       way.apply({own.right(), own.bottom()})};
    auto [left, right] = std::minmax_element(corners, corners + 4, [](Point a, Point b) { return a.x < b.x; });
    auto [top, bottom] = std::minmax_element(corners, corners + 4, [](Point a, Point b) { return a.y < b.y; });
    return {left->x, top->y, right->x - left->x, bottom->y - top->y};
}
Point DisplayObject::toLocal(Point stagePoint) const { return matrixTo(nullptr).inverse().apply(stagePoint); }
Point DisplayObject::toStage(Point local) const { return matrixTo(nullptr).apply(local); }

DisplayObject* DisplayObject::hitTest(Point local)
{
    return visible() && touchable() && localBounds().contains(local) ? this : nullptr;
}

// Events

DisplayObject::Listeners& DisplayObject::listeners()
{
    if (!listeners_) listeners_ = std::make_unique<Listeners>();
    return *listeners_;
}

Signal<TouchEvent&>& DisplayObject::onTouch() { return listeners().touch; }

void DisplayObject::on(std::string_view type, Callback<void(const Event&)> listener)
{
    listeners().events[std::string(type)].add(std::move(listener));
}

void DisplayObject::off(std::string_view type, const Callback<void(const Event&)>& listener)
{
    if (!listeners_) return;
    // The emptied signal keeps its entry, so a listener may take itself off while its signal runs.
    if (auto found = listeners_->events.find(type); found != listeners_->events.end()) found->second.remove(listener);
}

void DisplayObject::dispatch(std::string_view type, Value data)
{
    if (!listeners_) return;
    auto found = listeners_->events.find(type);
    if (found == listeners_->events.end()) return;
    // A listener may let go of the last reference to this object while the signal is still
    // running.
    Ref<DisplayObject> alive(this);
    found->second(Event{type, this, std::move(data)});
}

// Emptied, not deleted: one of them may be running.
void DisplayObject::dropListeners()
{
    if (!listeners_) return;
    listeners_->touch.clear();
    for (auto& [type, signal] : listeners_->events) signal.clear();
}

}  // namespace engine
