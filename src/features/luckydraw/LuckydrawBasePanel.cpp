/*
 * Shows the offers of the lucky draw in a list with a single row. setData wraps the whole vector
 * as one value, and the cell's fill takes it out again and deals the pools to the gold, diamond
 * and VIP offers. The free times and the count of free gold draws come from BonusController, which
 * must have taken them in before the panel is filled.
 */
#include "features/luckydraw/LuckydrawBasePanel.h"

#include "core/mvc/registry.h"
#include "core/res/lang.h"
#include "core/utils/StringUtils.h"
#include "core/utils/TimeManager.h"
#include "features/luckydraw/BonusController.h"
#include "features/luckydraw/offers.h"

namespace {

// The list's only row: all pools, in the order that the server keeps to.
class BcLuckydrawCell : public BcLuckydrawBaseCell {
    // These are positions in the vector and must match the server's first list; neither gid nor id
    // is looked at here.
    enum Place : size_t { GOLD_ONE, GOLD_TEN, DIAMOND_ONE, DIAMOND_TEN, VIP };

    void configUI() override
    {
        gold_ = make<ChestOfferProxy>(baseGoldbuy, TimeConst::TIME_UPDATE_LUCKY_DRAW_GOLD_TIME, "baseGoldbuy_btnGoldbuy");
        diamond_ =
            make<ChestOfferProxy>(baseDiamondbuy, TimeConst::TIME_UPDATE_LUCKY_DRAW_DIAMOND_TIME, "baseDiamondbuy_btnDiamondbuy");
        vip_ = make<BaseVipBuyProxy>(baseVipbuy);
        part("baseGoldBuyProxy", gold_);
        part("baseDiamondbuyProxy", diamond_);
    }

    void fill(const Value& row) override
    {
        const auto& pools = row.as<std::vector<BonusInfoData>>();
        // An offer needs its last pool, which also guards the indexing below: with four pools, 4 >
        // 3 shows the diamond chest and 4 > 4 fails for the VIP one.
        baseGoldbuy->visible(pools.size() > GOLD_TEN);
        baseDiamondbuy->visible(pools.size() > DIAMOND_TEN);
        baseVipbuy->visible(pools.size() > VIP);
        if (baseGoldbuy->visible()) showGold(pools[GOLD_ONE], pools[GOLD_TEN]);
        if (baseDiamondbuy->visible()) showDiamond(pools[DIAMOND_ONE], pools[DIAMOND_TEN]);
        if (baseVipbuy->visible()) vip_->setData(pools[VIP]);
    }

    void showGold(const BonusInfoData& one, const BonusInfoData& ten)
    {
        const int32_t left = Controller::bonus().freeRemailCnt();
        const std::string counts = StringUtils::outOf(left, one.freeMaxCnt);
        // With no free draw left the last value is false, and the offer shows its text without a
        // countdown.
        gold_->setData(one, ten,
                       {Controller::bonus().goldTime(), left > 0 ? getLang("lang_64", {counts}) : getLang("lang_41"), left > 0});
    }

    void showDiamond(const BonusInfoData& one, const BonusInfoData& ten)
    {
        // A value other than 1 or 0 leaves the text as it is.
        if (one.bonusDiamondFirst == 1) baseDiamondbuy_diamondbuyDesc->text(getLang("lang_112"));
        if (one.bonusDiamondFirst == 0) baseDiamondbuy_diamondbuyDesc->text(getLang("diamondDrawTitle"));
        // isLeft keeps its default of true, so the time alone decides when this draw is free.
        diamond_->setData(one, ten, {Controller::bonus().diamondTime(), getLang("lang_40")});
    }

    Ref<ChestOfferProxy> gold_, diamond_;
    Ref<BaseVipBuyProxy> vip_;
};

}  // namespace

void LuckydrawBasePanel::configUI()
{
    panelEffectType = PanelEffect::zoom;
    isClosePanelByClickMask = true;
    baseMain_baseList->setCellRender<BcLuckydrawCell>();
}

void LuckydrawBasePanel::setData(const std::vector<BonusInfoData>& pools)
{
    baseMain_baseList->dataProvider(Value::list({Value::of(pools)}));
}
