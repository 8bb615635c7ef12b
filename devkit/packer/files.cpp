/*
 * Moves whole files between disk and memory in binary mode, so line ends stay as they are.
 */
#include "devkit/packer/files.h"

#include <fstream>
#include <random>
#include <sstream>

namespace fs = std::filesystem;

std::string readText(const fs::path& path)
{
    std::ifstream file(path, std::ios::binary);
    if (!file) throw std::runtime_error(path.string() + " cannot be read");
    return (std::ostringstream() << file.rdbuf()).str();
}

void writeWhole(const fs::path& path, std::span<const uint8_t> bytes)
{
    fs::create_directories(fs::absolute(path).parent_path());
    // The new file lies in the same folder, so the rename below stays within one file system and
    // swaps the old file in one step.
    const fs::path beside = path.string() + "." + std::to_string(std::random_device()());
    std::ofstream file(beside, std::ios::binary);
    file.write(reinterpret_cast<const char*>(bytes.data()), std::streamsize(bytes.size()));
    file.close();
    // Closing flushes, so a full disk shows here too, while the old file is still untouched.
    if (!file) {
        fs::remove(beside);
        throw std::runtime_error(path.string() + " cannot be written");
    }
    fs::rename(beside, path);
}

Bytes bytesOf(std::string_view text)
{
    auto bytes = engine::asBytes(text);
    return {bytes.begin(), bytes.end()};
}
