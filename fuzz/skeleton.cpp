// A skeleton's description: read, then every animation played and drawn.
#include "engine/display/Skeleton.h"
#include "engine/display/Painter.h"
#include "engine/gpu/GpuPage.h"

using namespace engine;

namespace {

// Touches everything that a figure hands to be drawn.
struct Eye : Painter {
    void quad(const Texture&, const Rect&, const Rect&, uint32_t, float) override {}
    void patches(const Texture&, std::span<const Patch>, Point, uint32_t) override {}
    void fill(const Rect&, uint32_t, float) override {}
    void meshes(const Texture&, std::span<const Mesh> meshes) override
    {
        // The last corner of each facet is read so that a mesh pointing at bad memory is noticed
        // here, with no graphics card involved.
        for (const Mesh& mesh : meshes)
            for (const Facet& facet : mesh.facets) sum = sum + facet.back()[0];
    }
    void draw(DisplayObject&) override {}
    void clip(const Rect&) override {}
    void clipOnStage(const Rect&) override {}
    const Matrix& matrix() const override { return way; }
    double pixelScale() const override { return 1; }
    Matrix way;
    // Volatile, or the compiler could drop the reads whose sum nobody uses.
    volatile float sum = 0;
};

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    // Has a size but no page behind it, which is enough because Eye never draws. It is shared by
    // all inputs.
    static const auto texture = make<Texture>(Ref<GpuPage>(), Rect{0, 0, 64, 64});
    Ref<SkeletonData> skeleton = SkeletonData::read(asText({data, size}), "a 0 0 8 8\nb 8 8 4 4\n", texture);
    if (!skeleton) return 0;
    Eye eye;
    auto figure = make<Skeleton>(skeleton);
    figure->paint(eye);
    for (const std::string& animation : skeleton->animations()) {
        // The length of the name picks the flag, so the input decides it: "run" gives 1, "walk"
        // gives 0.
        figure->set(animation, animation.size() % 2);
        // Five steps of 0.4 advance each animation by 2.0 in all.
        for (int i = 0; i < 5; ++i) {
            figure->advance(0.4);
            figure->paint(eye);
            figure->localBounds();
        }
    }
    return 0;
}
