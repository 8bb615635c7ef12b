#pragma once
#include <array>

#include "core/ui/panels/BaseScene.h"
#include "features/battle/BattleBoxManager.h"
#include "features/battle/BattleHead.h"
#include "features/battle/BattleMapFade.h"
#include "features/battle/CutInUI.h"
#include "features/fight/BattleConst.h"

// The scene of one battle: the map, the layers on which the fight is shown, and the controls. It decides nothing, and all
// that moves on it ends with it.
class BattleUI : public BaseScene {
public:
    Callback<void(int32_t code)> funCallback;  // a VIEWFUN of BattleConst

    // These three count from the corner of the design screen, as fighters and projectiles do.
    Ref<engine::Container> fightLayout, skillLayout, txtLayout;
    Ref<BattleBoxManager> boxUI;
    Ref<BattleMapFade> battleFadeUI;
    Ref<CutInUI> cutInUI;
    Ref<CheckBox> autoMode;
    Ref<SkeletonSprite> nextBattleBtn;
    std::array<Ref<BattleHead>, BattleConst::MAX_ROLE_CNT> headList;

    void initBattleUI(int32_t type, bool isShowTime = true);
    void updateReportCompanys(const CompanyInfoData& company1, const CompanyInfoData& company2);
    void updateBattleUI(const std::string& bg, const std::string& sound);  // what is empty stays as it is
    void updateBattleCnt(int32_t curBattleNum, int32_t maxBattleNum);
    void updateTimer(double ms);
    void updateFps(int32_t fps);
    void addBoxMoney(int32_t num);
    Ref<Group> getHead(int32_t pos) const;  // null for what is no slot
    double topBarHeight() const;

private:
    const Group* layout() const override { return hud_ ? hud_->targetGroup.get() : nullptr; }
    void configUI() override;
    void initPos() override;
    void buildLayers();
    void addBoxItem(int32_t num);

    Ref<MainBattleBaseProxy> hud_;
    double moneyNum_ = 0, itemNum_ = 0, secondsShown_ = NaN;
};
