#pragma once
#include <cstdint>
#include <vector>

#include "engine/system/Window.h"

engine::Window& benchWindow();  // 757 x 1136 pixels, one for each point

// What a hand-written loop draws with: one vertex array, one texture, one call. While it lives the
// client's own renderer must not draw.
class PlainQuads {
public:
    struct Vertex {
        float x, y, u, v;  // in pixels and in shares of the texture
        uint32_t colour;
    };
    std::vector<Vertex> vertices;  // four for each quad

    explicit PlainQuads(size_t quads);
    PlainQuads(const PlainQuads&) = delete;
    ~PlainQuads();
    void show();  // draws and ends the frame

private:
    int arrayBefore_, bufferBefore_;
    unsigned program_, array_, buffers_[2], texture_;
};
