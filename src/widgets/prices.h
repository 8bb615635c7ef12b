#pragma once
#include "core/ui/controls/Group.h"

// Fills a group of price.xml with an amount of a currency (CurrencyConst); in the colour of a warning when the player is short.
void showPrice(const Ref<Group>& price, int32_t currency, int32_t amount, bool isShort = false);
