/*
 * Lets the player edit a text that is kept as UTF-32 letters and shown through a TextField. While
 * an input has the focus it listens to the stage: typed and pasted text is filtered and goes to
 * replace(), keys and touches move the caret through moveTo(), and both end in refresh(), which
 * sets the field, scrolls it and draws caret and marks. Three measures meet here: letters inside,
 * 16-bit units for callers, and "places", an x plus the box's width for each row above.
 */
#include "engine/text/TextInput.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>

#include "engine/base/Loop.h"
#include "engine/base/text16.h"
#include "engine/display/Stage.h"

namespace engine {
namespace {

WeakRef<TextInput> focusedInput;

std::u32string toLetters(std::string_view text)
{
    std::u32string letters;
    while (!text.empty()) letters += text16::next(text);
    return letters;
}

std::string toUtf8(std::u32string_view letters)
{
    std::string text;
    for (char32_t letter : letters) text16::append(text, letter);
    return text;
}

size_t units(std::u32string_view letters)
{
    return letters.size() + size_t(std::count_if(letters.begin(), letters.end(), [](char32_t c) { return c > 0xFFFF; }));
}

// The reverse of units(). A unit in the midst of a letter gives the letter behind it, as unit 1 of
// "😀a" gives letter 1; a unit past the end gives the number of letters.
size_t letterAt(std::u32string_view letters, size_t unit)
{
    size_t letter = 0;
    for (size_t passed = 0; letter < letters.size() && passed < unit; ++letter) passed += letters[letter] > 0xFFFF ? 2 : 1;
    return letter;
}

// A rule lists letters and ranges. After "^" come those that are left out, after the next "^" more that
// are allowed; "\" takes the letter behind it as it stands.
bool allows(std::u32string_view rule, char32_t letter)
{
    // The last entry that matches decides: for 'e', the rule "a-z^aeiou^e" turns the answer to
    // true, to false and to true again. An empty rule, or one that begins with "^", starts with
    // everything allowed.
    bool allowed = rule.empty() || rule[0] == '^', adds = true;
    for (size_t i = 0; i < rule.size(); ++i) {
        if (rule[i] == '^') {
            adds = !adds;
            continue;
        }
        if (rule[i] == '\\' && i + 1 < rule.size()) ++i;
        char32_t first = rule[i], last = first;
        if (i + 2 < rule.size() && rule[i + 1] == '-') last = rule[i += 2];
        if (letter >= first && letter <= last) allowed = adds;
    }
    return allowed;
}

void collectReachable(Container& in, std::vector<TextInput*>& inputs)
{
    for (size_t i = 0; i < in.childCount(); ++i) {
        if (auto* input = dynamic_cast<TextInput*>(in.child(i))) {
            // An input whose middle is covered by something else is left out.
            DisplayObject* hit = Stage::instance().hitTest(input->toStage({input->width() / 2, input->height() / 2}));
            if (hit && input->contains(hit)) inputs.push_back(input);
        } else if (auto* container = dynamic_cast<Container*>(in.child(i))) {
            collectReachable(*container, inputs);
        }
    }
}

}  // namespace

TextInput::TextInput(double width, double height, TextStyle style)
    : width_(width), height_(height), field_(make<TextField>(width, height)), marks_(make<Container>()),
      cursor_(make<Quad>(2, 1, 0))
{
    this->style(std::move(style));
}

void TextInput::init()
{
    Ref<Quad> ground = make<Quad>(width_, height_, 0);  // takes touches beside the letters
    ground->alpha(0);
    add(ground);
    add(marks_);
    add(field_);
    add(cursor_);
    Rect box = localBounds();
    clip(&box);
    onTouch().add({this, &TextInput::touched});
    refresh();
}

void TextInput::destroy()
{
    blur();
    onChange = onEnter = nullptr;
    Container::destroy();
}

std::string TextInput::text() const { return toUtf8(letters_); }

void TextInput::text(std::string_view value)
{
    // Neither the rule nor the limit is applied to a text from the program, and onChange is not
    // called. With isWritten_ reset, the next focus selects everything.
    letters_ = toLetters(value);
    composing_.clear();
    anchor_ = caret_ = letters_.size();
    isPrompt_ = isWritten_ = false;
    refresh();
}

void TextInput::prompt(std::string_view value)
{
    text(value);
    isPrompt_ = true;
    refresh();
}

void TextInput::style(TextStyle value)
{
    // Places are counted from the left edge, so another alignment would put caret and marks beside
    // the letters.
    value.align = "left";
    value.valign = value.wordWrap ? "top" : "center";
    size_ = value.size;
    cursor_->colour(value.color);
    field_->style(std::move(value));
    refresh();
}

void TextInput::password(bool on)
{
    password_ = on;
    refresh();
}

void TextInput::maxChars(int count) { maxChars_ = count; }
void TextInput::restrict(std::string_view allowed) { allowed_ = toLetters(allowed); }

void TextInput::select(size_t from, size_t to)
{
    anchor_ = letterAt(letters_, from);
    moveTo(letterAt(letters_, to), true);
}

// Focus

bool TextInput::focused() const { return focusedInput.get() == this; }
bool TextInput::isAnyFocused() { return bool(focusedInput); }

void TextInput::focus()
{
    if (focused() || !onScreen()) return;
    // Before focusedInput changes, or the other's blur() would return at once and leave its
    // handlers on the stage.
    if (TextInput* other = focusedInput.get()) other->blur();
    focusedInput = this;
    listen(true);
    const Rect place = boundsIn(&Stage::instance());
    Stage::instance().typingAt(&place);
    if (isWritten_)
        moveTo(caret_, false);
    else
        select(0, units(letters_));
}

void TextInput::blur()
{
    if (!focused()) return;
    // Cleared before refresh(), which hides cursor and marks by asking focused(). What was being
    // composed is dropped, and the text stays as it was.
    focusedInput = {};
    listen(false);
    Stage::instance().typingAt(nullptr);
    composing_.clear();
    refresh();
}

void TextInput::listen(bool on)
{
    const auto turn = [&](auto& signal, auto method) {
        if (on)
            signal.add({this, method});
        else
            signal.remove({this, method});
    };
    Stage& stage = Stage::instance();
    turn(stage.onText, &TextInput::typed);
    turn(stage.onCompose, &TextInput::composed);
    turn(stage.onKey, &TextInput::key);
    turn(stage.onTouch(), &TextInput::touchedAnywhere);
    turn(Loop::instance().frame, &TextInput::tick);
}

bool TextInput::onScreen() const
{
    for (const DisplayObject* object = this; object; object = object->parent())
        if (!object->visible()) return false;
    return stage() != nullptr;
}

void TextInput::tick(double seconds)
{
    if (!onScreen()) return blur();
    sinceMove_ += seconds;
    // Shown for the first half of each second since the last move: at 1.3 it is seen, at 1.7 not.
    // moveTo() sets the time to 0, so a moving caret stays visible.
    cursor_->visible(std::fmod(sinceMove_, 1) < 0.5);
}

// Editing

void TextInput::typed(const std::string& text)
{
    if (!onScreen()) return blur();
    composing_.clear();
    auto [from, to] = selected();
    // The selection makes way, so it does not count: with a limit of 10 and 8 units, 3 of them
    // selected, 5 are kept and 5 may come. If more is kept than the limit allows, the room is 0,
    // where a plain subtraction would wrap around.
    size_t kept = units(letters_) - units(letters_.substr(from, to - from)), most = size_t(maxChars_);
    size_t room = maxChars_ <= 0 ? size_t(-1) : most - std::min(most, kept);
    std::u32string letters;
    for (char32_t letter : toLetters(text)) {
        size_t size = letter > 0xFFFF ? 2 : 1;
        if (letter < ' ' || !allows(allowed_, letter)) continue;
        // Ends the input, so that no smaller letter from behind slips into the last unit.
        if (size > room) break;
        room -= size;
        letters += letter;
    }
    // The selection stays, but the composition cleared above must vanish from the field.
    if (letters.empty()) return refresh();
    replace(letters);
}

void TextInput::composed(const std::string& text)
{
    composing_ = toLetters(text);
    refresh();
}

std::pair<size_t, size_t> TextInput::selected() const
{
    if (isPrompt_) return {0, letters_.size()};
    return std::minmax(anchor_, caret_);
}

void TextInput::replace(std::u32string_view letters)
{
    auto [from, to] = selected();
    if (letters.empty() && from == to) return;
    letters_.replace(from, to - from, letters);
    isPrompt_ = false;
    isWritten_ = true;
    anchor_ = from + letters.size();
    moveTo(anchor_, false);
    // Last, when text, caret and field agree, so that the handler reads the new text.
    onChange();
}

void TextInput::moveTo(size_t letter, bool extend)
{
    // Clamped here, so that key() may pass caret_ + 1 at the end of the text.
    caret_ = isPrompt_ ? letters_.size() : std::min(letter, letters_.size());
    if (!extend) anchor_ = caret_;
    sinceMove_ = 0;
    refresh();
}

void TextInput::key(const KeyEvent& key)
{
    if (!onScreen()) return blur();
    if (!composing_.empty()) return;  // the input method's
    auto [from, to] = selected();
    bool any = from < to;
    auto copy = [&, from = from, to = to] {
        if (any && !password_) SDL_SetClipboardText(toUtf8(letters_.substr(from, to - from)).c_str());
    };
    // A code that is not listed here goes on to the switch below, so the caret can be moved with
    // ctrl held too.
    if (key.ctrl) {
        switch (key.code) {
        case 'A': return select(0, units(letters_));
        case 'C': return copy();
        case 'X': {
            copy();
            return replace({});
        }
        case 'V': {
            char* text = SDL_GetClipboardText();
            std::string pasted = text;
            SDL_free(text);
            return typed(pasted);
        }
        }
    }
    switch (key.code) {
    case 8:
        // Without a selection, the letter before the caret is selected and then deleted like any
        // other. At the beginning the range is empty and replace() does nothing.
        if (!any && caret_ > 0) anchor_ = caret_ - 1;
        return replace({});
    case 46:
        if (!any) anchor_ = std::min(caret_ + 1, letters_.size());
        return replace({});
    case 37: return moveTo(any && !key.shift ? from : caret_ - (caret_ > 0), key.shift);
    case 39: return moveTo(any && !key.shift ? to : caret_ + 1, key.shift);
    case 38:
    case 40:
        // One row is one box width of place: with a width of 200, a caret at 230 goes up to 30.
        // Above the first row the place is negative, which gives letter 0.
        if (wraps()) moveTo(letterNear(field_->placeOf(caret_) + (key.code == 38 ? -width_ : width_)), key.shift);
        return;
    case 36: return moveTo(0, key.shift);
    case 35: return moveTo(letters_.size(), key.shift);
    case 13: return onEnter();
    case 9: return passFocus(key.shift);
    }
}

// To the next input in display order that a finger could reach, and from the last to the first.
void TextInput::passFocus(bool backwards)
{
    std::vector<TextInput*> inputs;
    collectReachable(Stage::instance(), inputs);
    if (backwards) std::reverse(inputs.begin(), inputs.end());
    auto own = std::find(inputs.begin(), inputs.end(), this);
    if (own == inputs.end()) return;
    (own + 1 == inputs.end() ? inputs.front() : own[1])->focus();
}

// A touch places the caret and drags a selection, but for the one that has selected everything, as a double tap does.
void TextInput::touched(TouchEvent& touch)
{
    bool began = touch.phase == TouchPhase::began;
    // Asked before focus() changes the answer: a first touch on a text that the player has not
    // written leaves all of it selected.
    if (began) selecting_ = !touch.isSecond && (focused() || isWritten_);
    if (began) focus();
    if (began && touch.isSecond) select(0, units(letters_));
    if (!selecting_ || !(began || touch.phase == TouchPhase::moved)) return;
    const Point at = touch.in(field_.get());
    const double place = wraps() ? std::floor(at.y / rowHeight()) * width_ + std::clamp(at.x, 0.0, width_) : at.x;
    moveTo(letterNear(place), !began);
}

size_t TextInput::letterNear(double place) const
{
    // Halves the range until it finds the first letter whose middle is not left of the place. With
    // letters 10 wide, 14 gives letter 1, which begins at 10, and 16 gives letter 2.
    size_t letter = 0, count = letters_.size();
    while (count > 0) {  // the places ascend
        size_t half = count / 2;
        double middle = (field_->placeOf(letter + half) + field_->placeOf(letter + half + 1)) / 2;
        if (middle < place) {
            letter += half + 1;
            count -= half + 1;
        } else {
            count = half;
        }
    }
    return letter;
}

void TextInput::touchedAnywhere(TouchEvent& touch)
{
    if (touch.phase == TouchPhase::began && !contains(touch.target)) blur();
}

// Shows the letters, with what is being composed in place of the selection.
void TextInput::refresh()
{
    auto [from, to] = selected();
    std::u32string shown = letters_;
    // One blank for each control letter: the count stays, so that indices into letters_ hold for
    // what is shown, and a line break opens no row.
    std::replace_if(
        shown.begin(), shown.end(), [](char32_t letter) { return letter < ' '; }, U' ');
    size_t caret = caret_;
    if (!composing_.empty()) {
        shown.replace(from, to - from, composing_);
        to = caret = from + composing_.size();
    }
    if (password_) shown.assign(shown.size(), U'●');
    TextStyle style = field_->style();
    style.size = password_ ? 0.6 * size_ : size_;
    field_->style(style);
    field_->text(toUtf8(shown));
    // After the new text is set, since it is measured. The field gets the height of all its rows,
    // because lines without room in its box are not drawn.
    field_->height(wraps() ? field_->textBounds().height : rowHeight());

    const Point spot = spotOf(field_->placeOf(caret));
    scrollTo(spot, spotOf(field_->placeOf(shown.size())));
    cursor_->size(2, rowHeight());
    cursor_->place(field_->x() + spot.x, field_->y() + spot.y);
    cursor_->visible(focused());
    marks_->removeAll(true);
    if (focused() && from < to) mark(field_->placeOf(from), field_->placeOf(to));
}

// Where in the field a place of the line lies.
Point TextInput::spotOf(double place) const
{
    const double row = wraps() ? std::floor(place / width_) : 0;
    return {place - row * width_, row * rowHeight()};
}

// So that the caret shows, and no room is wasted.
void TextInput::scrollTo(Point caret, Point end)
{
    // Shifts no further than it must. In a room of 198, a caret at 300, the end of the text, turns
    // 0 into -102; moved back to 50, it gives -50. If the text then shrinks to 150, the last term
    // brings it to 0.
    const auto shift = [](double before, double caret, double end, double room) {
        return std::max(std::max(std::min(before, room - caret), -caret), std::min(0.0, room - end));
    };
    if (wraps())
        field_->place(0, shift(field_->y(), caret.y, end.y, height_ - rowHeight()));
    else
        field_->place(shift(field_->x(), caret.x, end.x, width_ - 2), (height_ - rowHeight()) / 2);
}

void TextInput::mark(double from, double to)
{
    const Point first = spotOf(from), last = spotOf(to);
    const bool underlines = !composing_.empty();
    const long below = std::lround((last.y - first.y) / rowHeight());
    // One quad for each row: from 150 to 430 with a width of 200, they span 150 to 200, 0 to 200
    // and 0 to 30.
    for (long row = 0; row <= below; ++row) {
        const double left = row == 0 ? first.x : 0, right = row == below ? last.x : width_;
        auto quad = make<Quad>(right - left, underlines ? 1 : rowHeight(), underlines ? field_->style().color : 0x5AB4E8);
        quad->alpha(underlines ? 1 : 0.5);
        // `underlines` counts as 1 here, which puts the line at the lower edge of its row.
        quad->place(field_->x() + left, field_->y() + first.y + double(row + underlines) * rowHeight());
        marks_->add(quad);
    }
}

}  // namespace engine
