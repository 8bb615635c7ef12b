/*
 * Draws SVG files into pixels and turns pixels into the files of the package: a PNG, or an "ATF"
 * container around ASTC blocks or a whole PNG. A picture usually runs from draw over bleed to one
 * of the encoders, and readTexture goes the way back. Between these steps colours are straight;
 * cairo's multiplied pixels are converted in one place, right after cairo has filled them. The
 * encoders leave their picture as it was, while bleed changes it in place. Each thread has an ASTC
 * coder of its own, which its calls share.
 */
#include "devkit/packer/picture.h"

#include <astcenc.h>
#include <librsvg/rsvg.h>
#include <zlib.h>

#include <algorithm>
#include <cmath>
#include <memory>
#include <stdexcept>

using engine::Reader;
using engine::Writer;

namespace {

// The function is part of the type, so the deleter holds nothing and these pointers are as small
// as plain ones. A unique_ptr does not call it for null.
template <auto release> struct Release {
    template <class T> void operator()(T* held) const { release(held); }
};
using Surface = std::unique_ptr<cairo_surface_t, Release<cairo_surface_destroy>>;
using Canvas = std::unique_ptr<cairo_t, Release<cairo_destroy>>;
using Svg = std::unique_ptr<RsvgHandle, Release<g_object_unref>>;

// Divides the colours by alpha again, rounded to the nearest: 64 under alpha 128 becomes (64 * 255
// + 64) / 128 = 128. Where alpha is 0 there is nothing to divide by, and the colour stays as the
// new picture has it until bleed fills it in.
Picture straight(cairo_surface_t* surface)
{
    cairo_surface_flush(surface);
    Picture picture(cairo_image_surface_get_width(surface), cairo_image_surface_get_height(surface));
    const uint8_t* pixels = cairo_image_surface_get_data(surface);
    int stride = cairo_image_surface_get_stride(surface);
    for (int y = 0; y < picture.height; ++y) {
        for (int x = 0; x < picture.width; ++x) {
            // Rows may be longer than width * 4, hence the stride. Cairo keeps a pixel as one
            // 32-bit word, so blue comes first on little-endian machines.
            const uint8_t* from = pixels + size_t(y) * stride + x * 4;  // blue, green, red, alpha, multiplied
            uint8_t* to = picture.at(x, y);
            int alpha = to[3] = from[3];
            for (int channel = 0; alpha > 0 && channel < 3; ++channel)
                to[channel] = uint8_t(std::min(255, (from[2 - channel] * 255 + alpha / 2) / alpha));
        }
    }
    return picture;
}

}  // namespace

Picture draw(const std::filesystem::path& file, int density)
{
    GError* error = nullptr;
    Svg svg(rsvg_handle_new_from_file(file.c_str(), &error));
    if (!svg) throw std::runtime_error(file.string() + ": " + error->message);
    double width = 0, height = 0;
    if (!rsvg_handle_get_intrinsic_size_in_pixels(svg.get(), &width, &height))
        throw std::runtime_error(file.string() + " has no size in pixels");
    // Rounded before it is multiplied, so that each side is a whole number of points: 10.4 at
    // density 2 gives 20 pixels, not 21. trimmedTexture counts on that when it rounds its part up.
    RsvgRectangle page{0, 0, std::round(width) * density, std::round(height) * density};
    Surface surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, int(page.width), int(page.height)));
    Canvas canvas(cairo_create(surface.get()));
    if (!rsvg_handle_render_document(svg.get(), canvas.get(), &page, &error))
        throw std::runtime_error(file.string() + ": " + error->message);
    Picture picture = straight(surface.get());
    picture.density = density;
    return picture;
}

// Without this, scaling would mix the colour of clear pixels into the edge and leave a rim. Alpha
// stays 0, so nothing new is seen.
void bleed(Picture& picture)
{
    for (int y = 0; y < picture.height; ++y) {
        for (int x = 0; x < picture.width; ++x) {
            if (picture.at(x, y)[3] > 0) continue;
            int sum[3] = {}, weight = 0;
            for (int v = std::max(0, y - 1); v <= std::min(picture.height - 1, y + 1); ++v) {
                for (int u = std::max(0, x - 1); u <= std::min(picture.width - 1, x + 1); ++u) {
                    const uint8_t* near = picture.at(u, v);
                    // Neighbours count by their alpha: red 200 at alpha 255 and red 100 at alpha
                    // 85 give (51000 + 8500) / 340 = 175. A pixel filled a moment ago still has
                    // alpha 0 and adds nothing, so the order of the loops does not matter and the
                    // colour spreads by one pixel only.
                    for (int channel = 0; channel < 3; ++channel) sum[channel] += near[channel] * near[3];
                    weight += near[3];
                }
            }
            for (int channel = 0; weight > 0 && channel < 3; ++channel)
                picture.at(x, y)[channel] = uint8_t(sum[channel] / weight);
        }
    }
}

namespace {

// The length counts the data alone, but the checksum covers the name too, so both are put together
// first.
void chunk(Writer& out, std::string_view name, std::span<const uint8_t> data)
{
    Writer body;
    body.raw(engine::asBytes(name)).raw(data);
    out.u32(uint32_t(data.size())).raw(body.bytes()).u32(uint32_t(crc32(0, body.bytes().data(), uInt(body.size()))));
}

}  // namespace

Bytes png(const Picture& picture)
{
    Bytes rows;
    size_t stride = size_t(picture.width) * 4;
    for (int y = 0; y < picture.height; ++y) {
        const uint8_t* row = picture.at(0, y);
        rows.push_back(y == 0 ? 0 : 2);  // what differs from the row above
        // Differences wrap at 256: 10 below 250 is stored as 16, and a reader gets 250 + 16 = 266,
        // which is 10 again.
        for (size_t i = 0; i < stride; ++i) rows.push_back(uint8_t(row[i] - (y == 0 ? 0 : row[i - stride])));
    }
    Writer head, out;
    // 8 bits a channel, colour type 6 for red, green, blue and alpha, no interlacing. The density
    // is not written.
    head.u32(uint32_t(picture.width)).u32(uint32_t(picture.height)).u8(8).u8(6).u8(0).u8(0).u8(0);
    out.raw(engine::asBytes("\x89PNG\r\n\x1a\n"));
    chunk(out, "IHDR", head.bytes());
    chunk(out, "IDAT", engine::deflate(rows, 3));  // the best takes many times as long, for a tenth
    chunk(out, "IEND", {});
    return out.take();
}

namespace {

constexpr unsigned block = 4;

using Coder = std::unique_ptr<astcenc_context, Release<astcenc_context_free>>;

astcenc_context* coder()
{
    // Made at the first call on a thread and freed when the thread ends. It is set up for one
    // working thread, so it must not be handed to another. If the setup throws, the next call
    // tries again.
    thread_local Coder context = [] {
        astcenc_config config{};
        astcenc_context* made = nullptr;
        if (astcenc_config_init(ASTCENC_PRF_LDR, block, block, 1, ASTCENC_PRE_MEDIUM, 0, &config) != ASTCENC_SUCCESS ||
            astcenc_context_alloc(&config, 1, &made) != ASTCENC_SUCCESS)
            throw std::runtime_error("the ASTC coder does not start");
        return Coder(made);
    }();
    return context.get();
}

constexpr astcenc_swizzle rgba{ASTCENC_SWZ_R, ASTCENC_SWZ_G, ASTCENC_SWZ_B, ASTCENC_SWZ_A};

// The container: three letters, the density, the length of the data, the data, and a zero where
// trimmedTexture puts the length of its own.
Bytes texture(int density, std::span<const uint8_t> data)
{
    return Writer().raw(engine::asBytes("ATF")).u8(uint8_t(density)).u32(uint32_t(data.size())).raw(data).u32(0).take();
}

// The lowest three bytes, lowest first: 300 becomes 2C 01 00.
void little(Writer& out, int value) { out.u8(uint8_t(value)).u8(uint8_t(value >> 8)).u8(uint8_t(value >> 16)); }

}  // namespace

Bytes astcTexture(const Picture& picture)
{
    // Sides are rounded up to whole blocks of 16 bytes each: 10 by 4 pixels take 3 * 1 blocks, 48
    // bytes.
    Bytes blocks(size_t((picture.width + block - 1) / block) * ((picture.height + block - 1) / block) * 16);
    void* slice = const_cast<uint8_t*>(picture.rgba.data());
    astcenc_image image{unsigned(picture.width), unsigned(picture.height), 1, ASTCENC_TYPE_U8, &slice};
    auto result = astcenc_compress_image(coder(), &image, &rgba, blocks.data(), blocks.size(), 0);
    // Before the check, so that the coder is reset after a failure as well.
    astcenc_compress_reset(coder());
    if (result != ASTCENC_SUCCESS) throw std::runtime_error(astcenc_get_error_string(result));

    Writer file;
    file.raw(std::initializer_list<uint8_t>{0x13, 0xAB, 0xA1, 0x5C, block, block, 1});
    little(file, picture.width);
    little(file, picture.height);
    little(file, 1);
    return texture(picture.density, file.raw(blocks).bytes());
}

// Cuts out the box around the visible pixels and notes its size and place in points behind the
// texture. With density 2, a box from 7 to 20 starts at 6 and needs 15 pixels, so it becomes 8
// points, 16 pixels. Rounding up stays inside the picture as long as its sides are multiples of
// the density.
Bytes trimmedTexture(const Picture& picture)
{
    constexpr int clearEdge = 2;  // stays, so that scaling finds what it would in the whole picture
    // The box starts inside out, so the first visible pixel sets all four sides. In a picture
    // without one it stays so, and `points` makes it one point in size.
    int left = picture.width - 1, top = picture.height - 1, right = 0, bottom = 0;
    for (int y = 0; y < picture.height; ++y) {
        for (int x = 0; x < picture.width; ++x) {
            if (picture.at(x, y)[3] == 0) continue;
            left = std::min(left, std::max(0, x - clearEdge));
            top = std::min(top, std::max(0, y - clearEdge));
            right = std::max(right, std::min(picture.width - 1, x + clearEdge));
            bottom = std::max(bottom, std::min(picture.height - 1, y + clearEdge));
        }
    }
    const int density = picture.density;
    left -= left % density;  // whole points
    top -= top % density;
    const auto points = [&](int pixels) { return (std::max(1, pixels) + density - 1) / density; };
    const int width = points(right + 1 - left), height = points(bottom + 1 - top);
    Picture part(width * density, height * density);
    part.density = density;
    for (int y = 0; y < part.height; ++y) std::copy_n(picture.at(left, top + y), part.width * 4, part.at(0, y));

    Bytes file = astcTexture(part);
    // Afterwards the last number is the length of the container, which is also where the trailer
    // begins.
    file.resize(file.size() - 4);  // which say that there is no trailer
    return Writer().raw(file).s32(width).s32(height).s32(left / density).s32(top / density).u32(uint32_t(file.size())).take();
}

Bytes losslessTexture(const Picture& picture) { return texture(picture.density, png(picture)); }

// Reads what the encoders here make and tells the two kinds apart by the first byte of the data,
// 0x89 for a PNG and 0x13 for ASTC. The density and a trailer are not taken over: the picture has
// density 1, and a trimmed one stays trimmed.
Picture readTexture(std::span<const uint8_t> atf)
{
    Reader in(atf);
    in.raw(3);
    in.u8();
    auto data = in.raw(in.u32());
    if (in.failed() || data.size() < 16) throw std::runtime_error("this is no texture");
    if (data[0] == 0x89) {  // a PNG file
        auto more = [](void* from, unsigned char* to, unsigned size) {
            auto bytes = static_cast<Reader*>(from)->raw(size);
            std::copy(bytes.begin(), bytes.end(), to);
            return bytes.size() == size ? CAIRO_STATUS_SUCCESS : CAIRO_STATUS_READ_ERROR;
        };
        Reader file(data);
        return straight(Surface(cairo_image_surface_create_from_png_stream(more, &file)).get());
    }
    // The sides as `little` wrote them; two of their three bytes are read, enough for 65535
    // pixels. The blocks begin after the 16 bytes of the header.
    Picture picture(data[7] | data[8] << 8, data[10] | data[11] << 8);
    void* slice = picture.rgba.data();
    astcenc_image image{unsigned(picture.width), unsigned(picture.height), 1, ASTCENC_TYPE_U8, &slice};
    auto result = astcenc_decompress_image(coder(), data.data() + 16, data.size() - 16, &image, &rgba, 0);
    astcenc_decompress_reset(coder());
    if (result != ASTCENC_SUCCESS) throw std::runtime_error(astcenc_get_error_string(result));
    return picture;
}
