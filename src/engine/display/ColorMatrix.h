#pragma once
#include <array>

namespace engine {

// Four rows (red, green, blue, alpha) of five factors; the fifth is an offset of 0 to 255.
struct ColorMatrix {
    std::array<float, 20> m{1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0};

    static ColorMatrix adjusted(double brightness, double contrast, double saturation);  // each -1 to 1, applied in this order
    static ColorMatrix grey() { return adjusted(0, 0, -1); }
    ColorMatrix after(const ColorMatrix& first) const;  // both in one
    friend bool operator==(const ColorMatrix&, const ColorMatrix&) = default;
};

}  // namespace engine
