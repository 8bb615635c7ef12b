#pragma once
#include <string>
#include <string_view>

// What a player's client gets over and a developer wants to hear of: a reported error, a missing text or
// picture, a message that nobody hears. Scripts and tests listen.

namespace engine {

inline void (*onMistake)(const std::string& sentence) = nullptr;

inline void noteMistake(std::string_view kind, std::string_view thing)
{
    if (onMistake) onMistake(std::string(kind).append(": ").append(thing));
}

}  // namespace engine
