/*
 * Shows toasts, dialogs and the waiting mask, all in the prompt layer and all driven by one shared
 * State. Toasts come at once, from a paced queue, or from a second queue that collects them while
 * the window is hidden; both queues end in showText(). The mask has two timers, one for a delayed
 * start and one that ends it when no answer comes. close() ends the waiting and the ordinary
 * dialogs, but what confirm() shows stays until it is tapped away or clear() is called.
 */
#include "core/alert/Alert.h"

#include <deque>

#include "core/alert/dialogs.h"
#include "core/figure/SkeletonSprite.h"
#include "core/mvc/registry.h"
#include "core/res/URLConst.h"
#include "core/res/lang.h"
#include "core/sys/Global.h"
#include "core/ui/UIConst.h"
#include "core/ui/controls/Text.h"
#include "core/ui/controls/images.h"
#include "core/ui/panels/Screen.h"
#include "core/utils/Recycler.h"
#include "core/utils/TouchUtils.h"
#include "engine/base/Loop.h"
#include "engine/base/Timer.h"
#include "engine/base/mistakes.h"
#include "engine/display/Tween.h"

namespace {

constexpr double TOAST_GAP = 200, TOAST_RISE = 250;
constexpr size_t MOST_TOASTS = 100;  // that wait: twenty seconds of them
constexpr double MISSED_GAP = 700;   // none covers another on its way
constexpr size_t MOST_MISSED = 30;

// One toast: a text on a sheet that fits it.
class ShowTextRender : public engine::Container {
public:
    void init() override
    {
        name("toast");
        touchable(false);
        add(sheet_ = make<ScaleImage>());
        sheet_->bg("Tipsbase.png");
        sheet_->scale9Grid({10, 10, 108, 16});
        add(label_ = make<Text>());
        label_->styleName(UIConst::TEXT_STYLE);
        label_->color(UIConst::COLOR_WHITE);
        label_->width(500);
        label_->height(300);
        label_->size(30);
        label_->isHtml = true;
    }

    void show(const std::string& text)
    {
        // The text comes first, as the sheet is measured from it. Letters 200 wide give a sheet of
        // 230, with 15 free on either side; subtracting letters.x and letters.y makes up for where
        // the letters begin inside the label.
        label_->text(text);
        const Rect letters = label_->textBounds();
        sheet_->width(letters.width + 30);
        sheet_->height(letters.height + 20);
        label_->placeExactly(15 - letters.x, 10 - letters.y);
        // Also undoes the rise of an earlier use, because toasts are recycled.
        place((Global::WIN_WIDTH - sheet_->width()) / 2, (Global::WIN_HEIGHT - sheet_->height()) / 2);
    }

private:
    Ref<ScaleImage> sheet_;
    Ref<Text> label_;
};

// The mask that covers the screen while the server is asked.
class MaskBlackUI : public engine::Container {
public:
    void init() override
    {
        name("waiting");
        add(sheet_ = make<engine::Quad>(Global::WIN_WIDTH, Global::WIN_HEIGHT, 0x000000));
        add(label_ = make<Text>());
        label_->width(400);
        label_->height(60);
        label_->color(UIConst::COLOR_WHITE);
        label_->fontName(UIConst::FONT_TONGTI2);  // its dark edge reads on any screen
        add(spinner_ = make<SkeletonSprite>());
        spinner_->initRes(URLConst::UI_refresh, {}, true);
    }

    void show(const std::string& text, double alpha)
    {
        sheet_->alpha(alpha);
        label_->text(text);
        const Rect letters = label_->textBounds();
        label_->move((Global::WIN_WIDTH - letters.width) / 2, (Global::WIN_HEIGHT - letters.height) / 2 - 100);
        spinner_->place(Global::WIN_WIDTH / 2, label_->y() + 100);
        spinner_->start();
    }

    void hide()
    {
        // Stopped as well as removed, since the mask is kept for the next wait.
        spinner_->stop();
        removeFromParent();
    }

private:
    Ref<engine::Quad> sheet_;
    Ref<Text> label_;
    Ref<SkeletonSprite> spinner_;
};

// What the functions of this file share. The toasts' container also holds the waiting mask, and
// the mask and the confirmation are made at first use and then kept.
struct State {
    Ref<engine::Container> toasts = make<engine::Container>();
    Recycler<ShowTextRender> spareToasts;
    // texts waits for its turn at the pace of TOAST_GAP; missed holds what came while the window
    // was hidden.
    std::deque<std::string> texts, missed;
    // In this order they serve texts, missed, the end of the mask and its delayed start.
    engine::Timer pacing, recalling, waitEnd, waitStart;
    Ref<MaskBlackUI> mask;
    Ref<engine::DisplayObject> confirmation;
    Ref<engine::Quad> confirmBackground;
    // Besides being the answer to a tap, a callback here keeps wait() from covering the
    // confirmation.
    Callback<void()> dismissed;
};

State& state()
{
    // Not deleted, so its display objects aren't torn down among the other statics when the
    // program ends.
    static State& state = *new State();
    return state;
}

engine::Container* prompt() { return View::screen().prompt.get(); }

void showNextText()
{
    // The timer stops one beat after the last toast. A text that comes within that beat still
    // keeps its distance from the one before.
    if (state().texts.empty()) return state().pacing.stop();
    std::string text = std::move(state().texts.front());
    state().texts.pop_front();
    Alert::showText(text);
}

// Those that came while the window was hidden, once it can be seen.
void showNextMissed()
{
    // The timer goes on while the window is hidden and nothing is taken from the queue; otherwise
    // showText() would only put the text back at its end.
    if (!engine::Loop::instance().active()) return;
    if (state().missed.empty()) return state().recalling.stop();
    const std::string text = std::move(state().missed.front());
    state().missed.pop_front();
    Alert::showText(text);
}

// Answers who waited for its end.
Callback<void()> takeConfirmationAway()
{
    // Hands the callback back instead of calling it, so that a tap can run it and clear() can drop
    // it. The confirmation is already gone by then, so the callback may open a new one.
    if (!state().confirmation) return {};
    state().confirmation->removeFromParent();
    state().confirmBackground->removeFromParent();
    return std::exchange(state().dismissed, nullptr);
}

void backgroundTouched(engine::TouchEvent& touch)
{
    if (TouchUtils::getIsTouch(touch)) takeConfirmationAway()();
}

template <class View> void closeIfOpen(View& view)
{
    if (view.isActive()) view.close();
}

}  // namespace

void Alert::showText(const std::string& text)
{
    if (!engine::Loop::instance().active()) {
        state().missed.push_back(text);
        // The oldest gives way: with 30 waiting, the 31st pushes out the first.
        if (state().missed.size() > MOST_MISSED) state().missed.pop_front();
        if (!state().recalling.running()) state().recalling.every(MISSED_GAP, showNextMissed);
        return;
    }
    prompt()->add(state().toasts);  // above a dialog that came later, so that it can be read
    Ref<ShowTextRender> toast = state().spareToasts.get();
    if (!toast) toast = make<ShowTextRender>();
    toast->show(text);
    state().toasts->add(toast);
    // The callback holds the toast until the rise of one second is over, then gives it back for
    // reuse.
    engine::Tween::run(toast.get(), 1, {{"y", toast->y() - TOAST_RISE}}, {.easing = "easeOutIn", .end = [toast] {
                                                                              toast->removeFromParent();
                                                                              state().spareToasts.push(toast);
                                                                          }});
}

void Alert::showTexts(const std::vector<std::string>& texts)
{
    // Beyond the limit the oldest are dropped: with 100 waiting, five new ones cost the first
    // five.
    state().texts.insert(state().texts.end(), texts.begin(), texts.end());
    while (state().texts.size() > MOST_TOASTS) state().texts.pop_front();
    // A running timer will reach the new texts by itself. Only when none runs is it started, and
    // the first text is then shown without waiting for a beat.
    if (texts.empty() || state().pacing.running()) return;
    state().pacing.every(TOAST_GAP, showNextText);
    showNextText();
}

void Alert::confirm(const std::string& text, Callback<void()> dismissed)
{
    close();
    State& s = state();
    // An earlier confirmation that is still open is reused with the new text, and its callback is
    // replaced without being called.
    s.dismissed = std::move(dismissed);
    if (!s.confirmation) {
        s.confirmation = make<ConfirmationGroup>();
        s.confirmBackground = make<engine::Quad>(Global::WIN_WIDTH, Global::WIN_HEIGHT, 0x000000);
        s.confirmBackground->alpha(UIConst::MASK_ALPHA);
        s.confirmBackground->onTouch().add(backgroundTouched);
    }
    static_cast<ConfirmationGroup&>(*s.confirmation).show(text);
    prompt()->add(s.confirmBackground);  // above a card of the same layer, which would leave nothing of it to tap
    prompt()->add(s.confirmation);
}

void Alert::messageBox(const std::string& title, const std::string& html, const std::vector<std::string>& buttons, Chosen chosen)
{
    View::messageBoxView().setData(title, html, buttons, std::move(chosen));
    View::messageBoxView().show();
}

void Alert::showBuyOkBaseUI(const std::string& text, const std::vector<std::string>& buttons, Chosen chosen)
{
    View::buyOKBaseView().setData(text, buttons, std::move(chosen));
    View::buyOKBaseView().show();
}

void Alert::showCostConfirm(const std::string& text, int options, const std::string& tag)
{
    const std::string ok = getLang("lang_39"), cancel = getLang("lang_45");
    std::vector<std::string> labels;
    // The order fixes the answers below. CANCEL and CONFIRM together are 3 and give cancel as
    // button 0 and ok as button 1; SINGLEOK alone gives one button and no answer.
    if (options & CANCEL) labels.push_back(cancel);
    if (options & CONFIRM) labels.push_back(ok);
    if (options & SINGLEOK) labels.push_back(ok);
    // Only a dialog with two buttons has an answer.
    showBuyOkBaseUI(text, labels, [labels, cancel, tag](int button) {
        if (labels.size() < 2 || !answerDialog) return;
        // Button 0 answers only when it is the cancel button, as two other options together would
        // put an ok there.
        if (button == 0 && labels[0] == cancel) answerDialog(CANCEL, tag);
        if (button == 1) answerDialog(CONFIRM, tag);
    });
}

void Alert::wait(const std::string& text, double alpha, double seconds)
{
    State& s = state();
    if (s.dismissed) return;  // what leads out of a lost connection stays within reach: no answer will come
    if (!s.mask) s.mask = make<MaskBlackUI>();
    s.mask->show(text.empty() ? getLang("linkServering") : text, alpha);
    // Added last to the container, and the container last to the layer, so the mask lies over
    // toasts and dialogs alike.
    s.toasts->add(s.mask);
    prompt()->add(s.toasts);
    // A delayed start still pending would otherwise show the mask again after this wait.
    s.waitStart.stop();
    s.waitEnd.once(seconds * 1000, [] {
        engine::noteMistake("No answer came", "the waiting mask ended by itself");
        close();
    });
}

void Alert::delayWait(double delay, double seconds)
{
    // A newer request replaces the pending one. With no delay the mask is shown at once.
    state().waitStart.stop();
    if (delay <= 0) return wait("", 0.2, seconds);
    state().waitStart.once(delay * 1000, [seconds] { wait("", 0.2, seconds); });
}

void Alert::close()
{
    State& s = state();
    s.waitEnd.stop();
    s.waitStart.stop();
    closeAllView();
    if (s.mask) s.mask->hide();
}

void Alert::clear()
{
    close();
    // The returned callback is dropped on purpose: nobody has answered, and the way back to login
    // is already under way.
    takeConfirmationAway();
    // The toast timers aren't stopped here; they find their queues empty and stop by themselves.
    state().texts.clear();
    state().missed.clear();
    state().toasts->removeAll();
}

void Alert::closeAllView()
{
    closeIfOpen(View::messageBoxView());
    closeIfOpen(View::buyOKBaseView());
    closeIfOpen(View::baseDialogView());
}
