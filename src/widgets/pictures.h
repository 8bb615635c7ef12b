#pragma once
#include "core/ui/controls/images.h"

// Another picture in the size that the layout gave the image; "" shows none. The layout may lack the image.
inline void showPicture(const Ref<SkinImage>& image, const std::string& texture)
{
    if (!image) return;
    const double width = image->width(), height = image->height();
    image->bg(texture);
    if (width > 0) image->width(width);
    if (height > 0) image->height(height);
}
