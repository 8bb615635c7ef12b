#include "engine/base/numbers.h"

#include <charconv>
#include <cstdlib>

namespace engine {
namespace {

std::string_view trimmed(std::string_view text)
{
    constexpr std::string_view blanks = " \t\r\n\f\v";
    size_t first = text.find_first_not_of(blanks);
    if (first == std::string_view::npos) return {};
    return text.substr(first, text.find_last_not_of(blanks) - first + 1);
}

bool takeSign(std::string_view& text)
{
    bool negative = text.starts_with('-');
    if (negative || text.starts_with('+')) text.remove_prefix(1);
    return negative;
}

double hexNumber(std::string_view digits)
{
    if (digits.empty()) return NaN;
    double value = 0;
    for (char digit : digits) {
        size_t nibble = std::string_view("0123456789abcdefABCDEF").find(digit);
        if (nibble == std::string_view::npos) return NaN;
        value = value * 16 + double(nibble < 16 ? nibble : nibble - 6);
    }
    return value;
}

}  // namespace

int32_t toInt(double number)
{
    if (!std::isfinite(number)) return 0;
    constexpr double word = 4294967296.0;
    double wrapped = std::fmod(std::trunc(number), word);
    return int32_t(uint32_t(int64_t(wrapped)));
}

int32_t textToInt(std::string_view text) { return toInt(toNumber(text)); }

std::string toText(double number)
{
    if (std::isnan(number)) return "NaN";
    if (std::isinf(number)) return number > 0 ? "Infinity" : "-Infinity";
    if (number == 0) return "0";
    char buffer[400];
    double size = std::fabs(number);
    bool plain = size < 1e21 && size >= 1e-6;
    auto [end, error] =
        std::to_chars(buffer, buffer + sizeof buffer, number, plain ? std::chars_format::fixed : std::chars_format::scientific);
    std::string text(buffer, end);
    if (plain) return text;
    // "1e-07" is written "1e-7"
    if (size_t exponent = text.find('e'); exponent != std::string::npos && text[exponent + 2] == '0') text.erase(exponent + 2, 1);
    return text;
}

double toNumber(std::string_view text)
{
    text = trimmed(text);
    if (text.empty()) return 0;
    bool negative = takeSign(text);
    double value = 0;
    if (text.starts_with("0x") || text.starts_with("0X")) {
        value = hexNumber(text.substr(2));
    } else {
        if (text.empty() || !(text[0] == '.' || (text[0] >= '0' && text[0] <= '9'))) return NaN;
        auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
        if (end != text.data() + text.size()) return NaN;
        // Out of range: strtod gives the infinity or zero that is nearest.
        if (error == std::errc::result_out_of_range) value = std::strtod(std::string(text).c_str(), nullptr);
    }
    return negative ? -value : value;
}

}  // namespace engine
