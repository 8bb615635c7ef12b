/*
 * Packs the pictures of glyphs in rows onto large textures and remembers by key where each one is.
 * A caller asks find() first and, if that gives null, draws the glyph and passes it to add(),
 * which lets place() choose the spot. From time to time renew() throws everything away, and texts
 * have to be drawn again.
 */
#include "engine/text/GlyphSheets.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/base/Loop.h"
#include "engine/text/Typeface.h"

namespace engine {
namespace {

constexpr int side = 1024;
constexpr size_t enoughSheets = 16;

}  // namespace

GlyphSheets& GlyphSheets::instance()
{
    static GlyphSheets& sheets = *new GlyphSheets;  // never destroyed: the pages end with the window
    return sheets;
}

const GlyphSheets::Ink* GlyphSheets::find(uint64_t key) const
{
    auto found = inks_.find(key);
    return found == inks_.end() ? nullptr : &found->second;
}

const GlyphSheets::Ink& GlyphSheets::add(uint64_t key, Ink ink, std::span<const uint8_t> coverage)
{
    // An empty or too large picture gets no place, but is still remembered with a null sheet, so
    // it is not drawn again in vain.
    if (ink.width > 0 && ink.height > 0 && ink.width <= side && ink.height <= side) {
        place(ink);
        sheets_.back()->write(ink.x, ink.y, ink.width, ink.height, coverage);
    }
    return inks_[key] = ink;
}

void GlyphSheets::place(Ink& ink)
{
    // Rounded up to a multiple of 4, so that 13 and 16 share a row.
    int height = (ink.height + 3) / 4 * 4;
    auto row = std::find_if(rows_.begin(), rows_.end(),
                            [&](const Row& one) { return one.height == height && one.used + ink.width <= side; });
    if (row == rows_.end()) {
        int top = rows_.empty() ? 0 : rows_.back().y + rows_.back().height;
        if (sheets_.empty() || top + height > side) {
            if (sheets_.empty()) {
                Loop::instance().layout.add({this, &GlyphSheets::renew});
                begun_ = Clock::now();
            }
            sheets_.push_back(Texture::sheet(side, side));
            // Rows describe the newest sheet; space left on older ones is not filled any more.
            rows_.clear();
            top = 0;
        }
        row = rows_.insert(rows_.end(), {top, height, 0});
    }
    ink.sheet = sheets_.back().get();
    ink.x = row->used;
    ink.y = row->y;
    row->used += ink.width;
}

// Between two frames, and not at every frame of a screen that needs more than enough.
void GlyphSheets::renew()
{
    // Needs both: enough sheets, and enough time since the first of them was made.
    if (sheets_.size() < enoughSheets || Clock::now() - begun_ < 60'000) return;
    inks_.clear();
    sheets_.clear();
    rows_.clear();
    // Inks and textures handed out earlier are gone now, so whatever was drawn with them must not
    // be used again.
    fonts::outdate();
}

}  // namespace engine
