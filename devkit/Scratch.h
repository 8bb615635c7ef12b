#pragma once
#include <cstdlib>
#include <filesystem>
#include <stdexcept>

// A new folder for temporary files. It goes with its owner.
struct Scratch {
    Scratch()
    {
        if (!mkdtemp(folder.data())) throw std::runtime_error("cannot make " + folder);
    }
    ~Scratch() { std::filesystem::remove_all(folder); }
    Scratch(const Scratch&) = delete;

    std::string folder = std::filesystem::temp_directory_path() / "scratch.XXXXXX";
};
