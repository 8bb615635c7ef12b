/*
 * Turns an item's total progress into a level and the progress within it, by subtracting one
 * threshold after another. The rule for a quality is searched in the login's table at each call,
 * so nothing here keeps a copy that could grow old.
 */
#include "features/enchant/EnchantConst.h"

#include <algorithm>

#include "core/mvc/registry.h"
#include "core/res/lang.h"
#include "features/login/LoginController.h"

namespace EnchantConst {
namespace {

constexpr int32_t MOST_LEVELS = 5;

LoginEnchantInfoData ruleOf(int32_t quality)
{
    const auto& table = Controller::login().enchantBuys;
    const auto rule = std::ranges::find(table, quality, &LoginEnchantInfoData::quality);
    return rule == table.end() ? LoginEnchantInfoData() : *rule;
}

struct Standing {
    int32_t level, within;
};

// With thresholds 10, 20 and 30 and a last level of 3, a progress of 25 passes level 0 and leaves
// 15, which gives level 1 with 15 within it. A progress of 60 or more gives level 3 with 30.
Standing walk(int32_t quality, int64_t rest)
{
    const int32_t last = getEnchantMaxLevelByItemQuality(quality);
    for (int32_t level = 0; level < last; ++level) {
        const int32_t threshold = getEnchantMaxProgressByEnhLev(quality, level);
        if (rest < threshold) return {level, int32_t(rest)};
        rest -= threshold;
    }
    // A last level of 0 asks for threshold -1, which yields 0.
    return {last, getEnchantMaxProgressByEnhLev(quality, last - 1)};
}

}  // namespace

int32_t getEnchantLevelByEnhProgress(int32_t itemQuality, int64_t progress) { return walk(itemQuality, progress).level; }
int32_t getCurProgressByEnhProgress(int32_t itemQuality, int64_t progress) { return walk(itemQuality, progress).within; }

int32_t getEnchantMaxProgressByEnhLev(int32_t itemQuality, int32_t chantLevel)
{
    const LoginEnchantInfoData rule = ruleOf(itemQuality);
    const int32_t thresholds[MOST_LEVELS] = {rule.value0, rule.value1, rule.value2, rule.value3, rule.value4};
    return chantLevel >= 0 && chantLevel < MOST_LEVELS ? thresholds[chantLevel] : 0;
}

int32_t getEnchantCostByItemQualit(int32_t itemQuality) { return ruleOf(itemQuality).cost; }
// The clamp keeps walk() within the thresholds that exist.
int32_t getEnchantMaxLevelByItemQuality(int32_t itemQuality) { return std::clamp(ruleOf(itemQuality).maxlevel, 0, MOST_LEVELS); }
std::string getEnchantNameByEnchantLevel(int32_t level) { return getLang("enchant_level_" + std::to_string(level)); }

}  // namespace EnchantConst
