#pragma once
#include <string>

#include "core/net/Wire.h"

// A stage on a chapter's map.
struct PveStageInfoData {
    int32_t id = 0;
    int32_t star = 0;
    std::string icon;  // its building
    int32_t x = 0, y = 0;
    int32_t keyStage = 0;
    int32_t moneyCnt = 0;  // what its box holds
};
inline constexpr auto stageLayout = [](auto& wire, auto& stage) {
    wire(stage.id, stage.star, stage.icon, stage.x, stage.y, stage.keyStage, stage.moneyCnt);
};
