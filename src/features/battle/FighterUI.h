#pragma once
#include <map>

#include "core/figure/SkeletonSprite.h"
#include "core/ui/controls/ProcessBar.h"
#include "engine/base/Timer.h"

class Fighter;

// A fighter's figure, with the small health bar that shows after every change and the effects of its buffs.
class FighterUI : public Role {
public:
    static constexpr double ROLE_HEIGHT = 220, HP_HIDE_DUR = 1.5;

    void stand(const Fighter& fighter);               // in its slot, at the size of its unit
    void scaleTo(double fightScale, double seconds);  // times that size
    void standStill(bool isStill);
    void updateHpBar(double share);
    void flash();
    void startQuake();
    void addEffect(int32_t id, const std::string& effect);
    void removeEffect(int32_t id);
    void fall();  // fades out, and is gone

private:
    void fadeHpBar();

    Point home_;
    double unitScale_ = 1;
    Ref<ProcessBar> hpBar_;
    std::map<int32_t, Ref<SkeletonSprite>> effects_;
    engine::Tween scaling_, barFade_, quake_;
    engine::Timer flash_, fall_;
};
