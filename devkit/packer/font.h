#pragma once
#include <set>
#include <string>

#include "devkit/packer/atlas.h"

// A bitmap font drawn from the packaged one, bold.
struct FontStyle {
    std::string name;
    int size = 30;
    double wide = 1, high = 1;                    // how much of that the letters fill
    uint32_t upper = 0xFFFFFF, lower = 0xFFFFFF;  // colour from the head of the letters to their foot
    double edge = 0;                              // width of the line around them
};

struct BitmapFont {
    BitmapFont(const FontStyle& style, const std::set<char32_t>& characters);

    std::string description;
    Picture picture;
};

std::set<char32_t> charactersOf(std::string_view text);
