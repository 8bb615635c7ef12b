#pragma once
#include "core/sys/Global.h"
#include "engine/display/Container.h"

// Changes of the display tree that put up with what is missing. What a container holds already, at any
// depth, stays where it is.
namespace DisplayUtil {

using engine::Container;
using engine::DisplayObject;
using engine::Ref;

void remove(DisplayObject* object, bool isClear = true);  // isClear: for good, with all that it holds
void removeAllChild(Container* container, bool isClear = true);
void addChild(Container* parent, const Ref<DisplayObject>& child);
void addChildAt(Container* parent, const Ref<DisplayObject>& child, size_t index);  // nothing past the end
void addTop(Container* parent, const Ref<DisplayObject>& child);
void addBottom(Container* parent, const Ref<DisplayObject>& child);
void setChildIndex(Container* parent, DisplayObject* child, size_t index);
void bringTop(DisplayObject* child);

}  // namespace DisplayUtil

// Places an object in the window.
namespace AlignUtil {

void alginScreenCenter(engine::DisplayObject* object);
void alginScreenRB(engine::DisplayObject* object);  // right and bottom, and so on
void alginScreenLB(engine::DisplayObject* object);
void alginScreenLT(engine::DisplayObject* object);
void alginScreenRT(engine::DisplayObject* object);
void alginScreenR(engine::DisplayObject* object);  // as high as it is
void alginScreenBC(engine::DisplayObject* object);
void alginScreenTC(engine::DisplayObject* object);

}  // namespace AlignUtil
