#pragma once
#include <deque>

#include "core/ui/BasePanel.h"

// Opens and closes panels with their transitions, one at a time: what is asked for while one plays
// waits, and closings go before openings. The end of each is announced with
// NOTIFY_OPEN_PANEL_EFFECT_COMPLETE or NOTIFY_HIDE_PANEL_EFFECT_COMPLETE, with the panel as the body.
class EffectManager {
public:
    static EffectManager& instance();

    void show(BasePanel& panel);
    void hide(BasePanel& panel);
    void forget(BasePanel& panel);  // a panel that is being destroyed

    bool isPlayingPanelEffect() const { return playing_; }
    bool isMoveing(uint32_t uid) const;  // opening, or waiting to

private:
    void open(const Ref<BasePanel>& panel);
    void close(const Ref<BasePanel>& panel);
    void opened(const Ref<BasePanel>& panel);
    void closed(const Ref<BasePanel>& panel);
    void serve();
    void tween(const Ref<BasePanel>& panel, double seconds, std::vector<std::pair<std::string, double>> targets,
               const char* easing, void (EffectManager::*end)(const Ref<BasePanel>&));

    std::deque<Ref<BasePanel>> showQueue_, hideQueue_;
    Ref<BasePanel> showing_;
    bool playing_ = false;
};
