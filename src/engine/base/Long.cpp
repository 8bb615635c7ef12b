/*
 * Writes a Long as hex, and builds one from hex text or a double, half by half.
 */
#include "engine/base/Long.h"

#include <fmt/format.h>

#include <cmath>

#include "engine/base/numbers.h"

namespace engine {
namespace {

uint32_t hexPart(std::string_view digits)
{
    uint32_t value = 0;
    for (char digit : digits) {
        char lower = char(digit | 0x20);
        // What is no hex digit counts as 0 but keeps its place: "1g2" gives 0x102.
        uint32_t nibble = digit >= '0' && digit <= '9' ? digit - '0' : lower >= 'a' && lower <= 'f' ? lower - 'a' + 10 : 0;
        value = value << 4 | nibble;
    }
    return value;
}

}  // namespace

std::string Long::toString16() const { return fmt::format("{:016x}", bits_); }

Long Long::numberToLong(double number)
{
    constexpr double word = 4294967296.0;
    return Long(uint32_t(toInt(number / word)), uint32_t(toInt(std::fmod(number, word))));
}

Long Long::hexToLong(std::string_view hex)
{
    // Digits fill the high half first, so leading zeros matter: "ff" gives high 255, low 0.
    return Long(hexPart(hex.substr(0, 8)), hex.size() > 8 ? hexPart(hex.substr(8, 8)) : 0);
}

}  // namespace engine
