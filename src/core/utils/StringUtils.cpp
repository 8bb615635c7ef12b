/*
 * Turns values, colours, paths and times into texts, and works out a few numbers on the way. The
 * functions hold no state of their own and lean on each other: format() and addEscaping() replace
 * through repace(), the clock texts read the fields that localTime() fills, and the path functions
 * cut behind the sign that behindLast() finds. Lengths are measured by text16, while searching and
 * cutting with find() and substr() works on bytes.
 */
#include "core/utils/StringUtils.h"

#include <fmt/format.h>

#include <algorithm>
#include <chrono>
#include <ctime>

#include "core/res/lang.h"
#include "engine/base/random.h"
#include "engine/base/text16.h"

using namespace engine;

namespace {

std::chrono::year_month_day dateByUtc(int32_t seconds)
{
    using namespace std::chrono;
    // floor rounds towards the past where a cast would round towards zero, so -1 second still
    // falls on 31 December 1969.
    return floor<days>(sys_seconds(std::chrono::seconds(seconds)));
}

size_t behindLast(std::string_view path, std::string_view signs) { return path.find_last_of(signs) + 1; }  // npos + 1 is 0

}  // namespace

namespace StringUtils {

std::string format(std::string text, const std::vector<Value>& args)
{
    bool oneList = args.size() == 1 && args[0].kind() == Value::Kind::list;
    const std::vector<Value>& values = oneList ? args[0].items() : args;
    for (size_t i = 0; i < values.size(); ++i) text = repace(std::move(text), fmt::format("{{{}}}", i), values[i].text());
    return text;
}

std::string repace(std::string text, std::string_view search, std::string_view replacement)
{
    // An empty search would match at every place, and the loop below would not end.
    if (search.empty()) return text;
    // Goes on behind the replacement, so putting "aa" for "a" ends, and makes "aaaa" of "aa".
    for (size_t at = 0; (at = text.find(search, at)) != text.npos; at += replacement.size())
        text.replace(at, search.size(), replacement);
    return text;
}

std::string trim(std::string_view text)
{
    constexpr std::string_view blanks = " \t\r\n\f";
    size_t first = text.find_first_not_of(blanks);
    // Nothing but blanks, or nothing at all: substr() would throw for a start of npos.
    if (first == text.npos) return "";
    return std::string(text.substr(first, text.find_last_not_of(blanks) + 1 - first));
}

std::vector<std::string> split(std::string_view text, char separator)
{
    // There is one part from the start, so "" gives one empty text and "a,,b" gives "a", "" and
    // "b".
    std::vector<std::string> parts(1);
    for (char letter : text) {
        if (letter == separator)
            parts.emplace_back();
        else
            parts.back() += letter;
    }
    return parts;
}

bool isWhitespace(std::string_view letter) { return !letter.empty() && trim(letter).empty(); }
std::string toFixed(std::string_view text, int32_t count)
{
    // A negative count becomes 0 first, because as a size_t it would be huge.
    return std::string(text16::cut(text, 0, size_t(std::max(count, 0))));
}

std::string fillString(const Value& value, int32_t length, std::string_view fill, bool front)
{
    std::string text = value.text(), filling;
    // One whole fill for each missing unit: 7 at length 3 becomes "007". A text that is long
    // enough stays uncut.
    for (int32_t missing = length - int32_t(text16::length(text)); missing > 0; --missing) filling += fill;
    return front ? filling + text : text + filling;
}

std::string outOf(int64_t part, int64_t whole) { return fmt::format("{}/{}", part, whole); }

// 1.2000000476837158 * 100 is about 120.000005, the nearest whole number 120, and the result 1.2.
std::string decimal(double value) { return toText(nearest(value * 100) / 100); }

std::string addEscaping(std::string text) { return repace(std::move(text), "'", "\\'"); }

int32_t byteNums(std::string_view text)
{
    int32_t width = 0;
    while (!text.empty()) {
        // next() has to take the letter off the front of the text, as nothing else ends the loop.
        char32_t letter = text16::next(text);
        width += (letter > 0x4E00 && letter < 0x9FA5) || letter > 0xFFFF ? 2 : 1;
    }
    return width;
}

// The + 1 gives the upper end its share: for 1 to 3, a random 0.99 gives 2.97, floored 2, and so
// 3.
double randRange(double min, double max) { return std::floor(randomReal() * (max - min + 1)) + min; }

std::string getHtmlTextWidthColor(const Value& text, std::string_view digits)
{
    return fmt::format("<font color=\"#{}\">{}</font>", digits, text.text());
}

std::string getHtmlTextWidthColor(const Value& text, uint32_t color)
{
    // Padded to six digits: 0xFF gives "0000ff".
    return getHtmlTextWidthColor(text, fmt::format("{:06x}", color));
}

std::string styleStr(std::string_view text, uint32_t color, int32_t size)
{
    return fmt::format("<font color=\"#{:x}\" size=\"{}\">{}</font>", color, size, text);
}

std::string replaceColor(std::string_view text, uint32_t color)
{
    std::string replaced;
    while (!text.empty()) {
        std::string_view digits = text16::cut(text, 1, 6);
        // Six units without a line break are enough after the "#"; whether they are hexadecimal is
        // not asked.
        bool isColor = text[0] == '#' && text16::length(digits) == 6 && digits.find_first_of("\r\n") == digits.npos;
        replaced += isColor ? fmt::format("#{:x}", color) : std::string(1, text[0]);
        text.remove_prefix(isColor ? 1 + digits.size() : 1);
    }
    return replaced;
}

std::string getFileNameExtByFullFilePath(std::string_view path) { return std::string(path.substr(behindLast(path, "/\\"))); }
std::string getFileExtByFullFilePath(std::string_view path) { return std::string(path.substr(behindLast(path, "."))); }

std::string getFileName(std::string_view path)
{
    std::string name = getFileNameExtByFullFilePath(path);
    // Only the last ending goes: "a.tar.gz" gives "a.tar". Without a dot rfind() returns npos, and
    // the whole name stays.
    return name.substr(0, name.rfind('.'));
}

std::tm localTime(double ms)
{
    constexpr double endOfCalendar = 253402300799.0;
    // Zero, negative and not-a-number all give the start of 1970. The upper bound keeps huge
    // values, infinity too, within a 64-bit time_t.
    std::time_t seconds = ms > 0 ? std::time_t(std::min(ms / 1000, endOfCalendar)) : 0;
    std::tm time = {};
    localtime_r(&seconds, &time);
    return time;
}

std::string milliSecondToString(double ms)
{
    std::tm time = localTime(ms);
    std::string hours = time.tm_hour > 0 ? fmt::format("{:02}:", time.tm_hour) : "";
    return fmt::format("{}{:02}:{:02}", hours, time.tm_min, time.tm_sec);
}

std::string getHoursAndMin(double ms)
{
    std::tm time = localTime(ms);
    return fmt::format("{:02}:{:02}", time.tm_hour, time.tm_min);
}

std::string getYearMonthDayByMilliseconds(double ms)
{
    std::tm time = localTime(ms);
    // std::tm counts years from 1900 and months from 0, so 124 and 0 stand for January 2024.
    return getLang("lang_82", {time.tm_year + 1900, time.tm_mon + 1, time.tm_mday});
}

int32_t getMouthDay(int32_t seconds)
{
    auto date = dateByUtc(seconds);
    return int32_t(unsigned((date.year() / date.month() / std::chrono::last).day()));
}

// The factor is a double, since the product would overflow 32 bits.
int32_t getDateUTC(int32_t seconds) { return localTime(seconds * 1000.0).tm_mday; }

std::string secondToString(double seconds)
{
    // Bounded before the conversion, so that it fits 32 bits; negative durations show as "00:00".
    int32_t total = seconds > 0 ? toInt(std::min(seconds, 2147483647.0)) : 0;
    // Hours do not turn into days: 90000 seconds give "25:00:00".
    std::string hours = total >= 3600 ? fmt::format("{:02}:", total / 3600) : "";
    return fmt::format("{}{:02}:{:02}", hours, total / 60 % 60, total % 60);
}

std::string getBeforeTimeByTimeBucket(double seconds)
{
    // Each unit comes from the one before: 5400 seconds are 90 minutes, hence 1 hour.
    int32_t minutes = toInt(seconds / 60), hours = minutes / 60;
    if (hours >= 24) return getLang("before_day", {hours / 24});
    if (hours > 0) return getLang("before_hour", {hours});
    return getLang("before_min", {std::max(minutes, 1)});
}

std::string getHours(double seconds)
{
    // A started hour counts in full: 3600 seconds give 1, 3601 give 2.
    int32_t started = toInt(std::ceil(seconds / 3600));
    return getLang(started < 1 ? "hours_min" : "hours", {started});
}

// 90000 seconds are one full day and a started one: floor(1.04) + 1 = 2.
double secondToDelayTimeNum(double seconds) { return seconds <= 0 ? 0 : std::floor(seconds / 86400) + 1; }

}  // namespace StringUtils
