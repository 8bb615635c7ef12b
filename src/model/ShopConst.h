#pragma once
#include <cstdint>

// The shops, as the server numbers them.
namespace ShopConst {
inline constexpr int32_t SHOP_ID_1 = 1;  // mysterious shop
inline constexpr int32_t SHOP_ID_2 = 2;  // ocean shop
inline constexpr int32_t SHOP_ID_3 = 3;  // black market
inline constexpr int32_t SHOP_ID_4 = 4;  // of the tower
inline constexpr int32_t SHOP_ID_5 = 5;  // of the arena
}  // namespace ShopConst
