#pragma once
#include <string>

#include "core/net/Wire.h"

// A face for the company, or a border around it.
struct IconOrBorderInfoData {
    int32_t id = 0;
    std::string name, desc, res;
    int32_t displaytype = 0;
    int32_t isCanSet = 0;  // 0 is locked
};
inline constexpr auto faceLayout = [](auto& wire, auto& face) {
    wire(face.id, face.name, face.desc, face.res, face.displaytype, face.isCanSet);
};
inline constexpr auto borderLayout = [](auto& wire, auto& border) {
    wire(border.id, border.name, border.desc, border.res, border.isCanSet);
};
