/*
 * XORs bytes in place with nine repeating words, each used from its highest byte down.
 */
#include "core/load/ResourceDecode.h"

#include <algorithm>

void ResourceDecode::decryptResource(std::span<uint8_t> bytes)
{
    decryptResource2(bytes.first(std::min<size_t>(bytes.size(), 400)));
}

void ResourceDecode::decryptResource2(std::span<uint8_t> bytes)
{
    constexpr uint32_t table[] = {0x5C1E93A7, 0xE8427B0D, 0x31D6AF58, 0x9B70C4E2, 0x47AD1936,
                                  0xD2F58E61, 0x6E0B37C9, 0xA394D21F, 0x18C76AB4};
    // Ten bytes give 10 / 4 * 4 = 8, so the last two stay as they are.
    for (size_t at = 0; at < bytes.size() / 4 * 4; ++at)
        bytes[at] ^= uint8_t(table[at / 4 % std::size(table)] >> (24 - at % 4 * 8));
}
