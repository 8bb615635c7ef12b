/*
 * Turns a string into a row of images by looking up a texture for each character. The setters
 * store values and mark the component stale; draw then lays out the row afresh, placing images
 * from zero while it adds up their widths, and at the end shifts them for the alignment.
 */
#include "core/ui/controls/SkinText.h"

#include "core/res/Resource.h"
#include "core/res/textures.h"
#include "core/ui/controls/attributes.h"
#include "core/utils/StringUtils.h"
#include "engine/base/text16.h"

void SkinText::styleName(const std::string& path)
{
    Component::styleName(path);
    const Style& style = Resource::getStyle(path);
    move(style.x, style.y);
    width(style.width);
    height(style.height);
    texturePre(attributes::text(style, "texturePre"));
    scale(attributes::number(style, "scale", 1));
    align(attributes::text(style, "align", "left"));
    text(attributes::text(style, "text"));
}

void SkinText::text(const std::string& value) { change(text_, StringUtils::trim(value), Stale::text); }

void SkinText::texturePre(const std::string& value)
{
    // An empty value keeps the former prefix, so a style without one does not clear it.
    if (!value.empty()) change(prefix_, value, Stale::text);
}

void SkinText::scale(double value)
{
    if (!std::isnan(value)) change(scale_, value, Stale::text);
}

void SkinText::draw()
{
    if (prefix_.empty()) return;
    double total = 0;
    size_t count = 0;
    for (std::string_view rest = text_; !rest.empty(); ++count) {
        std::string name = prefix_;
        engine::text16::append(name, engine::text16::next(rest));
        if (count == images_.size()) add(images_.emplace_back(make<engine::Image>()));
        engine::Image& image = *images_[count];
        image.texture(Resource::getTexture(name));
        image.fitTexture();
        image.scale(scale_);
        image.visible(true);
        image.x(total);
        total += image.width();
    }
    for (size_t i = count; i < images_.size(); ++i) images_[i]->visible(false);
    // The free space goes in front: 200 wide with 150 of pictures gives 25 for "center" and 50 for
    // "right". With these two a row that is too wide gets a negative start and sticks out on the
    // left.
    const double start = align_ == "center" ? toInt((width() - total) / 2) : align_ == "right" ? toInt(width() - total) : 0;
    for (size_t i = 0; i < count; ++i) images_[i]->x(images_[i]->x() + start);
}
