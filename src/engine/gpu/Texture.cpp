/*
 * Turns image files into pixels or into textures, which are views of regions on reference-counted
 * GPU pages, and keeps textures by name. Both ways of loading a PNG or JPEG first walk the file's
 * structure for its size and its end; Picture::decode then decodes at once, while
 * Texture::fromFile hands the undecoded bytes to a page. A page is opened through prepare and
 * whenPrepared, which take turns until it is ready. Views cut from one page share it, and
 * disposing one drops only that view's reference.
 */
#include "engine/gpu/Texture.h"

#include <SDL_image.h>
#include <zlib.h>

#include <algorithm>
#include <cmath>

#include "engine/base/Loop.h"
#include "engine/base/Timer.h"
#include "engine/base/log.h"
#include "engine/base/numbers.h"
#include "engine/gpu/GpuPage.h"
#include "engine/gpu/Renderer.h"
#include "engine/gpu/astc.h"

namespace engine {
namespace {

struct Head {
    int width = 0, height = 0;
    // Null marks a file that was refused; callers test this before they use the size.
    SDL_Surface* (*load)(SDL_RWops*) = nullptr;
};

// The size is looked at before the decoder may ask for memory.
Head readHead(std::span<const uint8_t> file)
{
    Reader in(file);
    if (in.u32() == 0x89504E47) {  // PNG: a signature of 8 bytes, then counted chunks, each with its check sum
        // The second half of the signature; the first was the number just compared.
        in.raw(4);
        Head head;
        while (true) {
            const uint32_t length = in.u32();
            const auto kind = in.raw(4), content = in.raw(length);
            const uint32_t sum = in.u32();
            // The sum covers kind and content but not the length. A file that is cut short fails
            // here too, which also ends the loop.
            if (in.failed() || crc32(crc32(0, kind.data(), 4), content.data(), length) != sum) return {};
            if (engine::asText(kind) == "IEND") return head;
            if (head.load) continue;
            Reader size(content);
            // Values in braces are read from left to right, so width comes before height, as in
            // the file. Later chunks are only checked against their sums.
            head = {size.s32(), size.s32(), IMG_LoadPNG_RW};
        }
    }
    // JPEG: counted segments, one of which has the size, until the picture begins.
    Reader jpeg(file);
    if (jpeg.u16() != 0xFFD8) return {};
    Head head;
    while (!jpeg.failed()) {
        int mark = jpeg.u16(), length = jpeg.u16();
        // The length counts its own two bytes, so 2 means an empty segment and less would make the
        // subtraction below wrap around.
        if (mark < 0xFF00 || length < 2) return {};
        auto segment = jpeg.raw(size_t(length - 2));
        // The three marks left out lie in the same range but do not start a frame.
        bool frame = mark >= 0xFFC0 && mark <= 0xFFCF && mark != 0xFFC4 && mark != 0xFFC8 && mark != 0xFFCC;
        // After one byte of precision comes the height, then the width: 02 58 03 20 gives 600 high
        // and 800 wide.
        if (frame && segment.size() >= 5) head = {segment[3] << 8 | segment[4], segment[1] << 8 | segment[2], IMG_LoadJPG_RW};
        if (mark != 0xFFDA) continue;
        // The decoder fills up with grey what was cut off, so the end has to be there; and it goes over the whole picture for
        // each scan, of which a few make sense.
        auto rest = file.subspan(jpeg.position());
        // The scan whose header was just read counts as the first. Inside scan data an FF byte is
        // followed by 00, so these marks do not turn up by chance.
        for (size_t i = 1, scans = 1; i < rest.size() && scans < 100; ++i) {
            if (rest[i - 1] != 0xFF) continue;
            // Without a frame before the scan, load is still null here and the file counts as
            // unreadable.
            if (rest[i] == 0xD9) return head;
            scans += rest[i] == 0xDA;
        }
        return {};
    }
    return {};
}

}  // namespace

Picture Picture::decode(std::span<const uint8_t> file)
{
    Head head = readHead(file);
    SDL_Surface* loaded = nullptr;
    if (head.load && GpuPage::allows(head.width, head.height)) {
        SDL_RWops* source = SDL_RWFromConstMem(file.data(), int(file.size()));
        loaded = head.load(source);
        SDL_RWclose(source);
    }
    SDL_Surface* surface = loaded;
    if (loaded && loaded->format->format != SDL_PIXELFORMAT_RGBA32) {
        // The conversion makes a new surface, so the loaded one is freed whether it succeeds or
        // not; a failure ends in the same log line as a failed load.
        surface = SDL_ConvertSurfaceFormat(loaded, SDL_PIXELFORMAT_RGBA32, 0);
        SDL_FreeSurface(loaded);
    }
    if (!surface) {
        log("A picture of " + std::to_string(file.size()) + " bytes cannot be read");
        return {};
    }
    Picture picture{surface->w, surface->h, Bytes(size_t(surface->w) * surface->h * 4)};
    // Row by row, because a surface may pad its rows: pitch can be more than width * 4.
    for (int y = 0; y < surface->h; ++y)
        std::copy_n((const uint8_t*)surface->pixels + size_t(y) * surface->pitch, size_t(surface->w) * 4,
                    &picture.rgba[size_t(y) * surface->w * 4]);
    SDL_FreeSurface(surface);
    return picture;
}

bool Picture::save(const std::string& pngFile) const
{
    // The surface borrows the pixels of rgba, and freeing it leaves them alone.
    SDL_Surface* surface =
        SDL_CreateRGBSurfaceWithFormatFrom((void*)rgba.data(), width, height, 32, width * 4, SDL_PIXELFORMAT_RGBA32);
    bool saved = surface && IMG_SavePNG(surface, pngFile.c_str()) == 0;
    SDL_FreeSurface(surface);
    return saved;
}

// Texture

Texture::Texture(Ref<GpuPage> page, Rect region) : page_(std::move(page)), region_(region) {}
Texture::~Texture() = default;

Ref<Texture> Texture::from(const Picture& picture)
{
    if (picture.empty() || !GpuPage::allows(picture.width, picture.height)) return ofColour(100, 100, 0x999999);
    // A Picture has straight alpha, but the page is given multiplied colours.
    return make<Texture>(make<GpuPage>(GpuPage::Format::colours, picture.width, picture.height, premultiplied(picture)),
                         Rect{0, 0, double(picture.width), double(picture.height)});
}

Ref<Texture> Texture::fromFile(std::span<const uint8_t> file, int density)
{
    GpuPage::Format format = GpuPage::Format::astc;
    int width = 0, height = 0;
    if (auto blocks = astc::read(file)) {
        width = blocks->width;
        height = blocks->height;
    } else if (Head head = readHead(file); head.load) {
        format = GpuPage::Format::file;
        width = head.width;
        height = head.height;
    }
    if (!GpuPage::allows(width, height)) {
        log("A texture of " + std::to_string(file.size()) + " bytes cannot be read");
        return {};
    }
    // With density 2, a file of 400 by 200 pixels becomes a texture of 200 by 100 points. The page
    // gets its own copy of the bytes, so the caller's span may go.
    const Rect points{0, 0, double(width) / density, double(height) / density};
    return make<Texture>(make<GpuPage>(format, width, height, Bytes(file.begin(), file.end()), points.width, points.height),
                         points);
}

Ref<Texture> Texture::ofColour(double width, double height, uint32_t rgb)
{
    // Written so that NaN also becomes 1. The page is a single pixel shown over the whole size.
    width = width > 0 ? width : 1;
    height = height > 0 ? height : 1;
    Bytes pixel{uint8_t(rgb >> 16), uint8_t(rgb >> 8), uint8_t(rgb), 255};
    return make<Texture>(make<GpuPage>(GpuPage::Format::colours, 1, 1, std::move(pixel), width, height),
                         Rect{0, 0, width, height});
}

Ref<Texture> Texture::region(Rect rect) const
{
    rect = rect.within({0, 0, region_.width, region_.height});
    // Offsets add up, so a view of a view refers straight to the page: x 10 within a region at x
    // 100 is 110. An empty cut still gets a side of 1.
    return make<Texture>(page_,
                         Rect{region_.x + rect.x, region_.y + rect.y, std::max(1.0, rect.width), std::max(1.0, rect.height)});
}

// An application in the background must leave the GPU alone.
static bool hasGpu() { return Renderer::current() && Loop::instance().active(); }

void Texture::prepare(Callback<void()> ready)
{
    // The order matters: the page is touched only when there is one and the GPU may be used.
    // Otherwise ready is called at once, so the call alone does not prove that the page was
    // opened.
    if (!page_ || !hasGpu() || page_->prepare()) return ready();
    whenPrepared(std::move(ready));
}

void Texture::whenPrepared(Callback<void()> ready)
{
    if (!page_ || !hasGpu() || page_->isPrepared()) return ready();
    // The captured reference keeps this texture alive until the retry, which comes back here if
    // the page still needs time.
    later([self = Ref<Texture>(this), ready] { self->prepare(ready); });
}

Ref<Texture> Texture::sheet(int width, int height)
{
    return make<Texture>(make<GpuPage>(GpuPage::Format::coverage, width, height), Rect{0, 0, double(width), double(height)});
}

void Texture::write(int x, int y, int width, int height, std::span<const uint8_t> coverage)
{
    if (page_) page_->write(x, y, width, height, coverage);
}

void Texture::dispose()
{
    // The region stays, so width and height still answer, while write does nothing from now on.
    page_ = nullptr;
    Renderer::stale = true;
}

// Assets

void Assets::add(const std::string& name, Ref<Texture> texture) { textures_[name] = std::move(texture); }

void Assets::addAtlas(const Ref<Texture>& texture, const Xml& atlas)
{
    // Each entry holds the page itself, so the atlas texture need not be kept. A repeated name
    // replaces the earlier entry without disposing it.
    for (const Xml& part : atlas.children("SubTexture"))
        add(part["name"],
            texture->region({toNumber(part["x"]), toNumber(part["y"]), toNumber(part["width"]), toNumber(part["height"])}));
}

Ref<Texture> Assets::texture(const std::string& name) const
{
    auto found = textures_.find(name);
    return found == textures_.end() ? nullptr : found->second;
}

std::vector<std::string> Assets::names(std::string_view prefix) const
{
    std::vector<std::string> names;
    // The map is sorted, so names with the same prefix lie side by side and the first that differs
    // ends the search.
    for (auto at = textures_.lower_bound(prefix); at != textures_.end() && at->first.starts_with(prefix); ++at)
        names.push_back(at->first);
    return names;
}

void Assets::remove(const std::string& name)
{
    auto found = textures_.find(name);
    if (found == textures_.end()) return;
    // Held here because erasing may drop the last reference. Others who hold this same texture
    // find it disposed afterwards.
    Ref<Texture> texture = found->second;
    textures_.erase(found);
    texture->dispose();
}

void Assets::clear()
{
    // The map is emptied before the first dispose, and the old entries live until the loop ends.
    for (auto& [name, texture] : std::exchange(textures_, {})) texture->dispose();
}

}  // namespace engine
