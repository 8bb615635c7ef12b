#pragma once
#include <cstdint>

// The town's buildings and menu entries. Requests tell the server through which one the player came.
namespace BuildConst {
inline constexpr int32_t BUILD_COMPANY = 1;
inline constexpr int32_t BUILD_STAGE_MAP = 2;
inline constexpr int32_t BUILD_MYSTERIOUS_SHOP = 3;
inline constexpr int32_t BUILD_POSTOFFICE = 4;
inline constexpr int32_t BUILD_OCEAN_SHOP = 5;
inline constexpr int32_t BUILD_BLACK_MARKET_SHOP = 6;
inline constexpr int32_t BUILD_SKYSCRAPER = 7;  // the tower
inline constexpr int32_t BUILD_PVP = 8;
inline constexpr int32_t BUILD_LUCKY_DRAW = 9;
inline constexpr int32_t BUILD_ANGEL_INVEST = 10;  // the two event halls
inline constexpr int32_t BUILD_EVENTS_2 = 11;
inline constexpr int32_t BUILD_EQUIP_ENCHANTING = 12;
inline constexpr int32_t BUILD_GUILD = 13;
inline constexpr int32_t BUILD_RANKING = 14;

inline constexpr int32_t MIDDLE_SIGN = 0;
inline constexpr int32_t MIDDLE_CHARGE = 1;
inline constexpr int32_t MIDDLE_ACTIVITY = 2;

inline constexpr int32_t BOTTOM_COMPANY = 0;
inline constexpr int32_t BOTTOM_SECR = 1;
inline constexpr int32_t BOTTOM_BAG = 2;
inline constexpr int32_t BOTTOM_PIECE = 3;
inline constexpr int32_t BOTTOM_DAILY_TASK = 4;
inline constexpr int32_t BOTTOM_TASK = 5;
}  // namespace BuildConst
