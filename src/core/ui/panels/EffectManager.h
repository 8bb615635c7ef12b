#pragma once
#include <deque>
#include <functional>

#include "core/ui/panels/BasePanel.h"
#include "engine/display/Tween.h"

// Opens and closes panels with their transitions, one at a time: what is asked for while one plays
// waits, and closings go before openings. The end of each is announced with
// NOTIFY_OPEN_PANEL_EFFECT_COMPLETE or NOTIFY_HIDE_PANEL_EFFECT_COMPLETE, with the panel as the body.
//
// Over a battle no page opens but the battle's own. Another one that is asked for, as a late answer does, is closed
// instead, with all that its screen waits for.
//
// A request only joins a queue. One loop serves the queues, and is never entered twice: so hooks and
// observers may ask for anything, and it happens when they have returned.
class EffectManager {
public:
    static EffectManager& instance();

    void show(BasePanel& panel);
    void hide(BasePanel& panel);
    void takeOff(BasePanel& panel);                        // at once, in whatever motion it is, and unannounced
    void together(const std::function<void()>& requests);  // none of them is served before the last is made

    bool isPlayingPanelEffect() const { return bool(moving_); }
    bool isQueued(const BasePanel& panel) const;  // waiting to open
    bool isMoveing(uint32_t uid) const;           // opening, or waiting to

    // The zoom for any group, beside the queues. At the end of its way out it leaves its parent.
    static void showGroupEffect(Group& group);
    static void hideGroupEffect(Group& group);

private:
    void serve();
    bool step();
    bool makeRoomFor(const BasePanel& panel);
    void beginOpening(Ref<BasePanel> panel);
    void beginClosing(Ref<BasePanel> panel);
    void finishOpening(const Ref<BasePanel>& panel);
    void finishClosing(const Ref<BasePanel>& panel);

    std::deque<Ref<BasePanel>> showQueue_, hideQueue_;
    std::deque<Ref<BasePanel>> gone_;  // announced when the next transition has begun
    Ref<BasePanel> moving_;
    engine::Tween motion_;
    bool isOpening_ = false, isBusy_ = false;
};
