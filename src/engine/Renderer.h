#pragma once
#include <functional>
#include <vector>

#include "engine/ColorMatrix.h"
#include "engine/DisplayObject.h"
#include "engine/Painter.h"

namespace engine {

// Collects triangles in stage points and hands them to the GPU in as few calls as it can: textures,
// colour filters, clipping and added light all travel with the vertices, so only the other blend modes
// and a full batch begin a new call.
class Renderer final : public Painter {
public:
    Renderer();  // the window's GL context is current
    ~Renderer() override;
    static Renderer* current();       // null while there is no window
    static inline bool stale = true;  // the picture on screen is no longer what the tree shows

    struct Gpu {
        int longestSide = 2048;
        bool astc = false;
    };
    const Gpu& gpu() const { return gpu_; }

    // What is drawn into: pixels of a framebuffer that show so many points.
    struct Surface {
        unsigned framebuffer = 0;
        int x = 0, y = 0, width = 1, height = 1;
        double points = 1, pointsHigh = 1;
        bool topDown = false;  // textures begin with their top row, windows with their bottom row
        static Surface of(Page& page);
    };
    void on(const Surface& surface, const Matrix& matrix, const std::function<void(Painter&)>& paint);
    Picture read(const Surface& surface);
    double windowScale = 1;                                   // pixels for a stage point
    void paint(DisplayObject& object, const Matrix& matrix);  // here, not at its own place
    void clear(uint32_t rgb, float alpha);

    int drawCalls = 0;  // since somebody set it to 0

    using Painter::quad;
    void quad(const Texture& texture, const Rect& where, const Rect& part, uint32_t rgb, float alpha) override;
    void fill(const Rect& where, uint32_t rgb, float alpha) override;
    void mesh(const Texture& texture, std::span<const MeshPoint> points, std::span<const uint16_t> triangles, uint32_t rgb,
              float alpha) override;
    void draw(DisplayObject& child) override;
    void clip(const Rect& where) override;
    void clipOnStage(const Rect& where) override;
    const Matrix& matrix() const override { return state_.matrix; }
    double pixelScale() const override { return surface_.width / surface_.points; }

private:
    struct Colour {
        uint8_t red, green, blue, alpha;
    };
    struct Kind {
        uint8_t unit, filter, added, straight;
    };
    struct Vertex {
        float x, y, u, v;
        Colour colour;
        Kind kind;
    };
    // A line; what lies on its positive side shows.
    struct Edge {
        double a, b, c;
    };
    struct Filter {
        ColorMatrix matrix;
        int batch = -1, place = 0;
    };
    // What holds for the object that paints, and goes back to its parent's when it is done.
    struct State {
        Matrix matrix;
        float alpha = 1;
        Blend blend = Blend::normal;
        int filter = -1;
        size_t firstEdge = 0;
    };

    Colour colour(uint32_t rgb, float alpha) const;
    Kind reserve(Page* page, size_t vertices, size_t indices);
    void addQuad(const Rect& where, Page* page, uint32_t rgb, float alpha, float u0, float v0, float u1, float v1);
    void added(size_t vertices, size_t indices);
    void flush();
    void apply(const Surface& surface);
    unsigned program(size_t textures, bool filters);

    Gpu gpu_;
    Surface surface_;
    State state_;
    std::vector<Edge> edges_;
    std::vector<Filter> filters_;

    // The batch.
    int batch_ = 0;
    Blend blend_ = Blend::normal;
    std::vector<Vertex> vertices_;  // always full size
    std::vector<uint16_t> indices_;
    size_t vertexCount_ = 0, indexCount_ = 0;
    std::vector<Ref<Page>> pages_;
    std::vector<ColorMatrix> batchFilters_;

    unsigned array_ = 0, vertexBuffer_ = 0, indexBuffer_ = 0;
    unsigned programs_[3][2] = {};
};

}  // namespace engine
