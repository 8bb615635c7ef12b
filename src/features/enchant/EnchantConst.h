#pragma once
#include <cstdint>
#include <string>

// An item's enchantment is one number, its progress. The login's table makes levels and a price of it, by the item's
// quality; of a quality that the table lacks everything is 0.
namespace EnchantConst {

inline constexpr char ADD_ITEM[] = "add_item", REMOVE_ITEM[] = "remove_item";  // in NOTIFY_UPDATE_ENCHANT_PROGRESS

int32_t getEnchantLevelByEnhProgress(int32_t itemQuality, int64_t progress);
int32_t getCurProgressByEnhProgress(int32_t itemQuality, int64_t progress);      // within that level; the last one stays full
int32_t getEnchantMaxProgressByEnhLev(int32_t itemQuality, int32_t chantLevel);  // what passes that level
int32_t getEnchantCostByItemQualit(int32_t itemQuality);                         // gold for each point of progress
int32_t getEnchantMaxLevelByItemQuality(int32_t itemQuality);                    // 5 at most
std::string getEnchantNameByEnchantLevel(int32_t level);

}  // namespace EnchantConst
