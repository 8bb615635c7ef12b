#pragma once
#include "core/ui/controls/Component.h"
#include "engine/text/TextInput.h"

// A line that the player edits: names, passwords, gift codes, chat.
class Input : public Component {
public:
    Input();
    Callback<void()> onChange;  // by the player
    using Component::styleName;
    void styleName(const std::string& path) override;

    std::string text() const { return editor_ && !isInvalid(Stale::data) ? editor_->text() : text_; }
    void text(const std::string& value);    // replaces what was typed
    void prompt(const std::string& value);  // the same, with what the player's first key replaces
    void color(uint32_t value);
    void size(int value);
    void displayAsPassword(bool value);
    void maxChars(int value);  // 0: no limit
    void restrict(const std::string& allowed);

    void setFocus();
    void clearFocus();
    const Ref<engine::TextInput>& editor() const { return editor_; }  // empty before the first draw
    void destroy() override;

protected:
    void draw() override;

private:
    void set(const std::string& value, bool isPrompt);

    std::string text_, restrict_;
    engine::TextStyle style_;
    bool isPrompt_ = false, password_ = false;
    int maxChars_ = 0;
    Ref<engine::TextInput> editor_;
};
