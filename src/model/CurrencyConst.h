#pragma once
#include <cstdint>
#include <string>

// What rewards and prices are counted in.
namespace CurrencyConst {
inline constexpr int32_t PHY = 0;  // stamina
inline constexpr int32_t ITEM = 1;
inline constexpr int32_t COMPANY_EXP = 2;
inline constexpr int32_t SECR_EXP = 3;
inline constexpr int32_t YUANBAO = 4;  // diamonds, bought and given
inline constexpr int32_t PRIZE_YUANBAO = 5;
inline constexpr int32_t COIN = 6;  // gold
inline constexpr int32_t JJCB = 7;  // of the arena, the tower and the guild
inline constexpr int32_t PTB = 8;
inline constexpr int32_t GHB = 9;
inline constexpr int32_t SECRETARY = 10;
inline constexpr int32_t VIP_EXP = 11;

constexpr bool isCurrency(int32_t type) { return type != ITEM && type != SECRETARY; }
std::string getCurrencyNameByType(int32_t type);
std::string getCurrencyResByType(int32_t type, bool small);  // the icon's texture
}  // namespace CurrencyConst
