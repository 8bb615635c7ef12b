#pragma once
#include <cstdint>

// What the server counts for the player. Each has what is left, a maximum and a time. What can be bought
// is asked for by the same number.
namespace CommonConst {
inline constexpr int32_t SKILL_UP_SKILLDOT = 10001;  // skill points, and when the next one comes
inline constexpr int32_t GUILD_TODAY_ACTIVE = 10002;
inline constexpr int32_t PHY_BUY_CNT = 10003;  // stamina, and when the next point comes
inline constexpr int32_t CHARGE_UPDATE = 10004;
inline constexpr int32_t ITEM_COMBINE_RESULT = 10005;
inline constexpr int32_t GOLD_BUY_RESULT = 10006;
inline constexpr int32_t ARENA_BUY_RESULT = 10007;  // tries
inline constexpr int32_t SKILL_DOT_BUY_RESULT = 10008;
inline constexpr int32_t PVE_ELITE_CNT_BUY_RESULT = 10009;  // tries
inline constexpr int32_t ARENA_CD = 10010;                  // the end of the wait
inline constexpr int32_t VIP_LEVEL_UPDATE = 10011;          // what is left is the level
}  // namespace CommonConst
