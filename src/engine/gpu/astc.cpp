/*
 * Takes an ASTC picture apart without copying it, and unpacks its blocks to RGBA bytes on the
 * processor. read() checks the header, works out how many blocks the picture needs and gives a
 * view of just those; decode() relies on the sizes found there. The view points into the caller's
 * bytes, so these must outlive the Blocks and a decode() of them.
 */
#include "engine/gpu/astc.h"

#include <astcenc.h>

#include "engine/gpu/GpuPage.h"

namespace engine::astc {
namespace {

// The place in the table is added to the first format, so the order must stay: 8 by 8 is at index
// 7 and gives 0x93B7. A size that is not listed gives 0, which read() refuses.
unsigned formatOf(int blockWidth, int blockHeight)
{
    static constexpr int sizes[][2] = {{4, 4}, {5, 4},  {5, 5},  {6, 5},  {6, 6},   {8, 5},   {8, 6},
                                       {8, 8}, {10, 5}, {10, 6}, {10, 8}, {10, 10}, {12, 10}, {12, 12}};
    for (unsigned i = 0; i < std::size(sizes); ++i)
        if (sizes[i][0] == blockWidth && sizes[i][1] == blockHeight) return 0x93B0 + i;
    return 0;
}

}  // namespace

std::optional<Blocks> read(std::span<const uint8_t> file)
{
    // A magic number, three sides of a block in a byte each, three of the picture in three bytes, the lowest first.
    static constexpr uint8_t magic[] = {0x13, 0xAB, 0xA1, 0x5C};
    if (file.size() < 16 || !std::equal(std::begin(magic), std::end(magic), file.begin())) return {};
    auto side = [&](size_t at) { return file[at] | file[at + 1] << 8 | file[at + 2] << 16; };
    Blocks blocks{side(7), side(10), file[4], file[5], formatOf(file[4], file[5]), {}};
    if (!blocks.format || file[6] != 1 || side(13) != 1 || !GpuPage::allows(blocks.width, blocks.height)) return {};

    // Rounded up, since a block that the edge cuts is stored whole: 10 pixels in blocks of 4 need
    // (10 + 3) / 4 = 3.
    size_t across = (blocks.width + blocks.blockWidth - 1) / blocks.blockWidth;
    size_t down = (blocks.height + blocks.blockHeight - 1) / blocks.blockHeight;
    if ((file.size() - 16) / 16 < across * down) return {};
    blocks.data = file.subspan(16, across * down * 16);
    return blocks;
}

Bytes decode(const Blocks& blocks)
{
    astcenc_config config;
    astcenc_context* context = nullptr;
    if (astcenc_config_init(ASTCENC_PRF_LDR, blocks.blockWidth, blocks.blockHeight, 1, ASTCENC_PRE_FASTEST,
                            ASTCENC_FLG_DECOMPRESS_ONLY, &config) != ASTCENC_SUCCESS ||
        astcenc_context_alloc(&config, 1, &context) != ASTCENC_SUCCESS)
        return {};
    Bytes pixels(size_t(blocks.width) * blocks.height * 4);
    void* slice = pixels.data();
    astcenc_image image{unsigned(blocks.width), unsigned(blocks.height), 1, ASTCENC_TYPE_U8, &slice};
    astcenc_swizzle order{ASTCENC_SWZ_R, ASTCENC_SWZ_G, ASTCENC_SWZ_B, ASTCENC_SWZ_A};
    auto result = astcenc_decompress_image(context, blocks.data.data(), blocks.data.size(), &image, &order, 0);
    astcenc_context_free(context);
    return result == ASTCENC_SUCCESS ? pixels : Bytes();
}

}  // namespace engine::astc
