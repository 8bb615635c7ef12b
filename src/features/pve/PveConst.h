#pragma once
#include <cstdint>

namespace PveConst {

inline constexpr int32_t NORMAL = 1, ELITE = 2, TOWER = 9;  // difficulties
inline constexpr int32_t TOWER_CHAPTER = 111;
inline constexpr int32_t ALL_STARS = 3;
inline constexpr int32_t SWEEP_ONCE = 0, SWEEP_MANY = 1;

// Where the close button of the map leads.
inline constexpr int32_t BACK_TO_TOWN = 0, BACK_TO_CRAFTING = 1, BACK_TO_MISSIONS = 2, BACK_TO_FRAGMENT = 3;

}  // namespace PveConst
