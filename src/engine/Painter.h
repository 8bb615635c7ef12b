#pragma once
#include <cstdint>
#include <span>

#include "engine/Texture.h"
#include "engine/geometry.h"

namespace engine {

class DisplayObject;

struct MeshPoint {
    float x, y;  // in the object's points
    float u, v;  // in the texture's points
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
