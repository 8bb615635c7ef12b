#pragma once
#include <functional>

#include "engine/display/DisplayObject.h"

namespace engine {

// Children in order: index 0 is the back.
class Container : public DisplayObject {
public:
    Container();
    ~Container() override;

    // A child of another parent moves over; an index past the end is the end.
    template <class T> T* add(const Ref<T>& child)
    {
        addAt(child, childCount());
        return child.get();
    }
    void add(DisplayObject* child) { addAt(child, childCount()); }
    void addAt(const Ref<DisplayObject>& child, size_t index);
    void remove(DisplayObject* child, bool destroy = false);
    void removeAll(bool destroy = false);
    size_t childCount() const { return children_.size(); }
    DisplayObject* child(size_t index) const { return index < children_.size() ? children_[index].get() : nullptr; }
    DisplayObject* child(std::string_view name) const;
    int indexOf(const DisplayObject* child) const;  // -1 when it is no direct child
    void index(DisplayObject* child, size_t index);
    void sort(const std::function<bool(const DisplayObject&, const DisplayObject&)>& before);  // stable

    // Clipping. By a rectangle of this object's own points, which turns and scales with it, or by one
    // in stage points, which stays where it is. An empty one shows nothing; null takes it off.
    void clip(const Rect* local);
    void clipOnStage(const Rect* stage);

    bool flattened() const;
    void flatten(bool on);  // the subtree is drawn once and kept, until this is called again

    void destroy() override;  // with all children
    Rect localBounds() const override;
    DisplayObject* hitTest(Point local) override;
    void paint(Painter& painter) override;

private:
    struct Extras;
    Extras& extras();
    void paintChildren(Painter& painter);
    void release(DisplayObject* child);
    std::vector<Ref<DisplayObject>> children_;
    std::unique_ptr<Extras> extras_;
};

}  // namespace engine
