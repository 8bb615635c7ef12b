/*
 * Keeps an ordered list of children and derives bounds, hit tests and painting from it. The list
 * and each child's parent_ must agree, so they change together: addAt() links, release() unlinks,
 * and the other ways of removing go through release(). Clips and flattening live in a block made
 * at first use; without it paint() goes straight to the children.
 */
#include "engine/display/Container.h"

#include <algorithm>
#include <optional>
#include <stdexcept>

#include "engine/display/Painter.h"
#include "engine/display/Stage.h"
#include "engine/display/shapes.h"

namespace engine {

struct Container::Extras {
    std::optional<Rect> clip, clipOnStage;
    bool flattened = false;
    std::unique_ptr<RenderTexture> flat;  // made when it is next drawn
    Rect flatBounds;
};

Container::Container() = default;
Container::~Container()
{
    // Another holder may keep a child alive longer than this, so its plain pointer back must not
    // stay.
    for (auto& child : children_) child->parent_ = nullptr;
}

void Container::addAt(const Ref<DisplayObject>& child, size_t index)
{
    if (!child) throw EmptyReference();
    // Looks at all ancestors too: a ring would make every walk up parent_ endless.
    for (DisplayObject* up = this; up; up = up->parent_)
        if (up == child.get()) throw std::logic_error("an object cannot hold itself");
    Stage::Moving moving;
    Ref<DisplayObject> alive = child;  // the caller's reference may lie in what is taken apart here
    if (alive->parent_) alive->parent_->release(alive.get());
    alive->parent_ = this;
    // The index counts after the child has left its old place: in A B C, adding A at 2 gives B C
    // A.
    children_.insert(children_.begin() + long(std::min(index, children_.size())), alive);
    changed();
}

void Container::remove(DisplayObject* child, bool destroy)
{
    if (indexOf(child) < 0) return;
    // The list may hold the last reference, and destroy() still needs the object.
    Ref<DisplayObject> alive(child);
    if (Stage* shownOn = stage()) shownOn->forgetTapOn(child);
    {
        Stage::Moving moving;
        release(child);
    }
    if (destroy) alive->destroy();
}

// The child must be in the list, and the caller must hold a Ref: erase() may drop the list's last
// one before parent_ is written.
void Container::release(DisplayObject* child)
{
    children_.erase(children_.begin() + indexOf(child));
    child->parent_ = nullptr;
    changed();
}

void Container::removeAll(bool destroy)
{
    const std::vector<Ref<DisplayObject>> all = children_;  // what comes meanwhile stays
    // From the top, where indexOf() starts looking; remove() passes over one that has left
    // meanwhile.
    for (size_t i = all.size(); i-- > 0;) remove(all[i].get(), destroy);
}

void Container::destroy()
{
    // Leaving the parent may drop the last reference, while the children still have to go.
    Ref<Container> alive(this);
    DisplayObject::destroy();
    removeAll(true);
}

DisplayObject* Container::child(std::string_view name) const
{
    for (auto& child : children_)
        if (child->name() == name) return child.get();
    return nullptr;
}

int Container::indexOf(const DisplayObject* child) const
{
    int at = int(children_.size()) - 1;  // from the top, where most come and go
    while (at >= 0 && children_[size_t(at)] != child) --at;
    return at;
}

void Container::index(DisplayObject* child, size_t index)
{
    int at = indexOf(child);
    if (at < 0) return;
    // The others close up: in A B C D, A to 2 gives B C A D, and D to 1 gives A D B C.
    auto from = children_.begin() + at, to = children_.begin() + long(std::min(index, children_.size() - 1));
    if (from < to)
        std::rotate(from, from + 1, to + 1);
    else
        std::rotate(to, from, from + 1);
    changed();
}

void Container::sort(const std::function<bool(const DisplayObject&, const DisplayObject&)>& before)
{
    std::stable_sort(children_.begin(), children_.end(), [&](auto& a, auto& b) { return before(*a, *b); });
    changed();
}

// Clipping and flattening

Container::Extras& Container::extras()
{
    if (!extras_) extras_ = std::make_unique<Extras>();
    return *extras_;
}

void Container::clip(const Rect* local) { set(extras().clip, local ? std::optional(*local) : std::nullopt); }
void Container::clipOnStage(const Rect* stage) { set(extras().clipOnStage, stage ? std::optional(*stage) : std::nullopt); }

bool Container::flattened() const { return extras_ && extras_->flattened; }

void Container::flatten(bool on)
{
    extras().flattened = on;
    // Dropped even when flattening was already on: this is how a changed subtree gets drawn anew.
    extras().flat = nullptr;
    changed();
}

Rect Container::localBounds() const
{
    Rect all;
    for (auto& child : children_) all = all.with(child->boundsIn(this));
    // Only the local clip narrows the bounds; the one in stage points does not count here.
    return extras_ && extras_->clip ? all.within(*extras_->clip) : all;
}

DisplayObject* Container::hitTest(Point local)
{
    if (!visible() || !touchable()) return nullptr;
    if (extras_ && extras_->clip && !extras_->clip->contains(local)) return nullptr;
    if (extras_ && extras_->clipOnStage && !extras_->clipOnStage->contains(toStage(local))) return nullptr;
    // The topmost child wins. Each gets the point in its own points; the container itself is never
    // the answer.
    for (size_t i = children_.size(); i-- > 0;)
        if (DisplayObject* hit = children_[i]->hitTest(children_[i]->matrix().inverse().apply(local))) return hit;
    return nullptr;
}

void Container::paint(Painter& painter)
{
    if (!extras_) return paintChildren(painter);
    if (extras_->clip) painter.clip(*extras_->clip);
    if (extras_->clipOnStage) painter.clipOnStage(*extras_->clipOnStage);
    if (!extras_->flattened) return paintChildren(painter);
    if (!extras_->flat) {
        Rect& bounds = extras_->flatBounds = localBounds();
        extras_->flat = std::make_unique<RenderTexture>(bounds.width, bounds.height);
        // Shifted so that the top left of the bounds falls on 0, 0 of the texture: with bounds.x
        // at -10, a point at -10 lands on 0.
        extras_->flat->paint({1, 0, 0, 1, -bounds.x, -bounds.y}, [&](Painter& onto) { paintChildren(onto); });
    }
    painter.quad(*extras_->flat->texture(), extras_->flatBounds);
}

void Container::paintChildren(Painter& painter)
{
    for (auto& child : children_) painter.draw(*child);
}

}  // namespace engine
