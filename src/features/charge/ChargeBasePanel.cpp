/*
 * Shows the player's VIP level and experience, and switches between the product list and the
 * privilege pager. setData() stores the scale and the highest level first, because updateData()
 * calculates with both. The level the pager should go to waits in nextVipLevel_ until
 * turnToNextLevel() uses it up.
 */
#include "features/charge/ChargeBasePanel.h"

#include "core/res/lang.h"
#include "core/utils/StringUtils.h"
#include "features/platform/Platform.h"
#include "widgets/pictures.h"

namespace {

class BcChargeListCell : public BcChargelistBaseCell {
    void configUI() override
    {
        onTap([this] {
            // The row is read at the tap, not when the handler is set, so a cell that has been
            // given another product sells the one it shows.
            const ChargeInfoData& product = data().as<ChargeInfoData>();
            Platform::curPlatform().pay(std::to_string(product.id), product.name, product.price);
        });
    }

    void fill(const Value& row) override
    {
        const ChargeInfoData& product = row.as<ChargeInfoData>();
        showPicture(bcChargeIcon_image, product.icon);
        RecommendIcon->visible(product.isRecommend != 0);
        mailTitle->text(product.name);
        joinLevel->text(product.desc);
        chargePrice->text(getLang("lang_80", {product.price}));
    }
};

}  // namespace

void ChargeBasePanel::configUI()
{
    panelEffectType = PanelEffect::zoom;
    pager = make<ChargeVipProxy>(baseMain_GVip);
    baseMain_GCharge_chargeList->setCellRender<BcChargeListCell>();
    baseMain_btnRank->onClick = {this, &ChargeBasePanel::changeVipProxy};
}

void ChargeBasePanel::setData(const ChargeScreenData& screen)
{
    // updateData() divides by the scale, so 0 is replaced by 1.
    scale_ = screen.scale == 0 ? 1 : screen.scale;
    maxVipLevel_ = screen.vipLevelMax;
    updateData(screen.vipLevel, screen.vipExpCur, screen.vipExpMax);
    baseMain_GCharge_chargeList->dataProvider(screen.charges);
}

void ChargeBasePanel::updateData(int32_t vipLevel, int32_t vipExpCur, int32_t vipExpMax)
{
    const bool isTop = vipLevel >= maxVipLevel_;
    // Experience turned into money: with 400 of 1000 held and a scale of 10, 60 is missing. The
    // cast keeps the fraction and avoids an overflow of the subtraction.
    const double missing = (double(vipExpMax) - vipExpCur) / scale_;
    const int32_t nextLevel = isTop ? vipLevel : vipLevel + 1;
    // The exchange stands first so that the new level is stored in any case. A mere gain of
    // experience on a shown panel sets no target, which leaves the pager where the player turned
    // it.
    if (std::exchange(vipLevel_, vipLevel) != vipLevel || !isShown()) nextVipLevel_ = nextLevel;
    baseMain_vipLv->text(std::to_string(vipLevel));
    baseMain_nextVIP->text(isTop ? getLang("lang_79") : getLang("nextVipP", {StringUtils::decimal(missing), nextLevel}));
    baseMain_VIPEXP->num(double(vipExpCur) / vipExpMax);
    baseMain_VIPEXP->text(StringUtils::outOf(vipExpCur, vipExpMax));
}

void ChargeBasePanel::showPage(bool isChargeList)
{
    baseMain_GCharge->visible(isChargeList);
    baseMain_GVip->visible(!isChargeList);
    baseMain_btnRank->label(getLang(isChargeList ? "lang_78" : "lang_77"));
}

void ChargeBasePanel::turnToNextLevel()
{
    // Without a waiting target the pager gets its own level again, which still makes it call for
    // that level's text.
    pager->setData(std::exchange(nextVipLevel_, std::nullopt).value_or(pager->level()), maxVipLevel_);
}

void ChargeBasePanel::changeVipProxy()
{
    showPage(!isShowChargeList());
    turnToNextLevel();
}
