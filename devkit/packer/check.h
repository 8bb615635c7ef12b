#pragma once
#include <set>
#include <string>

#include "devkit/packer/layouts.h"

struct Names {
    std::set<std::string, std::less<>> textures, texts;
};

// Throws a std::runtime_error that lists every texture, text and grid of the layouts that is not there.
void check(const Layouts& layouts, const Names& names);
