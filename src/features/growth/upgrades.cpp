/*
 * Supports rows that are upgraded for gold, from the texts of their tips to the effect after
 * success. A tap goes through UpgradeMark::pay(), and the effect plays only when the same cell is
 * next filled with the same id.
 */
#include "features/growth/upgrades.h"

#include "core/figure/SkeletonManager.h"
#include "core/figure/SkeletonSprite.h"
#include "core/res/lang.h"
#include "core/ui/panels/Screen.h"
#include "core/utils/FilterUtils.h"
#include "core/utils/SizeUtils.h"
#include "features/player/HumanController.h"
#include "model/PlayerConst.h"

std::string bonusLines(const std::vector<KeyValuePairFloatData>& stats)
{
    std::string lines;
    for (const auto& [key, value] : stats) {
        // Only an exact 0 is left out; 0.2 is rounded up and shows as +1.
        if (value == 0) continue;
        if (!lines.empty()) lines += "\n";
        lines += getLang(PlayerConst::getAttributeNameByAttributeKey(key)) + "+" + toText(toInt(std::ceil(value)));
    }
    return lines;
}

void showTipOverFinger(Point finger, const std::string& text)
{
    using namespace SizeConst;
    const int32_t height = SizeUtils::getWidthAndHeight(24, text, TIPS_BORDER_MINWIDTH, TIPS_BORDER_MAXWIDTH).height;
    // For a finger at y 600, a tip 80 high is placed at y 420.
    Tips::showBorderTips(*View::screen().prompt, finger.x - 50, finger.y - height - 100, text);
}

void offerUpgrade(BaseButton& button, bool isPossible)
{
    const engine::ColorMatrix gray = FilterUtils::getFilterImgGray();
    button.enabled(isPossible);
    button.filter(isPossible ? nullptr : &gray);
}

bool UpgradeMark::pay(int32_t id, int32_t gold)
{
    if (!Controller::human().checkGold(gold)) return false;
    awaited_ = id;
    Controller::secr().isClickSkillOrEquipUpBtn = true;
    return true;
}

void UpgradeMark::filled(int32_t id, const Component& icon)
{
    // Whatever row is filled next uses up the mark, so a cell reused for another row plays nothing
    // later. The shared flag is cleared only when the id matches.
    if (std::exchange(awaited_, {}) != id || !std::exchange(Controller::secr().isClickSkillOrEquipUpBtn, false)) return;
    const Point middle = icon.toStage({icon.width() / 2, icon.height() / 2});
    SkeletonManager::showEffect(URLConst::UI_LVUP5, View::screen().prompt.get(), middle.x, middle.y, false)
        ->name("upgradeEffect");
}
