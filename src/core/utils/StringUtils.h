#pragma once
#include <ctime>

#include "core/names.h"

// Texts for the player out of values. Lengths count in 16-bit units. Instants are milliseconds, or seconds
// where it says so, since 1970; what the player sees of them is local time.
namespace StringUtils {

// "{0}", "{1}", ... replaced one after the other, so that an argument may bring in a later placeholder.
// One list stands for its items.
std::string format(std::string text, const std::vector<Value>& args);

std::string repace(std::string text, std::string_view search, std::string_view replacement);
std::string trim(std::string_view text);
std::vector<std::string> split(std::string_view text, char separator);
bool isWhitespace(std::string_view letter);
std::string toFixed(std::string_view text, int32_t count);  // its first letters
std::string fillString(const Value& value, int32_t length, std::string_view fill = "0", bool front = true);
std::string outOf(int64_t part, int64_t whole);  // "3/5"
std::string decimal(double value);               // to hundredths: the server sends 1.2 as 1.2000000476837158
std::string addEscaping(std::string text);       // \' for '
int32_t byteNums(std::string_view text);         // its width, where a Chinese letter counts 2
double randRange(double min, double max);        // a whole number, both ends included

// Markup. A colour's digits are those after the "#".
std::string getHtmlTextWidthColor(const Value& text, std::string_view digits);
std::string getHtmlTextWidthColor(const Value& text, uint32_t color);
std::string styleStr(std::string_view text = "", uint32_t color = 0xFFFFFF, int32_t size = 12);
std::string replaceColor(std::string_view text, uint32_t color);

// Of "a/b/lang.xml": "lang.xml", "lang", "xml".
std::string getFileNameExtByFullFilePath(std::string_view path);
std::string getFileName(std::string_view path);
std::string getFileExtByFullFilePath(std::string_view path);

// Instants.
std::tm localTime(double ms);
std::string milliSecondToString(double ms);  // "09:05:03", and "15:30" in the first hour of a day
std::string getHoursAndMin(double ms);       // "09:05"
std::string getYearMonthDayByMilliseconds(double ms);
int32_t getMouthDay(int32_t seconds);  // how many days the month has, by UTC
int32_t getDateUTC(int32_t seconds);   // the day of the month, here

// Durations in seconds.
std::string secondToString(double seconds);             // "01:05", "01:00:05"
std::string getBeforeTimeByTimeBucket(double seconds);  // so many days, hours or minutes ago
std::string getHours(double seconds);
double secondToDelayTimeNum(double seconds);  // days left, the last one included

}  // namespace StringUtils
