/*
 * Draws a set of characters into one atlas picture and writes the XML that tells where each stands
 * in it. Fontconfig picks the font file and FreeType turns each character into a grey bitmap, once
 * with a line around it and once plain. Both are painted into a small picture of the character,
 * the line first and the letter over it. The atlas then places these pictures, and only after that
 * can the description be written, since it needs their final x and y.
 */
#include "devkit/packer/font.h"

#include <fontconfig/fontconfig.h>
#include <ft2build.h>
#include FT_GLYPH_H
#include FT_STROKER_H

#include <algorithm>
#include <cmath>
#include <map>
#include <memory>
#include <stdexcept>

#include "engine/base/text16.h"

namespace {

void check(FT_Error error)
{
    if (error != 0) throw std::runtime_error("the font fails with error " + std::to_string(error));
}

class Face {
public:
    explicit Face(const FontStyle& style)
    {
        check(FT_Init_FreeType(&library_));
        auto* pattern = FcNameParse(reinterpret_cast<const FcChar8*>("Noto Sans CJK SC:bold"));
        FcConfigSubstitute(nullptr, pattern, FcMatchPattern);
        FcDefaultSubstitute(pattern);
        FcResult result;
        auto* match = FcFontMatch(nullptr, pattern, &result);
        FcChar8* file = nullptr;
        int index = 0;
        FcPatternGetString(match, FC_FILE, 0, &file);
        FcPatternGetInteger(match, FC_INDEX, 0, &index);
        // The file name belongs to the match, so the face has to be opened before the patterns are
        // destroyed.
        check(FT_New_Face(library_, reinterpret_cast<const char*>(file), index, &face));
        FcPatternDestroy(match);
        FcPatternDestroy(pattern);
        check(FT_Set_Pixel_Sizes(face, FT_UInt(std::lround(style.size * style.wide)),
                                 FT_UInt(std::lround(style.size * style.high))));
        check(FT_Stroker_New(library_, &stroker_));
    }
    ~Face()
    {
        // The stroker goes before the library it was made from; FT_Done_FreeType then closes the
        // face as well.
        FT_Stroker_Done(stroker_);
        FT_Done_FreeType(library_);
    }
    Face(const Face&) = delete;

    FT_Face face = nullptr;

    // The filled letter, or the letter with a line around it.
    FT_BitmapGlyph glyph(double edge)
    {
        // Works on the character loaded last with FT_Load_Char. FT_Get_Glyph copies it out of the
        // slot, so one load serves several calls. The caller releases the result with
        // FT_Done_Glyph.
        FT_Glyph glyph;
        check(FT_Get_Glyph(face->glyph, &glyph));
        if (edge > 0) {
            // The radius is in 64ths of a pixel: an edge of 2.5 becomes 160.
            FT_Stroker_Set(stroker_, FT_Fixed(edge * 64), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
            check(FT_Glyph_StrokeBorder(&glyph, stroker_, false, true));
        }
        check(FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, nullptr, true));
        return reinterpret_cast<FT_BitmapGlyph>(glyph);
    }

private:
    FT_Library library_;
    FT_Stroker stroker_;
};

// Paints a letter over what is there; left and top are the picture's corner, from the start of the base line.
void paint(Picture& picture, FT_BitmapGlyph glyph, int left, int top, auto colourAt)
{
    const FT_Bitmap& bitmap = glyph->bitmap;
    for (int y = 0; y < int(bitmap.rows); ++y) {
        for (int x = 0; x < int(bitmap.width); ++x) {
            // Rows are pitch bytes apart, which can be more than the width.
            double cover = bitmap.buffer[y * bitmap.pitch + x] / 255.0;
            if (cover == 0) continue;
            uint8_t* pixel = picture.at(x + glyph->left - left, y + top - glyph->top);
            uint32_t colour = colourAt(glyph->top - y);
            // What is below shows through only where the letter does not cover. On an empty pixel
            // under is 0 and the colour comes out unmixed; half cover on an opaque one weighs both
            // by 0.5 and alpha stays 1. Skipping a cover of 0 also keeps the division below from
            // dividing by 0.
            double under = pixel[3] / 255.0 * (1 - cover), alpha = cover + under;
            for (int channel = 0; channel < 3; ++channel) {
                double over = colour >> (16 - 8 * channel) & 0xFF;
                pixel[channel] = uint8_t(std::lround((over * cover + pixel[channel] * under) / alpha));
            }
            pixel[3] = uint8_t(std::lround(alpha * 255));
        }
    }
}

uint32_t mix(uint32_t a, uint32_t b, double share)
{
    // Each of the three channels is mixed by itself: white and black at 0.5 give 127.5, rounded to
    // 0x80, so 0x808080.
    uint32_t colour = 0;
    for (int shift = 0; shift < 24; shift += 8)
        colour |= uint32_t(std::lround(std::lerp(a >> shift & 0xFF, b >> shift & 0xFF, share))) << shift;
    return colour;
}

}  // namespace

BitmapFont::BitmapFont(const FontStyle& style, const std::set<char32_t>& characters)
{
    Face letters(style);
    FT_Face face = letters.face;
    auto number = [](double value) { return std::to_string(std::lround(value)); };
    int base = int(std::lround(face->size->metrics.ascender / 64.0));

    std::vector<Atlas::Region> regions;
    std::map<std::string, std::string> metrics;
    for (char32_t character : characters) {
        // A character that the font lacks gets no entry at all.
        if (FT_Get_Char_Index(face, character) == 0) continue;
        check(FT_Load_Char(face, character, FT_LOAD_NO_HINTING));
        double advance = face->glyph->advance.x / 64.0;
        FT_BitmapGlyph around = letters.glyph(style.edge), letter = letters.glyph(0);
        // A space has an empty bitmap, yet its picture keeps one pixel. The outer bitmap sets the
        // size, and with an edge of 0 it equals the letter's.
        Picture picture(std::max(1, int(around->bitmap.width)), std::max(1, int(around->bitmap.rows)));
        int left = around->left, top = around->top;
        if (style.edge > 0) paint(picture, around, left, top, [](int) { return 0x1E2340; });
        paint(picture, letter, left, top, [&](int height) {
            // At size 30 and high 1 the blend spans 23.4 pixels: the base line and all below it
            // take the lower colour, a height of 11.7 the half, 23.4 and more the upper.
            return mix(style.upper, style.lower, std::clamp(1 - height / (0.78 * style.size * style.high), 0.0, 1.0));
        });
        bleed(picture);
        FT_Done_Glyph(&around->root);
        FT_Done_Glyph(&letter->root);

        std::string id = std::to_string(character);
        // Starts by closing the quote of the height and leaves that of xadvance open, as the
        // description puts it between the two. With a base of 26 and a top of 23, yoffset is 3.
        metrics[id] = "\" xoffset=\"" + number(left) + "\" yoffset=\"" + number(base - top) + "\" xadvance=\"" + number(advance);
        regions.push_back({id, std::move(picture)});
    }

    Atlas atlas(std::move(regions));
    description = "<font><info face=\"" + style.name + "\" size=\"" + number(style.size) + "\"/><common lineHeight=\"" +
                  number(face->size->metrics.height / 64.0) + "\" base=\"" + number(base) + "\"/><chars>\n";
    for (const auto& region : atlas.regions)
        description += "<char id=\"" + region.name + "\" x=\"" + number(region.x) + "\" y=\"" + number(region.y) + "\" width=\"" +
                       number(region.picture.width) + "\" height=\"" + number(region.picture.height) + metrics[region.name] +
                       "\"/>\n";
    description += "</chars></font>\n";
    picture = std::move(atlas.picture);
}

std::set<char32_t> charactersOf(std::string_view text)
{
    std::set<char32_t> characters;
    // The loop ends because next() takes its character off the front of the text. Line breaks and
    // other control characters are dropped.
    while (!text.empty())
        if (char32_t character = engine::text16::next(text); character >= ' ') characters.insert(character);
    return characters;
}
