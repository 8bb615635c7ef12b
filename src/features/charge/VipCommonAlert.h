#pragma once
#include <cstdint>

// What can be bought a few times a day, and more often with a higher VIP level: tries in the arena and in elite
// stages, skill points, the end of the arena's waiting time.
namespace VipCommonAlert {

inline constexpr int32_t ARENA_CD_VIPLEVEL_LIMIT = 3;

bool getIsBuy(int32_t type);  // by a key of CommonConst; if not, the player is offered the VIP page
bool buyData(int32_t type);   // buys it, if it may be bought

}  // namespace VipCommonAlert
