#pragma once
#include "core/ui/controls/Group.h"
#include "core/ui/controls/Text.h"
#include "core/ui/controls/images.h"

// Fills a group of price.xml with an amount of a currency (CurrencyConst); in the colour of a warning when the player is short.
void showPrice(const Ref<Group>& price, int32_t currency, int32_t amount, bool isShort = false);
// The same for two parts of any layout; the text names its `shortColor`.
void showPrice(const Ref<SkinImage>& icon, Text& number, int32_t currency, int32_t amount, bool isShort = false);
void warn(Text& number, bool isShort);  // its colour alone
