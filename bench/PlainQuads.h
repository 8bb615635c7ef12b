#pragma once
#include <cmath>
#include <cstdint>
#include <vector>

#include "bench.h"

// What a hand-written loop draws with: one vertex array, one texture, one call. While it lives the
// client's own renderer must not draw.
class PlainQuads {
public:
    struct Vertex {
        float x, y, u, v;  // in pixels and in shares of the texture
        uint32_t colour;
    };
    std::vector<Vertex> vertices;  // four for each quad

    // Where a bone is.
    struct Affine {
        float a, b, c, d, x, y;

        Affine child(float angle, float px, float py) const
        {
            const float cos = std::cos(angle), sin = std::sin(angle);
            return {a * cos + c * sin, b * cos + d * sin,   c * cos - a * sin,
                    d * cos - b * sin, a * px + c * py + x, b * px + d * py + y};
        }
        Vertex* square(Vertex* v) const  // of 32 points; answers where the next one goes
        {
            *v++ = {x, y, 0, 0, 0xFFFFFFFF};
            *v++ = {x + 32 * a, y + 32 * b, 1, 0, 0xFFFFFFFF};
            *v++ = {x + 32 * (a + c), y + 32 * (b + d), 1, 1, 0xFFFFFFFF};
            *v++ = {x + 32 * c, y + 32 * d, 0, 1, 0xFFFFFFFF};
            return v;
        }
    };

    explicit PlainQuads(size_t quads);
    PlainQuads(const PlainQuads&) = delete;
    ~PlainQuads();
    void show();  // draws and ends the frame

private:
    int arrayBefore_, bufferBefore_;
    unsigned program_, array_, buffers_[2], texture_;
};
