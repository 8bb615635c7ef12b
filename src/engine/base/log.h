#pragma once
#include <string>

// One line of news for the developer. The framework's log takes these over; until then they go to standard error.

namespace engine {

void log(const std::string& line);
void setLog(void (*sink)(const std::string& line));  // null: standard error again

}  // namespace engine
