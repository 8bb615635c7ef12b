/*
 * Keeps a list of texts and a list of buttons, and lets draw bring the second in line with the
 * first. Changing the texts just marks the bar stale, so tab() validates before it looks a button
 * up, and selecting goes through tab(). A tap runs from the button's onClick into selectedIndex,
 * which selects the tab and then tells the bar's own listener.
 */
#include "core/ui/controls/TabBar.h"

#include "core/res/lang.h"
#include "core/res/textures.h"
#include "core/ui/controls/attributes.h"
#include "core/utils/StringUtils.h"

void TabBar::styleName(const std::string& path)
{
    Component::styleName(path);
    const Style& style = Resource::getStyle(path);
    move(style.x, style.y);
    width(style.width ? style.width : 200);
    height(style.height ? style.height : 30);
    font_.color = attributes::color(style, "fontColor", 0xFFFFFF);
    font_.size = attributes::number(style, "size", 25);
    font_.font = attributes::text(style, "fontName", font_.font);
    grid_ = attributes::rect(style, "scale9Grid");
    widest_ = attributes::number(style, "maxTabWidth");
    offsets_ = {attributes::number(style, "upOffsetY"), attributes::number(style, "downOffsetY"),
                attributes::number(style, "disableOffsetY")};
    up_ = Resource::getTexture(attributes::text(style, "upSkin"));
    down_ = Resource::getTexture(attributes::text(style, "downSkin"));
    disabled_ = Resource::getTexture(attributes::text(style, "disabledSkin"));
    gap(toInt(attributes::number(style, "gap")));
    vertical_ = attributes::text(style, "align") == "vertical";
    textGroup(attributes::text(style, "textGroup"));
    // textGroup returns early when the keys are unchanged, but the size or direction of the tabs
    // may still be new.
    invalidate(Stale::text);
}

void TabBar::texts(std::vector<std::string> texts)
{
    texts_ = std::move(texts);
    invalidate(Stale::text);
}

void TabBar::textGroup(const std::string& languageKeys)
{
    // The same keys again leave texts that were set or added since then in place.
    if (textGroup_ == languageKeys && !texts_.empty()) return;
    textGroup_ = languageKeys;
    std::vector<std::string> words = StringUtils::split(languageKeys, ',');
    for (std::string& word : words) word = Resource::getLang(word);
    texts(std::move(words));
}

void TabBar::addText(const std::string& text)
{
    texts_.push_back(text);
    invalidate(Stale::text);
}

void TabBar::removeTab(size_t index)
{
    if (texts_.empty()) return;
    // At least the last text goes: of 4 texts, index 1 leaves 1 and index 9 leaves 3. The check
    // above keeps size() - 1 from wrapping round at zero.
    texts_.resize(std::min(index, texts_.size() - 1));
    invalidate(Stale::text);
}

Button* TabBar::tab(int index)
{
    validate();  // the texts may be new
    return index >= 0 && size_t(index) < tabs_.size() ? tabs_[size_t(index)].get() : nullptr;
}

void TabBar::selectedIndex(int index)
{
    if (!tab(index)) return;
    select(index);
    onClick(*this);
}

void TabBar::select(int index)
{
    Button* chosen = tab(index);
    if (!chosen) return;
    // Off before on matters when both are the same tab: a tap on the selected one has just toggled
    // it off, and this order leaves it on.
    if (Button* before = tab(selected_)) before->selected(false);
    chosen->selected(true);
    selected_ = index;
}

// Skins, grid, font and offsets are handed over here, once for each button; draw later sets just
// size, id, label and place.
Ref<Button> TabBar::makeTab()
{
    auto tab = make<Button>();
    tab->toggle = true;
    tab->skin(BaseButton::Look::up, up_);
    tab->skin(BaseButton::Look::down, down_);
    tab->skin(BaseButton::Look::disabled, disabled_);
    tab->skin(BaseButton::Look::selected, down_);
    tab->scale9Grid = grid_;
    tab->font(font_);
    tab->offsets(offsets_);
    tab->onClick = [this](BaseButton& tapped) { selectedIndex(tapped.id.integer()); };
    add(tab);
    return tab;
}

void TabBar::draw()
{
    while (tabs_.size() > texts_.size()) {
        tabs_.back()->destroy();
        tabs_.pop_back();
    }
    while (tabs_.size() < texts_.size()) tabs_.push_back(makeTab());
    if (tabs_.empty()) return;
    // The added gap makes up for the last tab, which has none behind it: 400 wide with 4 tabs and
    // a gap of 10 gives floor(410 / 4) - 10 = 92, and 4 * 92 + 3 * 10 = 398 fits.
    const double share = std::floor((width() + gap_) / double(tabs_.size())) - gap_;
    const double tabWidth = widest_ > 0 ? std::min(widest_, share) : up_->width();
    for (size_t i = 0; i < tabs_.size(); ++i) {
        tabs_[i]->width(tabWidth);
        tabs_[i]->height(up_->height());
        tabs_[i]->id = int(i);
        tabs_[i]->label(texts_[i]);
        tabs_[i]->move(vertical_ ? 0 : double(i) * (tabWidth + gap_), vertical_ ? double(i) * (up_->height() + gap_) : 0);
    }
}

void TabBar::destroy()
{
    onClick = nullptr;
    Component::destroy();
}
