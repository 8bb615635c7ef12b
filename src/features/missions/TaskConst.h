#pragma once
#include <cstdint>

namespace TaskConst {

// Where a task's button leads: the `type` of its forward record.
inline constexpr int32_t FORWARD_TYPE_0 = 0;  // nowhere
inline constexpr int32_t FORWARD_TYPE_1 = 1;  // the stage `val` of the chapter `cnt`, at the difficulty `vipLevel`
inline constexpr int32_t FORWARD_TYPE_2 = 2;  // the building `val`
inline constexpr int32_t FORWARD_TYPE_3 = 3;  // the bottom bar's button `val`
inline constexpr int32_t FORWARD_TYPE_4 = 4;  // the gold exchange
inline constexpr int32_t FORWARD_TYPE_5 = 5;  // the current chapter
inline constexpr int32_t FORWARD_TYPE_6 = 6;  // the current elite chapter

inline constexpr int32_t STATE_TYPE_0 = 0;  // under way
inline constexpr int32_t STATE_TYPE_1 = 1;  // done, and its reward waits
inline constexpr int32_t STATE_TYPE_2 = 2;  // claimed

inline constexpr int32_t TASK_TYPE_11 = 11;  // the daily task that leads to the charge screen

// The modes of the screen.
inline constexpr char TASK[] = "task";
inline constexpr char DAILY_TASK[] = "daily_task";

}  // namespace TaskConst
