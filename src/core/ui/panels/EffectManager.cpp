/*
 * Runs the queues of panels that wait to open or close. show() and hide() note a request and call
 * serve(), which repeats step() until nothing is due or a transition has to end first; the end of
 * that transition calls serve() again. moving_ holds the panel in transition and isOpening_ says
 * which way it goes. A panel passes from closed through opening to open and then closing, and
 * takeOff() makes it closed from whatever state it is in.
 */
#include "core/ui/panels/EffectManager.h"

#include "core/mvc/Core.h"
#include "core/mvc/registry.h"
#include "core/res/URLConst.h"
#include "core/sound/SoundManager.h"
#include "core/sys/Global.h"
#include "core/ui/panels/PanelLayer.h"
#include "core/ui/panels/Screen.h"
#include "engine/display/Stage.h"

using engine::Tween;
using State = BasePanel::State;

namespace {

Ref<BasePanel> takeFirst(std::deque<Ref<BasePanel>>& queue)
{
    Ref<BasePanel> first = std::move(queue.front());
    queue.pop_front();
    return first;
}

// Nobody can ask for a page in a battle: this one was asked for before, and would bury the fight.
bool isTooLate(const Ref<BasePanel>& panel)
{
    const Ref<BaseScene>& scene = View::screen().currentBg();
    return scene && scene->sceneId == SceneId::battle && panel->panelType() == PanelType::page && !panel->isOfBattle;
}

// The group stays where it is.
void pivotAtCentre(Group& group)
{
    // The position is that of the pivot, so both move together: at x 0 with pivot 0 and width 200,
    // both become 100. A second call changes nothing.
    group.move(group.x() + group.width() / 2 - group.pivotX(), group.y() + group.height() / 2 - group.pivotY());
    group.pivotX(group.width() / 2);
    group.pivotY(group.height() / 2);
}

// Some pages have pictures that are wider than the window. Beside a page that moves they would show.
void crop(BasePanel& panel)
{
    if (!panel.bgImage) return;
    const Rect window{panel.bgImage->x(), panel.bgImage->y(), panel.bgImage->width(), panel.bgImage->height()};
    panel.clip(&window);
}

Tween zoomIn(Group& group, Callback<void()> end)
{
    group.scale(0.2);
    group.alpha(0.6);
    return Tween::run(&group, 0.4, {{"scaleX", 1}, {"scaleY", 1}, {"alpha", 1}}, {.easing = "easeInOut", .end = end});
}

Tween zoomOut(Group& group, Callback<void()> end)
{
    return Tween::run(&group, 0.4, {{"scaleX", 0.2}, {"scaleY", 0.2}, {"alpha", 0.2}}, {.easing = "easeInBack", .end = end});
}

}  // namespace

EffectManager& EffectManager::instance()
{
    // Never deleted, so it can still be used while other static objects are destroyed.
    static EffectManager& manager = *new EffectManager();
    return manager;
}

void EffectManager::show(BasePanel& panel)
{
    // A panel that is closing does not count as wanted, so it is queued here and opens again once
    // it is off the layer.
    if (panel.isWanted() || panel.destroyed()) return;
    showQueue_.emplace_back(&panel);
    serve();
}

void EffectManager::hide(BasePanel& panel)
{
    const Ref<BasePanel> alive(&panel);
    std::erase(showQueue_, &panel);
    if (!panel.isShown()) return;
    together([&] {
        // Set at once, even if the closing has to wait, so that a second hide() finds the panel
        // not shown and does not queue it twice.
        panel.state_ = State::closing;
        hideQueue_.push_back(alive);
        panel.touchable(false);
        engine::Stage::instance().cancelTouchOn(&panel);
    });
}

void EffectManager::takeOff(BasePanel& panel)
{
    if (panel.state_ == State::closed) return;
    const Ref<BasePanel> alive(&panel);
    together([&] {
        // Set before onClosed(), so that a takeOff() from within that hook returns at once.
        panel.state_ = State::closed;
        std::erase(hideQueue_, &panel);
        if (moving_ == &panel) {
            moving_ = nullptr;
            motion_.stop();
        }
        panel.touchable(true);
        panel.clip(nullptr);
        View::screen().panel->closeView(&panel);
        panel.onClosed();
    });
}

void EffectManager::together(const std::function<void()>& requests)
{
    // While the flag is set, serve() returns at once. After a nested call it stays set, and the
    // outermost one serves all that was asked for.
    const bool wasBusy = std::exchange(isBusy_, true);
    guard("screen", requests);
    isBusy_ = wasBusy;
    serve();
}

bool EffectManager::isQueued(const BasePanel& panel) const
{
    return std::find(showQueue_.begin(), showQueue_.end(), &panel) != showQueue_.end();
}

bool EffectManager::isMoveing(uint32_t uid) const
{
    if (moving_ && isOpening_ && moving_->UID == uid) return true;
    return std::any_of(showQueue_.begin(), showQueue_.end(), [uid](const auto& panel) { return panel->UID == uid; });
}

void EffectManager::serve()
{
    if (std::exchange(isBusy_, true)) return;
    engine::Finally done([this] { isBusy_ = false; });
    while (step()) {}
}

// Does the one thing that is due. False when there is none, or a motion has to end first.
bool EffectManager::step()
{
    if (const auto late = std::ranges::find_if(showQueue_, isTooLate); late != showQueue_.end()) {
        const Ref<BasePanel> panel = *late;
        // Taken out of the queue before close(), or the loop would find it again.
        showQueue_.erase(late);
        guard("close screen", [&] { panel->close(); });
    } else if (moving_ && !motion_.running()) {
        // A panel without a transition comes here too, since motion_ is not running then, and is
        // finished without waiting.
        const Ref<BasePanel> panel = std::exchange(moving_, nullptr);
        if (isOpening_) {
            finishOpening(panel);
        } else {
            finishClosing(panel);
            const Ref<BasePanel> front = View::screen().panel->top();
            if (front && front->isShown()) guard("panel", front->onFront);
        }
    } else if (!moving_ && !hideQueue_.empty()) {
        beginClosing(takeFirst(hideQueue_));
    } else if (!moving_ && !showQueue_.empty()) {
        if (!makeRoomFor(*showQueue_.front())) beginOpening(takeFirst(showQueue_));
    } else if (!gone_.empty()) {
        // Reached while a transition runs as well as when nothing else is left: a set moving_
        // keeps the two branches above from being taken.
        guard("panel", [&] { Core::sendNotification(NotificationConst::NOTIFY_HIDE_PANEL_EFFECT_COMPLETE, takeFirst(gone_)); });
    } else {
        return false;
    }
    return true;
}

// Those that it replaces go without a transition. True when there were any: their owners may have changed the queues.
bool EffectManager::makeRoomFor(const BasePanel& panel)
{
    PanelLayer& layer = *View::screen().panel;
    // The panel is read only here: the closings below may take it out of the queue, which may free
    // it.
    const std::vector<Ref<BasePanel>> replaced = layer.replacedBy(panel);
    for (const Ref<BasePanel>& other : replaced) {
        // The close() of an earlier one may have taken this one off already.
        if (!layer.closeView(other.get())) continue;
        if (other->isShown()) guard("close screen", [&] { other->close(); });
        // Also takes it out of hideQueue_, where close() may just have put it, so that no
        // transition follows.
        finishClosing(other);
    }
    return !replaced.empty();
}

void EffectManager::beginOpening(Ref<BasePanel> panel)
{
    moving_ = panel;
    isOpening_ = true;
    panel->state_ = State::opening;
    View::screen().panel->addView(panel);
    guard("open screen", [&] { panel->onShown(); });
    // onShown() may have taken the panel off, which clears moving_. Without a transition, step()
    // finishes the opening next.
    if (moving_ != panel || panel->panelEffectType == PanelEffect::none) return;

    crop(*panel);
    const Callback<void()> end(this, &EffectManager::serve);
    const double width = Global::WIN_WIDTH, height = Global::WIN_HEIGHT;
    if (panel->panelEffectType == PanelEffect::slide) {
        panel->move(width, panel->restingY());
        panel->alpha(0);
        const Tween::Targets rest{{"x", std::abs((640 - int(width)) >> 1)}, {"alpha", 1}};
        motion_ = Tween::run(panel.get(), 0.55, rest, {.easing = "easeInOut", .end = end});
    } else {
        // Scaling works from the pivot, so the pivot has to be the panel's centre, which is then
        // set on the middle of the window.
        pivotAtCentre(*panel);
        panel->move(width / 2, height / 2);
        motion_ = zoomIn(*panel, end);
    }
    SoundManager::playAudio(URLConst::SOUND_PANEL);
}

void EffectManager::finishOpening(const Ref<BasePanel>& panel)
{
    panel->clip(nullptr);
    // A hide() during the opening has already made the state closing. That must stand, for the
    // panel waits in hideQueue_.
    if (panel->state_ == State::opening) panel->state_ = State::open;
    if (panel->panelEffectType != PanelEffect::none)
        guard("panel", [&] { Core::sendNotification(NotificationConst::NOTIFY_OPEN_PANEL_EFFECT_COMPLETE, panel); });
    // Asked again, since an observer of the notification may have closed the panel just now.
    if (panel->state_ == State::open) guard("open screen", [&] { panel->onSettled(); });
}

void EffectManager::beginClosing(Ref<BasePanel> panel)
{
    moving_ = panel;
    isOpening_ = false;
    crop(*panel);
    const Callback<void()> end(this, &EffectManager::serve);
    if (panel->panelEffectType == PanelEffect::slide) {
        const Tween::Targets away{{"x", -Global::WIN_WIDTH}, {"alpha", 0.2}};
        motion_ = Tween::run(panel.get(), 0.5, away, {.easing = "easeInOutBack", .end = end});
    } else if (panel->panelEffectType == PanelEffect::zoom) {
        motion_ = zoomOut(*panel, end);
    }
    SoundManager::playAudio(URLConst::SOUND_PANEL);
}

void EffectManager::finishClosing(const Ref<BasePanel>& panel)
{
    if (!isQueued(*panel)) panel->scrollToBeginning();  // else it has been filled for its next opening
    takeOff(*panel);
    gone_.push_back(panel);
}

void EffectManager::showGroupEffect(Group& group)
{
    Tween::stopAll(&group);
    pivotAtCentre(group);
    zoomIn(group, {});
}

void EffectManager::hideGroupEffect(Group& group)
{
    // A zoom in that still runs would work against this one on the same properties. The pivot
    // stays as showGroupEffect() left it.
    Tween::stopAll(&group);
    zoomOut(group, {&group, &Group::removeFromParent});
}
