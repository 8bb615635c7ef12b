#pragma once
#include <array>

#include "core/ui/controls/Component.h"
#include "engine/display/shapes.h"
#include "engine/text/TextField.h"

// What all buttons share: a texture for each look, the press, the toggle and the click. A click
// dispatches "Button_triggered" with the button, calls onClick with it, then sounds.
class BaseButton : public Component {
public:
    enum class Look { up, down, disabled, selected };

    BaseButton();
    using Component::styleName;
    void styleName(const std::string& path) override;

    Callback<void(BaseButton&)> onClick;

    void skin(Look look, const std::string& texture);  // by name
    void skin(Look look, const Ref<engine::Texture>& texture) { change(skins_[int(look)], texture, Stale::skin); }
    Ref<engine::Texture> skin(Look look) const;  // a grey block where there is none

    bool toggle = false;  // a release flips selected
    bool selected() const { return selected_; }
    virtual void selected(bool value) { change(selected_, value, Stale::selected); }

    void destroy() override;

protected:
    virtual void show(Look look) = 0;
    virtual void touched(engine::TouchEvent& touch);
    virtual bool staysDisabled() const { return false; }  // keeps its look, and reports every release
    Look restingLook() const { return toggle && selected_ && skins_[int(Look::selected)] ? Look::selected : Look::up; }
    void fire();

private:
    std::array<Ref<engine::Texture>, 4> skins_;
    bool selected_ = false, pressed_ = false;
};

// One plain picture for each look. Disabled, it shows that and still reports taps.
class ImageButton : public BaseButton {
public:
    using BaseButton::styleName;
    void styleName(const std::string& path) override;

    bool disabled() const { return disabled_; }
    void disabled(bool value) { change(disabled_, value, Stale::state); }

protected:
    void draw() override;
    void show(Look look) override;
    bool staysDisabled() const override { return disabled_; }

    Ref<engine::Image> image_;

private:
    bool disabled_ = false;
};

// A label on a picture that stretches to the button's size.
class Button : public BaseButton {
public:
    using BaseButton::styleName;
    void styleName(const std::string& path) override;

    const std::string& label() const { return label_; }
    void label(const std::string& value) { change(label_, value, Stale::text); }
    const engine::TextStyle& font() const { return font_; }
    void font(const engine::TextStyle& style) { change(font_, style, Stale::text); }
    struct Offsets {
        double up = 0, down = 0, disabled = 0;
        friend bool operator==(const Offsets&, const Offsets&) = default;
    };
    void offsets(Offsets value) { change(offsets_, value, Stale::size); }  // how far the label stands from the middle
    Rect scale9Grid;                                                       // for all looks; empty: the whole texture

protected:
    void draw() override;
    void show(Look look) override;

private:
    void refreshLabel();
    void placeLabel(double offset);

    std::string label_;
    engine::TextStyle font_;
    Offsets offsets_;
    Ref<engine::NineSlice> background_;
    Ref<engine::TextField> field_;
};
