#include "core/ui/controls/Component.h"

#include "core/utils/TouchUtils.h"
#include "engine/base/Loop.h"

namespace {

std::vector<Ref<Component>>& waiting = *new std::vector<Ref<Component>>();

// First changed, first drawn. What changes meanwhile is drawn in the same pass.
void drawChanged()
{
    for (size_t i = 0; i < waiting.size(); ++i) {
        Ref<Component> component = std::move(waiting[i]);
        guard("draw", [&] { component->validate(); });
    }
    waiting.clear();
}

}  // namespace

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

void Component::onTap(Callback<void()> tapped)
{
    onTouch().add([this, tapped](const engine::TouchEvent& touch) {
        if (enabled_ && TouchUtils::getIsTouch(touch)) tapped();
    });
}

void Component::invalidate(unsigned flags)
{
    if (destroyed()) return;
    // A new component is stale all over, but is drawn only once somebody has set something.
    if ((stale_ & flags) == flags) return;
    stale_ |= flags;
    if (std::exchange(queued_, true)) return;
    if (waiting.empty()) engine::Loop::instance().layout.add(drawChanged);
    waiting.emplace_back(this);
}

void Component::validate()
{
    queued_ = false;
    if (destroyed() || !stale_ || drawing_) return;
    const auto alive = Ref<Component>::during(this);
    {
        drawing_ = true;
        engine::Finally done([this] {
            stale_ = 0;  // also what draw() itself made stale: it has to show that within the same draw
            drawing_ = queued_ = false;
        });
        draw();
    }
    dispatch(ComponentEvent::CREATION_COMPLETE);
}

void Component::destroy()
{
    stale_ = 0;
    Container::destroy();
}
