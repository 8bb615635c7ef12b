#pragma once
#include <cstdint>

enum class MessageType : int32_t {
#define MESSAGE(name, id) name = id,
#include "core/net/messages.def"
#undef MESSAGE
};

const char* messageName(MessageType id);  // "" for an id without a name
