#pragma once
#include <deque>

#include "core/ui/panels/BasePanel.h"

// Opens and closes panels with their transitions, one at a time: what is asked for while one plays
// waits, and closings go before openings. The end of each is announced with
// NOTIFY_OPEN_PANEL_EFFECT_COMPLETE or NOTIFY_HIDE_PANEL_EFFECT_COMPLETE, with the panel as the body.
class EffectManager {
public:
    static EffectManager& instance();

    void show(BasePanel& panel);
    void hide(BasePanel& panel);
    void forget(BasePanel& panel);  // a panel that is being destroyed

    bool isPlayingPanelEffect() const { return bool(moving_); }
    bool isMoveing(uint32_t uid) const;  // opening, or waiting to

private:
    void serve();
    void open(const Ref<BasePanel>& panel);
    void opened(const Ref<BasePanel>& panel);
    void close(const Ref<BasePanel>& panel);
    void closed(const Ref<BasePanel>& panel);

    std::deque<Ref<BasePanel>> showQueue_, hideQueue_;
    Ref<BasePanel> moving_;
};
