#pragma once
#include <string>

#include "engine/text/GlyphSheets.h"
#include "engine/text/Typeface.h"

struct hb_blob_t;
struct hb_buffer_t;
struct hb_font_t;
struct FT_FaceRec_;

namespace engine {

// The font that comes with the program: shaped by HarfBuzz, and drawn by FreeType for the window's pixels.
class PackagedFont : public Typeface {
public:
    explicit PackagedFont(const std::string& file);  // an unreadable one shows nothing, with a log line
    ~PackagedFont() override;

    bool has(char32_t) const override { return true; }
    void shape(std::u32string_view letters, size_t from, size_t end, double size, std::vector<Glyph>& glyphs) const override;
    const Texture* draw(const Glyph& glyph, double size, Point pen, double pixelScale, Patch& patch) const override;

private:
    const GlyphSheets::Ink& ink(uint32_t glyph, int size64, int quarter) const;

    hb_blob_t* file_;
    hb_font_t* shaper_;
    hb_buffer_t* buffer_;
    double unit_;  // what the font measures in, for letters of size 1
    FT_FaceRec_* face_ = nullptr;
    unsigned number_;
};

}  // namespace engine
