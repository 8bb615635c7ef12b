/*
 * Builds display objects that are placed and set up in one call, draws rounded shapes pixel by
 * pixel, and copies nested values. getCircle() is a special case of getRoundRect(), which makes
 * its texture anew at each call.
 */
#include "core/utils/Tools.h"

#include <algorithm>
#include <cmath>

#include "core/res/textures.h"
#include "core/ui/UIConst.h"
#include "core/ui/controls/Text.h"

using engine::Image;
using engine::NineSlice;
using engine::Quad;

Ref<Image> Tools::getImage(const std::string& texture, double x, double y)
{
    if (texture.empty()) return {};
    auto image = make<Image>(Resource::getTexture(texture));
    image->place(x, y);
    return image;
}

Ref<Text> Tools::getText(double x, double y, const std::string& style)
{
    auto text = make<Text>();
    text->styleName(style.empty() ? UIConst::TEXT_STYLE : style);
    text->move(x, y);
    return text;
}

Ref<NineSlice> Tools::getScale3Image(const std::string& name, double first, double second, double x, double y,
                                     std::string_view direction)
{
    auto texture = Resource::getTexture(name);
    bool lying = direction == "horizontal";
    // The rectangle is the middle slice: first is where it begins and second how long it is. With
    // 10 and 20 on a texture 50 wide, the slices are 10, 20 and 20. Any direction but "horizontal"
    // slices from top to bottom.
    auto image =
        make<NineSlice>(texture, lying ? Rect{first, 0, second, texture->height()} : Rect{0, first, texture->width(), second});
    image->place(x, y);
    image->touchable(false);
    return image;
}

Ref<Quad> Tools::getQuad(double width, double height, uint32_t color, double x, double y, double alpha, bool centred)
{
    // A quad is at least 1 by 1, even if the size given is zero or negative.
    auto quad = make<Quad>(std::max(1, toInt(width)), std::max(1, toInt(height)), color);
    quad->place(x, y);
    quad->alpha(alpha);
    quad->touchable(false);
    if (centred) {
        quad->pivotX(width / 2);
        quad->pivotY(height / 2);
    }
    return quad;
}

// A corner as large as the sides leaves no straight edge.
Ref<Image> Tools::getCircle(int32_t radius, uint32_t color) { return getRoundRect(2 * radius, 2 * radius, 2 * radius, color); }

Ref<Image> Tools::getRoundRect(int32_t width, int32_t height, int32_t corner, uint32_t color)
{
    engine::Picture picture{std::max(1, width), std::max(1, height), {}};
    // corner is a diameter: 22 gives a radius of 11. It is held to the shorter side, so the arcs
    // do not overlap.
    double radius = std::min({corner, picture.width, picture.height}) / 2.0;
    for (int y = 0; y < picture.height; ++y) {
        for (int x = 0; x < picture.width; ++x) {
            // How far this point lies beyond the corners' centres.
            double right = std::max(std::abs(x + 0.5 - picture.width / 2.0) - (picture.width / 2.0 - radius), 0.0);
            double down = std::max(std::abs(y + 0.5 - picture.height / 2.0) - (picture.height / 2.0 - radius), 0.0);
            // Fades over one pixel at the rim. With radius 11 in a 22 by 22 picture, pixel (3, 3)
            // lies 7.5 off both ways, or 10.61 in all, so its cover is 11.5 - 10.61 = 0.89.
            double cover = std::clamp(radius + 0.5 - std::hypot(right, down), 0.0, 1.0);
            // The cast keeps the lowest byte, so the shifted colours need no mask.
            for (uint32_t part : {color >> 16, color >> 8, color, uint32_t(cover * 255)}) picture.rgba.push_back(uint8_t(part));
        }
    }
    auto image = make<Image>(engine::Texture::from(picture));
    image->touchable(false);
    return image;
}

Value Tools::clone(const Value& value)
{
    // Enough for kinds without items; lists and maps are built anew below, item by item, to any
    // depth.
    Value copy = value;
    if (value.kind() == Value::Kind::list) {
        copy = Value::list();
        for (const Value& item : value.items()) copy.push(clone(item));
    } else if (value.kind() == Value::Kind::map) {
        copy = Value::map();
        for (auto& [key, item] : value.entries()) copy.set(key, clone(item));
    }
    return copy;
}
