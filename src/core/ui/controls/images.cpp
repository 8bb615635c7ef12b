/*
 * Shows textures in two ways: stretched by a nine-slice grid, or as one plain picture. Setters
 * choose the texture and mark the skin stale; draw makes the display object the first time, reuses
 * it later and then fits it to the component's size. A fetched picture arrives through callbacks
 * and joins the same path in loaded(), provided that its name is still the current one.
 */
#include "core/ui/controls/images.h"

#include "core/res/Resource.h"
#include "core/res/textures.h"
#include "core/ui/controls/attributes.h"
#include "core/utils/StringUtils.h"

using namespace engine;

void ScaleImage::styleName(const std::string& path)
{
    Component::styleName(path);
    const Style& style = Resource::getStyle(path);
    std::string name = attributes::text(style, "bg");
    if (name.empty()) return;
    // Must come before the grid is read: a new name resets grid_ to the whole texture, which then
    // is the fallback for the grid and, through it, for the size.
    bg(name);
    grid_ = attributes::rect(style, "scale9Grid", grid_);
    move(style.x, style.y);
    width(style.width ? style.width : grid_.width);
    height(style.height ? style.height : grid_.height);
    invalidate(Stale::skin);
}

void ScaleImage::bg(const std::string& texture)
{
    // The same name again also keeps a grid that was set by hand.
    if (bg_ == texture) return;
    bg_ = texture;
    texture_ = Resource::getTexture(texture);
    grid_ = {0, 0, texture_->width(), texture_->height()};
    invalidate(Stale::skin);
}

void ScaleImage::scale9Grid(Rect grid)
{
    grid_ = grid;
    invalidate(Stale::skin);
}

void ScaleImage::draw()
{
    if (isInvalid(Stale::skin) && texture_) {
        if (image_)
            image_->slices(texture_, grid_);
        else
            addAt(image_ = make<NineSlice>(texture_, grid_), 0);
    }
    // A new texture needs the size set too, since a fresh NineSlice knows nothing of the
    // component's.
    if (isInvalid(Stale::size | Stale::skin) && image_) {
        image_->width(width());
        image_->height(height());
    }
}

void SkinImage::styleName(const std::string& path)
{
    Component::styleName(path);
    const Style& style = Resource::getStyle(path);
    move(style.x, style.y);
    // Before the sizes, because bg() takes over the texture's size and the style's own must win.
    if (std::string name = attributes::text(style, "bg"); !name.empty()) bg(name);
    if (style.width > 0) width(style.width);
    if (style.height > 0) height(style.height);
    if (double turn = attributes::number(style, "rotation"); turn != 0 && !std::isnan(turn)) rotation(turn);
    invalidate(Stale::skin);
}

void SkinImage::bg(const std::string& name)
{
    if (bg_ == name) return;
    bg_ = name;
    texture(name.empty() ? nullptr : Resource::getTexture(name));
    // Without a texture the last size stays.
    if (!texture_) return;
    width(texture_->width());
    height(texture_->height());
}

void SkinImage::texture(Ref<Texture> texture)
{
    texture_ = std::move(texture);
    invalidate(Stale::skin);
}

void SkinImage::loadbg(const std::string& address, int partWidth, int partHeight)
{
    // Set at once, as the mark of the latest request. If "a" is asked for and then "b", a late "a"
    // finds "b" here and is dropped.
    bg_ = StringUtils::getFileName(address);
    const auto fetched = [=, this, name = bg_](const Ref<Texture>& picture) {
        // The name is compared after preparing, not just after fetching, as another picture may be
        // asked for during either wait.
        const auto show = [=, this] {
            if (bg_ == name) loaded(picture, partWidth, partHeight);  // not another one since
        };
        picture->whenPrepared({this, show});  // it is large, and the first frame of its screen has enough to do
    };
    Resource::getUriTexture(address, {this, fetched});
}

void SkinImage::loaded(const Ref<Texture>& picture, int partWidth, int partHeight)
{
    dispatch(ComponentEvent::SKINIMAGE_TEXTURE_LOAD_COMPONENT);
    texture(picture->region({0, 0, double(partWidth), double(partHeight)}));
    // Unlike bg(), this keeps a size that was set before and stretches the part to it.
    if (width() <= 0) width(texture_->width());
    if (height() <= 0) height(texture_->height());
}

void SkinImage::draw()
{
    if (isInvalid(Stale::skin) && texture_) {
        if (image_)
            image_->texture(texture_);
        else
            addAt(image_ = make<Image>(texture_), 0);
        // Before the size is passed on below, so that the picture gets it in this same draw.
        if (isAutoLayout) {
            width(texture_->width());
            height(texture_->height());
        }
    }
    if (!image_) return;
    // After the texture was cleared, image_ still holds the old one and has to be hidden.
    image_->visible(bool(texture_));
    if (isInvalid(Stale::size | Stale::skin)) {
        image_->width(width());
        image_->height(height());
    }
}
