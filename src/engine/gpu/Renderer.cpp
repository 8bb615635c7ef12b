/*
 * Gathers what display objects paint into batches of quads and draws a batch with one OpenGL call.
 * paint() carries matrix, alpha, blend mode, filter and clip range down the tree in state_ and
 * puts them back after an object. Shapes go through add(), which has them cut at clipping edges if
 * there are any, to put(); reserve() closes a batch that cannot take the next quad and opens
 * another. flush() binds the pages, sends the settings and draws, so it has to run before the
 * surface changes or is cleared. endFrame() moves on to the next vertex buffer.
 */
#include "engine/gpu/Renderer.h"

#include <algorithm>
#include <cstring>
#include <stdexcept>
#include <string>

#include "engine/base/guard.h"
#include "engine/gpu/GpuPage.h"
#include "engine/gpu/gl.h"

namespace engine {
namespace {

Renderer* renderer = nullptr;

constexpr size_t mostQuads = 65536 / 4;               // of a buffer: corners have 16-bit numbers
constexpr size_t mostFilters = 8, mostTextures = 16;  // every ES 3.0 device has 16
constexpr size_t textureCounts[] = {1, 4, mostTextures};
// No unit in the shader has this number, so texel() ends with white and the tint alone gives the
// colour.
constexpr uint32_t noTexture = 255;

// What all programs share. A filter is four rows of factors, then the offsets.
const std::string settingsBlock =
    "layout(std140) uniform Settings { highp vec4 view, filters[" + std::to_string(mostFilters * 5) + "]; };\n";

const std::string vertexShader = "#version 300 es\n" + settingsBlock + R"(
layout(location = 0) in vec4 place;
layout(location = 1) in vec4 tint;
layout(location = 2) in uvec4 kind;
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
    // Writes one comparison for each unit. how.x picks the texture and how.y the filter, how.z
    // marks added light, and how.w marks straight colours, which are multiplied by alpha before
    // the tint.
    std::string text = "#version 300 es\nprecision highp float;\nprecision mediump sampler2D;\n"
                       "in vec2 at;\nin vec4 colour;\nflat in uvec4 how;\nout vec4 result;\n"
                       "uniform sampler2D textures[" +
                       std::to_string(textures) + "];\n";
    if (filters) text += settingsBlock;
    text += "vec4 texel()\n{\n";
    for (size_t i = 0; i < textures; ++i) {
        std::string unit = std::to_string(i);
        text += "    if (how.x == " + unit + "u) return textureLod(textures[" + unit + "], at, 0.0);\n";
    }
    text += "    return vec4(1.0);\n}\nvoid main()\n{\n    vec4 c = texel();\n"
            "    if (how.w != 0u) c.rgb *= c.a;\n    c *= colour;\n";
    // Filters work on straight colours, so alpha is divided out and multiplied in again; 0.001
    // keeps clear pixels from dividing by zero. Filter 2 begins at 2 * 5 - 5 = 5, behind the five
    // vectors of filter 1.
    if (filters)
        text += R"(    if (how.y != 0u) {
        int f = int(how.y) * 5 - 5;
        vec4 s = vec4(c.rgb / max(c.a, 0.001), c.a);
        s = vec4(dot(filters[f], s), dot(filters[f + 1], s), dot(filters[f + 2], s), dot(filters[f + 3], s)) + filters[f + 4];
        s = clamp(s, 0.0, 1.0);
        c = vec4(s.rgb * s.a, s.a);
    }
)";
    // With the blending of normal drawing, an alpha of 0 adds the colour and keeps all that lies
    // beneath.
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
    throw std::runtime_error(std::string("the graphics driver refuses a shader: ") + news);
}

// Added light is normal drawing that leaves what lies beneath as it is, so both share a call.
Blend ofCall(Blend blend) { return blend == Blend::add ? Blend::normal : blend; }

}  // namespace

Renderer* Renderer::current() { return renderer; }

Renderer::Renderer()
{
    glGetIntegerv(GL_MAX_TEXTURE_SIZE, &gpu.longestSide);
    int extensions = 0;
    glGetIntegerv(GL_NUM_EXTENSIONS, &extensions);
    for (int i = 0; i < extensions; ++i)
        gpu.astc |= !std::strcmp((const char*)glGetStringi(GL_EXTENSIONS, i), "GL_KHR_texture_compression_astc_ldr");

    unsigned settingsBuffer = 0, indexBuffer = 0;
    glGenBuffers(1, &settingsBuffer);
    // This also binds the buffer to GL_UNIFORM_BUFFER itself, where sendSettings() writes. A
    // program's block reads binding 0 unless told otherwise, so nothing more has to be set.
    glBindBufferBase(GL_UNIFORM_BUFFER, 0, settingsBuffer);
    glGenBuffers(1, &indexBuffer);
    for (Frame& frame : frames_) {
        glGenVertexArrays(1, &frame.array);
        glGenBuffers(1, &frame.buffer);
        glBindVertexArray(frame.array);
        // The binding belongs to the vertex array, so it is repeated for each of them.
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer);
        glBindBuffer(GL_ARRAY_BUFFER, frame.buffer);
        glBufferData(GL_ARRAY_BUFFER, mostQuads * quadSize, nullptr, GL_STREAM_DRAW);
        glVertexAttribPointer(0, 4, GL_FLOAT, false, sizeof(Vertex), nullptr);
        glVertexAttribPointer(1, 4, GL_UNSIGNED_BYTE, true, sizeof(Vertex), (const void*)offsetof(Vertex, colour));
        // Hands the bytes over as integers, while those of the colour above are scaled to 0 to 1.
        glVertexAttribIPointer(2, 4, GL_UNSIGNED_BYTE, sizeof(Vertex), (const void*)offsetof(Vertex, kind));
        for (unsigned i = 0; i < 3; ++i) glEnableVertexAttribArray(i);
    }
    frame_ = std::size(frames_) - 1;  // the one that is bound
    std::vector<uint16_t> indices;    // never change: everything is quads
    // The last quad has the corners 65532 to 65535, which still fit into 16 bits.
    for (size_t corner = 0; corner < mostQuads * 4; corner += 4)
        for (size_t i : {0, 1, 2, 0, 2, 3}) indices.push_back(uint16_t(corner + i));
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices.size() * sizeof(uint16_t)), indices.data(), GL_STATIC_DRAW);
    // Coverage has one byte a pixel; with GL's default of 4, rows 5 wide would be read as if
    // padded to 8.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glEnable(GL_BLEND);
    glEnable(GL_SCISSOR_TEST);
    renderer = this;
}

Renderer::~Renderer() { renderer = nullptr; }  // the context takes everything with it

unsigned Renderer::program(size_t textures, bool filters)
{
    size_t size = 0;
    while (textureCounts[size] < textures) ++size;
    // The smallest size that is enough serves: 5 textures get the program for 16. It is built when
    // first needed and kept. More than 16 textures would run off the list, which reserve()
    // prevents.
    unsigned& program = programs_[size][filters];
    if (program) return program;

    program = glCreateProgram();
    glAttachShader(program, compile(GL_VERTEX_SHADER, vertexShader.c_str()));
    glAttachShader(program, compile(GL_FRAGMENT_SHADER, fragmentShader(textureCounts[size], filters).c_str()));
    glLinkProgram(program);
    int linked = 0;
    glGetProgramiv(program, GL_LINK_STATUS, &linked);
    if (!linked) throw std::runtime_error("the graphics driver refuses a shader program");
    // glUniform1i writes to the program in use.
    glUseProgram(program);
    for (size_t i = 0; i < textureCounts[size]; ++i)
        glUniform1i(glGetUniformLocation(program, ("textures[" + std::to_string(i) + "]").c_str()), int(i));
    return program;
}

// The next frame has a buffer of its own, which the GPU has read by the time it is used again.
void Renderer::endFrame()
{
    // Marks the end of this frame's commands. The last batch has to be flushed before, since end()
    // works on whichever buffer is bound.
    frames_[frame_].read = glFenceSync(GL_SYNC_GPU_COMMANDS_COMPLETE, 0);
    frame_ = (frame_ + 1) % std::size(frames_);
    Frame& next = frames_[frame_];
    glBindVertexArray(next.array);
    glBindBuffer(GL_ARRAY_BUFFER, next.buffer);
    used_ = 0;
    if (!next.read) return;
    // Waits until the GPU has come past the fence, for a second at most; the time is in
    // nanoseconds.
    glClientWaitSync(GLsync(next.read), GL_SYNC_FLUSH_COMMANDS_BIT, 1'000'000'000);
    glDeleteSync(GLsync(std::exchange(next.read, nullptr)));
}

// Surfaces

Renderer::Surface Renderer::Surface::of(GpuPage& page)
{
    // Comes first because creating the texture may halve the page, and the viewport needs the
    // pixel size it has afterwards.
    unsigned target = page.target();
    return {target, 0, 0, page.pixelWidth(), page.pixelHeight(), page.width, page.height, true};
}

void Renderer::on(const Surface& surface, const Matrix& matrix, const std::function<void(Painter&)>& paint)
{
    // The quads gathered so far belong to the surface before.
    flush();
    Surface before = std::exchange(surface_, surface);
    State state = std::exchange(state_, State());
    state_.matrix = matrix;
    // An empty clip range behind the outer one: outer edges do not cut here, and new ones do not
    // overwrite them. The filters are kept in the same way.
    state_.edges = state_.edgesEnd = state.edgesEnd;
    state_.filtersEnd = state.filtersEnd;
    apply(surface_);
    // Stands before the painting so that the old surface and state return even if that throws.
    Finally back([&] {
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
    // GL delivers the bottom row first; a surface drawn top down has its first row there already.
    if (!surface.topDown)
        for (size_t top = 0, bottom = picture.rgba.size() - row; top < bottom; top += row, bottom -= row)
            std::swap_ranges(&picture.rgba[top], &picture.rgba[top] + row, &picture.rgba[bottom]);
    // Divides alpha out again, rounded and capped at 255: 100 at alpha 128 gives (25500 + 64) /
    // 128 = 199.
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
    if (surface.unseen)
        glEnable(GL_RASTERIZER_DISCARD);
    else
        glDisable(GL_RASTERIZER_DISCARD);
}

void Renderer::clear(uint32_t rgb, float alpha)
{
    // Waiting quads would otherwise be drawn after the clearing and survive it.
    flush();
    glClearColor(alpha * (rgb >> 16 & 255) / 255, alpha * (rgb >> 8 & 255) / 255, alpha * (rgb & 255) / 255, alpha);
    glClear(GL_COLOR_BUFFER_BIT);
}

// The tree

// In one piece, so that the matrix stays in registers.
[[gnu::flatten]] void Renderer::draw(DisplayObject& child)
{
    if (child.visible()) paint(child, child.matrix());
}

void Renderer::paint(DisplayObject& object, const Matrix& matrix)
{
    // Kept whole, so that clips and filters added by the object or its children end with it.
    State before = state_;
    state_.matrix = matrix.in(state_.matrix);
    state_.alpha *= float(object.alpha());
    // Blend::none replaces what is there, so an object that is partly clear keeps the mode it
    // inherited instead.
    const bool fades = object.blend() == Blend::none && state_.alpha < 1;  // what lies beneath has to show
    if (object.blend() != Blend::normal && !fades) state_.blend = object.blend();
    if (object.filter()) addFilter(*object.filter());
    guard("drawing", [&] { object.paint(*this); });
    state_ = before;
}

[[gnu::noinline]] void Renderer::addFilter(const ColorMatrix& filter)
{
    bool nested = state_.filter >= 0;
    Filter both{nested ? filters_[size_t(state_.filter)].matrix.after(filter) : filter};
    // Drops what siblings painted earlier have left behind the end. The filters of the objects
    // around this one stay.
    filters_.resize(state_.filtersEnd++);
    filters_.push_back(both);
    state_.filter = int(state_.filtersEnd) - 1;
    last_.page = nullptr;
    // No state has this number, so the next quad has to go through reserve().
    last_.filter = -2;  // its place may have been another one's
}

void Renderer::clip(const Rect& where)
{
    const Matrix& m = state_.matrix;
    Point corners[] = {m.apply({where.x, where.y}), m.apply({where.right(), where.y}), m.apply({where.right(), where.bottom()}),
                       m.apply({where.x, where.bottom()})};
    double inward = m.a * m.d - m.b * m.c > 0 ? 1 : -1;  // a mirrored rectangle runs the other way round
    if (where.empty()) inward = NAN;                     // nothing lies inside
    // Edges behind the end belong to objects already painted. Those before it stay in force, so
    // nested clips add up.
    edges_.resize(state_.edgesEnd);
    for (int i = 0; i < 4; ++i) {
        Point from = corners[i], along = corners[(i + 1) % 4] - from;
        double length = along.length() * inward;
        // Makes the side a measure of distance: a and b are its unit normal, pointing inward. The
        // top side of an upright rectangle at 0, 0 gives a = 0, b = 1, c = 0, so a point at y = 5
        // lies 5 inside.
        Edge edge{-along.y / length, along.x / length, 0};
        edge.c = -(edge.a * from.x + edge.b * from.y);
        edges_.push_back(edge);
    }
    state_.edgesEnd = edges_.size();
}

void Renderer::clipOnStage(const Rect& where)
{
    // Without the object's matrix the rectangle counts in the surface's own points.
    Matrix own = std::exchange(state_.matrix, Matrix());
    clip(where);
    state_.matrix = own;
}

// Shapes

// Colours and kinds are four bytes, the lowest first: red, green, blue, alpha; texture unit, filter, added, straight.
inline uint32_t Renderer::colour(uint32_t rgb, float alpha) const
{
    alpha *= state_.alpha;
    if (rgb == 0xFFFFFF && alpha >= 1) return 0xFFFFFFFF;
    // NaN fails the comparison and counts as clear. For 0xFF8000 at 0.5, a is 128 and the channels
    // are 128, 64 and 0, packed as 0x80004080.
    uint32_t a = alpha > 0 ? uint32_t(std::min(alpha, 1.0f) * 255 + 0.5f) : 0;
    auto channel = [&](int shift) { return ((rgb >> shift & 255) * a + 127) / 255; };
    return channel(16) | channel(8) << 8 | channel(0) << 16 | a << 24;
}

// Makes room for one more, and says how the shader finds the texture and the filter.
inline uint32_t Renderer::kindOf(GpuPage* page)
{
    // The short way for a run of quads that are alike. After a flush quads_ is 0, so the page gets
    // a unit in the new batch through reserve() first.
    bool asBefore =
        quads_ > 0 && quads_ < room_ && page == last_.page && state_.filter == last_.filter && state_.blend == last_.blend;
    return asBefore ? last_.kind : reserve(page);
}

uint32_t Renderer::reserve(GpuPage* page)
{
    Filter* filter = state_.filter < 0 ? nullptr : &filters_[size_t(state_.filter)];
    // A page or filter that carries the batch's number is in it already, which saves a search.
    bool newPage = page && page->batch != batch_, newFilter = filter && filter->batch != batch_;
    // With no batch open, quads_ and room_ are both 0, so the first quad comes this way too and
    // sets the blend mode.
    if (quads_ == room_ || ofCall(state_.blend) != blend_ || (newPage && pages_.size() == mostTextures) ||
        (newFilter && batchFilters_.size() == mostFilters)) {
        flush();
        blend_ = ofCall(state_.blend);
        // The flush has changed the batch's number, so page and filter have to be entered again.
        newPage = page != nullptr;
        newFilter = filter != nullptr;
    }
    if (!vertices_) begin();
    if (newPage) {
        page->batch = batch_;
        page->unit = uint32_t(pages_.size());
        pages_.emplace_back(page);
    }
    if (newFilter) {
        // Equal matrices share one place, so that many objects with the same effect use up one of
        // the eight.
        auto same = std::find(batchFilters_.begin(), batchFilters_.end(), filter->matrix);
        filter->batch = batch_;
        // Counted from 1, since 0 tells the shader that there is no filter.
        filter->place = uint32_t(same - batchFilters_.begin()) + 1;
        if (same == batchFilters_.end()) batchFilters_.push_back(filter->matrix);
    }
    // Unit 1 with the first filter as added light gives 1 | 1 << 8 | 1 << 16 = 0x010101.
    uint32_t kind = (page ? page->unit | uint32_t(page->straight()) << 24 : noTexture) | (filter ? filter->place << 8 : 0) |
                    uint32_t(state_.blend == Blend::add) << 16;
    last_ = {page, state_.filter, state_.blend, kind};
    return kind;
}

inline void Renderer::put(GpuPage* page, uint32_t tint, Corner a, Corner b, Corner c, Corner d)
{
    // Has to come first: it may flush, which changes vertices_ and quads_.
    uint32_t kind = kindOf(page);
    Vertex* corners = &vertices_[quads_++ * 4];
    corners[0] = {a, tint, kind};
    corners[1] = {b, tint, kind};
    corners[2] = {c, tint, kind};
    corners[3] = {d, tint, kind};
}

inline void Renderer::add(GpuPage* page, uint32_t tint, Corner a, Corner b, Corner c, Corner d)
{
    if (state_.edges == state_.edgesEnd) return put(page, tint, a, b, c, d);
    cut(page, tint, {a, b, c, d});
}

// Adds what lies inside the clipping edges.
void Renderer::cut(GpuPage* page, uint32_t tint, std::initializer_list<Corner> corners)
{
    // Cuts the polygon at one edge after another: shape_ is the outline so far, rest_ the one
    // being built. An outline that lies wholly inside an edge is left alone.
    shape_ = corners;
    for (size_t e = state_.edges; e < state_.edgesEnd; ++e) {
        const Edge& edge = edges_[e];
        if (std::all_of(shape_.begin(), shape_.end(), [&](const Corner& corner) { return edge.holds(corner); })) continue;
        rest_.clear();
        for (size_t i = 0; i < shape_.size(); ++i) {
            const Corner &from = shape_[i], &to = shape_[(i + 1) % shape_.size()];
            if (edge.holds(from)) rest_.push_back(from);
            if (edge.holds(from) == edge.holds(to)) continue;
            // Where the side crosses the edge: from 6 inside to 2 outside it is 6 / (6 + 2) = 0.75
            // of the way. Corners carry their place in the texture, which is cut along with them.
            float way = float(edge.inward(from) / (edge.inward(from) - edge.inward(to)));
            rest_.push_back(from + (to - from) * way);
        }
        shape_.swap(rest_);
    }
    // Fans out from corner 0: five corners give the quads 0 1 2 3 and 0 3 4 4, the last with an
    // empty second triangle. Fewer than three corners give nothing.
    for (size_t i = 2; i < shape_.size(); i += 2)
        put(page, tint, shape_[0], shape_[i - 1], shape_[i], shape_[std::min(i + 1, shape_.size() - 1)]);
}

inline void Renderer::addQuad(GpuPage* page, const Rect& where, uint32_t tint, const Rect& part)
{
    const Matrix& m = state_.matrix;
    // One transformed corner and two side vectors are enough, as the matrix keeps opposite sides
    // parallel.
    const Point at = m.apply({where.x, where.y});
    const Corner first{float(at.x), float(at.y), float(part.x), float(part.y)};
    const Corner right{float(m.a * where.width), float(m.b * where.width), float(part.width), 0};
    const Corner down{float(m.c * where.height), float(m.d * where.height), 0, float(part.height)};
    add(page, tint, first, first + right, first + right + down, first + down);
}

void Renderer::quad(const Texture& texture, const Rect& where, const Rect& part, uint32_t rgb, float alpha)
{
    GpuPage* page = texture.page().get();
    if (!page) return;
    const Rect& region = texture.pageRegion();
    double across = page->across, down = page->down;
    // part counts from the texture's own corner within the page, and across and down bring it to
    // the range 0 to 1. A negative size in part mirrors the picture.
    addQuad(page, where, colour(rgb, alpha),
            {(region.x + part.x) * across, (region.y + part.y) * down, part.width * across, part.height * down});
}

inline Renderer::Axes Renderer::axesOf(const Texture& texture, Point origin) const
{
    const Matrix& m = state_.matrix;
    // The callers have made sure that there is a page.
    const GpuPage& page = *texture.page();
    const Rect& region = texture.pageRegion();
    return {Corner{float(origin.x), float(origin.y), float(region.x * page.across), float(region.y * page.down)},
            Corner{float(m.a), float(m.b), 0, 0}, Corner{float(m.c), float(m.d), 0, 0},
            Corner{0, 0, float(page.across), float(page.down)}};
}

void Renderer::patches(const Texture& texture, std::span<const Patch> patches, Point shift, uint32_t rgb)
{
    GpuPage* page = texture.page().get();
    if (!page) return;
    const uint32_t tint = colour(rgb, 1);
    const Axes axes = axesOf(texture, state_.matrix.apply(shift));
    for (const Patch& patch : patches) {
        const Corner first = axes.at(MeshPoint{patch.x, patch.y, patch.u, patch.v});
        // texel[2] and texel[3] are the steps in the page for one unit across and one down.
        const Corner right = axes.right * patch.width + Corner{0, 0, axes.texel[2], 0} * patch.partWidth;
        const Corner down = axes.down * patch.height + Corner{0, 0, 0, axes.texel[3]} * patch.partHeight;
        add(page, tint, first, first + right, first + right + down, first + down);
    }
}

void Renderer::fill(const Rect& where, uint32_t rgb, float alpha) { addQuad(nullptr, where, colour(rgb, alpha), {}); }

void Renderer::meshes(const Texture& texture, std::span<const Mesh> meshes)
{
    GpuPage* page = texture.page().get();
    if (!page) return;
    const auto [origin, right, down, texel] = axesOf(texture, {state_.matrix.tx, state_.matrix.ty});
    for (const auto& [facets, m, rgb, alpha] : meshes) {
        const uint32_t tint = colour(rgb, alpha);
        // Joins the mesh's matrix with the object's once, so that its corners need a single
        // transformation.
        const Axes axes{origin + right * m.x + down * m.y, right * m.a + down * m.b, right * m.c + down * m.d, texel};
        for (const auto& [a, b, c, d] : facets) add(page, tint, axes.at(a), axes.at(b), axes.at(c), axes.at(d));
    }
}

// Batches follow one another through the frame's buffer and are written in place. The GPU may still read what is behind
// them, so a full buffer is given back for a fresh one.
void Renderer::begin()
{
    // With fewer than 1024 of the 16384 quads left the buffer counts as full, which avoids very
    // short batches.
    bool full = mostQuads - used_ < mostQuads / 16;
    if (full) used_ = 0;
    room_ = mostQuads - used_;
    // Writing unsynchronized relies on nothing behind used_ being read any more; endFrame() waits
    // for that before a buffer comes round again.
    auto access =
        GL_MAP_WRITE_BIT | GL_MAP_FLUSH_EXPLICIT_BIT | (full ? GL_MAP_INVALIDATE_BUFFER_BIT : GL_MAP_UNSYNCHRONIZED_BIT);
    vertices_ =
        static_cast<Vertex*>(glMapBufferRange(GL_ARRAY_BUFFER, GLintptr(used_ * quadSize), GLsizeiptr(room_ * quadSize), access));
    if (!vertices_) throw std::runtime_error("the GPU gives no memory");
}

void Renderer::end()
{
    // The offset counts from the start of the mapped range, not of the buffer.
    glFlushMappedBufferRange(GL_ARRAY_BUFFER, 0, GLsizeiptr(quads_ * quadSize));
    glUnmapBuffer(GL_ARRAY_BUFFER);
    // The indices cover the whole buffer, so a batch that begins at quad 100 starts at index 600.
    glDrawElements(GL_TRIANGLES, GLsizei(quads_ * 6), GL_UNSIGNED_SHORT, (const void*)(used_ * 6 * sizeof(uint16_t)));
    ++drawCalls;
    used_ += quads_;
    vertices_ = nullptr;
    quads_ = room_ = 0;
}

// They are mostly those of the call before.
void Renderer::sendSettings()
{
    // On a surface 800 points wide, x = 200 becomes 200 * 0.0025 - 1 = -0.5. GL counts y upwards,
    // so it is turned over unless the surface is drawn top down.
    const float wide = float(2 / surface_.points), high = float(2 / surface_.pointsHigh), down = surface_.topDown ? 1 : -1;
    const std::array<float, 4> view{wide, high * down, -1, -down};
    // Without filters the old ones may stay, as the program used then does not read them.
    if (view == sent_.view && (batchFilters_.empty() || batchFilters_ == sent_.filters)) return;
    sent_ = {view, batchFilters_};
    float block[4 + mostFilters * 20] = {};
    float* next = std::ranges::copy(view, block).out;
    for (const ColorMatrix& filter : batchFilters_) {
        // The matrix has rows of five, so i = 5 takes m[6]. The fifth column holds the offsets,
        // which are brought from a scale of 255 to one of 1.
        for (size_t i = 0; i < 16; ++i) *next++ = filter.m[i / 4 * 5 + i % 4];
        for (size_t i = 0; i < 4; ++i) *next++ = filter.m[i * 5 + 4] / 255;
    }
    glBufferData(GL_UNIFORM_BUFFER, sizeof block, block, GL_DYNAMIC_DRAW);
}

void Renderer::flush()
{
    if (quads_ > 0) {
        glUseProgram(program(pages_.size(), !batchFilters_.empty()));
        for (size_t i = 0; i < pages_.size(); ++i) {
            // A page's place in pages_ is the unit that reserve() has written into its quads.
            glActiveTexture(GLenum(GL_TEXTURE0 + i));
            // Sends rows written up to now as well, and leaves the texture bound to this unit.
            pages_[i]->texture();
        }
        sendSettings();
        switch (blend_) {
        // Colours come multiplied by alpha. With s drawn over d, multiply gives s * d + d * (1 -
        // a), screen s + d * (1 - s), and erase leaves d * (1 - a).
        case Blend::multiply: glBlendFunc(GL_DST_COLOR, GL_ONE_MINUS_SRC_ALPHA); break;
        case Blend::screen: glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_COLOR); break;
        case Blend::erase: glBlendFunc(GL_ZERO, GL_ONE_MINUS_SRC_ALPHA); break;
        case Blend::none: glBlendFunc(GL_ONE, GL_ZERO); break;
        default: glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
        }
        end();
    }
    pages_.clear();
    batchFilters_.clear();
    // Makes the numbers that pages and filters carry out of date at one stroke, also when nothing
    // was drawn.
    ++batch_;
}

}  // namespace engine
