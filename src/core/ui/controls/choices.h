#pragma once
#include "core/ui/controls/buttons.h"

// A box with an optional label to its right. It takes taps once its layout gives it a `group`.
class ChoiceButton : public ImageButton {
public:
    using ImageButton::styleName;
    void styleName(const std::string& path) override;

    std::string group;
    Value data;  // free for the screen

    const std::string& label() const { return label_; }
    void label(const std::string& value) { change(label_, value, Stale::text); }
    double width() const override;
    using ImageButton::width;
    double height() const override;
    using ImageButton::height;

protected:
    void draw() override;
    void touched(engine::TouchEvent& touch) override;
    virtual void choose() = 0;

private:
    std::string label_;
    engine::TextStyle font_;
    double offsetX_ = 0, offsetY_ = 0;
    Ref<engine::TextField> field_;
};

// A tap flips it.
class CheckBox : public ChoiceButton {
    void choose() override;
};

// A tap selects it and clears the others of its group in the same container.
class RadioButton : public ChoiceButton {
    void choose() override;
};
