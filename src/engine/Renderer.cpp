/*
 * Collects shapes as triangles and sends as many as it can in one draw call. on() chooses the
 * surface, draw() and paint() go down the tree and combine matrix, alpha, blend mode and filter,
 * and each shape then takes the same way: reserve() makes room, the shape writes its points, and
 * added() counts and clips them. flush() draws the batch when the surface, the blend mode or a
 * limit demands it. Raising batch_ there makes the marks that pages and filters carry out of date.
 */
#include "engine/Renderer.h"

#include <algorithm>
#include <cstring>
#include <stdexcept>
#include <string>

#include "engine/Page.h"
#include "engine/gl.h"
#include "engine/guard.h"

namespace engine {
namespace {

Renderer* renderer = nullptr;

// Indices have 16 bits and so reach 65536 points. A quad takes 4 points and 6 indices, hence the
// factor 3 / 2.
constexpr size_t mostVertices = 65536, mostIndices = mostVertices * 3 / 2;
constexpr size_t mostFilters = 8, mostTextures = 16;  // every ES 3.0 device has 16
// Programs exist for these numbers of textures only, so that a batch with one texture does not pay
// for sixteen comparisons.
constexpr size_t textureCounts[] = {1, 4, mostTextures};
// Matches no unit in the shader, whose texel() then returns white, leaving the plain tint.
constexpr uint8_t noTexture = 255;

// view scales and shifts stage points into the range -1 to 1. kind is flat, as whole numbers
// cannot be blended between corners.
constexpr const char* vertexShader = R"(#version 300 es
layout(location = 0) in vec4 place;
layout(location = 1) in vec4 tint;
layout(location = 2) in uvec4 kind;
uniform vec4 view;
out vec2 at;
out vec4 colour;
flat out uvec4 how;
void main()
{
    gl_Position = vec4(place.xy * view.xy + view.zw, 0.0, 1.0);
    at = place.zw;
    colour = tint;
    how = kind;
})";

// Texture units can only be named by constants, so they are listed.
std::string fragmentShader(size_t textures, bool filters)
{
    std::string text = "#version 300 es\nprecision highp float;\nprecision mediump sampler2D;\n"
                       "in vec2 at;\nin vec4 colour;\nflat in uvec4 how;\nout vec4 result;\n"
                       "uniform sampler2D textures[" +
                       std::to_string(textures) + "];\n";
    if (filters) text += "uniform vec4 filters[" + std::to_string(mostFilters * 5) + "];\n";
    text += "vec4 texel()\n{\n";
    for (size_t i = 0; i < textures; ++i) {
        std::string unit = std::to_string(i);
        // textureLod names its level because an ordinary lookup needs derivatives, which are
        // undefined inside such branches.
        text += "    if (how.x == " + unit + "u) return textureLod(textures[" + unit + "], at, 0.0);\n";
    }
    // Colours are multiplied by alpha from here on; textures stored without that are multiplied
    // first. The tint comes multiplied from colour().
    text += "    return vec4(1.0);\n}\nvoid main()\n{\n    vec4 c = texel();\n"
            "    if (how.w != 0u) c.rgb *= c.a;\n    c *= colour;\n";
    // Filters count on plain colours, so alpha is divided out before and multiplied in after; the
    // 0.001 avoids a division by zero. how.y counts from 1, as 0 means no filter: filter 2 begins
    // at row 5.
    if (filters)
        text += R"(    if (how.y != 0u) {
        int f = int(how.y) * 5 - 5;
        vec4 s = vec4(c.rgb / max(c.a, 0.001), c.a);
        s = vec4(dot(filters[f], s), dot(filters[f + 1], s), dot(filters[f + 2], s), dot(filters[f + 3], s)) + filters[f + 4];
        s = clamp(s, 0.0, 1.0);
        c = vec4(s.rgb * s.a, s.a);
    }
)";
    // With alpha 0 the normal blend function takes nothing away from what lies beneath, so the
    // colour is purely added.
    return text + "    result = vec4(c.rgb, how.z != 0u ? 0.0 : c.a);\n}\n";
}

unsigned compile(unsigned kind, const char* text)
{
    unsigned shader = glCreateShader(kind);
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    int done = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &done);
    if (done) return shader;
    char news[1000] = "";
    glGetShaderInfoLog(shader, sizeof news, nullptr, news);
    throw std::runtime_error(std::string("The graphics driver refuses a shader: ") + news);
}

// Added light is normal drawing that leaves what lies beneath as it is, so both share a call.
Blend ofCall(Blend blend) { return blend == Blend::add ? Blend::normal : blend; }

}  // namespace

Renderer* Renderer::current() { return renderer; }

Renderer::Renderer() : vertices_(mostVertices), indices_(mostIndices)
{
    // From here on an OpenGL context must be current on this thread.
    glGetIntegerv(GL_MAX_TEXTURE_SIZE, &gpu_.longestSide);
    int extensions = 0;
    glGetIntegerv(GL_NUM_EXTENSIONS, &extensions);
    for (int i = 0; i < extensions; ++i)
        gpu_.astc |= !std::strcmp((const char*)glGetStringi(GL_EXTENSIONS, i), "GL_KHR_texture_compression_astc_ldr");

    glGenVertexArrays(1, &array_);
    glBindVertexArray(array_);
    glGenBuffers(1, &vertexBuffer_);
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer_);
    glGenBuffers(1, &indexBuffer_);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer_);
    glVertexAttribPointer(0, 4, GL_FLOAT, false, sizeof(Vertex), nullptr);
    // Normalised: bytes 0 to 255 arrive in the shader as 0 to 1.
    glVertexAttribPointer(1, 4, GL_UNSIGNED_BYTE, true, sizeof(Vertex), (void*)offsetof(Vertex, colour));
    glVertexAttribIPointer(2, 4, GL_UNSIGNED_BYTE, sizeof(Vertex), (void*)offsetof(Vertex, kind));
    for (unsigned i = 0; i < 3; ++i) glEnableVertexAttribArray(i);
    // Rows of uploaded pictures follow each other without padding.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glEnable(GL_BLEND);
    // glClear ignores the viewport but keeps to the scissor, so clear() stays inside its surface.
    glEnable(GL_SCISSOR_TEST);
    renderer = this;
}

Renderer::~Renderer() { renderer = nullptr; }  // the context takes everything with it

unsigned Renderer::program(size_t textures, bool filters)
{
    // Rounds up to the next size: 3 textures take the program for 4. The search ends because
    // reserve() keeps a batch to mostTextures.
    size_t size = 0;
    while (textureCounts[size] < textures) ++size;
    unsigned& program = programs_[size][filters];
    if (program) return program;

    program = glCreateProgram();
    glAttachShader(program, compile(GL_VERTEX_SHADER, vertexShader));
    glAttachShader(program, compile(GL_FRAGMENT_SHADER, fragmentShader(textureCounts[size], filters).c_str()));
    glLinkProgram(program);
    // glUniform1i sets the program in use. The units stay with the program, so once is enough.
    glUseProgram(program);
    for (size_t i = 0; i < textureCounts[size]; ++i)
        glUniform1i(glGetUniformLocation(program, ("textures[" + std::to_string(i) + "]").c_str()), int(i));
    return program;
}

// Surfaces

Renderer::Surface Renderer::Surface::of(Page& page)
{
    unsigned target = page.target();
    return {target, 0, 0, page.pixelWidth(), page.pixelHeight(), page.width, page.height, true};
}

void Renderer::on(const Surface& surface, const Matrix& matrix, const std::function<void(Painter&)>& paint)
{
    // Shapes still waiting belong to the surface before.
    flush();
    Surface before = std::exchange(surface_, surface);
    State state = std::exchange(state_, State());
    state_.matrix = matrix;
    // Clipping edges set outside do not apply on the new surface.
    state_.firstEdge = edges_.size();
    apply(surface_);
    Finally back([&] {
        // Must come before the surface is put back, or the last shapes would land on the wrong
        // one. It also runs when paint throws.
        flush();
        surface_ = before;
        state_ = state;
        apply(surface_);
    });
    paint(*this);
}

Picture Renderer::read(const Surface& surface)
{
    Picture picture{surface.width, surface.height, Bytes(size_t(surface.width) * surface.height * 4)};
    on(surface, {}, [&](Painter&) {
        glReadPixels(surface.x, surface.y, surface.width, surface.height, GL_RGBA, GL_UNSIGNED_BYTE, picture.rgba.data());
    });
    size_t row = size_t(surface.width) * 4;
    // OpenGL reads the bottom row first. Surfaces that are not top-down are turned over by
    // swapping rows from both ends towards the middle.
    if (!surface.topDown)
        for (size_t top = 0, bottom = picture.rgba.size() - row; top < bottom; top += row, bottom -= row)
            std::swap_ranges(&picture.rgba[top], &picture.rgba[top] + row, &picture.rgba[bottom]);
    // Divides alpha out again, rounded: 64 at alpha 128 becomes (16320 + 64) / 128 = 128. The
    // bound of 255 is for added light, whose colours may exceed their alpha.
    for (size_t i = 0; i < picture.rgba.size(); i += 4)
        if (int alpha = picture.rgba[i + 3]; alpha > 0 && alpha < 255)
            for (size_t c = i; c < i + 3; ++c)
                picture.rgba[c] = uint8_t(std::min(255, (picture.rgba[c] * 255 + alpha / 2) / alpha));
    return picture;
}

void Renderer::apply(const Surface& surface)
{
    glBindFramebuffer(GL_FRAMEBUFFER, surface.framebuffer);
    glViewport(surface.x, surface.y, surface.width, surface.height);
    glScissor(surface.x, surface.y, surface.width, surface.height);
}

void Renderer::clear(uint32_t rgb, float alpha)
{
    // Shapes drawn before the clearing must not appear after it.
    flush();
    // Multiplied by alpha, like all colours on a surface.
    glClearColor(alpha * (rgb >> 16 & 255) / 255, alpha * (rgb >> 8 & 255) / 255, alpha * (rgb & 255) / 255, alpha);
    glClear(GL_COLOR_BUFFER_BIT);
}

// The tree

void Renderer::draw(DisplayObject& child)
{
    if (child.visible()) paint(child, child.matrix());
}

void Renderer::paint(DisplayObject& object, const Matrix& matrix)
{
    State before = state_;
    // Both lists serve as stacks: what this object and its children push is cut off again at the
    // end.
    size_t edges = edges_.size(), filters = filters_.size();
    state_.matrix = matrix.in(state_.matrix);
    state_.alpha *= float(object.alpha());
    // A normal object takes on the blend mode of its parent.
    if (object.blend() != Blend::normal) state_.blend = object.blend();
    if (const ColorMatrix* filter = object.filter()) {
        // Combined with the inherited filter, so one number in the state stands for the whole
        // chain.
        filters_.push_back({state_.filter < 0 ? *filter : filters_[size_t(state_.filter)].matrix.after(*filter)});
        state_.filter = int(filters);
    }
    guard("drawing", [&] { object.paint(*this); });
    // The next sibling starts from the state of the parent again.
    state_ = before;
    edges_.resize(edges);
    filters_.resize(filters);
}

void Renderer::clip(const Rect& where)
{
    // Each side becomes a line a * x + b * y + c in stage points, zero or more on the inner side.
    // For a rectangle 100 wide at the origin, the top gives y and the right side 100 - x. Nested
    // clips add their edges to the list, so a point must satisfy them all.
    const Matrix& m = state_.matrix;
    Point corners[] = {m.apply({where.x, where.y}), m.apply({where.right(), where.y}), m.apply({where.right(), where.bottom()}),
                       m.apply({where.x, where.bottom()})};
    double inward = m.a * m.d - m.b * m.c > 0 ? 1 : -1;  // a mirrored rectangle runs the other way round
    // Comparisons with not-a-number are false, so added() finds no point inside and drops the
    // shape.
    if (where.empty()) inward = NAN;                     // nothing lies inside
    for (int i = 0; i < 4; ++i) {
        Point from = corners[i], along = corners[(i + 1) % 4] - from;
        double length = along.length() * inward;
        Edge edge{-along.y / length, along.x / length, 0};
        edge.c = -(edge.a * from.x + edge.b * from.y);
        edges_.push_back(edge);
    }
}

void Renderer::clipOnStage(const Rect& where)
{
    // Under the identity matrix clip() takes the rectangle as stage points.
    Matrix own = std::exchange(state_.matrix, Matrix());
    clip(where);
    state_.matrix = own;
}

// Shapes

Renderer::Colour Renderer::colour(uint32_t rgb, float alpha) const
{
    alpha *= state_.alpha;
    // White at alpha 0.5 gives a = 128 and 128 in each channel: the colour is already multiplied
    // by alpha, and the + 127 rounds.
    uint32_t a = alpha > 0 ? uint32_t(std::min(alpha, 1.0f) * 255 + 0.5f) : 0;
    auto channel = [&](int shift) { return uint8_t(((rgb >> shift & 255) * a + 127) / 255); };
    return {channel(16), channel(8), channel(0), uint8_t(a)};
}

// Makes room in the batch, and says how the shader finds the texture and the filter.
Renderer::Kind Renderer::reserve(Page* page, size_t vertices, size_t indices)
{
    if (size_t edges = edges_.size() - state_.firstEdge) {  // each may add a corner to every triangle
        size_t triangles = indices / 3;
        // added() keeps the original points and appends the cut ones. A quad under four edges may
        // need 4 + 2 * 7 = 18 points and 6 + 2 * 5 * 3 = 36 indices.
        vertices += triangles * (3 + edges);
        indices += triangles * (1 + edges) * 3;
    }
    // A shape is not divided among batches, so a flush would not help here.
    if (vertices > mostVertices || indices > mostIndices) throw std::length_error("too many points in one shape");
    Filter* filter = state_.filter < 0 ? nullptr : &filters_[state_.filter];
    // A mark equal to batch_ means that the page or filter already has its place in this batch.
    bool newPage = page && page->batch != batch_, newFilter = filter && filter->batch != batch_;
    if (vertexCount_ + vertices > mostVertices || indexCount_ + indices > mostIndices || ofCall(state_.blend) != blend_ ||
        (newPage && pages_.size() == mostTextures) || (newFilter && batchFilters_.size() == mostFilters)) {
        flush();
        // Only after the flush, which still draws with the old mode.
        blend_ = ofCall(state_.blend);
        // The flush emptied the lists, so what was known before has to be entered again.
        newPage = page, newFilter = filter;
    }
    if (newPage) {
        page->batch = batch_;
        page->unit = int(pages_.size());
        pages_.emplace_back(page);
    }
    if (newFilter) {
        // Objects with equal matrices share one place, which counts from 1.
        auto same = std::find(batchFilters_.begin(), batchFilters_.end(), filter->matrix);
        filter->batch = batch_;
        filter->place = int(same - batchFilters_.begin()) + 1;
        if (same == batchFilters_.end()) batchFilters_.push_back(filter->matrix);
    }
    // In the order of the shader's how: texture unit, filter, added light, colours not yet
    // multiplied by alpha.
    return {page ? uint8_t(page->unit) : noTexture, filter ? uint8_t(filter->place) : uint8_t(0), state_.blend == Blend::add,
            page && page->straight()};
}

void Renderer::quad(const Texture& texture, const Rect& where, const Rect& part, uint32_t rgb, float alpha)
{
    Page* page = texture.page().get();
    if (!page) return;
    const Rect& region = texture.pageRegion();
    // Turns points on the page into the range 0 to 1: point 64 on a page 256 wide becomes 0.25.
    double across = 1 / page->width, down = 1 / page->height;
    addQuad(where, page, rgb, alpha, float((region.x + part.x) * across), float((region.y + part.y) * down),
            float((region.x + part.right()) * across), float((region.y + part.bottom()) * down));
}

void Renderer::fill(const Rect& where, uint32_t rgb, float alpha) { addQuad(where, nullptr, rgb, alpha, 0, 0, 0, 0); }

void Renderer::addQuad(const Rect& where, Page* page, uint32_t rgb, float alpha, float u0, float v0, float u1, float v1)
{
    // Goes before any use of vertexCount_, which a flush in here sets back to 0.
    Kind kind = reserve(page, 4, 6);
    Colour tint = colour(rgb, alpha);
    const Matrix& m = state_.matrix;
    // One corner is transformed in full; the others follow by adding the two transformed sides.
    float x = float(m.a * where.x + m.c * where.y + m.tx), y = float(m.b * where.x + m.d * where.y + m.ty);
    float rightX = float(m.a * where.width), rightY = float(m.b * where.width);
    float downX = float(m.c * where.height), downY = float(m.d * where.height);
    Vertex* v = &vertices_[vertexCount_];
    v[0] = {x, y, u0, v0, tint, kind};
    v[1] = {x + rightX, y + rightY, u1, v0, tint, kind};
    v[2] = {x + rightX + downX, y + rightY + downY, u1, v1, tint, kind};
    v[3] = {x + downX, y + downY, u0, v1, tint, kind};
    uint16_t* i = &indices_[indexCount_];
    uint16_t first = uint16_t(vertexCount_);
    for (int corner : {0, 1, 2, 0, 2, 3}) *i++ = uint16_t(first + corner);
    added(4, 6);
}

void Renderer::mesh(const Texture& texture, std::span<const MeshPoint> points, std::span<const uint16_t> triangles, uint32_t rgb,
                    float alpha)
{
    Page* page = texture.page().get();
    if (!page) return;
    Kind kind = reserve(page, points.size(), triangles.size());
    Colour tint = colour(rgb, alpha);
    const Matrix& m = state_.matrix;
    const Rect& region = texture.pageRegion();
    double across = 1 / page->width, down = 1 / page->height;
    Vertex* v = &vertices_[vertexCount_];
    for (const MeshPoint& p : points)
        *v++ = {float(m.a * p.x + m.c * p.y + m.tx),
                float(m.b * p.x + m.d * p.y + m.ty),
                float((region.x + p.u) * across),
                float((region.y + p.v) * down),
                tint,
                kind};
    uint16_t* i = &indices_[indexCount_];
    for (uint16_t corner : triangles) {
        // Thrown before added() counts anything, so the next shape overwrites the half-written
        // mesh.
        if (corner >= points.size()) throw std::out_of_range("a mesh without that point");
        *i++ = uint16_t(vertexCount_ + corner);
    }
    // Indices beyond the last full triangle are left out: of 7, 6 count.
    added(points.size(), triangles.size() / 3 * 3);
}

// Keeps of the shape just written what lies inside the clipping edges.
void Renderer::added(size_t vertices, size_t indices)
{
    size_t firstVertex = vertexCount_, firstIndex = indexCount_;
    // Counted as if whole; the clipping below takes back or rewrites what it must.
    vertexCount_ += vertices;
    indexCount_ += indices;
    std::span<const Edge> edges(edges_.begin() + long(state_.firstEdge), edges_.end());
    if (edges.empty()) return;

    auto inside = [](const Edge& edge, const Vertex& v) { return edge.a * v.x + edge.b * v.y + edge.c; };
    bool whole = true;
    for (const Edge& edge : edges) {
        size_t in = 0;
        // The small tolerance spares shapes that end exactly on an edge the costly way below.
        for (size_t i = firstVertex; i < vertexCount_; ++i) in += inside(edge, vertices_[i]) > -0.001;
        whole &= in == vertices;
        // If all points lie beyond one edge, nothing of the shape can show, and the counts go
        // back.
        if (in > 0) continue;
        vertexCount_ = firstVertex;
        indexCount_ = firstIndex;
        return;
    }
    if (whole) return;

    // A copy, because the clipped triangles are written over the same indices.
    std::vector<uint16_t> triangles(&indices_[firstIndex], &indices_[indexCount_]);
    indexCount_ = firstIndex;
    std::vector<Vertex> shape, rest;
    for (size_t t = 0; t < triangles.size(); t += 3) {
        shape.clear();
        for (size_t i = 0; i < 3; ++i) shape.push_back(vertices_[triangles[t + i]]);
        // Each edge cuts what the one before left. Where a side crosses the edge, a new corner
        // arises.
        for (const Edge& edge : edges) {
            rest.clear();
            for (size_t i = 0; i < shape.size(); ++i) {
                const Vertex &from = shape[i], &to = shape[(i + 1) % shape.size()];
                double a = inside(edge, from), b = inside(edge, to);
                if (a >= 0) rest.push_back(from);
                if ((a >= 0) == (b >= 0)) continue;
                // The share of the side up to the edge: with distances 3 and -1 it is 3 / 4.
                float way = float(a / (a - b));
                // Tint and kind are the same throughout a shape, so only place and texture point
                // are worked out.
                Vertex cut = from;
                cut.x += (to.x - from.x) * way;
                cut.y += (to.y - from.y) * way;
                cut.u += (to.u - from.u) * way;
                cut.v += (to.v - from.v) * way;
                rest.push_back(cut);
            }
            shape.swap(rest);
        }
        // A fan around the first corner: five corners give 0 1 2, 0 2 3 and 0 3 4, and fewer than
        // three give nothing.
        for (size_t i = 2; i < shape.size(); ++i)
            for (size_t corner : {size_t(0), i - 1, i}) indices_[indexCount_++] = uint16_t(vertexCount_ + corner);
        std::copy(shape.begin(), shape.end(), &vertices_[vertexCount_]);
        vertexCount_ += shape.size();
    }
}

void Renderer::flush()
{
    if (indexCount_ > 0) {
        unsigned name = program(pages_.size(), !batchFilters_.empty());
        glUseProgram(name);
        for (size_t i = 0; i < pages_.size(); ++i) {
            // Slot i must hold the page whose unit reserve() set to i, since the points already
            // carry that number.
            glActiveTexture(GLenum(GL_TEXTURE0 + i));
            pages_[i]->texture();
        }
        // On a surface 800 points wide, x = 800 becomes 800 * 2 / 800 - 1 = 1. Top-down surfaces
        // put y = 0 at -1, OpenGL's first row; the others put it at 1, the top.
        float wide = float(2 / surface_.points), high = float(2 / surface_.pointsHigh);
        if (surface_.topDown)
            glUniform4f(glGetUniformLocation(name, "view"), wide, high, -1, -1);
        else
            glUniform4f(glGetUniformLocation(name, "view"), wide, -high, -1, 1);
        if (!batchFilters_.empty()) {
            float rows[mostFilters * 20], *row = rows;  // four rows of factors, then the offsets
            for (const ColorMatrix& filter : batchFilters_) {
                // The matrix has rows of five. This skips each fifth number, which follows below
                // as an offset, brought from 0 to 255 down to 0 to 1.
                for (int i = 0; i < 16; ++i) *row++ = filter.m[size_t(i / 4 * 5 + i % 4)];
                for (size_t i = 0; i < 4; ++i) *row++ = filter.m[i * 5 + 4] / 255;
            }
            glUniform4fv(glGetUniformLocation(name, "filters"), int(batchFilters_.size() * 5), rows);
        }
        // All of these expect colours multiplied by alpha. Multiply, for one, leaves what lies
        // beneath unchanged where alpha is 0.
        switch (blend_) {
        case Blend::multiply: glBlendFunc(GL_DST_COLOR, GL_ONE_MINUS_SRC_ALPHA); break;
        case Blend::screen: glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_COLOR); break;
        case Blend::erase: glBlendFunc(GL_ZERO, GL_ONE_MINUS_SRC_ALPHA); break;
        case Blend::none: glBlendFunc(GL_ONE, GL_ZERO); break;
        default: glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
        }
        // Replacing the whole buffer lets the driver hand out fresh memory instead of waiting for
        // the previous draw.
        glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(vertexCount_ * sizeof(Vertex)), vertices_.data(), GL_STREAM_DRAW);
        glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indexCount_ * sizeof(uint16_t)), indices_.data(), GL_STREAM_DRAW);
        glDrawElements(GL_TRIANGLES, GLsizei(indexCount_), GL_UNSIGNED_SHORT, nullptr);
        ++drawCalls;
    }
    // Done even if nothing was drawn, as clipping may have removed shapes whose pages and filters
    // are still listed.
    vertexCount_ = indexCount_ = 0;
    pages_.clear();
    batchFilters_.clear();
    ++batch_;
}

}  // namespace engine
