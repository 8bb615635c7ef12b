#pragma once
#include <string>

#include "core/net/Wire.h"

// A face for the company, or a border around it.
struct IconOrBorderInfoData {
    int32_t id = 0;
    std::string name;
    std::string desc;  // how to unlock it
    std::string res;   // a face's name, a border's texture
    int32_t displaytype = 0;
    int32_t isCanSet = 0;

    bool isLocked() const { return isCanSet == 0; }
};

inline constexpr auto faceLayout = [](auto& wire, auto& face) {
    wire(face.id, face.name, face.desc, face.res, face.displaytype, face.isCanSet);
};
inline constexpr auto borderLayout = [](auto& wire, auto& border) {
    wire(border.id, border.name, border.desc, border.res, border.isCanSet);
};
