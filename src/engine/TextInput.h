#pragma once
#include "engine/TextField.h"

namespace engine {

// One line that the player edits, with an input-method editor for Chinese.
class TextInput : public Container {
public:
    TextInput(double width, double height, TextStyle style = {});

    std::string text() const;
    void text(std::string value);
    void style(TextStyle value);
    void password(bool on);              // shows a mark for each character
    void maxChars(int count);            // 0: no limit; in 16-bit units
    void restrict(std::string allowed);  // "0-9a-z", "^<>" for all but these; empty: everything
    void select(size_t from, size_t to);

    void focus();
    void blur();
    bool focused() const;

    Callback<void()> onFocus, onChange, onEnter;

    double width() const override;
    double height() const override;
    Rect localBounds() const override;

private:
    struct Editor;
    std::unique_ptr<Editor> editor_;

public:
    ~TextInput() override;
};

}  // namespace engine
