/*
 * Checks distances, the scattering of points over a grid and the estimated size of a tip.
 */
#include "core/utils/MathUtils.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "core/utils/SizeUtils.h"

TEST(MathUtils, Distances)
{
    // dist() gives the square, 9 + 16 = 25, while dist2() takes the root.
    EXPECT_EQ(MathUtils::dist(0, 0, 3, 4), 25);
    EXPECT_EQ(MathUtils::dist2(3, 4, 0, 0), 5);
    EXPECT_DOUBLE_EQ(MathUtils::RtoA(MathUtils::AtoR(180)), 180);
}

TEST(MathUtils, EveryCellIsTakenBeforeOneIsTakenAgain)
{
    auto before = [](Point a, Point b) { return a.x != b.x ? a.x < b.x : a.y < b.y; };
    auto points = MathUtils::randomPosListByRect(72, {100, 200, 120, 120}, 6, 6);
    ASSERT_EQ(points.size(), 72u);
    // The first 36 points fill the 36 cells in random order, so they are sorted by column and row.
    // Cells are 120 / 6 = 20 wide, which puts the first centre at 110, 210.
    std::sort(points.begin(), points.begin() + 36, before);
    for (int i = 0; i < 36; ++i) EXPECT_EQ(points[i], (Point{110.0 + i / 6 * 20, 210.0 + i % 6 * 20}));
    EXPECT_TRUE(MathUtils::randomPosListByRect(-1, {}, 6, 6).empty());
    EXPECT_TRUE(MathUtils::randomPosListByRect(3, {}, 0, 6).empty());
}

TEST(SizeUtils, ATipIsAsLargeAsItsText)
{
    std::string forty;
    for (int i = 0; i < 40; ++i) forty += "中";
    // At size 24 a Chinese letter is 26 wide and a Latin one 13. Forty Chinese letters need 1040,
    // so 3 lines of 480. Font tags take no room, but the unknown "<b>" counts as three letters,
    // 39.
    struct {
        int32_t fontSize;
        std::string text;
        int32_t min, max, width, lines;
    } rows[] = {
        {24, "A", 240, 480, 240, 1},    {24, forty.substr(0, 30), 240, 480, 260, 1},  // ten letters
        {24, forty, 240, 480, 480, 3},  {25, forty, 0, 480, 480, 2},
        {24, "", 240, 480, 240, 0},     {24, "a\n" + forty + "\nb", 240, 480, 480, 5},
        {24, "a<br/>b", 0, 480, 13, 2}, {24, "<font color=\"#ff\">ab</font>c<font>d</font>", 0, 480, 52, 1},
        {24, "<b>", 0, 480, 39, 1},
    };
    for (auto& row : rows) {
        auto size = SizeUtils::getWidthAndHeight(row.fontSize, row.text, row.min, row.max);
        EXPECT_EQ(size.width, row.width) << row.text;
        EXPECT_EQ(size.height, row.lines * (row.fontSize + 8) + 8) << row.text;
    }
}
