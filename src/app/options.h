#pragma once
#include <optional>
#include <string>
#include <vector>

// What the program is told when it starts. On a phone nothing is, and the defaults serve.
struct Options {
    std::string assets, storage;    // folders that exist
    int width = 640, height = 960;  // of the window, in pixels; for a phone also the device's
    std::string platform;           // to simulate; empty: the real one
    double memory = 4096;           // of a simulated phone, in megabytes
    bool wifi = true;               // likewise
    std::optional<uint64_t> seed;
    bool fast = false;
    std::string serve;                  // the folder of a world for a development server in this process
    std::vector<std::string> overlays;  // files laid over it
    std::string drive;                  // a script's file
    std::string help;                   // when it was asked for: the text to print, instead of running

    static Options read(int count, char** arguments);  // throws std::runtime_error with a sentence for the user
};
