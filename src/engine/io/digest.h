#pragma once
#include <cstdint>
#include <span>
#include <string>

namespace engine {

std::string md5(std::span<const uint8_t> bytes);  // 32 lowercase hex digits

}  // namespace engine
