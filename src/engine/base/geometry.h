#pragma once
#include <algorithm>
#include <cmath>

namespace engine {

struct Point {
    double x = 0, y = 0;
    friend bool operator==(const Point&, const Point&) = default;
    friend Point operator+(Point a, Point b) { return {a.x + b.x, a.y + b.y}; }
    friend Point operator-(Point a, Point b) { return {a.x - b.x, a.y - b.y}; }
    double length() const { return std::hypot(x, y); }
};

struct Rect {
    double x = 0, y = 0, width = 0, height = 0;
    friend bool operator==(const Rect&, const Rect&) = default;
    double right() const { return x + width; }
    double bottom() const { return y + height; }
    bool empty() const { return !(width > 0 && height > 0); }
    bool contains(Point p) const { return p.x >= x && p.y >= y && p.x < right() && p.y < bottom(); }
    // What both cover, and the smallest one around both; an empty one counts for nothing.
    Rect within(const Rect& o) const
    {
        double left = std::max(x, o.x), top = std::max(y, o.y);
        return {left, top, std::max(0.0, std::min(right(), o.right()) - left),
                std::max(0.0, std::min(bottom(), o.bottom()) - top)};
    }
    Rect with(const Rect& o) const
    {
        if (empty() || o.empty()) return empty() ? o : *this;
        double left = std::min(x, o.x), top = std::min(y, o.y);
        return {left, top, std::max(right(), o.right()) - left, std::max(bottom(), o.bottom()) - top};
    }
};

// a c tx
// b d ty
struct Matrix {
    double a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;
    Point apply(Point p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
    // This one first, then the outer one.
    Matrix in(const Matrix& o) const
    {
        return {o.a * a + o.c * b, o.b * a + o.d * b,          o.a * c + o.c * d,
                o.b * c + o.d * d, o.a * tx + o.c * ty + o.tx, o.b * tx + o.d * ty + o.ty};
    }
    // A matrix without area has no inverse: everything maps to not-a-number, which no hit test contains.
    Matrix inverse() const
    {
        double det = a * d - b * c;
        return {d / det, -b / det, -c / det, a / det, (c * ty - d * tx) / det, (b * tx - a * ty) / det};
    }
};

}  // namespace engine
