#pragma once
#include "core/figure/SkeletonSprite.h"
#include "layouts/main_battle.h"

struct FighterData;
class SecretaryHeadProxy;

// One slot of the bottom bar: a fighter's portrait and bars. It glows while her ultimate can be cast by a tap.
class BattleHead : public BattleCharBaseProxy {
public:
    explicit BattleHead(Ref<Group> group);
    ~BattleHead() override;
    void init() override;

    Callback<void()> superSkillCallBack;  // tapped while it glows

    void initData(const FighterData* data);  // null: nobody stands in this slot
    void updateBars(const FighterData& data);
    void updateSuperSkillCDView(bool isReady);
    void updateHeadState(bool isGrey);
    void dead();

private:
    void showGlow();

    Ref<SecretaryHeadProxy> face_;
    Ref<Group> placeholder_;
    Ref<SkeletonSprite> glow_;
    bool isReady_ = false, isGrey_ = false;
};
