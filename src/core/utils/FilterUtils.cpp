/*
 * Sets or removes colour filters on display objects and supplies a grey matrix.
 */
#include "core/utils/FilterUtils.h"

#include <cmath>

using engine::ColorMatrix;

void ColorUtil::setBWFilter(engine::DisplayObject* object, bool on)
{
    if (object) setFilter(object, on ? -0.2 : 0, on ? -0.2 : 0, on ? -0.8 : 0);
}

void ColorUtil::setFilter(engine::DisplayObject* object, double brightness, double contrast, double saturation)
{
    // One NaN makes the sum NaN, so a single bad value also removes the filter.
    bool nothing = (brightness == 0 && contrast == 0 && saturation == 0) || std::isnan(brightness + contrast + saturation);
    ColorMatrix matrix = ColorMatrix::adjusted(brightness, contrast, saturation);
    object->filter(nothing ? nullptr : &matrix);
}

ColorMatrix FilterUtils::getFilterImgGray()
{
    // Red, green and blue each become 0.4 of their sum, so 100, 100, 100 gives 120; alpha stays.
    return {{0.4f, 0.4f, 0.4f, 0, 0, 0.4f, 0.4f, 0.4f, 0, 0, 0.4f, 0.4f, 0.4f, 0, 0, 0, 0, 0, 1, 0}};
}
