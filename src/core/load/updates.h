#pragma once
#include "engine/io/Files.h"

// What resource updates have put into a phone's storage, where it stands in for the packaged file of the same name.
namespace updates {

bool mayHold(const engine::Path& place);  // the rest of the storage is the client's own: the local store and its key
bool has(const std::string& name);
bool store(const std::string& name, std::span<const uint8_t> bytes);
bool purge();                        // all of them, but for the SDK's file
void drop(const std::string& name);  // with the stored list and version, so that the next update fetches it again

}  // namespace updates
