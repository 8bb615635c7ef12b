#include "engine/display/Stage.h"

#include "engine/base/Clock.h"
#include "engine/base/Loop.h"
#include "engine/display/Painter.h"
#include "engine/display/Statistics.h"

namespace engine {
namespace {

constexpr double TAP_REACH = 30;       // points between the taps of a double tap
constexpr double SAME_LETTER = 12;     // and of one that selects a text
constexpr double NEXT_TO = 10;         // between the places that are looked at around a tap: no button is smaller
constexpr double SECOND_TAP_MS = 480;  // and the time: a panel that was tapped away has just gone, and the next can be meant
constexpr int SEEN_FRAMES = 3;         // on a device that hangs, as long as nobody can have seen what the first tap did

}  // namespace

Stage& Stage::instance()
{
    static Ref<Stage>& stage = *new Ref<Stage>(new Stage);  // never destroyed: what ends after main() may still leave it
    return *stage;
}

Stage::Stage() : overlay_(make<Container>())
{
    overlay_->parent_ = this;
    Loop::instance().deactivated.add({this, &Stage::cancelTouch});
}
Stage::~Stage() = default;

void Stage::resize(double width, double height)
{
    width_ = width;
    height_ = height;
    changed();
}

DisplayObject* Stage::hitTest(Point local)
{
    if (!visible() || !touchable() || !Rect{0, 0, width_, height_}.contains(local)) return nullptr;
    if (DisplayObject* hit = overlay_->hitTest(local)) return hit;
    if (DisplayObject* hit = Container::hitTest(local)) return hit;
    return this;
}

void Stage::paint(Painter& painter)
{
    Container::paint(painter);
    painter.draw(*overlay_);
}

// Touches

struct Stage::Finger : Object {
    // The pressed object and its parents, as they were then.
    struct Holder {
        Ref<DisplayObject> object;
        bool pressed = false;
    };
    size_t placeOf(const DisplayObject* object) const
    {
        return size_t(std::find_if(line.begin(), line.end(), [=](auto& one) { return one.object == object; }) - line.begin());
    }

    std::vector<Holder> line;
    size_t first = 0;  // those before it have lost the finger
    Point at;
    bool isSecond = false;
};

void Stage::touch(TouchPhase phase, Point point)
{
    if (phase == TouchPhase::began) {
        cancelTouch();
        DisplayObject* listener = listenerAt(point);
        const bool follows = followsTap(point);
        if (follows && !wasThere(listener, point)) return;
        finger_ = make<Finger>();
        finger_->at = point;
        finger_->isSecond = follows && listener == lastTap_.object.get() && (point - lastTap_.where).length() < SAME_LETTER;
        for (DisplayObject* up = hitTest(point); up; up = up->parent()) finger_->line.push_back({up});
        notePress(listener, point);
    }
    if (!finger_) return;
    Ref<Finger> finger = finger_;
    Point previous = std::exchange(finger->at, point);
    if (phase == TouchPhase::ended || phase == TouchPhase::cancelled) finger_ = nullptr;
    if ((point - lastTap_.where).length() >= TAP_REACH) lastTap_ = {};  // no tap
    if (phase == TouchPhase::ended) {
        lastTap_.when = Clock::now();
        lastTap_.turn = Loop::instance().turns();
    }

    Moving undisturbed;  // whoever leaves the stage in here is told afterwards
    for (size_t i = 0; i < finger->line.size(); ++i) {
        const bool begins = phase == TouchPhase::began && finger == finger_ && i >= finger->first;  // until it is cancelled
        if (begins || finger->line[i].pressed) tell(*finger, i, phase, previous);
    }
}

void Stage::tell(Finger& finger, size_t place, TouchPhase phase, Point previous)
{
    Finger::Holder& holder = finger.line[place];
    holder.pressed = phase == TouchPhase::began || phase == TouchPhase::moved;
    TouchEvent event{phase, finger.at, previous, finger.line[0].object.get(), holder.object.get(), finger.isSecond};
    if (holder.object->listeners_) holder.object->onTouch().guarded("touch", event);
}

void Stage::claimTouch(DisplayObject* claimer)
{
    if (!finger_ || finger_->placeOf(claimer) == finger_->line.size()) return;
    cancelTouchBelow(finger_->placeOf(claimer));
    lastTap_ = {};
}

void Stage::cancelTouchOn(const DisplayObject* object)
{
    if (finger_ && finger_->placeOf(object) < finger_->line.size()) cancelTouchBelow(finger_->placeOf(object) + 1);
    forgetTapOn(object);
}

// Who hears of a touch there first; the stage, when nobody does.
DisplayObject* Stage::listenerAt(Point point)
{
    DisplayObject* up = hitTest(point);
    while (up && up != this && (!up->listeners_ || up->onTouch().empty())) up = up->parent();
    return up;
}

void Stage::notePress(DisplayObject* listener, Point point)
{
    lastTap_ = {.object = listener, .where = point};
    for (double x = -TAP_REACH; x <= TAP_REACH; x += NEXT_TO)
        for (double y = -TAP_REACH; y <= TAP_REACH; y += NEXT_TO)
            lastTap_.around.emplace_back(point + Point{x, y}, listenerAt(point + Point{x, y}));
}

void Stage::forgetTapOn(const DisplayObject* object)
{
    if (object->contains(lastTap_.object.get())) lastTap_.object = object->parent();
    std::erase_if(lastTap_.around, [object](const auto& one) { return object->contains(one.second.get()); });
}

bool Stage::followsTap(Point point) const
{
    const bool isAtOnce = Clock::now() - lastTap_.when < SECOND_TAP_MS || Loop::instance().turns() - lastTap_.turn < SEEN_FRAMES;
    return lastTap_.object && isAtOnce && (point - lastTap_.where).length() < TAP_REACH;
}

bool Stage::wasThere(const DisplayObject* listener, Point point)
{
    if (!listener || listener->contains(lastTap_.object.get())) return true;
    if (listenerAt(lastTap_.where) != lastTap_.object.get()) return false;  // the tap did something, so it had not missed
    return std::ranges::any_of(lastTap_.around, [&](const auto& one) {
        const Point way = one.first - point;
        return one.second.get() == listener && std::abs(way.x) < NEXT_TO && std::abs(way.y) < NEXT_TO;
    });
}

void Stage::cancelTouchBelow(size_t place)
{
    Ref<Finger> finger = finger_;
    finger->first = std::max(finger->first, place);
    Moving undisturbed;
    for (size_t i = 0; i < place; ++i)
        if (finger->line[i].pressed) tell(*finger, i, TouchPhase::cancelled, finger->at);
}

void Stage::cancelTouch()
{
    if (finger_) touch(TouchPhase::cancelled, finger_->at);
}

Stage::Moving::~Moving()
{
    if (--moving > 0 || !instance().finger_) return;
    Ref<Finger> finger = instance().finger_;
    for (size_t i = 0; i < finger->line.size(); ++i)
        if (finger->line[i].pressed && !finger->line[i].object->stage()) tell(*finger, i, TouchPhase::cancelled, finger->at);
}

void Stage::showStatistics(bool on)
{
    if (on == showsStatistics()) return;
    if (on) {
        statistics_ = make<Statistics>();
        overlay_->add(statistics_);
    } else {
        std::exchange(statistics_, nullptr)->destroy();
    }
}

bool Stage::showsStatistics() const { return bool(statistics_); }

Point TouchEvent::in(const DisplayObject* object) const { return object->toLocal(stage); }

}  // namespace engine
