#pragma once
#include "core/names.h"

// The seconds that a player sees pass: functions by name, each called once a second with the whole seconds
// since the program started. The first function of a name stays until the name is given up.
namespace TimeManager {

void registerTick(const std::string& name, Callback<void(int32_t)> tick);
void unregister(const std::string& name);

// A stopwatch for the log. One that was never begun ends without a word.
void begin(const std::string& name);
void end(const std::string& name, const std::string& label = "");

}  // namespace TimeManager

namespace TimeConst {

inline constexpr char TIME_UPDATE_SKILL_TIME[] = "TIME_UPDATE_SKILL_TIME";
inline constexpr char TIME_UPDATE_SHOP_LEFT_TIEM[] = "TIME_UPDATE_SHOP_LEFT_TIEM";
inline constexpr char TIME_UPDATE_LUCKY_DRAW_DIAMOND_TIME[] = "TIME_UPDATE_LUCKY_DRAW_DIAMOND_TIME";
inline constexpr char TIME_UPDATE_LUCKY_DRAW_GOLD_TIME[] = "TIME_UPDATE_LUCKY_DRAW_GOLD_TIME";
inline constexpr char TIME_UPDATE_PHY_BUY_CNT[] = "TIME_UPDATE_PHY_BUY_CNT";
inline constexpr char TIME_UPDATE_MAIN_TOP_TIPS[] = "TIME_UPDATE_MAIN_TOP_TIPS";

}  // namespace TimeConst
