/*
 * Holds pixels in memory and turns them into an OpenGL texture when one is first needed.
 * prepare(), texture() and target() lead to bind(), which calls create() the first time, and that
 * needs a current Renderer. Afterwards the rows from newTop_ to newBottom_ are those the GPU still
 * lacks: write() widens the range for coverage, sendBlocks() shortens it for compressed pages.
 * bytes_ is a page's share of allBytes, added by create() and taken off by the destructor.
 */
#include "engine/gpu/GpuPage.h"

#include <algorithm>

#include "engine/gpu/Renderer.h"
#include "engine/gpu/astc.h"
#include "engine/gpu/gl.h"

namespace engine {
namespace {

size_t allBytes = 0;

}  // namespace

Bytes premultiplied(Picture picture)
{
    Bytes pixels = std::move(picture.rgba);
    // Adding 127 rounds to the nearest value: 200 at alpha 128 becomes (25600 + 127) / 255 = 100.
    // Opaque pixels stay as they are.
    for (size_t i = 0; i + 3 < pixels.size(); i += 4)
        if (int alpha = pixels[i + 3]; alpha < 255)
            for (size_t c = i; c < i + 3; ++c) pixels[c] = uint8_t((pixels[c] * alpha + 127) / 255);
    return pixels;
}

bool GpuPage::allows(int width, int height)
{
    constexpr int longest = 16384;
    constexpr int64_t most = 16 * 1024 * 1024;
    // Multiplied in 64 bits. Both limits count: 16384 x 1024 is allowed, 16384 x 1025 has too many
    // pixels.
    return width > 0 && height > 0 && width <= longest && height <= longest && int64_t(width) * height <= most;
}

GpuPage::GpuPage(Format format, int pixelWidth, int pixelHeight, Bytes content)
    : GpuPage(format, pixelWidth, pixelHeight, std::move(content), pixelWidth, pixelHeight)
{}

GpuPage::GpuPage(Format format, int pixelWidth, int pixelHeight, Bytes content, double width, double height)
    : width(width), height(height), format_(format), pixelWidth_(pixelWidth), pixelHeight_(pixelHeight),
      content_(std::move(content))
{}

GpuPage::~GpuPage()
{
    allBytes -= bytes_;
    if (!Renderer::current()) return;  // the GPU's memory went with the window
    if (target_) glDeleteFramebuffers(1, &target_);
    if (texture_) glDeleteTextures(1, &texture_);
}

size_t GpuPage::gpuBytes() { return allBytes; }

void GpuPage::write(int x, int y, int width, int height, std::span<const uint8_t> coverage)
{
    // A rectangle that does not fit, too few bytes or a page of another format leaves everything
    // as it was.
    if (format_ != Format::coverage || x < 0 || y < 0 || width <= 0 || height <= 0 || x + width > pixelWidth_ ||
        y + height > pixelHeight_ || coverage.size() < size_t(width) * height)
        return;
    // Makes room for the whole page when writing comes before the texture is created; later it
    // changes nothing.
    content_.resize(size_t(pixelWidth_) * pixelHeight_);
    for (int row = 0; row < height; ++row)
        std::copy_n(&coverage[size_t(row) * width], width, &content_[size_t(y + row) * pixelWidth_ + x]);
    // One range covers all that was written: rows 10 to 20 and 40 to 50 are sent as 10 to 50. An
    // empty range takes the new top as it is.
    newTop_ = newTop_ < newBottom_ ? std::min(newTop_, y) : y;
    newBottom_ = std::max(newBottom_, y + height);
}

// Most drivers for desktops unpack the blocks themselves, a million pixels in some 10 ms.
bool GpuPage::prepare()
{
    constexpr int stripPixels = 1'000'000;
    bind();
    if (format_ != Format::astc || newTop_ == newBottom_) return true;
    // A page 2048 wide sends at least 488 rows in a call.
    sendBlocks(stripPixels / pixelWidth_);
    return newTop_ == newBottom_;
}

unsigned GpuPage::texture()
{
    bind();
    // Drawing cannot wait for more strips, so all the remaining rows go now.
    if (newTop_ < newBottom_ && format_ == Format::astc)
        sendBlocks(pixelHeight_);
    else if (newTop_ < newBottom_)
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, newTop_, pixelWidth_, newBottom_ - newTop_, GL_RED, GL_UNSIGNED_BYTE,
                        &content_[size_t(newTop_) * pixelWidth_]);
    newTop_ = newBottom_ = 0;
    return texture_;
}

void GpuPage::bind()
{
    if (texture_)
        glBindTexture(GL_TEXTURE_2D, texture_);
    else
        create();
}

// At least so many rows of pixels, if there are.
void GpuPage::sendBlocks(int rows)
{
    const astc::Blocks blocks = *astc::read(content_);
    // Rounds up to whole blocks: with blocks 6 high, 488 rows need 82, which cover 492 rows.
    const auto blockRows = [&](int pixels) { return (pixels + blocks.blockHeight - 1) / blocks.blockHeight; };
    const size_t stride = blocks.data.size() / size_t(blockRows(pixelHeight_));
    // Stops at the page's end, so newTop_ lies on the border of a block until everything is sent.
    rows = std::min(blockRows(rows) * blocks.blockHeight, pixelHeight_ - newTop_);
    glCompressedTexSubImage2D(GL_TEXTURE_2D, 0, 0, newTop_, pixelWidth_, rows, blocks.format, GLsizei(blockRows(rows) * stride),
                              &blocks.data[blockRows(newTop_) * stride]);
    newTop_ += rows;
    if (newTop_ == newBottom_) content_ = Bytes();  // '{}' would keep its memory
}

void GpuPage::create()
{
    const auto& gpu = Renderer::current()->gpu;
    glGenTextures(1, &texture_);
    glBindTexture(GL_TEXTURE_2D, texture_);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);

    if (format_ == Format::coverage) {
        // Shaders read the one byte as all four channels, which makes it white already multiplied
        // by alpha.
        for (GLenum channel : {GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B, GL_TEXTURE_SWIZZLE_A})
            glTexParameteri(GL_TEXTURE_2D, channel, GL_RED);
        content_.resize(size_t(pixelWidth_) * pixelHeight_);
        glTexImage2D(GL_TEXTURE_2D, 0, GL_R8, pixelWidth_, pixelHeight_, 0, GL_RED, GL_UNSIGNED_BYTE, content_.data());
        allBytes += bytes_ = content_.size();
        // What was written before has just gone along with the whole page.
        newTop_ = newBottom_ = 0;
        return;  // keeps its content: rows are sent whole
    }
    if (format_ == Format::astc) {
        auto blocks = astc::read(content_);
        if (gpu.astc && std::max(pixelWidth_, pixelHeight_) <= gpu.longestSide) {
            glTexStorage2D(GL_TEXTURE_2D, 1, blocks->format, pixelWidth_, pixelHeight_);
            allBytes += bytes_ = blocks->data.size();
            // Only the storage exists so far; the rows go out through sendBlocks().
            newBottom_ = pixelHeight_;
            return;
        }
        // Goes on below as plain pixels. Its colours stay straight, as straight() still says.
        content_ = astc::decode(*blocks);
    }
    if (format_ == Format::file) {
        content_ = premultiplied(Picture::decode(content_));
        if (content_.empty()) content_.assign(size_t(pixelWidth_) * pixelHeight_ * 4, 0x99);  // damaged: grey
    }
    // Fills up with zeros, so a page without content is clear.
    content_.resize(size_t(pixelWidth_) * pixelHeight_ * 4);
    while (std::max(pixelWidth_, pixelHeight_) > gpu.longestSide) halve();
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, pixelWidth_, pixelHeight_, 0, GL_RGBA, GL_UNSIGNED_BYTE, content_.data());
    allBytes += bytes_ = content_.size();
    content_ = Bytes();
}

void GpuPage::halve()
{
    // A side of 1 stays 1, and at() then reads its single row or column twice. An odd side drops
    // its last: 5 becomes 2. width and height do not change, so places in the texture stay right.
    int width = std::max(1, pixelWidth_ / 2), height = std::max(1, pixelHeight_ / 2);
    Bytes half(size_t(width) * height * 4);
    auto at = [&](int x, int y, int channel) {
        return content_[(size_t(std::min(y, pixelHeight_ - 1)) * pixelWidth_ + std::min(x, pixelWidth_ - 1)) * 4 + channel];
    };
    for (int y = 0, i = 0; y < height; ++y)
        for (int x = 0; x < width; ++x)
            for (int c = 0; c < 4; ++c, ++i)
                half[i] =
                    (at(2 * x, 2 * y, c) + at(2 * x + 1, 2 * y, c) + at(2 * x, 2 * y + 1, c) + at(2 * x + 1, 2 * y + 1, c)) / 4;
    content_ = std::move(half);
    pixelWidth_ = width;
    pixelHeight_ = height;
}

unsigned GpuPage::target()
{
    if (target_) return target_;
    // Has to come first, since the framebuffer needs a texture that exists.
    unsigned into = texture();
    int before = 0;
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &before);
    glGenFramebuffers(1, &target_);
    glBindFramebuffer(GL_FRAMEBUFFER, target_);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, into, 0);
    // Puts back the framebuffer that was bound, as this may be called while another surface is
    // being drawn.
    glBindFramebuffer(GL_FRAMEBUFFER, unsigned(before));
    return target_;
}

}  // namespace engine
