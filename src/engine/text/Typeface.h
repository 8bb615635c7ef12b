#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

#include "engine/display/Painter.h"

// What the layout and the drawing of texts ask of a typeface.

namespace engine {

// A glyph at its place on a line, in points.
struct Glyph {
    uint32_t id;    // of its font; none where there is nothing to draw
    uint32_t from;  // the first letter that it shows
    float advance = 0;
    float dx = 0, dy = 0;  // how far it stands off its pen
    float x = 0;           // its pen

    static constexpr uint32_t none = ~0u;
};

class Typeface : public Object {
public:
    // Of a line in letters of size 1.
    double ascent = 0, descent = 0;

    virtual bool has(char32_t letter) const = 0;
    // Appends the glyphs of a part of the letters, each with its advance.
    virtual void shape(std::u32string_view letters, size_t from, size_t end, double size, std::vector<Glyph>& glyphs) const = 0;
    // The texture that a glyph is stamped from, for a pen on its baseline; null where there is nothing to see.
    virtual const Texture* draw(const Glyph& glyph, double size, Point pen, double pixelScale, Patch& patch) const = 0;
};

namespace fonts {

const Typeface& find(const std::string& name, bool bold);  // a bitmap font, or the packaged one
const Typeface& packaged(bool bold);

unsigned version();  // what was laid out or drawn in an earlier one is stale
void outdate();      // begins the next one

}  // namespace fonts
}  // namespace engine
