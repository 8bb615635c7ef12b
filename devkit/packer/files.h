#pragma once
#include <filesystem>
#include <string>

#include "engine/io/bytes.h"

using engine::Bytes;

// Failures throw a std::runtime_error.
std::string readText(const std::filesystem::path& file);
void writeWhole(const std::filesystem::path& file, std::span<const uint8_t> bytes);  // nobody ever reads half of it

Bytes bytesOf(std::string_view text);
