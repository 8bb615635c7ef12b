#pragma once
#include <optional>
#include <string>
#include <vector>

// What the program is told when it starts. On a phone nothing is, and the defaults serve.
struct Options {
    std::string assets, storage;    // folders that exist
    int width = 640, height = 960;  // of the window, in pixels; for a phone also the device's
    bool anyShape = false;          // the stage has the window's shape, as on a phone
    std::string platform;           // to simulate; empty: the real one
    double memory = 4096;           // of a simulated phone, in megabytes
    bool wifi = true;               // likewise
    std::optional<uint64_t> seed;
    bool fast = false;
    int drawsEvery = 1;                 // of so many frames one is drawn
    std::string serve;                  // the folder of a world for a development server in this process
    std::vector<std::string> overlays;  // files laid over it
    std::string drive;                  // a script's file
    int rounds = 1;                     // how often it plays its round
    std::string pictures;               // where its pictures go: a folder, "none", or empty for where it says
    double date = 1750219200e3;         // with a server of its own, in ms since 1970: noon of Wednesday, 18 June 2025 in China
    std::string help;                   // when it was asked for: the text to print, instead of running

    static Options read(int count, char** arguments);  // throws std::runtime_error with a sentence for the user
};
