/*
 * Shows a text as its layout style describes it, plain or HTML. styleName() reads the attributes,
 * and draw() later redoes just the stale parts. refreshText() makes the field when it is first
 * needed and gives it style and content, then refreshSize() fits it to the box.
 */
#include "core/ui/Text.h"

#include "core/res/Resource.h"
#include "core/res/UIConst.h"
#include "core/res/lang.h"
#include "core/ui/EditFrame.h"
#include "core/ui/attributes.h"

Text::Text() { style_.font = UIConst::FONT_NAME; }

void Text::styleName(const std::string& path)
{
    Component::styleName(path);
    const Style& style = Resource::getStyle(path);
    move(style.x, style.y);
    width(style.width ? style.width : 200);
    height(style.height ? style.height : 30);
    bold(attributes::flag(style, "bold"));
    double points = attributes::number(style, "size", 25);
    // A size of zero or less falls back to 25, like a missing one.
    size(points > 0 ? toInt(points) : 25);
    color(attributes::color(style, "color", 0));
    std::string key = attributes::text(style, "text");
    text(key.empty() ? " " : Resource::getLang(key));
    fontName(attributes::text(style, "fontName", fontName()));
    align(attributes::text(style, "align", "left"));
    valign(attributes::text(style, "valign", "top"));
    isHtml = attributes::flag(style, "isHtml");
    // NaN stands for a missing attribute, so that a rotation of 0 is still applied.
    if (double turn = attributes::number(style, "rotation", NaN); !std::isnan(turn)) rotation(turn);
    if (Resource::settings.isEditMode) border_ = 1;
}

void Text::text(const std::string& value)
{
    if (text_ == value) return;
    text_ = value;
    invalidate(Stale::text);
}

void Text::draw()
{
    if (isInvalid(Stale::skin)) EditFrame::refresh(*this, frame_, border_);
    if (isInvalid(Stale::text)) refreshText();
    // The field exists only after refreshText(); until then there is just the frame to draw.
    if (!field_) return;
    if (isInvalid(Stale::size)) refreshSize();
    if (isInvalid(Stale::state)) field_->touchable(enabled());
    if (isInvalid(Stale::layout)) field_->style(style_);
}

void Text::refreshText()
{
    if (!field_) add(field_ = make<engine::TextField>(box().width, box().height));
    field_->html(isHtml);
    // Markup brings its own weight and font.
    engine::TextStyle style = style_;
    // These changes go to a copy, so style_ keeps the bold and font that were set. HTML wraps only
    // if the text is multiline as well, while plain text always wraps.
    if (isHtml)
        style.bold = false, style.font.clear(), style.wordWrap = style_.wordWrap && multiline_;
    else
        style.wordWrap = true;
    field_->style(style);
    field_->text(text_);
    // The size depends on the letters, so it is taken after the new text is in the field.
    refreshSize();
}

void Text::refreshSize()
{
    const Rect room = box();
    const Rect letters = field_->textBounds();
    bool fits = field_->html();  // an HTML text without a size takes that of its letters
    // With no width given, HTML letters 120 wide make a field of 124.
    field_->width(fits && room.width <= 0 ? letters.width + 4 : room.width);
    field_->height(fits && room.height <= 0 ? letters.height + 4 : room.height);
    // Plain text aligned to the top may grow downwards; other alignments need the fixed height to
    // be placed in.
    field_->autoSize(!fits && style_.valign == "top" ? engine::AutoSize::vertical : engine::AutoSize::none);
}

Rect Text::textBounds() const
{
    if (!field_) return {};
    Rect letters = field_->textBounds();
    // HTML bounds start at the origin with 8 points added each way; plain text gives its letters
    // as measured.
    return field_->html() ? Rect{0, 0, letters.width + 8, letters.height + 8} : letters;
}

// An HTML field may have taken its size from its letters, so the field is asked instead of the
// layout.
double Text::width() const { return field_ && field_->html() ? field_->width() : Component::width(); }
double Text::height() const { return field_ && field_->html() ? field_->height() : Component::height(); }
