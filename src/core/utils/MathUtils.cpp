/*
 * Whole-number distances, chance, and random points at the centres of grid cells.
 */
#include "core/utils/MathUtils.h"

#include <cmath>

#include "engine/base/random.h"

namespace {

int32_t below(int32_t count) { return int32_t(engine::randomReal() * count); }

Point centre(const Rect& rect, int32_t row, int32_t col, int32_t cell)
{
    // Cells have whole sizes: a width of 100 over 3 gives 33, and one point stays unused at the
    // right. Cell 4 of a grid 3 wide is the second in the second line.
    double width = std::trunc(rect.width / row), height = std::trunc(rect.height / col);
    return {rect.x + width / 2 + cell % row * width, rect.y + height / 2 + cell / row * height};
}

}  // namespace

int32_t MathUtils::dist(int32_t x1, int32_t y1, int32_t x2, int32_t y2)
{
    // Widened before subtracting, as the difference of two int32_t may not fit in one.
    double x = double(x2) - x1, y = double(y2) - y1;
    return toInt(y * y + x * x);
}

int32_t MathUtils::dist2(int32_t x1, int32_t y1, int32_t x2, int32_t y2) { return toInt(std::sqrt(dist(x1, y1, x2, y2))); }

bool MathUtils::hit(double rate)
{
    double chance = engine::randomReal();
    // Without the first test, a rate of 0 could hit when the chance is exactly 0.
    return chance > 0 && chance <= rate;
}

Point MathUtils::randomPosByRect(const Rect& rect, int32_t row, int32_t col) { return centre(rect, row, col, below(row * col)); }

std::vector<Point> MathUtils::randomPosListByRect(int32_t count, const Rect& rect, int32_t row, int32_t col)
{
    std::vector<Point> list;
    std::vector<int32_t> cells;  // not taken yet
    while (int32_t(list.size()) < count && row > 0 && col > 0) {
        // Refilled only when all cells are used, so repeats begin after row * col points.
        if (cells.empty())
            for (int32_t cell = 0; cell < row * col; ++cell) cells.push_back(cell);
        // The chosen cell is swapped to the end, where removing it moves no others.
        std::swap(cells[size_t(below(int32_t(cells.size())))], cells.back());
        list.push_back(centre(rect, row, col, cells.back()));
        cells.pop_back();
    }
    return list;
}
