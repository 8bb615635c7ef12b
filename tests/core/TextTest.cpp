/*
 * Text helpers and time helpers are run over tables of inputs and expected strings. The time tests
 * depend on two settings made first: the process time zone, which shifts instants but not
 * durations, and the language entries from which the relative times are worded.
 */
#include <gtest/gtest.h>

#include "core/res/lang.h"
#include "core/utils/StringUtils.h"

using namespace StringUtils;

TEST(Texts, PlaceholdersAreFilledOneAfterTheOther)
{
    // Placeholders are replaced in rising order over the whole text, so a value put in for {0} may
    // bring a {1} that is filled next, while a {0} it brings stays. A single list stands for the
    // arguments themselves, and a number without an argument is left as written.
    struct {
        const char* text;
        std::vector<Value> args;
        const char* filled;
    } rows[] = {{"{0}/{1}", {3, 10}, "3/10"},
                {"{0}/{1}", {Value::list({3, 10})}, "3/10"},
                {"{0}{0} {2}", {"a"}, "aa {2}"},
                {"{0}", {"{1}", "b"}, "b"},
                {"{0}", {"{0}"}, "{0}"}};
    for (auto& row : rows) EXPECT_EQ(format(row.text, row.args), row.filled);
}

TEST(Texts, AreMeasuredAndMadeFit)
{
    EXPECT_EQ(trim(" \t \r\n"), "");
    EXPECT_EQ(trim("\f a b\t"), "a b");
    // Wide characters count two: 1 + 1 + 2 + 2 + 1 = 7.
    EXPECT_EQ(byteNums("ab中文一"), 7);  // 一 is the first of the range, which it leaves out
    EXPECT_EQ(toFixed("中文b", 5), "中文b");
    // The cut counts characters, so 2 keeps both wide ones although they measure 4.
    EXPECT_EQ(toFixed("中文b", 2), "中文");
    EXPECT_EQ(fillString(7, 3), "007");
    EXPECT_EQ(fillString(7, 3, "0", false), "700");
    EXPECT_EQ(fillString("中文字", 2), "中文字");
    EXPECT_EQ(getHtmlTextWidthColor("5/10", "ff00"), "<font color=\"#ff00\">5/10</font>");
    // Six hex digits make a colour, so #12 stays, and the new colour is written without leading
    // zeros.
    EXPECT_EQ(replaceColor("#123456 #12\n #abcdef!", 0xFF00), "#ff00 #12\n #ff00!");
}

TEST(Times, AreWrittenForThePlayer)
{
    // POSIX turns the sign round: UTC-5:30 lies east of Greenwich.
    setenv("TZ", "UTC-5:30", 1);  // half an hour ahead of the full one
    tzset();
    constexpr double hour = 3600e3;
    // The clock drops its hours when they are zero: 18.75 h plus 5.5 h is a quarter past midnight,
    // hence 15:07 with the seconds. The short form keeps the hours, and NaN counts as instant 0.
    struct {
        double ms;
        const char *clock, *short_;
    } instants[] = {{0, "05:30:00", "05:30"},
                    {18.5 * hour, "00:00", "00:00"},
                    {18.75 * hour + 7000, "15:07", "00:15"},
                    {NaN, "05:30:00", "05:30"}};
    for (auto& row : instants) {
        EXPECT_EQ(milliSecondToString(row.ms), row.clock);
        EXPECT_EQ(getHoursAndMin(row.ms), row.short_);
    }
    EXPECT_EQ(getDateUTC(5 * 86400 - 60), 6);  // late on the 5th elsewhere

    struct {
        double seconds;
        const char* text;
    } durations[] = {{-7, "00:00"}, {59.99, "00:59"}, {65.9, "01:05"}, {3605, "01:00:05"}, {360000, "100:00:00"}, {NaN, "00:00"}};
    for (auto& row : durations) EXPECT_EQ(secondToString(row.seconds), row.text);
}

TEST(Times, AreCountedInDaysHoursAndMinutes)
{
    Resource::addlangRes(Xml::parse("<l><before_day text='{0}d'/><before_hour text='{0}h'/><before_min text='{0}m'/>"
                                    "<hours text='{0} hours'/><hours_min text='less than {0}'/></l>"));
    // Ages are cut to the largest whole unit but are at least a minute. Hours are rounded up, so
    // 30 seconds make 1, and the days left are the whole days plus one: 86400 gives 2.
    struct {
        double seconds;
        const char *ago, *hours;
        int32_t daysLeft;
    } rows[] = {{-5, "1m", "less than 0", 0}, {30, "1m", "1 hours", 1},     {7200, "2h", "2 hours", 1},
                {86400, "1d", "24 hours", 2}, {90000, "1d", "25 hours", 2}, {365.5 * 86400, "365d", "8772 hours", 366}};
    for (auto& row : rows) {
        EXPECT_EQ(getBeforeTimeByTimeBucket(row.seconds), row.ago);
        EXPECT_EQ(getHours(row.seconds), row.hours);
        EXPECT_EQ(secondToDelayTimeNum(toInt(row.seconds)), row.daysLeft);
    }
    EXPECT_EQ(getMouthDay(1582934400), 29);  // February 2020
    EXPECT_EQ(getMouthDay(1614470400), 28);  // February 2021
}
