#pragma once
#include <cstddef>
#include <string>
#include <string_view>

// Texts are UTF-8, but lengths, positions and cuts are counted in 16-bit units, as the server, the
// layouts and the tutorial count them. A character beyond U+FFFF counts 2 and is never split.

namespace engine::text16 {

size_t length(std::string_view text);
std::string_view cut(std::string_view text, size_t from, size_t count = size_t(-1));  // count units from unit `from`
size_t find(std::string_view text, std::string_view part, size_t from = 0);           // a unit position, or npos
char32_t at(std::string_view text, size_t unit);                                      // the character there, 0 past the end

// The next character of a text, taken off its front; damaged bytes read as U+FFFD, one at a time.
char32_t next(std::string_view& text);
void append(std::string& text, char32_t character);

}  // namespace engine::text16
