// HTML of the server and of other players, laid out in a narrow box and drawn.
#include <cstdint>
#include <cstdlib>

#include "engine/text/TextLayout.h"

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    using namespace engine;
    static TextLayout layout;
    std::string_view text(reinterpret_cast<const char*>(data), size);
    layout.set(text, true, {.align = "center"}, 100, 60, AutoSize::vertical, {100, 60});

    TextPicture picture;
    layout.draw(1, picture);
    double bottom = 0;
    for (const TextLayout::Line& line : layout.lines()) bottom = line.y + line.height;
    // An accented letter of two bytes may be drawn from three pictures.
    bool sound = layout.height() >= bottom - 0.01 && picture.patches.size() <= 2 * size;
    for (const Link& link : layout.links())
        for (const Rect& place : link.places) sound &= !place.empty() && place.bottom() <= bottom + 0.01;
    if (!sound) std::abort();
    return 0;
}
