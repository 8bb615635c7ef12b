#pragma once
#include <cmath>
#include <cstdint>
#include <limits>
#include <string>
#include <string_view>

// The client's one set of number rules. The plain C++ conversions are undefined or differ where
// these are exact, so use these wherever a real comes from outside.

namespace engine {

inline constexpr double NaN = std::numeric_limits<double>::quiet_NaN();

int32_t toInt(double number);              // cuts toward zero and wraps at 32 bits; not-a-number and infinity give 0
int32_t textToInt(std::string_view text);  // toInt of toNumber
std::string toText(double number);         // the shortest decimal that reads back, whole numbers without a point
double toNumber(std::string_view text);    // decimals and "0x1F"; blanks are 0; anything else is not-a-number

inline double nearest(double number)  // halves go up: -12.5 gives -12
{
    const double below = std::floor(number);
    return number - below < 0.5 ? below : below + 1;
}
inline double lesser(double a, double b) { return std::isnan(a) || std::isnan(b) ? NaN : a < b ? a : b; }
inline double greater(double a, double b) { return std::isnan(a) || std::isnan(b) ? NaN : a > b ? a : b; }

}  // namespace engine
