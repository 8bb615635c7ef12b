/*
 * Adds a label and a group to the image button and replaces its press handling. A release goes
 * straight to choose(), in which a check box flips itself and a radio button settles its whole
 * group. The picture shows the selection by the up and down skins. Both the box and its label
 * count towards the reported size.
 */
#include "core/ui/controls/choices.h"

#include "core/res/lang.h"
#include "core/ui/controls/attributes.h"

using namespace engine;

void ChoiceButton::styleName(const std::string& path)
{
    ImageButton::styleName(path);
    const Style& style = Resource::getStyle(path);
    group = attributes::text(style, "group");
    font_.color = attributes::color(style, "fontColor", 0x837963);
    font_.size = attributes::number(style, "fontSize", 25);
    font_.font = attributes::text(style, "fontName", font_.font);
    font_.wordWrap = false;
    offsetX_ = attributes::number(style, "tfOffsetX");
    offsetY_ = attributes::number(style, "tfOffsetY");
    label(Resource::getLang(attributes::text(style, "label")));
}

double ChoiceButton::width() const { return ImageButton::width() + (field_ ? field_->textBounds().width : 0); }
double ChoiceButton::height() const { return std::max(ImageButton::height(), field_ ? field_->textBounds().height : 0); }

void ChoiceButton::draw()
{
    ImageButton::draw();
    // Replaces the look that ImageButton::draw has just set: here the down skin means selected,
    // with or without toggle.
    image_->texture(skin(selected() ? Look::down : Look::up));
    // ImageButton::draw sized the picture by the virtual width(), which includes the label: a box
    // of 40 with a label of 100 would be stretched to 140.
    image_->width(ImageButton::width());
    image_->height(ImageButton::height());
    if (label_.empty()) {
        if (field_) std::exchange(field_, nullptr)->destroy();
        return;
    }
    if (!field_) add(field_ = make<TextField>(200, 40));
    field_->autoSize(AutoSize::horizontal);  // it takes no touches that are meant for its neighbour
    field_->style(font_);
    field_->text(label_);
    field_->x(image_->x() + ImageButton::width() + offsetX_);
    field_->y((ImageButton::height() - field_->textBounds().height) / 2 + offsetY_);
}

void ChoiceButton::touched(TouchEvent& touch)
{
    // The base method is not called, so there is no pressed look, no triggered event and no sound,
    // and without a group nothing happens.
    if (enabled() && touch.phase == TouchPhase::ended && !group.empty()) choose();
}

void CheckBox::choose()
{
    selected(!selected());
    onClick(*this);
}

void RadioButton::choose()
{
    // The tapped button is in the list as well, being a child of the same parent with the same
    // group.
    std::vector<Ref<RadioButton>> group;  // an onClick may take them all away
    for (size_t i = 0; i < parent()->childCount(); ++i)
        if (auto* other = dynamic_cast<RadioButton*>(parent()->child(i)); other && other->group == this->group)
            group.emplace_back(other);
    for (const auto& other : group) {
        const bool isChosen = other == this;
        // Skips what is already right, so a tap on the selected button does not call onClick
        // again.
        if (other->selected() == isChosen) continue;
        other->selected(isChosen);
        if (isChosen) onClick(*this);
    }
}
