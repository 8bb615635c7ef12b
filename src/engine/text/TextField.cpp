/*
 * Keeps a text with its style and size, and lays it out when somebody asks. The setters go through
 * relayout, which marks the layout as outdated; shown() makes it anew if that has happened or the
 * fonts have changed. The questions about size, lines and links go through shown(), and so does
 * paint, which also draws the glyph picture again when the pixel scale differs.
 */
#include "engine/text/TextField.h"

#include <algorithm>
#include <cmath>

#include "engine/display/Painter.h"
#include "engine/text/TextLayout.h"

namespace engine {

struct TextField::Shown {
    TextLayout layout;
    unsigned version = 0;  // of the fonts it was laid out with; 0 when something has changed since

    TextPicture picture;
    double pixelScale = 0;  // that the picture was drawn for; 0 when there is none
};

TextField::TextField(double width, double height, std::string text, TextStyle style)
    : text_(std::move(text)), style_(std::move(style)), width_(width), height_(height), shown_(new Shown)
{}

TextField::~TextField() = default;

template <class Property, class Value> void TextField::relayout(Property& property, Value&& value)
{
    // Several changes in a row cost one layout, since nothing is computed until the next question.
    if (set(property, std::forward<Value>(value))) shown_->version = 0;
}

void TextField::text(std::string_view value) { relayout(text_, value); }
void TextField::append(std::string_view more) { text(text_ + std::string(more)); }
void TextField::html(bool on) { relayout(html_, on); }
void TextField::style(TextStyle value) { relayout(style_, std::move(value)); }
void TextField::autoSize(AutoSize value) { relayout(autoSize_, value); }
// Both numbers are set as one value, so they are compared and replaced together.
void TextField::room(double width, double height) { relayout(room_, Point{width, height}); }

// shown() passes the plain width_ to the layout; passing width() there would lead back here
// without end.
double TextField::width() const { return autoSize_ == AutoSize::horizontal ? shown().layout.width() : width_; }
void TextField::width(double value) { relayout(width_, value); }
double TextField::height() const { return autoSize_ == AutoSize::vertical ? shown().layout.height() : height_; }
void TextField::height(double value) { relayout(height_, value); }

// Works on a const field because it changes what shown_ points to and not the field's own
// properties.
const TextField::Shown& TextField::shown() const
{
    if (shown_->version != fonts::version()) {
        shown_->layout.set(text_, html_, style_, width_, height_, autoSize_, room_);
        shown_->version = fonts::version();
        // The picture belongs to the old layout, so paint must not keep it even at the same scale.
        shown_->pixelScale = 0;
    }
    return *shown_;
}

Rect TextField::textBounds() const { return shown().layout.bounds(); }
bool TextField::isCut() const { return shown().layout.isCut(); }
bool TextField::isTooSmall() const { return shown().layout.isTooSmall(); }
int TextField::lineCount() const { return int(shown().layout.lines().size()); }
const std::vector<Link>& TextField::links() const { return shown().layout.links(); }
double TextField::placeOf(size_t letter) const { return shown().layout.placeOf(letter); }
Rect TextField::localBounds() const { return {0, 0, width(), height()}; }

void TextField::paint(Painter& painter)
{
    // Has to come first, since the lines below use shown_ directly.
    shown();
    const Matrix& m = painter.matrix();
    double pixelScale = painter.pixelScale();
    Point shift;
    if (m.a == 1 && m.b == 0 && m.c == 0 && m.d == 1) {  // begins on a whole pixel, where it is sharpest
        // With tx = 10.3 and a pixel scale of 2, the text would begin at pixel 20.6; it goes to
        // 21, which is 10.5, so the shift is 0.2.
        shift.x = std::round(m.tx * pixelScale) / pixelScale - m.tx;
        shift.y = std::round(m.ty * pixelScale) / pixelScale - m.ty;
    } else {  // enlarged letters are drawn larger, in a few steps, so that a growing panel does not draw them all the time
        double enlarged = std::max(std::hypot(m.a, m.b), std::hypot(m.c, m.d));
        // Enlarged 3 times, the scale doubles at 3 and at 1.5 and stops at 0.75, so it is 4 times
        // as large. It grows 8 times at most, and does not shrink with a smaller text.
        for (int step = 0; step < 3 && enlarged > 1.1; ++step, enlarged /= 2) pixelScale *= 2;
    }
    if (shown_->pixelScale != pixelScale) {
        shown_->layout.draw(pixelScale, shown_->picture);
        shown_->pixelScale = pixelScale;
    }
    const TextPicture& picture = shown_->picture;
    size_t at = 0;
    for (const auto& [end, texture, color] : picture.stretches) {
        // A stretch is a run of patches with one texture and colour, and its end counts from the
        // first patch of all: ends of 40 and 55 give runs of 40 and 15.
        painter.patches(*texture, {&picture.patches[at], end - at}, shift, color);
        at = end;
    }
}

}  // namespace engine
