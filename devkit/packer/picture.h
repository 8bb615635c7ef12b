#pragma once
#include <filesystem>
#include <string>

#include "engine/io/bytes.h"

using engine::Bytes;

// Rows of red, green, blue, alpha; straight, not multiplied.
struct Picture {
    Picture() = default;
    Picture(int width, int height) : width(width), height(height), rgba(size_t(width) * height * 4) {}

    uint8_t* at(int x, int y) { return &rgba[(size_t(y) * width + x) * 4]; }
    const uint8_t* at(int x, int y) const { return &rgba[(size_t(y) * width + x) * 4]; }

    int width = 0, height = 0;
    int density = 1;  // pixels a point
    Bytes rgba;
};

Picture draw(const std::filesystem::path& svg, int density = 1);
void bleed(Picture& picture);  // clear pixels beside visible ones take their colour

Bytes png(const Picture& picture);
Bytes astcTexture(const Picture& picture);      // ".atf": a quarter of the memory, flat areas stay flat
Bytes trimmedTexture(const Picture& picture);   // the same without its clear margins
Bytes losslessTexture(const Picture& picture);  // ".atf"
Picture readTexture(std::span<const uint8_t> atf);
