/*
 * Shapes text with HarfBuzz and draws its glyphs with FreeType, both reading the same font file in
 * memory. shape() turns letters into glyphs with distances for the wanted size; draw() then finds
 * the pixel where a glyph goes, gets its picture from ink() and fills the patch that shows it.
 * ink() draws a glyph once for each size and quarter pixel and keeps it in GlyphSheets until the
 * sheets are renewed.
 */
#include "engine/text/PackagedFont.h"

#include <ft2build.h>
#include <hb-ot.h>
#include <hb.h>

#include <algorithm>
#include <cmath>
#include FT_FREETYPE_H
#include FT_OUTLINE_H

#include "engine/base/log.h"

namespace engine {
namespace {

constexpr double largest = 256;  // pixels; larger letters are stretched

FT_Library library()
{
    static FT_Library one = [] {
        FT_Library made = nullptr;
        FT_Init_FreeType(&made);
        return made;
    }();
    return one;
}

// Of a collection, the face with the simplified Chinese forms.
unsigned chineseFace(hb_blob_t* file)
{
    // When no name fits, and for a file with a single font, the answer is 0, the first face.
    for (unsigned i = 0, count = hb_face_count(file); i < count; ++i) {
        hb_face_t* face = hb_face_create(file, i);
        char name[64] = "";
        unsigned size = sizeof name;
        hb_ot_name_get_utf8(face, HB_OT_NAME_ID_FONT_FAMILY, HB_LANGUAGE_INVALID, &size, name);
        hb_face_destroy(face);
        if (std::string_view(name).ends_with(" SC")) return i;
    }
    return 0;
}

}  // namespace

PackagedFont::PackagedFont(const std::string& file) : file_(hb_blob_create_from_file(file.c_str())), buffer_(hb_buffer_create())
{
    static unsigned made = 0;
    // Part of the key in ink(), so that two fonts do not find each other's pictures. Numbers are
    // not used again after a font is gone.
    number_ = made++;
    // A line is as high as 1.2 letters, and a Chinese letter stands in its middle.
    ascent = 0.98;
    descent = 0.22;

    unsigned index = chineseFace(file_), size = 0;
    hb_face_t* face = hb_face_create(file_, index);
    shaper_ = hb_font_create(face);
    unit_ = hb_face_get_upem(face);
    // The shaper holds its own reference to the face, so this gives up just ours.
    hb_face_destroy(face);

    const char* bytes = hb_blob_get_data(file_, &size);
    // FreeType does not copy the bytes, so file_ has to live as long as face_. After a failure
    // face_ stays null, and ink() records empty pictures.
    if (FT_New_Memory_Face(library(), reinterpret_cast<const FT_Byte*>(bytes), size, index, &face_) != 0)
        log("The font " + file + " cannot be read: its texts are not shown");
}

PackagedFont::~PackagedFont()
{
    // The face goes before the blob whose bytes it reads.
    if (face_) FT_Done_Face(face_);
    hb_font_destroy(shaper_);
    hb_buffer_destroy(buffer_);
    hb_blob_destroy(file_);
}

void PackagedFont::shape(std::u32string_view letters, size_t from, size_t end, double size, std::vector<Glyph>& glyphs) const
{
    // One buffer serves all calls, so what the last one left must go first.
    hb_buffer_clear_contents(buffer_);
    // The whole text is passed along with the range, so shaping sees the neighbours on both sides,
    // and the clusters count from the start of the whole text.
    hb_buffer_add_utf32(buffer_, reinterpret_cast<const uint32_t*>(letters.data()), int(letters.size()), unsigned(from),
                        int(end - from));
    hb_buffer_guess_segment_properties(buffer_);
    // Overrides the guessed direction; glyphs are laid from left to right whatever the script.
    hb_buffer_set_direction(buffer_, HB_DIRECTION_LTR);
    hb_shape(shaper_, buffer_, nullptr, 0);

    unsigned count = 0;
    const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer_, &count);
    const hb_glyph_position_t* positions = hb_buffer_get_glyph_positions(buffer_, &count);
    // Positions come in the font's units: with 1000 of them to a letter, an advance of 500 at size
    // 20 becomes 10.
    float scale = float(size / unit_);
    for (unsigned i = 0; i < count; ++i) {
        const auto& p = positions[i];
        glyphs.push_back({infos[i].codepoint, infos[i].cluster, p.x_advance * scale, p.x_offset * scale, p.y_offset * scale});
    }
}

// Pictures stand on whole pixels, where they are sharpest; narrow letters, whose distances the eye
// compares, on quarters of one.
const Texture* PackagedFont::draw(const Glyph& glyph, double size, Point pen, double pixelScale, Patch& patch) const
{
    // Size 300 at a pixel scale of 2 wants 600 pixels; it is drawn at 256 and stretched by
    // 2.34375.
    double pixels = size * pixelScale, drawn = std::min(pixels, largest), stretch = pixels / drawn;
    // The glyph's offset points upwards while y grows downwards, hence the minus.
    double x = (pen.x + glyph.dx) * pixelScale, y = std::floor((pen.y - glyph.dy) * pixelScale + 0.5);
    if (!std::isfinite(x) || !std::isfinite(y)) return nullptr;  // it has no place
    bool narrow = glyph.advance < size;
    // For a narrow letter, x = 10.3 gives whole 10 and quarter 1, while 10.9 is nearer to the next
    // pixel and gives 11 and 0. The quarter stays between 0 and 3.
    double whole = std::floor(x + (narrow ? 0.125 : 0.5));
    int quarter = narrow ? std::max(0, int((x - whole) * 4 + 0.5)) : 0;

    // FreeType counts sizes in 64ths, so 12.5 pixels become 800.
    const GlyphSheets::Ink& ink = this->ink(glyph.id, int(drawn * 64), quarter);
    float scale = float(stretch / pixelScale), width = float(ink.width), height = float(ink.height);
    patch = {float(whole / pixelScale) + float(ink.left) * scale,
             float(y / pixelScale) - float(ink.top) * scale,
             width * scale,
             height * scale,
             float(ink.x),
             float(ink.y),
             width,
             height};
    return ink.sheet;
}

const GlyphSheets::Ink& PackagedFont::ink(uint32_t glyph, int size64, int quarter) const
{
    // From the low end: 2 bits for the quarter, 18 for the size, 20 for the glyph, then the font.
    // The size is at most 256 * 64 = 16384; with a limit of 4096 pixels or more it would run into
    // the glyph's bits.
    uint64_t key = uint64_t(number_) << 40 | uint64_t(glyph & 0xFFFFF) << 20 | uint64_t(size64) << 2 | unsigned(quarter);
    GlyphSheets& sheets = GlyphSheets::instance();
    if (const GlyphSheets::Ink* found = sheets.find(key)) return *found;

    GlyphSheets::Ink ink;
    // At 72 dots per inch a point is a pixel. Bitmaps built into the font are refused because the
    // shift below needs an outline. A failure is stored as an empty picture and not tried again.
    if (!face_ || FT_Set_Char_Size(face_, 0, size64, 72, 72) != 0 ||
        FT_Load_Glyph(face_, glyph, FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP) != 0)
        return sheets.add(key, ink, {});
    FT_GlyphSlot slot = face_->glyph;
    // 16 of 64 parts are a quarter of a pixel.
    FT_Outline_Translate(&slot->outline, quarter * 16, 0);
    if (FT_Render_Glyph(slot, FT_RENDER_MODE_NORMAL) != 0 || slot->bitmap.width == 0) return sheets.add(key, ink, {});

    const FT_Bitmap& bitmap = slot->bitmap;
    // One pixel of border on each side, which is why the corner moves by one to the left and one
    // up.
    ink.width = int(bitmap.width) + 2;
    ink.height = int(bitmap.rows) + 2;
    ink.left = slot->bitmap_left - 1;
    ink.top = slot->bitmap_top + 1;
    // A bitmap of 10 by 12 gets 12 * 14 = 168 bytes, and its first pixel goes to index 13. Rows
    // are copied singly, as FreeType's may be longer than their width.
    Bytes coverage(size_t(ink.width) * size_t(ink.height));
    for (unsigned row = 0; row < bitmap.rows; ++row)
        std::copy_n(bitmap.buffer + int(row) * bitmap.pitch, bitmap.width, coverage.begin() + (row + 1) * size_t(ink.width) + 1);
    return sheets.add(key, ink, coverage);
}

}  // namespace engine
