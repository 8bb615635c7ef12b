/*
 * Measures two pairs of loops. The first pair turns ten thousand pictures a frame, once as images
 * on the Stage and once as corners computed by hand, so both have to keep the same grid, half size
 * and step to be comparable. In the second pair one loop asks for frames of a tree that stays as
 * it is, and the other builds that tree anew for every frame. The Stage is shared by the whole
 * process, so each benchmark that fills it also empties it.
 */
#include <cmath>

#include "PlainQuads.h"
#include "engine/display/Stage.h"
#include "engine/display/shapes.h"
#include "engine/gpu/Renderer.h"

// What the display tree costs beside a loop that does the same by hand.

namespace {

using namespace engine;

constexpr int sprites = 10000, columns = 100;
constexpr double step = 0.01;  // radians a frame

Ref<Texture> picture() { return Texture::from({32, 32, Bytes(32 * 32 * 4, 255)}); }

void spritesClient(benchmark::State& state)
{
    benchWindow();
    auto texture = picture();
    std::vector<Ref<Image>> images;
    for (int i = 0; i < sprites; ++i) {
        auto image = make<Image>(texture);
        image->pivotX(16);
        image->pivotY(16);
        // Integer division gives the row: image 250 is in column 50 of row 2, at 350, 22.
        image->place(i % columns * 7, i / columns * 11);
        Stage::instance().add(image);
        images.push_back(image);
    }
    for (auto _ : state) {
        for (auto& image : images) image->rotation(image->rotation() + step);
        drawFrame();
    }
    state.counters["draw calls"] = Renderer::current()->drawCalls;
    Stage::instance().removeAll(true);
}
BENCHMARK(spritesClient)->Name("sprites/client")->Unit(benchmark::kMicrosecond);

void spritesFloor(benchmark::State& state)
{
    struct Sprite {
        float x, y, angle;
    };
    std::vector<Sprite> list;
    for (int i = 0; i < sprites; ++i) list.push_back({float(i % columns * 7), float(i / columns * 11), 0});
    PlainQuads quads(sprites);
    for (auto _ : state) {
        PlainQuads::Vertex* v = quads.vertices.data();
        for (Sprite& sprite : list) {
            sprite.angle += float(step);
            // Half the side, 16, turned by the angle. At angle 0, c is 16 and s is 0, which puts
            // the first corner at x - 16, y - 16.
            float c = 16 * std::cos(sprite.angle), s = 16 * std::sin(sprite.angle);
            *v++ = {sprite.x - c + s, sprite.y - s - c, 0, 0, 0xFFFFFFFF};
            *v++ = {sprite.x + c + s, sprite.y + s - c, 1, 0, 0xFFFFFFFF};
            *v++ = {sprite.x + c - s, sprite.y + s + c, 1, 1, 0xFFFFFFFF};
            *v++ = {sprite.x - c - s, sprite.y - s + c, 0, 1, 0xFFFFFFFF};
        }
        quads.show();
    }
}
BENCHMARK(spritesFloor)->Name("sprites/floor")->Unit(benchmark::kMicrosecond);

// A screen as panels make it: rows of containers with a few pictures each.
void build(const Ref<Texture>& texture)
{
    for (int row = 0; row < 200; ++row) {
        auto cell = make<Container>();
        // Cell 57 is in column 7 of row 5, at 490, 250.
        cell->place(row % 10 * 70, row / 10 * 50);
        for (int i = 0; i < 9; ++i) {
            auto image = make<Image>(texture);
            image->place(i * 7, i);
            cell->add(image);
        }
        Stage::instance().add(cell);
    }
}

void stillClient(benchmark::State& state)
{
    benchWindow();
    build(picture());
    // The new tree is drawn once before the clock runs.
    drawFrame();
    for (auto _ : state) benchWindow().frame();
    Stage::instance().removeAll(true);
}
BENCHMARK(stillClient)->Name("still/client")->Unit(benchmark::kMicrosecond);

void stillFloor(benchmark::State& state)
{
    benchWindow();
    auto texture = picture();
    for (auto _ : state) {
        build(texture);
        drawFrame();
        // Clearing is not timed, but without it each pass would add 200 more cells to the last
        // ones.
        state.PauseTiming();
        Stage::instance().removeAll(true);
        state.ResumeTiming();
    }
}
BENCHMARK(stillFloor)->Name("still/floor")->Unit(benchmark::kMicrosecond);

}  // namespace
