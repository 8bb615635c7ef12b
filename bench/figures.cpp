/*
 * Measures what the engine's skeletons cost beyond their bare arithmetic. The client side reads a
 * skeleton from JSON, puts fifty animated figures that share its data on the stage and times whole
 * frames. The floor works out the same swing and bone chain by hand and writes one square for each
 * bone into PlainQuads. Bone offsets, key times, angles and places are written down on both sides,
 * so a change to one needs the same change to the other.
 */
#include <cmath>
#include <sstream>

#include "PlainQuads.h"
#include "engine/display/Skeleton.h"
#include "engine/display/Stage.h"

// 50 figures of 20 bones with a picture on each, animated and drawn, and a loop that multiplies the same
// matrices and writes the same vertices.

namespace {

using namespace engine;

constexpr int figures = 50, bones = 20;

// A chain of bones, each turning back and forth.
Ref<SkeletonData> chain()
{
    std::ostringstream json;
    // Each list writes its first entry alone, so that the loop can put a comma before every later
    // one and the JSON stays valid. Bone 3 names b2 as its parent, and so on down the chain.
    json << R"({"bones": [{"name": "b0"})";
    for (int i = 1; i < bones; ++i) json << R"(, {"name": "b)" << i << R"(", "parent": "b)" << i - 1 << R"(", "x": 5, "y": 2})";
    json << R"(], "slots": [{"name": "s0", "bone": "b0", "shows": "p"})";
    for (int i = 1; i < bones; ++i) json << R"(, {"name": "s)" << i << R"(", "bone": "b)" << i << R"(", "shows": "p"})";
    json << R"(], "attachments": [{"slot": "s0", "name": "p", "region": "p"})";
    for (int i = 1; i < bones; ++i) json << R"(, {"slot": "s)" << i << R"(", "name": "p", "region": "p"})";
    json << R"(], "animations": [{"name": "wave", "bones": {"b0": {"rotate": [[0, 0], [1, 20], [2, 0]]})";
    for (int i = 1; i < bones; ++i) json << R"(, "b)" << i << R"(": {"rotate": [[0, 0], [1, 20], [2, 0]]})";
    json << "}}]}";
    // Region p covers the whole 32 by 32 texture, the size of the squares the floor writes.
    return SkeletonData::read(json.str(), "p 0 0 32 32", Texture::from({32, 32, Bytes(32 * 32 * 4, 255)}));
}

void figuresClient(benchmark::State& state)
{
    benchWindow();
    const Ref<SkeletonData> data = chain();
    for (int i = 0; i < figures; ++i) {
        auto figure = make<Skeleton>(data);
        // Ten to a row: figure 23 stands at x = 3 * 70 = 210, y = 2 * 200 = 400.
        figure->place(i % 10 * 70, i / 10 * 200);
        figure->set("wave", true);
        figure->run(true);
        Stage::instance().add(figure);
    }
    for (auto _ : state) drawFrame();
    // The stage is shared by the benchmarks, and figures left on it would be drawn in the next
    // one's frames.
    Stage::instance().removeAll(true);
}
BENCHMARK(figuresClient)->Name("figures/client")->Unit(benchmark::kMicrosecond);

void figuresFloor(benchmark::State& state)
{
    PlainQuads quads(figures * bones);
    float time = 0;
    for (auto _ : state) {
        time = std::fmod(time + 1 / 30.0f, 2.0f);
        PlainQuads::Vertex* v = quads.vertices.data();
        for (int figure = 0; figure < figures; ++figure) {
            PlainQuads::Affine parent{1, 0, 0, 1, float(figure % 10 * 70), float(figure / 10 * 200)};
            for (int bone = 0; bone < bones; ++bone) {
                // The keys of the wave animation as a formula: up to 20 degrees in the first
                // second and back in the next. Times 0.5 and 1.5 both give 10 degrees.
                const float angle = 20 * (time < 1 ? time : 2 - time) * float(M_PI / 180);
                // The root bone keeps the figure's place and gets no offset. The result becomes
                // the next bone's parent, so the turns add up along the chain.
                parent = parent.child(angle, bone ? 5 : 0, bone ? 2 : 0);
                v = parent.square(v);
            }
        }
        quads.show();
    }
}
BENCHMARK(figuresFloor)->Name("figures/floor")->Unit(benchmark::kMicrosecond);

}  // namespace
