/*
 * Combines colour matrices and builds them from three plain settings. adjusted() makes one matrix
 * per setting and folds them with after(), whose argument is applied first.
 */
#include "engine/display/ColorMatrix.h"

namespace engine {
namespace {

constexpr float red = 0.299f, green = 0.587f, blue = 0.114f;  // what the eye sees of each

}  // namespace

ColorMatrix ColorMatrix::after(const ColorMatrix& first) const
{
    ColorMatrix both;
    for (int row = 0; row < 4; ++row)
        for (int column = 0; column < 5; ++column) {
            // An offset has no input to multiply, so this matrix's own is added as it is.
            float sum = column == 4 ? m[row * 5 + 4] : 0;
            for (int i = 0; i < 4; ++i) sum += m[row * 5 + i] * first.m[i * 5 + column];
            both.m[row * 5 + column] = sum;
        }
    return both;
}

ColorMatrix ColorMatrix::adjusted(double brightness, double contrast, double saturation)
{
    // Contrast turns about 128: at 0.5, c is 1.5 and middle -64, so 128 becomes 192 - 64 = 128.
    float light = float(brightness) * 255, c = float(contrast) + 1, middle = 128 * (1 - c), s = float(saturation) + 1,
          grey = 1 - s;
    ColorMatrix brighter{{1, 0, 0, 0, light, 0, 1, 0, 0, light, 0, 0, 1, 0, light, 0, 0, 0, 1, 0}};
    ColorMatrix clearer{{c, 0, 0, 0, middle, 0, c, 0, 0, middle, 0, 0, c, 0, middle, 0, 0, 0, 1, 0}};
    ColorMatrix fuller{{grey * red + s, grey * green,     grey * blue,     0, 0,  //
                        grey * red,     grey * green + s, grey * blue,     0, 0,  //
                        grey * red,     grey * green,     grey * blue + s, 0, 0, 0, 0, 0, 1, 0}};
    return fuller.after(clearer.after(brighter));
}

}  // namespace engine
