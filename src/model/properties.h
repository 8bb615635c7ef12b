#pragma once
#include <string>

#include "core/net/Wire.h"

// Changed properties of the player (HumanConst) or of a secretary (SecrConst).

struct KeyValuePairData {
    int32_t key = 0, value = 0;
};
struct KeyValuePairStrData {
    int32_t key = 0;
    std::string value;
};
inline constexpr auto keyValueLayout = [](auto& wire, auto& pair) { wire(pair.key, pair.value); };
