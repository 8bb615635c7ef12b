#pragma once
#include "core/ui/buttons.h"

class ChoiceGroup;

// A box with an optional label to its right. It does not change itself: its group does.
class ChoiceButton : public ImageButton {
public:
    using ImageButton::styleName;
    void styleName(const std::string& path) override;

    std::string group;  // radio buttons clear only those of the same name
    Value data;         // free for the screen

    const std::string& label() const { return label_; }
    void label(const std::string& value);
    double width() const override;
    using ImageButton::width;
    double height() const override;
    using ImageButton::height;
    void destroy() override;

protected:
    void draw() override;
    void touched(engine::TouchEvent& touch) override;

private:
    friend class ChoiceGroup;
    std::string label_;
    engine::TextStyle font_;
    double offsetX_ = 0, offsetY_ = 0;
    Ref<engine::TextField> field_;
    WeakRef<ChoiceGroup> holder_;
};

class CheckBox : public ChoiceButton {
public:
    CheckBox() { group = "CheckBoxGroup"; }
};

class RadioButton : public ChoiceButton {
public:
    RadioButton() { group = "RadioButtonGroup"; }
};

// Check boxes flip one by one; of radio buttons one is on.
class ChoiceGroup : public engine::Object {
public:
    // Puts a box into the group, which is made for the first one. Other components stay out.
    static void join(Ref<engine::Object>& group, const Ref<Component>& component);

    void addButton(ChoiceButton* button);
    void removeButton(ChoiceButton* button);

    Callback<void(ChoiceButton&)> onChange;  // a check box has flipped

private:
    friend class ChoiceButton;
    void tapped(ChoiceButton& button);
    std::vector<ChoiceButton*> members_;
};
