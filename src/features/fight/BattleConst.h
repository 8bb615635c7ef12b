#pragma once
#include <array>
#include <cstdint>

#include "engine/base/geometry.h"

// A battle has two camps of six slots: 0 to 2 are the front row, 3 to 5 the back row behind it. A
// fighter's global position is its slot in camp 1, and 6 more than its slot in camp 2.
namespace BattleConst {
inline constexpr int32_t FIGHT_TIME = 90000;              // a wave's usual time limit, ms
inline constexpr int32_t LONGEST_FIGHT = 3 * FIGHT_TIME;  // a stage has up to three waves
inline constexpr int32_t ACT_TIME = 50;                   // one tick, ms of battle time
inline constexpr int32_t FRAME_TIME = 33;                 // what a display frame adds at speed 1
inline constexpr std::array<int32_t, 2> FPS_LIST = {1, 2};

inline constexpr int32_t KO_MONSTER_AWARDS_MP = 300;
inline constexpr int32_t CAMP_PART1 = 1;
inline constexpr int32_t CAMP_PART2 = 2;
inline constexpr int32_t MAX_ROLE_CNT = 6;
inline constexpr double SCALEXY = 1.2;  // a figure's scale during a skill with a cut-in

// What the battle screen's controls ask for.
inline constexpr int32_t VIEWFUN_AUTOMODE = 1;
inline constexpr int32_t VIEWFUN_PAUSE = 2;
inline constexpr int32_t VIEWFUN_GOON = 3;
inline constexpr int32_t VIEWFUN_EXIT = 4;
inline constexpr int32_t VIEWFUN_NEXTBATTLE = 5;
inline constexpr int32_t VIEWFUN_RESULT_EXIT = 6;
inline constexpr int32_t VIEWFUN_RESULT_REPLAY = 7;
inline constexpr int32_t VIEWFUN_FPS_CHANGE = 8;

inline constexpr int32_t WIN = 1;  // camp 1 won
inline constexpr int32_t LOSE = 2;
inline constexpr int32_t DRAW = 3;

inline constexpr int32_t TYPE_PVE = 1;
inline constexpr int32_t TYPE_ARENA = 2;
inline constexpr int32_t TYPE_ARENA_DEFEND = 22;
inline constexpr int32_t TYPE_TOWER = 3;
inline constexpr int32_t TYPE_GUIDE_BATTLE = 4;
inline constexpr int32_t TYPE_ANGEL_INVEST = 5;
inline constexpr int32_t TYPE_EVENTS_2 = 6;

// Where the slots stand on the design screen. Only what is shown or recorded adds the offset below.
inline constexpr engine::Point posLeft[MAX_ROLE_CNT] = {{180, 350}, {200, 500}, {220, 650}, {60, 350}, {80, 500}, {100, 650}};
inline constexpr engine::Point posRight[MAX_ROLE_CNT] = {{420, 350}, {440, 500}, {460, 650}, {540, 350}, {560, 500}, {580, 650}};
inline constexpr int32_t rolePosSort[MAX_ROLE_CNT] = {3, 0, 4, 1, 5, 2};  // the figures from back to front

constexpr engine::Point slotPoint(int32_t camp, int32_t pos) { return camp == CAMP_PART1 ? posLeft[pos] : posRight[pos]; }

// Where the design area begins on a screen of this size.
constexpr engine::Point offset(double width, double height) { return {(width - 640) / 2, (height - 1136) / 2}; }

constexpr bool isSlot(int32_t pos) { return pos >= 0 && pos < MAX_ROLE_CNT; }
constexpr bool isGlobalPos(int32_t pos) { return pos >= 0 && pos < 2 * MAX_ROLE_CNT; }
}  // namespace BattleConst
