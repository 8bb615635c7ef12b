#pragma once
#include "core/net/Wire.h"

// What a new level of the company changes.
struct CompanyLevelupData {
    struct Standing {
        int32_t level = 0;
        int32_t currentPhy = 0, maxPhy = 0;
        int32_t maxLevel = 0;  // of the secretaries
    };
    Standing before, after;
    std::vector<int32_t> fids;  // the buildings that it opens
};

inline constexpr auto companyLevelupLayout = [](auto& wire, auto& up) {
    for (auto* at : {&up.before, &up.after}) wire(at->level, at->currentPhy, at->maxPhy, at->maxLevel);
    wire(up.fids);
};
