/*
 * Wraps the engine's text input, which is made in the first draw(). Until then, and between draws,
 * the setters only store values and mark them stale: Stale::text for style, limits and password
 * mode, Stale::data for the content. The next draw() hands the stale part to the editor.
 */
#include "core/ui/controls/Input.h"

#include "core/res/lang.h"
#include "core/ui/UIConst.h"
#include "core/ui/controls/attributes.h"

Input::Input()
{
    style_.font = UIConst::FONT_NAME;
    style_.color = 0xFFFFFF;
    style_.wordWrap = false;
}

void Input::styleName(const std::string& path)
{
    Component::styleName(path);
    const Style& style = Resource::getStyle(path);
    move(style.x, style.y);
    width(style.width ? style.width : 200);
    height(style.height ? style.height : 30);
    color(attributes::color(style, "color", 0xFFFFFF));
    size(toInt(attributes::number(style, "size", 25)));
    std::string password = attributes::text(style, "displayAsPassword");
    // Any text but "false" switches it on, "0" included.
    displayAsPassword(!password.empty() && password != "false");
    style_.wordWrap = attributes::flag(style, "wordWrap");
    maxChars(toInt(attributes::number(style, "maxChars")));
    std::string key = attributes::text(style, "text");
    prompt(key.empty() ? " " : Resource::getLang(key));
    invalidate(Stale::text);
}

void Input::text(const std::string& value) { set(value, false); }
void Input::prompt(const std::string& value) { set(value, true); }

void Input::set(const std::string& value, bool isPrompt)
{
    // Text and prompt share one store, so the later call wins.
    text_ = value;
    isPrompt_ = isPrompt;
    // Not compared with the old value: text_ does not follow typing, so even an equal text may
    // have to replace what the player wrote.
    invalidate(Stale::data);
}

void Input::color(uint32_t value)
{
    style_.color = value;
    invalidate(Stale::text);
}

void Input::size(int value)
{
    style_.size = value;
    invalidate(Stale::text);
}

void Input::displayAsPassword(bool value)
{
    password_ = value;
    invalidate(Stale::text);
}

void Input::maxChars(int value)
{
    if (value < 0) return;
    maxChars_ = value;
    invalidate(Stale::text);
}

void Input::restrict(const std::string& allowed)
{
    restrict_ = allowed;
    invalidate(Stale::text);
}

void Input::setFocus()
{
    // Before the first draw there is no editor, and the call has no effect.
    if (editor_) editor_->focus();
}

void Input::clearFocus()
{
    if (editor_) editor_->blur();
}

void Input::draw()
{
    if (!editor_) {
        add(editor_ = make<engine::TextInput>(width(), height(), style_));
        // Looks onChange up at each change, so a handler set after the first draw works too.
        editor_->onChange = [this] { onChange(); };
    }
    if (isInvalid(Stale::text)) {
        editor_->style(style_);
        editor_->password(password_);
        editor_->maxChars(maxChars_);
        editor_->restrict(restrict_);
    }
    if (isInvalid(Stale::data)) isPrompt_ ? editor_->prompt(text_) : editor_->text(text_);
}

void Input::destroy()
{
    // Cleared first, so that nothing during the teardown reaches the owner's handler.
    onChange = nullptr;
    Component::destroy();
}
