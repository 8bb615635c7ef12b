#pragma once
#include <array>

#include "core/load/FileItem.h"

// Opens the packed files of textures and skeletons. Their forms are told in docs/formats.md. Damaged
// ones give what could be read before the damage, or nothing, and a line in the log.
namespace DecodeUtil {

using engine::Texture;

Ref<Texture> decodeAtf(std::span<const uint8_t> file);   // null when it is none
Ref<Texture> decodeAtfc(std::span<const uint8_t> file);  // the same, deflated
Ref<Texture> decodeData(const FileItem& file);           // whatever of these, or a picture, the loader brought
bool decodeAfm3(std::span<const uint8_t> pack);          // its textures go to the pool: see textures.h; false when damaged

// Description, texture, atlas; all empty when it is damaged.
std::array<Bytes, 3> decodeSkeleton(std::span<const uint8_t> pack);

}  // namespace DecodeUtil
