/*
 * Contrasts the company's standing before and after a new level, and plays a celebration effect
 * over the dialog. The screen passes the data to its panel, which writes each old figure inside a
 * translated phrase and each new one as a bare number beside it. The ids of opened buildings
 * become names through the login controller.
 */
#include "features/company/CompanyLevelupView.h"

#include "core/figure/SkeletonManager.h"
#include "core/figure/SkeletonSprite.h"
#include "core/mvc/registry.h"
#include "core/res/URLConst.h"
#include "core/res/lang.h"
#include "core/sys/Global.h"
#include "core/ui/panels/Screen.h"
#include "features/login/LoginController.h"

DEFINE_SCREEN(companyLevelupView, CompanyLevelupView)

namespace {

constexpr double CHEER_Y = 28, CHEER_ALONE_Y = 54;

std::string buildingNames(const std::vector<int32_t>& fids)
{
    std::string names;
    // The comma goes in front of every name but the first, so no ids give an empty string, which
    // setData() takes to mean that nothing opened.
    for (size_t i = 0; i < fids.size(); ++i) names += (i > 0 ? "," : "") + Controller::login().getBuildNameByBuildId(fids[i]);
    return names;
}

}  // namespace

void CompanyLevelupView::setData(const CompanyLevelupData& up)
{
    panel().setData(up);
    SkeletonManager::showEffect(URLConst::UI_LVUP, View::screen().prompt.get(), Global::WIN_WIDTH / 2, Global::WIN_HEIGHT / 2,
                                false);
}

void CompanyLevelupPanel::configUI()
{
    panelType(PanelType::notice);
    panelEffectType = PanelEffect::zoom;
}

void CompanyLevelupPanel::setData(const CompanyLevelupData& up)
{
    starupMain_companyLvBefore->text(getLang("CompanyLv", {up.before.level}));
    starupMain_companyLvAfter->text(std::to_string(up.after.level));
    starupMain_costBefore->text(getLang("costNow", {up.before.currentPhy}));
    starupMain_costAfter->text(std::to_string(up.after.currentPhy));
    starupMain_costLimitBefore->text(getLang("costLimit", {up.before.maxPhy}));
    starupMain_costLimitAfter->text(std::to_string(up.after.maxPhy));
    starupMain_slvLimitBefore->text(getLang("SecretaryLvLimit", {up.before.maxLevel}));
    starupMain_slvLimitAfter->text(std::to_string(up.after.maxLevel));

    const std::string opened = buildingNames(up.fids);
    starupMain_NewFunc_FuncOpenTips->text(opened.empty() ? "" : getLang("lang_93", {opened}));
    // With no line about buildings above it, the cheer sits at 54 instead of 28.
    starupMain_NewFunc_cheer->y(opened.empty() ? CHEER_ALONE_Y : CHEER_Y);
}
