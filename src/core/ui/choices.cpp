/*
 * Draws check boxes and radio buttons and settles what a tap does to them. A button reports its
 * finished touch to the ChoiceGroup it has joined, and tapped() there changes the selection and
 * calls the handlers, so a button without a group ignores taps. The group holds plain pointers and
 * the button a weak link back; addButton() and removeButton() keep the two in step.
 */
#include "core/ui/choices.h"

#include "core/res/lang.h"
#include "core/ui/attributes.h"

using namespace engine;

void ChoiceButton::styleName(const std::string& path)
{
    ImageButton::styleName(path);
    const Style& style = Resource::getStyle(path);
    font_.color = attributes::color(style, "fontColor", 0x837963);
    font_.size = attributes::number(style, "fontSize", 25);
    font_.font = attributes::text(style, "fontName", font_.font);
    font_.wordWrap = false;
    offsetX_ = attributes::number(style, "tfOffsetX");
    offsetY_ = attributes::number(style, "tfOffsetY");
    if (std::string key = attributes::text(style, "label"); !key.empty()) label(Resource::getLang(key));
}

void ChoiceButton::label(const std::string& value)
{
    if (label_ == value) return;
    label_ = value;
    invalidate(Stale::text);
}

double ChoiceButton::width() const { return ImageButton::width() + (field_ ? field_->textBounds().width : 0); }
double ChoiceButton::height() const { return std::max(ImageButton::height(), field_ ? field_->textBounds().height : 0); }

void ChoiceButton::draw()
{
    ImageButton::draw();
    // The skin follows the selection, not the press: the down look stands for selected.
    image_->texture(skin(selected() ? Look::down : Look::up));
    image_->width(ImageButton::width());
    image_->height(ImageButton::height());
    if (isInvalid(Stale::text) && !label_.empty()) {
        // The field is made for the first label that is not empty; an emptied label hides it
        // later.
        if (!field_) add(field_ = make<TextField>(200, 40));
        field_->style(font_);
        field_->text(label_);
    }
    if (!field_) return;
    field_->visible(!label_.empty());
    field_->x(image_->x() + ImageButton::width() + offsetX_);
    field_->y((ImageButton::height() - field_->textBounds().height) / 2 + offsetY_);
}

void ChoiceButton::touched(TouchEvent& touch)
{
    if (enabled() && touch.phase == TouchPhase::ended && holder_) holder_->tapped(*this);
}

void ChoiceButton::destroy()
{
    // Has to come first: members_ does not keep its buttons alive and would be left with a
    // dangling pointer.
    if (holder_) holder_->removeButton(this);
    ImageButton::destroy();
}

void ChoiceGroup::join(Ref<engine::Object>& group, const Ref<Component>& component)
{
    auto* button = dynamic_cast<ChoiceButton*>(component.get());
    if (!button) return;
    if (!group) group = make<ChoiceGroup>();
    // The cast is unchecked, so the caller's reference must hold nothing but a ChoiceGroup.
    static_cast<ChoiceGroup&>(*group).addButton(button);
}

void ChoiceGroup::addButton(ChoiceButton* button)
{
    if (std::find(members_.begin(), members_.end(), button) != members_.end()) return;
    members_.push_back(button);
    button->holder_ = this;
}

void ChoiceGroup::removeButton(ChoiceButton* button)
{
    if (std::erase(members_, button)) button->holder_ = {};
}

void ChoiceGroup::tapped(ChoiceButton& button)
{
    // Keeps the button alive, as a handler may remove it from the screen.
    Ref<ChoiceButton> self(&button);
    if (dynamic_cast<CheckBox*>(&button)) {
        button.selected(!button.selected());
        button.onClick(button);
        onChange(button);
        return;
    }
    for (ChoiceButton* member : std::vector(members_)) {
        bool tapped = member == &button;
        // Skips other groups and members that are already right. With A on, a tap on B turns A off
        // and B on and calls B's onClick; another tap on B does nothing.
        if (member->group != button.group || member->selected() == tapped) continue;
        member->selected(tapped);
        if (tapped) member->onClick(*member);
    }
}
