#pragma once
#include <cstdint>
#include <span>

#include "engine/base/geometry.h"
#include "engine/gpu/Texture.h"

namespace engine {

class DisplayObject;

struct MeshPoint {
    float x, y;  // in the object's points
    float u, v;  // in the texture's points
};

// A part of a texture, and where it shows.
struct Stamp {
    float x, y, width, height;          // in the object's points
    float u, v, partWidth, partHeight;  // in the texture's points
};

// Where display objects put what they look like. Places are in the object's own points: its matrix,
// alpha, blend mode and filter are already set. Everything that can goes into one draw call.
class Painter {
public:
    virtual ~Painter() = default;

    virtual void quad(const Texture& texture, const Rect& where, const Rect& part, uint32_t rgb = 0xFFFFFF, float alpha = 1) = 0;
    void quad(const Texture& texture, const Rect& where, uint32_t rgb = 0xFFFFFF, float alpha = 1)
    {
        quad(texture, where, {0, 0, texture.width(), texture.height()}, rgb, alpha);
    }
    // Many of one texture and colour, all moved by the same way: the letters of a text.
    virtual void stamps(const Texture& texture, std::span<const Stamp> stamps, Point shift, uint32_t rgb = 0xFFFFFF) = 0;
    virtual void fill(const Rect& where, uint32_t rgb, float alpha = 1) = 0;
    virtual void mesh(const Texture& texture, std::span<const MeshPoint> points, std::span<const uint16_t> triangles,
                      uint32_t rgb = 0xFFFFFF, float alpha = 1) = 0;

    virtual void draw(DisplayObject& child) = 0;  // at its own place: how a container shows its children
    // What follows shows only inside, until the object that paints is done.
    virtual void clip(const Rect& where) = 0;
    virtual void clipOnStage(const Rect& where) = 0;

    virtual const Matrix& matrix() const = 0;  // from the object to the stage
    virtual double pixelScale() const = 0;     // pixels of the window, or of the texture drawn into, for one stage point
};

}  // namespace engine
