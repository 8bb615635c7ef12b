#pragma once
#include <cstdint>

// Kinds of items.
namespace ItemConst {
inline constexpr int32_t BUSSINESS_EQUIP = 20;
inline constexpr int32_t EQUIP = 21;
inline constexpr int32_t USE_ITEM = 22;
inline constexpr int32_t EQUIP_FRAGMENT = 23;
inline constexpr int32_t SOUL_STONE = 24;
inline constexpr int32_t MONEY_ITEM = 25;  // junk, to be sold
inline constexpr int32_t SCROLL_ITEM = 26;
inline constexpr int32_t OTHER_ITEM = 27;
inline constexpr int32_t REEL_ITEM = 28;

inline constexpr int32_t TIPS_ITEM_WIDTH = 40;  // of an item's picture in a tooltip
inline constexpr int32_t TIPS_ITEM_HEIGHT = 40;
}  // namespace ItemConst
