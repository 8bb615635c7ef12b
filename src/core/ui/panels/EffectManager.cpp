#include "core/ui/panels/EffectManager.h"

#include "core/mvc/Core.h"
#include "core/mvc/registry.h"
#include "core/res/URLConst.h"
#include "core/sound/SoundManager.h"
#include "core/sys/Global.h"
#include "core/ui/panels/PanelLayer.h"
#include "core/ui/panels/Screen.h"
#include "engine/display/Tween.h"

using engine::Tween;
using State = BasePanel::State;

EffectManager& EffectManager::instance()
{
    static EffectManager& manager = *new EffectManager();
    return manager;
}

void EffectManager::show(BasePanel& panel)
{
    if (panel.state_ == State::closed) {
        panel.state_ = State::queued;
        showQueue_.emplace_back(&panel);
        serve();
    } else if (panel.state_ == State::leaving && panel.parent()) {  // it has not moved yet, so it stays
        std::erase(hideQueue_, &panel);
        panel.state_ = moving_ == &panel ? State::opening : State::open;
        panel.onShown();
        if (panel.state_ == State::open) panel.onSettled();
    } else if (!panel.isShown()) {
        panel.again_ = panel.state_ != State::queued;
    }
}

void EffectManager::hide(BasePanel& panel)
{
    panel.again_ = false;
    if (panel.state_ == State::queued) {
        std::erase(showQueue_, &panel);
        panel.state_ = State::closed;
    } else if (panel.isShown()) {
        panel.state_ = State::leaving;
        hideQueue_.emplace_back(&panel);
        serve();
    }
}

void EffectManager::forget(BasePanel& panel)
{
    if (panel.state_ == State::closed) return;
    std::erase(showQueue_, &panel);
    std::erase(hideQueue_, &panel);
    panel.state_ = State::closed;
    View::screen().panel->closeView(&panel);
    if (moving_ == &panel) moving_ = nullptr;
    serve();
}

bool EffectManager::isMoveing(uint32_t uid) const
{
    if (moving_ && moving_->UID == uid && moving_->state_ != State::closing) return true;
    return std::any_of(showQueue_.begin(), showQueue_.end(), [uid](const auto& panel) { return panel->UID == uid; });
}

// The next that waits: closings first.
void EffectManager::serve()
{
    while (!moving_ && !(hideQueue_.empty() && showQueue_.empty())) {
        auto& queue = hideQueue_.empty() ? showQueue_ : hideQueue_;
        moving_ = std::move(queue.front());
        queue.pop_front();
        const Ref<BasePanel> panel = moving_;
        panel->state_ == State::queued ? open(panel) : close(panel);
    }
}

void EffectManager::open(const Ref<BasePanel>& panel)
{
    panel->state_ = State::opening;
    View::screen().panel->addView(panel);
    guard("open screen", [&] { panel->onShown(); });
    const Tween::Options ending{.easing = "easeInOut", .end = [this, panel] { opened(panel); }};
    const double width = Global::WIN_WIDTH, height = Global::WIN_HEIGHT;
    switch (panel->panelEffectType) {
    case PanelEffect::slide:
        panel->move(width, panel->restingY());
        panel->alpha(0);
        Tween::run(panel.get(), 0.55, {{"x", std::abs((640 - int(width)) >> 1)}, {"alpha", 1}}, ending);
        break;
    case PanelEffect::zoom:
        panel->pivotX(panel->width() / 2);
        panel->pivotY(panel->height() / 2);
        panel->move(width / 2, height / 2);
        panel->scale(0.2);
        panel->alpha(0.6);
        Tween::run(panel.get(), 0.4, {{"scaleX", 1}, {"scaleY", 1}, {"alpha", 1}}, ending);
        break;
    default: return opened(panel);
    }
    SoundManager::playAudio(URLConst::SOUND_PANEL);
}

void EffectManager::opened(const Ref<BasePanel>& panel)
{
    if (panel->destroyed()) return;
    moving_ = nullptr;
    if (panel->state_ == State::opening) panel->state_ = State::open;
    if (panel->panelEffectType != PanelEffect::none)
        guard("panel", [&] { Core::sendNotification(NotificationConst::NOTIFY_OPEN_PANEL_EFFECT_COMPLETE, panel); });
    if (panel->state_ == State::open) guard("open screen", [&] { panel->onSettled(); });
    serve();
}

void EffectManager::close(const Ref<BasePanel>& panel)
{
    panel->state_ = State::closing;
    if (!panel->parent()) return closed(panel);  // another has taken its place
    SoundManager::playAudio(URLConst::SOUND_PANEL);
    panel->touchable(false);
    const auto end = [this, panel] { closed(panel); };
    switch (panel->panelEffectType) {
    case PanelEffect::slide:
        Tween::run(panel.get(), 0.5, {{"x", -Global::WIN_WIDTH}, {"alpha", 0.2}}, {.easing = "easeInOutBack", .end = end});
        break;
    case PanelEffect::zoom:
        Tween::run(panel.get(), 0.4, {{"scaleX", 0.2}, {"scaleY", 0.2}, {"alpha", 0.2}}, {.easing = "easeInBack", .end = end});
        break;
    default: closed(panel);
    }
}

void EffectManager::closed(const Ref<BasePanel>& panel)
{
    moving_ = nullptr;
    panel->state_ = State::closed;
    panel->touchable(true);
    View::screen().panel->closeView(panel.get());
    const bool isWanted = std::exchange(panel->again_, false);
    guard("close screen", [&] { panel->onClosed(); });
    if (isWanted && !panel->destroyed()) show(*panel);
    serve();
    Core::sendNotification(NotificationConst::NOTIFY_HIDE_PANEL_EFFECT_COMPLETE, panel);
}
