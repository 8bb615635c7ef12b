#pragma once
#include "core/ui/controls/Component.h"
#include "engine/text/TextField.h"

// A label: plain, or the small HTML of the engine's texts. A text that is too long for it is drawn smaller; to make room
// for all of it, measure it without a height. Without a width it is as wide as its letters.
class Text : public Component {
public:
    Text();
    using Component::styleName;
    void styleName(const std::string& path) override;

    const std::string& text() const { return text_; }
    void text(const std::string& value) { change(text_, value, Stale::text); }
    bool isHtml = false;  // takes effect when the text is next refreshed

    bool wordWrap() const { return style_.wordWrap; }
    void wordWrap(bool value) { change(style_.wordWrap, value, Stale::text); }
    bool bold() const { return style_.bold; }
    void bold(bool value) { change(style_.bold, value, Stale::text); }
    uint32_t color() const { return style_.color; }
    void color(uint32_t value) { change(style_.color, value, Stale::text); }
    const std::string& fontName() const { return style_.font; }
    void fontName(const std::string& value) { change(style_.font, value, Stale::text); }
    int size() const { return int(style_.size); }
    void size(int value) { change(style_.size, value, Stale::text); }
    const std::string& align() const { return style_.align; }
    void align(const std::string& value) { change(style_.align, value, Stale::layout); }
    const std::string& valign() const { return style_.valign; }
    void valign(const std::string& value) { change(style_.valign, value, Stale::layout); }

    Rect textBounds();  // of the letters, as they are drawn
    const Ref<engine::TextField>& textField() const { return field_; }

    double width() const override;
    using Component::width;
    double height() const override;
    using Component::height;

protected:
    void draw() override;

    Ref<engine::TextField> field_;
    bool shrinks_ = true;  // not what scrolls or is typed out

private:
    std::string text_;
    engine::TextStyle style_;
    int border_ = 0;
    Ref<engine::DisplayObject> frame_;
};
