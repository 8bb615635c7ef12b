/*
 * Hashes bytes with OpenSSL's MD5 and prints each of the 16 digest bytes as two hex digits, so 10
 * becomes "0a".
 */
#include "engine/io/digest.h"

#include <fmt/format.h>
#include <fmt/ranges.h>
#include <openssl/evp.h>

#include <array>
#include <stdexcept>

namespace engine {

std::string md5(std::span<const uint8_t> bytes)
{
    std::array<uint8_t, 16> digest;
    if (!EVP_Digest(bytes.data(), bytes.size(), digest.data(), nullptr, EVP_md5(), nullptr))
        throw std::runtime_error("no MD5 here");
    return fmt::format("{:02x}", fmt::join(digest, ""));
}

}  // namespace engine
