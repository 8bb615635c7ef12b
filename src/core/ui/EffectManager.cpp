/*
 * Opens and closes panels with one transition at a time. While playing_ is set, show() and hide()
 * put further panels in their queues; otherwise they go straight to open() or close(). The end of
 * a tween calls opened() or closed(), which releases playing_ and lets serve() start the next one.
 * A panel's state_ tells which queue or move it is in, so it has to change together with the
 * queues, playing_ and showing_.
 */
#include "core/ui/EffectManager.h"

#include "core/mvc/Core.h"
#include "core/mvc/registry.h"
#include "core/res/URLConst.h"
#include "core/sound/SoundManager.h"
#include "core/sys/Global.h"
#include "core/ui/PanelLayer.h"
#include "core/ui/Screen.h"
#include "engine/Tween.h"

using State = BasePanel::State;

EffectManager& EffectManager::instance()
{
    static EffectManager& manager = *new EffectManager();
    return manager;
}

void EffectManager::show(BasePanel& panel)
{
    switch (panel.state_) {
    case State::closed:
        if (!playing_) return open(&panel);
        panel.state_ = State::queued;
        showQueue_.emplace_back(&panel);
        return;
    case State::leaving:  // it has not moved yet, so it stays
        std::erase(hideQueue_, &panel);
        panel.state_ = State::open;
        panel.onShown();
        panel.onSettled();
        return;
    // A closing panel is not turned round: closed() sees again_ and shows it anew. A hide() before
    // then withdraws the wish.
    case State::closing: panel.again_ = true; return;
    default: return;
    }
}

void EffectManager::hide(BasePanel& panel)
{
    panel.again_ = false;
    if (panel.state_ == State::queued) {
        std::erase(showQueue_, &panel);
        // It was never on the screen, so it goes back without a transition and without onClosed().
        panel.state_ = State::closed;
    } else if (panel.isShown() && playing_) {
        panel.state_ = State::leaving;
        hideQueue_.emplace_back(&panel);
    } else if (panel.isShown()) {
        close(&panel);
    }
}

void EffectManager::forget(BasePanel& panel)
{
    std::erase(showQueue_, &panel);
    std::erase(hideQueue_, &panel);
    if (panel.state_ == State::closed) return;
    engine::Tween::stopAll(&panel);
    View::screen().panel->closeView(&panel);
    // Has to be worked out before state_ and showing_ are reset below. If the panel was the one in
    // motion, its stopped tween will not release playing_, so that is done here, or the queues
    // would stand still.
    bool moving = showing_ == &panel || panel.state_ == State::closing;
    panel.state_ = State::closed;
    if (showing_ == &panel) showing_ = nullptr;
    if (!moving) return;
    playing_ = false;
    serve();
}

bool EffectManager::isMoveing(uint32_t uid) const
{
    // Counts the panel that opens and those that wait to open, not one that is closing.
    auto is = [uid](const Ref<BasePanel>& panel) { return panel && panel->UID == uid; };
    return is(showing_) || std::any_of(showQueue_.begin(), showQueue_.end(), is);
}

void EffectManager::open(const Ref<BasePanel>& panel)
{
    panel->state_ = State::opening;
    View::screen().panel->addView(panel);
    if (panel->panelEffectType == PanelEffect::none) {
        panel->state_ = State::open;
        panel->onShown();
        panel->onSettled();
        return;
    }
    SoundManager::playAudio(URLConst::SOUND_PANEL);
    playing_ = true;
    showing_ = panel;
    const double width = Global::WIN_WIDTH, height = Global::WIN_HEIGHT;
    if (panel->panelEffectType == PanelEffect::slide) {
        panel->move(width, 0);
        panel->alpha(0);
        // Ends with a 640 wide panel in the middle: a width of 640 gives x 0, and 720 gives 40.
        tween(panel, 0.55, {{"x", std::abs((640 - int(width)) >> 1)}, {"y", 0}, {"alpha", 1}}, "easeInOut",
              &EffectManager::opened);
    } else {
        // The pivot goes to the middle so that the panel grows about its centre, which move() puts
        // at the middle of the window.
        panel->pivotX(panel->width() / 2);
        panel->pivotY(panel->height() / 2);
        panel->move(width / 2, height / 2);
        panel->scale(0.2);
        panel->alpha(0.6);
        tween(panel, 0.4, {{"scaleX", 1}, {"scaleY", 1}, {"alpha", 1}}, "easeInOut", &EffectManager::opened);
    }
    panel->onShown();
}

void EffectManager::opened(const Ref<BasePanel>& panel)
{
    // Released before the notification, so a listener that shows another panel can start it at
    // once.
    showing_ = nullptr;
    playing_ = false;
    // A panel hidden during its opening is already leaving. It keeps that state, gets no
    // onSettled(), and serve() closes it.
    if (panel->state_ == State::opening) panel->state_ = State::open;
    Core::sendNotification(NotificationConst::NOTIFY_OPEN_PANEL_EFFECT_COMPLETE, panel);
    if (panel->state_ == State::open) panel->onSettled();
    serve();
}

void EffectManager::close(const Ref<BasePanel>& panel)
{
    SoundManager::playAudio(URLConst::SOUND_PANEL);
    panel->state_ = State::closing;
    panel->touchable(false);
    if (showing_ == panel) showing_ = nullptr;
    playing_ = true;
    switch (panel->panelEffectType) {
    case PanelEffect::slide:
        return tween(panel, 0.5, {{"x", -Global::WIN_WIDTH}, {"y", 0}, {"alpha", 0.2}}, "easeInOutBack", &EffectManager::closed);
    case PanelEffect::zoom:
        return tween(panel, 0.4, {{"scaleX", 0.2}, {"scaleY", 0.2}, {"alpha", 0.2}}, "easeInBack", &EffectManager::closed);
    // Without a transition, closed() runs within this call and releases playing_ again.
    default: return closed(panel);
    }
}

void EffectManager::closed(const Ref<BasePanel>& panel)
{
    playing_ = false;
    panel->state_ = State::closed;
    panel->touchable(true);
    View::screen().panel->closeView(panel.get());
    panel->onClosed();
    // again_ is cleared as it is read, so one wish reopens the panel once. If onClosed() has
    // started another transition, show() queues it.
    if (std::exchange(panel->again_, false) && !panel->destroyed()) show(*panel);
    serve();
    Core::sendNotification(NotificationConst::NOTIFY_HIDE_PANEL_EFFECT_COMPLETE, panel);
}

// The next that waits: closings first. An opening without a transition does not hold up those behind it.
void EffectManager::serve()
{
    while (!playing_ && !(hideQueue_.empty() && showQueue_.empty())) {
        auto& queue = hideQueue_.empty() ? showQueue_ : hideQueue_;
        // Taken out of the queue before it is opened or closed, as the calls behind that may
        // change the queues themselves.
        Ref<BasePanel> panel = std::move(queue.front());
        queue.pop_front();
        // Both queues hold plain panels; the state tells a waiting opening from a waiting closing.
        guard("panel", [&] { panel->state_ == State::queued ? open(panel) : close(panel); });
    }
}

void EffectManager::tween(const Ref<BasePanel>& panel, double seconds, std::vector<std::pair<std::string, double>> targets,
                          const char* easing, void (EffectManager::*end)(const Ref<BasePanel>&))
{
    // Ends a transition still running on this panel, or two would pull at the same properties. The
    // callback below holds a reference, which keeps the panel alive until the end.
    engine::Tween::stopAll(panel.get());
    engine::Tween::run(panel.get(), seconds, std::move(targets),
                       {.easing = easing, .end = [this, panel, end] { (this->*end)(panel); }});
}
