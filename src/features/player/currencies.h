#pragma once
#include "model/CurrencyConst.h"

// What the player has of each currency.
namespace CurrencyConst {
int32_t getCurrencyNumByCurrencyType(int32_t type);              // 0 for what is no property of the player
void setCurrencyNumByCurrencyType(int32_t type, int32_t count);  // those of the arena, the tower and the guild
}  // namespace CurrencyConst
