#pragma once
#include <cstdint>

// The numbers of a battle record.
namespace RecordKeys {
// Its sections.
inline constexpr int32_t BATTLE_VERSION = 0;
inline constexpr int32_t BATTLE_TEAM1_RECORD = 1;
inline constexpr int32_t BATTLE_TEAM2_RECORD = 2;
inline constexpr int32_t BATTLE_ROUND_RECORD = 3;
inline constexpr int32_t BATTLE_RESULT_RECORD = 4;
inline constexpr int32_t BATTLE_DATACOMPARE_RECORD = 5;
inline constexpr int32_t BATTLE_INFO_RECORD = 6;

// The parts of a fighter.
inline constexpr int32_t BATTLE_FIGHTER_BASEDATA = 0;
inline constexpr int32_t BATTLE_FIGHTER_SKILL = 1;
inline constexpr int32_t BATTLE_FIGHTER_PROP2 = 2;
inline constexpr int32_t BATTLE_FIGHTER_ITEM = 3;

// What happened, with its arguments. A pos is a global position.
inline constexpr int32_t ACTION_EFFET = 0;         // buff id, pos, effect, loop, auto-clear, x, y
inline constexpr int32_t ACTION_BULLET = 1;        // skill id, pos, then each projectile's list of targets
inline constexpr int32_t ACTION_HURT = 3;          // pos, miss, critical, change, effect, interrupted
inline constexpr int32_t ACTION_REMOVE_BUFF = 4;   // buff id, pos
inline constexpr int32_t ACTION_HP = 5;            // pos, change
inline constexpr int32_t ACTION_MP = 6;            // pos, change, shown
inline constexpr int32_t ACTION_HP_MAX = 7;        // pos, change
inline constexpr int32_t ACTION_MP_MAX = 8;        // pos, change
inline constexpr int32_t ACTION_DEAD = 9;          // pos
inline constexpr int32_t ACTION_CUTIN = 10;        // pos, skeleton, cut-in
inline constexpr int32_t ACTION_CAST = 11;         // pos, action, sound, effect
inline constexpr int32_t ACTION_HEAD_GRAY = 12;    // pos, grey
inline constexpr int32_t ACTION_HEAD_EFFECT = 13;  // pos, lit
inline constexpr int32_t ACTION_SHOOT = 14;        // pos, action, sound
inline constexpr int32_t ACTION_POPTEXT = 15;      // pos, kind, text
inline constexpr int32_t ACTION_SCALE = 16;        // pos, seconds, scale
inline constexpr int32_t ACTION_PLAYAC = 17;       // pos, action, loop

inline constexpr int32_t POPTEXT_MISS = 1;
inline constexpr int32_t POPTEXT_IMMUNE = 2;
}  // namespace RecordKeys
