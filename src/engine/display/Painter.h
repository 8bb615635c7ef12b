#pragma once
#include <array>
#include <cstdint>
#include <span>

#include "engine/base/geometry.h"
#include "engine/gpu/Texture.h"

namespace engine {

class DisplayObject;

// Four numbers that are added and multiplied at once, with each other or with one number.
using Floats = float __attribute__((vector_size(16)));

using MeshPoint = Floats;  // x and y in the mesh's points, u and v in the texture's

// The corners of a convex piece of a mesh, once around. A triangle names its last one twice.
using Facet = std::array<MeshPoint, 4>;

// Where a mesh lies in its object: a matrix, as exact as the GPU is.
struct Affine {
    float a, b, c, d, x, y;

    Affine in(const Affine& o) const  // this one first, then the outer one
    {
        return {o.a * a + o.c * b, o.b * a + o.d * b,       o.a * c + o.c * d,
                o.b * c + o.d * d, o.a * x + o.c * y + o.x, o.b * x + o.d * y + o.y};
    }
};

// A picture of a figure.
struct Mesh {
    std::span<const Facet> facets;
    Affine place;
    uint32_t rgb;
    float alpha;
};

// A part of a texture, and where it shows.
struct Patch {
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
    virtual void patches(const Texture& texture, std::span<const Patch> patches, Point shift, uint32_t rgb = 0xFFFFFF) = 0;
    virtual void fill(const Rect& where, uint32_t rgb, float alpha = 1) = 0;
    virtual void meshes(const Texture& texture, std::span<const Mesh> meshes) = 0;

    virtual void draw(DisplayObject& child) = 0;  // at its own place: how a container shows its children
    // What follows shows only inside, until the object that paints is done.
    virtual void clip(const Rect& where) = 0;
    virtual void clipOnStage(const Rect& where) = 0;

    virtual const Matrix& matrix() const = 0;  // from the object to the stage
    virtual double pixelScale() const = 0;     // pixels of the window, or of the texture drawn into, for one stage point
};

}  // namespace engine
