#pragma once
#include "core/names.h"

namespace MathUtils {

int32_t dist(int32_t x1, int32_t y1, int32_t x2, int32_t y2);   // squared
int32_t dist2(int32_t x1, int32_t y1, int32_t x2, int32_t y2);  // whole points
bool hit(double rate);                                          // true so often, from 0 to 1

constexpr double PI = 3.141592653589793;
constexpr double AtoR(double degrees) { return degrees * PI / 180; }
constexpr double RtoA(double radians) { return radians * 180 / PI; }

// Centres of cells, by chance, of a grid over the rectangle: `row` cells wide and `col` cells high. The
// list has no cell twice while there are cells left.
Point randomPosByRect(const Rect& rect, int32_t row, int32_t col);
std::vector<Point> randomPosListByRect(int32_t count, const Rect& rect, int32_t row, int32_t col);

}  // namespace MathUtils
