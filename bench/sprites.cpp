#include <benchmark/benchmark.h>
#include <malloc.h>

#include <SDL.h>

#include <cmath>

#include "engine/Renderer.h"
#include "engine/Stage.h"
#include "engine/Window.h"
#include "engine/gl.h"
#include "engine/shapes.h"

// What the display tree costs beside a loop that does the same by hand.

namespace {

using namespace engine;

constexpr int sprites = 10000, columns = 100;
constexpr double step = 0.01;  // radians a frame

// The driver that draws nothing allocates what it is handed. Without this, page faults would be most of the floor.
const int memoryIsKept = mallopt(M_TRIM_THRESHOLD, 1 << 30) + mallopt(M_MMAP_THRESHOLD, 1 << 30);

Window& window()
{
    static Window& window = *new Window({"bench", 757, 1136, true});
    return window;
}

Ref<Texture> picture() { return Texture::from({32, 32, Bytes(32 * 32 * 4, 255)}); }

void spritesClient(benchmark::State& state)
{
    window();
    auto texture = picture();
    std::vector<Ref<Image>> images;
    for (int i = 0; i < sprites; ++i) {
        auto image = make<Image>(texture);
        image->pivotX(16);
        image->pivotY(16);
        image->place(i % columns * 7, i / columns * 11);
        Stage::instance().add(image);
        images.push_back(image);
    }
    for (auto _ : state) {
        for (auto& image : images) image->rotation(image->rotation() + step);
        window().frame();
    }
    state.counters["draw calls"] = Renderer::current()->drawCalls;
    Stage::instance().removeAll(true);
}
BENCHMARK(spritesClient)->Name("sprites/client")->Unit(benchmark::kMicrosecond);

void spritesFloor(benchmark::State& state)
{
    struct Vertex {
        float x, y, u, v;
        uint32_t colour;
    };
    window();
    const char* shaders[] = {
        "#version 300 es\nlayout(location = 0) in vec4 place; layout(location = 1) in vec4 tint; out vec2 at; out vec4 colour;"
        "void main() { gl_Position = vec4(place.x / 378.5 - 1.0, 1.0 - place.y / 568.0, 0.0, 1.0); at = place.zw; colour = tint; "
        "}",
        "#version 300 es\nprecision mediump float; uniform sampler2D picture; in vec2 at; in vec4 colour; out vec4 result;"
        "void main() { result = texture(picture, at) * colour; }"};
    unsigned program = glCreateProgram();
    for (int i = 0; i < 2; ++i) {
        unsigned shader = glCreateShader(i ? GL_FRAGMENT_SHADER : GL_VERTEX_SHADER);
        glShaderSource(shader, 1, &shaders[i], nullptr);
        glCompileShader(shader);
        glAttachShader(program, shader);
    }
    glLinkProgram(program);

    unsigned array, buffers[2], texture;
    glGenVertexArrays(1, &array);
    glGenBuffers(2, buffers);
    glGenTextures(1, &texture);
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, texture);
    Bytes white(32 * 32 * 4, 255);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, 32, 32, 0, GL_RGBA, GL_UNSIGNED_BYTE, white.data());
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);

    glBindVertexArray(array);
    glBindBuffer(GL_ARRAY_BUFFER, buffers[0]);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers[1]);
    glVertexAttribPointer(0, 4, GL_FLOAT, false, sizeof(Vertex), nullptr);
    glVertexAttribPointer(1, 4, GL_UNSIGNED_BYTE, true, sizeof(Vertex), (void*)offsetof(Vertex, colour));
    glEnableVertexAttribArray(0);
    glEnableVertexAttribArray(1);
    std::vector<uint16_t> indices;
    for (int i = 0; i < sprites; ++i)
        for (int corner : {0, 1, 2, 0, 2, 3}) indices.push_back(uint16_t(i * 4 + corner));
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices.size() * 2), indices.data(), GL_STATIC_DRAW);

    struct Sprite {
        float x, y, angle;
    };
    std::vector<Sprite> list;
    for (int i = 0; i < sprites; ++i) list.push_back({float(i % columns * 7), float(i / columns * 11), 0});
    std::vector<Vertex> vertices(sprites * 4);
    SDL_Window* shown = SDL_GL_GetCurrentWindow();
    for (auto _ : state) {
        Vertex* v = vertices.data();
        for (Sprite& sprite : list) {
            sprite.angle += float(step);
            float c = 16 * std::cos(sprite.angle), s = 16 * std::sin(sprite.angle);
            *v++ = {sprite.x - c + s, sprite.y - s - c, 0, 0, 0xFFFFFFFF};
            *v++ = {sprite.x + c + s, sprite.y + s - c, 1, 0, 0xFFFFFFFF};
            *v++ = {sprite.x + c - s, sprite.y + s + c, 1, 1, 0xFFFFFFFF};
            *v++ = {sprite.x - c - s, sprite.y - s + c, 0, 1, 0xFFFFFFFF};
        }
        glClear(GL_COLOR_BUFFER_BIT);
        glUseProgram(program);
        glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(vertices.size() * sizeof(Vertex)), vertices.data(), GL_STREAM_DRAW);
        glDrawElements(GL_TRIANGLES, sprites * 6, GL_UNSIGNED_SHORT, nullptr);
        SDL_GL_SwapWindow(shown);
    }
}
BENCHMARK(spritesFloor)->Name("sprites/floor")->Unit(benchmark::kMicrosecond);

// A screen as panels make it: rows of containers with a few pictures each.
void build(const Ref<Texture>& texture)
{
    for (int row = 0; row < 200; ++row) {
        auto cell = make<Container>();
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
    window();
    build(picture());
    window().frame();
    for (auto _ : state) window().frame();
    Stage::instance().removeAll(true);
}
BENCHMARK(stillClient)->Name("still/client")->Unit(benchmark::kMicrosecond);

void stillFloor(benchmark::State& state)
{
    window();
    auto texture = picture();
    for (auto _ : state) {
        build(texture);
        window().frame();
        state.PauseTiming();
        Stage::instance().removeAll(true);
        state.ResumeTiming();
    }
}
BENCHMARK(stillFloor)->Name("still/floor")->Unit(benchmark::kMicrosecond);

}  // namespace
