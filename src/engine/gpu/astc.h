#pragma once
#include <optional>

#include "engine/io/bytes.h"

// GPU-compressed pictures: ".astc" files of two dimensions.

namespace engine::astc {

struct Blocks {
    int width, height;  // of the picture
    int blockWidth, blockHeight;
    unsigned format;  // as the GPU calls it
    std::span<const uint8_t> data;
};

std::optional<Blocks> read(std::span<const uint8_t> file);  // nothing when damaged; what follows the blocks is ignored
Bytes decode(const Blocks& blocks);                         // four bytes a pixel, for a GPU that cannot; empty on failure

}  // namespace engine::astc
