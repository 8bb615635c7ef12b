#pragma once
#include <cstdint>
#include <span>

// Scrambled files, which keep nothing secret but do not open in a viewer. To scramble is the same as to descramble.
namespace ResourceDecode {

void decryptResource(std::span<uint8_t> bytes);   // the first 400 bytes
void decryptResource2(std::span<uint8_t> bytes);  // all of them; both leave a last word that is not whole

}  // namespace ResourceDecode
