#pragma once
#include "engine/display/DisplayObject.h"

namespace ColorUtil {

void setBWFilter(engine::DisplayObject* object, bool on);  // pale and dark: what is locked, used up or dead
void setFilter(engine::DisplayObject* object, double brightness = 0, double contrast = 0, double saturation = 0);

}  // namespace ColorUtil

namespace FilterUtils {

engine::ColorMatrix getFilterImgGray();

}  // namespace FilterUtils
