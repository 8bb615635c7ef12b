#include "engine/base/text16.h"

namespace engine::text16 {
namespace {

size_t units(char32_t character) { return character > 0xFFFF ? 2 : 1; }

// The byte at which a unit begins; a unit inside a pair belongs to the character behind it.
size_t byteOf(std::string_view text, size_t unit)
{
    std::string_view rest = text;
    for (size_t passed = 0; passed < unit && !rest.empty();) passed += units(next(rest));
    return text.size() - rest.size();
}

}  // namespace

char32_t next(std::string_view& text)
{
    if (text.empty()) return 0;
    auto byte = [&](size_t i) { return i < text.size() ? static_cast<unsigned char>(text[i]) : 0u; };
    unsigned first = byte(0);
    size_t size = first < 0x80                    ? 1
                  : first >= 0xF0 && first < 0xF5 ? 4
                  : first >= 0xE0 && first < 0xF0 ? 3
                  : first >= 0xC2 && first < 0xE0 ? 2
                                                  : 0;
    char32_t character = size == 1 ? first : first & (0x7F >> size);
    for (size_t i = 1; i < size; ++i) {
        if ((byte(i) & 0xC0) != 0x80) size = 0;
        character = character << 6 | (byte(i) & 0x3F);
    }
    bool damaged = size == 0 || (size == 3 && (character < 0x800 || (character >= 0xD800 && character < 0xE000))) ||
                   (size == 4 && (character < 0x10000 || character > 0x10FFFF));
    text.remove_prefix(damaged ? 1 : size);
    return damaged ? 0xFFFD : character;
}

void append(std::string& text, char32_t c)
{
    if (c > 0x10FFFF || (c >= 0xD800 && c < 0xE000)) c = 0xFFFD;
    if (c < 0x80) {
        text += char(c);
        return;
    }
    int tail = c < 0x800 ? 1 : c < 0x10000 ? 2 : 3;
    static constexpr unsigned char lead[] = {0, 0xC0, 0xE0, 0xF0};
    text += char(lead[tail] | (c >> (6 * tail)));
    while (tail-- > 0) text += char(0x80 | ((c >> (6 * tail)) & 0x3F));
}

size_t length(std::string_view text)
{
    size_t count = 0;
    while (!text.empty()) count += units(next(text));
    return count;
}

std::string_view cut(std::string_view text, size_t from, size_t count)
{
    text.remove_prefix(byteOf(text, from));
    return text.substr(0, byteOf(text, count));
}

size_t find(std::string_view text, std::string_view part, size_t from)
{
    size_t found = text.find(part, byteOf(text, from));
    return found == std::string_view::npos ? found : length(text.substr(0, found));
}

char32_t at(std::string_view text, size_t unit)
{
    text.remove_prefix(byteOf(text, unit));
    return next(text);
}

}  // namespace engine::text16
