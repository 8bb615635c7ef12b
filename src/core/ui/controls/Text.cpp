/*
 * Wraps an engine text field whose style is collected here and handed over in draw. The field is
 * made on the first draw; until then the size is what was set on the component. After that, a side
 * without a positive size of its own reports the field's.
 */
#include "core/ui/controls/Text.h"

#include "core/res/Resource.h"
#include "core/res/lang.h"
#include "core/ui/UIConst.h"
#include "core/ui/controls/EditFrame.h"
#include "core/ui/controls/attributes.h"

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
    // Zero, a negative number and NaN all fail the comparison and give 25.
    size(points > 0 ? toInt(points) : 25);
    color(attributes::color(style, "color", 0));
    std::string key = attributes::text(style, "text");
    text(key.empty() ? " " : Resource::getLang(key));
    fontName(attributes::text(style, "fontName", fontName()));
    align(attributes::text(style, "align", "left"));
    valign(attributes::text(style, "valign", "top"));
    isHtml = attributes::flag(style, "isHtml");
    // NaN stands for a missing attribute here, so a rotation of 0 in the style is still applied.
    if (double turn = attributes::number(style, "rotation", NaN); !std::isnan(turn)) rotation(turn);
    if (Resource::settings.isEditMode) border_ = 1;
}

void Text::draw()
{
    if (isInvalid(Stale::skin)) EditFrame::refresh(*this, frame_, border_);
    if (!field_) add(field_ = make<engine::TextField>(0, 0));
    engine::TextStyle style = style_;
    if (isHtml) {  // markup brings its own
        style.bold = false;
        style.font.clear();
    }
    field_->html(isHtml);
    field_->style(style);
    field_->text(text_);

    // The base class is asked on purpose: this class's width() falls back to the field's. With no
    // width set, the second draw would take the measured width for a fixed one and stop following
    // the letters.
    const double width = Component::width(), height = Component::height();
    const bool isAsHighAsItsLetters = height <= 0 || (!isHtml && style_.valign == "top");
    field_->autoSize(width > 0 ? engine::AutoSize::none : engine::AutoSize::horizontal);
    field_->width(width);
    if (shrinks_) field_->room(width, height);
    // Measured last, since style, text, width and shrinking all bear on how high the letters are.
    field_->height(isAsHighAsItsLetters ? field_->textBounds().height : height);
}

Rect Text::textBounds()
{
    // Draws first if needed, because field_ does not exist before the first draw.
    validate();
    return field_->textBounds();
}

double Text::width() const { return Component::width() > 0 || !field_ ? Component::width() : field_->width(); }
double Text::height() const { return Component::height() > 0 || !field_ ? Component::height() : field_->height(); }
