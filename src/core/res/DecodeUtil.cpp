/*
 * Unpacks textures and skeletons from byte spans into engine objects or plain bytes. Deflated
 * input goes through open first, which keeps what was inflated before an error, and each caller
 * then decides whether a partial result is of use. Single ATF textures end in decodeAtf, which
 * checks the signature, reads the header and lets cut trim the result. Nothing here keeps state of
 * its own between calls.
 */
#include "core/res/DecodeUtil.h"

#include "core/log/Log.h"
#include "core/res/textures.h"

namespace {

bool isAtf(std::span<const uint8_t> file) { return engine::asText(file).starts_with("ATF"); }

// A damaged pack gives what came before the damage, and false.
bool open(std::span<const uint8_t> pack, Bytes& content)
{
    try {
        content = engine::inflate(pack);
        return true;
    } catch (engine::InflateError& error) {
        content = std::move(error.soFar);
        return false;
    }
}

// The part that the trailer names, when the picture is smaller than its texture.
Ref<engine::Texture> cut(const Ref<engine::Texture>& texture, std::span<const uint8_t> file)
{
    // The last four bytes hold the trailer's offset, counted from the start of the whole file,
    // signature included. When the offset or the size makes no sense, the texture stays uncut.
    if (file.size() < 4) return texture;
    int32_t offset = Reader(file.last(4)).s32();
    if (offset <= 0 || size_t(offset) > file.size()) return texture;
    Reader trailer(file.subspan(size_t(offset)));
    int32_t width = trailer.s32(), height = trailer.s32();
    if (width <= 0 || height <= 0 || width > texture->width() || height > texture->height()) return texture;
    auto picture = texture->region({0, 0, double(width), double(height)});
    // After width and height, a trailer with an origin has two numbers and the closing offset
    // left, 4 + 4 + 4 = 12 bytes; without an origin only the 4 of the offset are left.
    if (trailer.left() == 12) picture->origin = {double(trailer.s32()), double(trailer.s32())};  // and the offset
    return picture;
}

}  // namespace

Ref<engine::Texture> DecodeUtil::decodeAtf(std::span<const uint8_t> file)
{
    if (!isAtf(file)) return {};
    Reader in(file.subspan(3));
    // A density of 0 is taken as 1.
    const int density = std::max<int>(1, in.u8());
    auto data = in.raw(in.u32());
    if (in.failed()) data = {};
    auto texture = Texture::fromFile(data, density);
    return texture ? cut(texture, file) : texture;
}

Ref<engine::Texture> DecodeUtil::decodeAtfc(std::span<const uint8_t> file)
{
    Bytes content;
    if (open(file, content)) return decodeAtf(content);
    Log::error("a compressed texture is damaged");
    return {};
}

Ref<engine::Texture> DecodeUtil::decodeData(const FileItem& file)
{
    if (!file.picture.empty()) return Texture::from(file.picture);
    auto texture = file.fileExt == "atfc" ? decodeAtfc(file.bytes) : decodeAtf(file.bytes);
    if (!texture) Log::error(file.realUrl + " is no texture");
    return texture;
}

bool DecodeUtil::decodeAfm3(std::span<const uint8_t> pack)
{
    Bytes content;
    bool whole = open(pack, content);
    Reader in(content);
    while (in.left() > 0) {
        std::string name = in.text();
        auto file = in.raw(in.u32());
        // Entries before the damage are added all the same, so a result of false does not mean
        // that the pool is unchanged. Entries without the signature are skipped.
        if (isAtf(file)) Resource::addAtf(name, Bytes(file.begin(), file.end()));
    }
    whole = whole && !in.failed();
    if (!whole) Log::error("a pack of textures is damaged");
    return whole;
}

std::array<Bytes, 3> DecodeUtil::decodeSkeleton(std::span<const uint8_t> pack)
{
    Bytes content;
    bool whole = open(pack, content);
    Reader in(content);
    std::array<Bytes, 3> parts;
    for (Bytes& part : parts) {
        auto raw = in.raw(in.u32());
        part.assign(raw.begin(), raw.end());
    }
    if (whole && !in.failed()) return parts;
    Log::error("a skeleton is damaged");
    return {};
}
