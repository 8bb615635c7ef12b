#pragma once
#include <functional>
#include <vector>

#include "devkit/packer/files.h"
#include "devkit/packer/layouts.h"

// One step of packing. What it makes depends on nothing but the names and contents of its files, and its recipe.
struct Job {
    std::vector<std::filesystem::path> from;
    std::vector<std::filesystem::path> to;  // in the package
    std::function<std::vector<Bytes>()> make;
    std::string recipe;
    bool draws = true;  // takes long enough to be kept in the cache
};

std::vector<Job> plan(const std::filesystem::path& content, const Layouts& layouts);

// The files with the texts of a language folder.
std::vector<std::filesystem::path> textsOf(const std::filesystem::path& language);
