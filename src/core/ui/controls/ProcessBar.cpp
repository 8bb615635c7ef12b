/*
 * Draws a fraction as the width of a fill image on a stretched bed, with a centred text above. The
 * setters only store values and mark what is stale; draw() makes the images and the label when
 * first needed, places them, and leaves the width of the fill to refreshFill(), which sets it at
 * once or lets it glide.
 */
#include "core/ui/controls/ProcessBar.h"

#include "core/res/Resource.h"
#include "core/res/textures.h"
#include "core/ui/controls/attributes.h"

using namespace engine;

void ProcessBar::styleName(const std::string& path)
{
    Component::styleName(path);
    const Style& style = Resource::getStyle(path);
    move(style.x, style.y);
    width(style.width);
    height(style.height);
    bed_ = attributes::text(style, "bg");
    grid_ = attributes::rect(style, "scale9Grid");
    bar(attributes::text(style, "bar"));
    processSize(attributes::number(style, "processWidth"), attributes::number(style, "processHeight"));
    font_ = attributes::text(style, "fontName");
    letterSize_ = toInt(attributes::number(style, "size"));
    color(attributes::color(style, "color", 0));
    text(attributes::text(style, "text"));
    num(attributes::number(style, "num"));
    isEffect = attributes::flag(style, "isEffect");
}

void ProcessBar::num(double fraction)
{
    // num_ starts as NaN, which equals nothing, so the first call goes on to a redraw even for 0.
    // A NaN passed in is held as 0.
    if (fraction == num_) return tweenCompleteCallback();
    num_ = std::isnan(fraction) ? 0 : std::clamp(fraction, 0.0, 1.0);
    invalidate(Stale::data);
}

void ProcessBar::processSize(double width, double height)
{
    fullWidth_ = width;
    fullHeight_ = height;
    invalidate(Stale::size | Stale::data);
}

void ProcessBar::draw()
{
    // The first draw needs Stale::skin, since the lines further down use background_ and fill_
    // without asking whether they exist.
    if (isInvalid(Stale::skin)) {
        const Ref<Texture> bar = Resource::getTexture(bar_);
        if (!background_) {
            const Ref<Texture> bed = Resource::getTexture(bed_);
            add(background_ = make<NineSlice>(bed, grid_.empty() ? Rect{0, 0, bed->width(), bed->height()} : grid_));
            add(fill_ = make<Image>(bar));
            // With isEffect, the first glide starts from this width.
            fill_->width(5);
        } else if (fill_->texture() != bar) {
            fill_->texture(bar);
            fill_->fitTexture();
            fill_->scale(1);
        }
    }
    if (isInvalid(Stale::text) && !words_.empty()) {
        if (!label_) {
            add(label_ = make<Text>());
            label_->width(width());
            label_->height(height());
        }
        label_->text(words_);
        label_->color(color_);
        if (!font_.empty()) label_->fontName(font_);
        if (letterSize_ > 0) label_->size(letterSize_);
    }
    background_->width(width());
    background_->height(height());
    if (label_) {
        const Rect letters = label_->textBounds();
        // The bounds of the letters may begin off the label's origin, so that offset is taken
        // away. In a bar 200 wide, letters 60 wide that begin at 4 put the label at 66, and the
        // letters at 70.
        label_->placeExactly((width() - letters.width) / 2 - letters.x, (height() - letters.height) / 2 - letters.y);
    }
    fill_->height(fullHeight_);
    // Centred by the full size and not the present width, so the left edge stays put while the
    // fill grows.
    fill_->place((width() - fullWidth_) / 2, (height() - fullHeight_) / 2);
    if (isInvalid(Stale::data)) refreshFill();
}

void ProcessBar::refreshFill()
{
    const double target = fullWidth_ * (std::isnan(num_) ? 0 : num_);
    // An earlier glide would go on writing the width against the new target.
    glide_.stop();
    if (isEffect)
        glide_ = Tween::run(fill_.get(), 0.5, {{"width", target}}, {.end = {this, [this] { tweenCompleteCallback(); }}});
    else
        fill_->width(target);
}

void ProcessBar::destroy()
{
    tweenCompleteCallback = nullptr;
    Component::destroy();
}
