#pragma once
#include <functional>
#include <vector>

#include "engine/display/ColorMatrix.h"
#include "engine/display/DisplayObject.h"
#include "engine/display/Painter.h"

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

    struct {
        int longestSide = 2048;
        bool astc = false;
    } gpu;  // what it can do

    // What is drawn into: pixels of a framebuffer that show so many points.
    struct Surface {
        unsigned framebuffer = 0;
        int x = 0, y = 0, width = 1, height = 1;
        double points = 1, pointsHigh = 1;
        bool topDown = false;  // textures begin with their top row, windows with their bottom row
        bool unseen = false;   // everything is done but the pixels
        static Surface of(GpuPage& page);
    };
    void on(const Surface& surface, const Matrix& matrix, const std::function<void(Painter&)>& paint);
    Picture read(const Surface& surface);
    double windowScale = 1;                                   // pixels for a stage point
    void paint(DisplayObject& object, const Matrix& matrix);  // here, not at its own place
    void clear(uint32_t rgb, float alpha);
    void endFrame();

    int drawCalls = 0;  // since somebody set it to 0

    using Painter::quad;
    void quad(const Texture& texture, const Rect& where, const Rect& part, uint32_t rgb, float alpha) override;
    void patches(const Texture& texture, std::span<const Patch> patches, Point shift, uint32_t rgb) override;
    void fill(const Rect& where, uint32_t rgb, float alpha) override;
    void meshes(const Texture& texture, std::span<const Mesh> meshes) override;
    void draw(DisplayObject& child) override;
    void clip(const Rect& where) override;
    void clipOnStage(const Rect& where) override;
    const Matrix& matrix() const override { return state_.matrix; }
    double pixelScale() const override { return surface_.width / surface_.points; }

private:
    using Corner = Floats;  // x and y on the stage, u and v on the page
    // From the points of an object and of its texture to the stage and the page.
    struct Axes {
        Corner origin, right, down, texel;
        Corner at(MeshPoint p) const { return origin + right * p[0] + down * p[1] + texel * p; }
    };
    struct __attribute__((packed)) Vertex {
        Corner corner;
        uint32_t colour, kind;
    };
    static constexpr size_t quadSize = 4 * sizeof(Vertex);
    // A line; what lies on its inward side shows.
    struct Edge {
        double a, b, c;
        double inward(const Corner& at) const { return a * at[0] + b * at[1] + c; }
        bool holds(const Corner& at) const { return inward(at) > -0.001; }
    };
    struct Filter {
        ColorMatrix matrix;
        int batch = -1;
        uint32_t place = 0;
    };
    // What holds for the object that paints, and goes back to its parent's when it is done.
    struct State {
        Matrix matrix;
        float alpha = 1;
        Blend blend = Blend::normal;
        int filter = -1;
        size_t edges = 0, edgesEnd = 0, filtersEnd = 0;
    };

    void addFilter(const ColorMatrix& filter);
    uint32_t colour(uint32_t rgb, float alpha) const;
    Axes axesOf(const Texture& texture, Point origin) const;
    uint32_t kindOf(GpuPage* page);
    uint32_t reserve(GpuPage* page);
    void put(GpuPage* page, uint32_t tint, Corner a, Corner b, Corner c, Corner d);
    void add(GpuPage* page, uint32_t tint, Corner a, Corner b, Corner c, Corner d);
    void cut(GpuPage* page, uint32_t tint, std::initializer_list<Corner> corners);
    void addQuad(GpuPage* page, const Rect& where, uint32_t tint, const Rect& part);
    void flush();
    void begin();
    void end();
    void apply(const Surface& surface);
    void sendSettings();
    unsigned program(size_t textures, bool filters);

    Surface surface_;
    State state_;
    std::vector<Edge> edges_;
    std::vector<Filter> filters_;
    std::vector<Corner> shape_, rest_;  // while it is cut

    // The batch.
    int batch_ = 0;
    Blend blend_ = Blend::normal;
    Vertex* vertices_ = nullptr;              // in the GPU's memory
    size_t quads_ = 0, room_ = 0, used_ = 0;  // its own, how many it can have, and those of the batches before
    struct {
        GpuPage* page;
        int filter;
        Blend blend;
        uint32_t kind;
    } last_{};  // of the quads in it
    std::vector<Ref<GpuPage>> pages_;
    std::vector<ColorMatrix> batchFilters_;

    struct Frame {
        unsigned array = 0, buffer = 0;
        void* read = nullptr;  // the GPU passes this fence when it needs the buffer no more
    };
    Frame frames_[3];
    size_t frame_ = 0;
    struct {
        std::array<float, 4> view;
        std::vector<ColorMatrix> filters;
    } sent_{};
    unsigned programs_[3][2] = {};
};

}  // namespace engine
