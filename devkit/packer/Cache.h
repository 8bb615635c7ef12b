#pragma once
#include <filesystem>
#include <optional>
#include <vector>

#include "engine/io/bytes.h"

// What jobs have made, kept in the user's cache folder for every checkout and kind of build. Several packers may use it
// at once. Nothing here fails: what cannot be kept, or comes back damaged, is made again.
class Cache {
public:
    Cache();

    std::optional<std::vector<engine::Bytes>> find(const std::string& key) const;
    void keep(const std::string& key, const std::vector<engine::Bytes>& files) const;
    void trim() const;  // beyond half a gigabyte, what was not used for the longest time goes

private:
    std::filesystem::path folder_;  // empty when the user has none
};
