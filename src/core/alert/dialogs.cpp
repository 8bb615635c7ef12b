/*
 * Fills the shared dialogs and fits them to their words. A panel's setData() first stretches it to
 * the text and then has DialogButtons lay out the buttons, which depend on the final height. A tap
 * goes through pressed(), which closes the dialogs before it gives the button's index to the
 * caller.
 */
#include "core/alert/dialogs.h"

#include "core/mvc/registry.h"
#include "core/sys/Global.h"
#include "core/ui/UIConst.h"
#include "core/ui/panels/stretch.h"

DEFINE_SCREEN(baseDialogView, BaseDialogView)
DEFINE_SCREEN(buyOKBaseView, BuyOKBaseView)
DEFINE_SCREEN(messageBoxView, MessageBoxView)

namespace {

constexpr double BUTTON_BOTTOM = 30, BUTTON_GAP = 14;
constexpr double BOX_FOOT_BUTTONS = 118, BOX_FOOT_HINT = 60;

// A dialog is as high as its words make it, up to the room that the town's bars leave.
void showWords(Group& dialog, Text& text, const std::string& words)
{
    constexpr double least = 82, most = 560, air = 24;
    const double before = text.height();
    text.text(words);
    // With no height of its own the text is measured by its letters alone. The old height is then
    // put back, so that stretchTo() starts from the real layout. Letters 300.4 high need 301 + 24
    // = 325; 20 would give 44 and is raised to 82.
    text.height(0);
    const double needed = std::ceil(text.textBounds().height) + air;
    text.height(before);
    stretchTo(dialog, text, std::clamp(needed, least, most));
}

}  // namespace

void DialogButtons::showBtn(BasePanel& panel, const std::vector<std::string>& labels, Alert::Chosen chosen)
{
    chosen_ = std::move(chosen);
    // The panels are used again, so the buttons of the last showing have to go first.
    for (auto& button : buttons_) button->destroy();
    buttons_.clear();
    // Two labels on a panel 600 wide give 200: the centres lie at 200 and 400, and a button is at
    // most 186 wide.
    const double spacing = panel.width() / double(labels.size() + 1);
    for (const std::string& label : labels) {
        auto button = make<Button>();
        button->styleName(&label == &labels.back() ? UIConst::BUTTON_STYLE : "__Button_sky");  // only the last is gold
        button->label(label);
        button->width(std::min(button->width(), spacing - BUTTON_GAP));
        const int index = int(buttons_.size());
        button->name("btn" + toText(index));  // for scripts
        button->onClick = [this, index] { pressed(index); };
        button->move((index + 1) * spacing - button->width() / 2, panel.height() - button->height() - BUTTON_BOTTOM);
        panel.add(button);
        buttons_.push_back(button);
    }
}

void DialogButtons::pressed(int index)
{
    // Taken out before closing and called last, so the callback can open the next dialog without
    // its being closed or its callback overwritten here.
    Alert::Chosen chosen = std::exchange(chosen_, nullptr);
    Alert::closeAllView();
    chosen(index);
}

void MessageBoxPanel::configUI()
{
    part("btns", [this](const Value& index) { return btns(index.integer()); });
}

void MessageBoxPanel::setData(const std::string& title, const std::string& html, const std::vector<std::string>& labels,
                              Alert::Chosen chosen)
{
    textTitle->text(title);
    showWords(*this, *textContents, html);
    const double foot = textBg->y() + textBg->height();
    // The difference between the height wanted and the present one. With the text's background
    // ending at 400 and a panel 500 high, buttons need 518, so 18 are added; without buttons the
    // panel shrinks by 40.
    stretchAt(*this, foot, foot + (labels.empty() ? BOX_FOOT_HINT : BOX_FOOT_BUTTONS) - height());
    hint->visible(labels.empty());
    buttons_.showBtn(*this, labels, std::move(chosen));
}

void BuyOKBasePanel::configUI()
{
    part("btns", [this](const Value& index) { return btns(index.integer()); });
}

void BuyOKBasePanel::setData(const std::string& text, const std::vector<std::string>& labels, Alert::Chosen chosen)
{
    showWords(*this, *besureText, text);
    buttons_.showBtn(*this, labels, std::move(chosen));
}

void BaseDialogPanel::configUI() { panelType(PanelType::prompt); }

void ConfirmationGroup::show(const std::string& text)
{
    // The style is set once, before the text is looked up by its name.
    if (styleName().empty()) styleName("base_dialog");
    showWords(*this, *named<Text>("base_dialog_contents"), text);
    // Centred last, when the height is known, and on whole pixels.
    move(toInt((Global::WIN_WIDTH - width()) / 2), toInt((Global::WIN_HEIGHT - height()) / 2));
}
