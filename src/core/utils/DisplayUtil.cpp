/*
 * Null-tolerant helpers for the display tree, and others that align an object to the window's
 * edges or centre. The adding functions all end in addChildAt(), which holds the checks, and
 * nearly all the aligning ones in place().
 */
#include "core/utils/DisplayUtil.h"

namespace DisplayUtil {

void remove(DisplayObject* object, bool isClear)
{
    if (!object) return;
    if (isClear)
        object->destroy();
    else
        object->removeFromParent();
}

void removeAllChild(Container* container, bool isClear)
{
    if (container) container->removeAll(isClear);
}

void addChild(Container* parent, const Ref<DisplayObject>& child)
{
    if (parent) addChildAt(parent, child, parent->childCount());
}

void addChildAt(Container* parent, const Ref<DisplayObject>& child, size_t index)
{
    // A child that sits deeper inside the parent also counts as held and is not pulled up. An
    // index equal to childCount() is allowed and appends, which is what addChild() relies on.
    if (parent && child && index <= parent->childCount() && !parent->contains(child.get())) parent->addAt(child, index);
}

void addTop(Container* parent, const Ref<DisplayObject>& child) { addChild(parent, child); }
// Index 0 is the back, so the other children are drawn over it.
void addBottom(Container* parent, const Ref<DisplayObject>& child) { addChildAt(parent, child, 0); }

void setChildIndex(Container* parent, DisplayObject* child, size_t index)
{
    if (parent) parent->index(child, index);
}

void bringTop(DisplayObject* child)
{
    if (child && child->parent()) child->parent()->index(child, child->parent()->childCount());
}

}  // namespace DisplayUtil

namespace AlignUtil {
namespace {

// How far from left to right and from top to bottom, 0 to 1.
void place(engine::DisplayObject* object, double across, double down)
{
    // The share applies to the space left over: in a window 1000 wide, an object of 200 goes to x
    // 400 for 0.5 and to 800 for 1. One larger than the window gets a negative position unless the
    // share is 0.
    if (object) object->place((Global::WIN_WIDTH - object->width()) * across, (Global::WIN_HEIGHT - object->height()) * down);
}

}  // namespace

void alginScreenCenter(engine::DisplayObject* object) { place(object, 0.5, 0.5); }
void alginScreenRB(engine::DisplayObject* object) { place(object, 1, 1); }
void alginScreenLB(engine::DisplayObject* object) { place(object, 0, 1); }
void alginScreenLT(engine::DisplayObject* object) { place(object, 0, 0); }
void alginScreenRT(engine::DisplayObject* object) { place(object, 1, 0); }
void alginScreenBC(engine::DisplayObject* object) { place(object, 0.5, 1); }
void alginScreenTC(engine::DisplayObject* object) { place(object, 0.5, 0); }

void alginScreenR(engine::DisplayObject* object)
{
    if (object) object->x(Global::WIN_WIDTH - object->width());
}

}  // namespace AlignUtil
