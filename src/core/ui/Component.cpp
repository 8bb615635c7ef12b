/*
 * Gathers changes to a component so that several of them cost one draw. Setters of size and state
 * store the value and call invalidate(), which marks the component stale and puts it in the
 * ValidationQueue; the loop's layout signal then runs advance(), which leads to validate() and
 * draw(). Positions skip this path and take effect at once.
 */
#include "core/ui/Component.h"

#include "engine/Loop.h"

void Component::x(double value)
{
    if (value != x_) move(value, y_);
}

void Component::y(double value)
{
    if (value != y_) move(x_, value);
}

void Component::move(double px, double py)
{
    placeExactly(engine::nearest(px), engine::nearest(py));
    // placeExactly() has just stored the rounded position, so the fields are set again from the
    // values that were asked for.
    x_ = toInt(px);
    y_ = toInt(py);
}

void Component::placeExactly(double px, double py)
{
    x_ = toInt(px);
    y_ = toInt(py);
    Container::x(px);
    Container::y(py);
}

void Component::width(double value)
{
    // NaN changes nothing, and a negative width is stored as 0.
    if (std::isnan(value) || value == width_) return;
    width_ = std::max(0.0, value);
    invalidate(Stale::size);
}

void Component::height(double value)
{
    if (std::isnan(value) || value == height_) return;
    height_ = std::max(0.0, value);
    invalidate(Stale::size);
}

void Component::enabled(bool value)
{
    if (enabled_ == value) return;
    enabled_ = value;
    invalidate(Stale::state);
}

void Component::invalidate(unsigned flags)
{
    if (destroyed()) return;
    // A new component is stale all over, but is drawn only once somebody has set something.
    if ((stale_ & flags) == flags) return;
    stale_ |= flags;
    ValidationQueue::instance().addControl(this);
}

void Component::validate()
{
    if (destroyed() || !stale_) return;
    {
        // Also what draw() itself makes stale: it has to show that within the same draw.
        engine::Finally done([this] { stale_ = 0; });
        draw();
    }
    // stale_ is clear by now, so a listener that changes the component queues it for another draw.
    dispatch(ComponentEvent::CREATION_COMPLETE);
}

void Component::validateNow()
{
    if (destroyed()) return;
    invalidate(Stale::all);
    draw();
}

void Component::destroy()
{
    stale_ = 0;
    ValidationQueue::instance().removeControl(this);
    Container::destroy();
}

ValidationQueue& ValidationQueue::instance()
{
    static ValidationQueue queue;
    return queue;
}

ValidationQueue::ValidationQueue() { engine::Loop::instance().layout.add({this, &ValidationQueue::advance}); }

void ValidationQueue::addControl(Component* control)
{
    if (control->queued_) return;
    control->queued_ = true;
    queue_.emplace_back(control);
}

// Empties the slot and does not erase it, since advance() walks the queue by index. queued_
// promises an entry at or after next_, so the search finds one.
void ValidationQueue::removeControl(Component* control)
{
    if (!control->queued_) return;
    control->queued_ = false;
    *std::find(queue_.begin() + std::ptrdiff_t(next_), queue_.end(), control) = nullptr;
}

void ValidationQueue::advance()
{
    if (validating_ || queue_.empty()) return;
    validating_ = true;
    engine::Finally done([this] {
        validating_ = false;
        queue_.clear();
        next_ = 0;
    });
    while (next_ < queue_.size()) {
        Ref<Component> control = std::move(queue_[next_++]);
        if (!control) continue;
        // Lowered before the draw, so that a component may queue itself again. New entries join
        // the end and are drawn in the same pass, since the loop reads the size afresh.
        control->queued_ = false;
        guard("draw", [&] { control->validate(); });
    }
}
