#pragma once
#include <optional>
#include <string_view>

#include "engine/io/Files.h"

namespace engine {

// Encrypted values by key, one file each. The installation's random key lies in a file of its own.
class Store {
public:
    Store(Path folder, Path keyFile);

    bool set(std::string_view key, std::span<const uint8_t> value);
    std::optional<Bytes> get(std::string_view key) const;  // a damaged value is a missing one
    void remove(std::string_view key);
    void clear();

private:
    Path folder_, keyFile_;
};

}  // namespace engine
