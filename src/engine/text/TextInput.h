#pragma once
#include "engine/display/Container.h"
#include "engine/display/shapes.h"
#include "engine/text/TextField.h"

namespace engine {

struct KeyEvent;

// One line that the player edits, with an input-method editor for Chinese. It scrolls sideways, or is folded into rows.
// A touch gives it the focus; a touch elsewhere takes it, and so does leaving the screen or being hidden. Tab passes it on.
// The focus selects a text that the player has not written, and a double tap any text, so that the next key replaces it.
class TextInput : public Container {
public:
    TextInput(double width, double height, TextStyle style = {.wordWrap = false});

    std::string text() const;
    void text(std::string_view value);        // the caret goes behind it
    void prompt(std::string_view value);      // a text that stays selected, whatever is tapped, until the player types
    void style(TextStyle value);              // of it the font, size, colour, boldness and wrapping
    void password(bool on);                   // shows a mark for each character
    void maxChars(int count);                 // that can be typed; 0: no limit; in 16-bit units
    void restrict(std::string_view allowed);  // "0-9a-z", "^<>" for all but these; empty: everything
    void select(size_t from, size_t to);      // in 16-bit units; the caret stands at `to`

    void focus();  // while it is on screen
    void blur();
    bool focused() const;
    static bool isAnyFocused();  // then keys are its own, and no shortcuts

    Callback<void()> onChange, onEnter;  // a change by the player

    double width() const override { return width_; }
    double height() const override { return height_; }
    Rect localBounds() const override { return {0, 0, width_, height_}; }
    void destroy() override;

    void init() override;

private:
    void listen(bool on);
    void typed(const std::string& text);
    void composed(const std::string& text);
    void key(const KeyEvent& key);
    void passFocus(bool backwards);
    void touched(TouchEvent& touch);
    void touchedAnywhere(TouchEvent& touch);
    void tick(double seconds);

    bool onScreen() const;
    std::pair<size_t, size_t> selected() const;
    void replace(std::u32string_view letters);  // what is selected
    void moveTo(size_t letter, bool extend);
    size_t letterNear(double place) const;
    void refresh();
    Point spotOf(double place) const;
    void scrollTo(Point caret, Point end);
    void mark(double from, double to);

    bool wraps() const { return field_->style().wordWrap; }
    double rowHeight() const { return size_ * 1.2; }

    double width_, height_, size_ = 0, sinceMove_ = 0;
    std::u32string letters_, composing_, allowed_;
    size_t anchor_ = 0, caret_ = 0;              // what lies between is selected
    bool isPrompt_ = false, isWritten_ = false;  // by the player
    bool password_ = false, selecting_ = false;
    int maxChars_ = 0;
    Ref<TextField> field_;
    Ref<Container> marks_;  // behind what is selected, or below what is being composed
    Ref<Quad> cursor_;
};

}  // namespace engine
