#pragma once
#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/base/Value.h"

// JSON texts as Values. Objects become maps with text keys.

namespace engine {

struct JsonError : std::runtime_error {
    using std::runtime_error::runtime_error;
};
Value readJson(std::string_view text);  // throws JsonError, also for more than 64 levels

// Appends. Not-a-number and what JSON has no word for become null.
void writeJson(std::string& out, const Value& value);

}  // namespace engine
