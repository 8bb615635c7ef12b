#pragma once
#include <functional>
#include <vector>

#include "devkit/packer/pack.h"
#include "devkit/packer/picture.h"

// One step of packing: the files it makes, and the files and folders that it makes them of.
struct Job {
    std::vector<std::filesystem::path> from;
    std::vector<std::filesystem::path> to;  // in the package
    std::function<std::vector<Bytes>()> make;
};

std::vector<Job> plan(const Sources& sources);

std::vector<std::filesystem::path>
textsOf(const std::filesystem::path& language);  // the files with the texts of a language folder
std::string readText(const std::filesystem::path& file);
Bytes bytesOf(std::string_view text);
