#pragma once
#include <cstdint>

// The red dots that mark news: 1 lights one, any other value puts it out.
namespace NewEventConst {
// From the server.
inline constexpr int32_t ARENA_BATTLE_REPORT = 0;
inline constexpr int32_t ACTIVITY = 1;
inline constexpr int32_t TODO = 2;
inline constexpr int32_t SIGN = 3;
inline constexpr int32_t GUILD_APPLY = 4;
inline constexpr int32_t GUILD_JOIN = 5;
inline constexpr int32_t GUILD_KICK = 6;
inline constexpr int32_t BONUS_FREE = 7;  // a free draw
inline constexpr int32_t SHOP_HS = 8;     // black market, ocean shop
inline constexpr int32_t SHOP_YY = 9;
inline constexpr int32_t MAIL = 10;
inline constexpr int32_t SHOP_MYZX = 11;

// From the client.
inline constexpr int32_t TASK_COMPLETE = 1111;
inline constexpr int32_t ITEM_EQUIP = 2222;  // a secretary can be improved
inline constexpr int32_t DAILY_TASK_COMPLETE = 3333;
}  // namespace NewEventConst
