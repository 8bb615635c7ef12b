#pragma once
#include <cstdint>

// What is known of the player's company: the keys of its property map, and part of the server's protocol.
namespace HumanConst {
inline constexpr int32_t ID = 100;    // a Long
inline constexpr int32_t FID = 101;   // the account number that the company screen shows
inline constexpr int32_t JJCB = 102;  // currencies of the arena, the tower and the guild
inline constexpr int32_t PTB = 103;
inline constexpr int32_t GHB = 104;

inline constexpr int32_t EXP = 5092;
inline constexpr int32_t LEVEL = 5093;
inline constexpr int32_t LEVEL_NEED_EXP = 5094;
inline constexpr int32_t CUR_PHY = 5095;  // stamina
inline constexpr int32_t MAX_PHY = 5096;
inline constexpr int32_t DIAMOND = 5097;
inline constexpr int32_t DIAMOND_PRICE = 5098;
inline constexpr int32_t GOLD = 5099;
inline constexpr int32_t SKILL_DOT_REMAIN = 5100;
inline constexpr int32_t FGID = 5101;       // the guild's id
inline constexpr int32_t MAX_LEVEL = 5102;  // of the secretaries

inline constexpr int32_t NAME = 6026;
inline constexpr int32_t ICON = 6027;
inline constexpr int32_t BORDER = 6028;
inline constexpr int32_t SKILL_DOT_RESTORE_LASTTIME = 6029;
inline constexpr int32_t PHY_RESTORE_LASTTIME = 6030;
inline constexpr int32_t GUILD_NAME = 6031;  // "" without a guild
}  // namespace HumanConst
