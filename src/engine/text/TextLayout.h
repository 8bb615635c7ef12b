#pragma once
#include <vector>

#include "engine/text/MarkedText.h"
#include "engine/text/Typeface.h"

namespace engine {

// The letters of a text as they are painted, in stretches of one texture and colour.
struct TextPicture {
    struct Stretch {
        size_t end;  // behind its last patch
        const Texture* texture;
        uint32_t color;
    };
    std::vector<Patch> patches;
    std::vector<Stretch> stretches;
};

// Where every letter of a text stands in its box, in points. One layout for plain texts, HTML and all fonts.
class TextLayout {
public:
    struct Line {
        size_t first, end;                           // its glyphs
        double x = 0, y = 0, width = 0, height = 0;  // without the blanks at its end
        double ascent = 0;
    };

    void set(std::string_view text, bool html, const TextStyle& style, double width, double height, AutoSize autoSize,
             Point room);

    double width() const { return width_; }  // of the box, which may have grown
    double height() const { return height_; }
    bool isCut() const { return isCut_; }
    bool isTooSmall() const { return isTooSmall_; }
    const Rect& bounds() const { return bounds_; }
    const std::vector<Line>& lines() const { return lines_; }
    const std::vector<Link>& links() const { return links_; }
    double placeOf(size_t letter) const;  // as in TextField

    void draw(double pixelScale, TextPicture& picture) const;  // the lines that fit into the box

private:
    struct Run {  // glyphs of one look
        size_t end;
        const Typeface* font;
        MarkedText::Look look;
    };

    void shape(std::string_view text, const std::string& font);
    void addRun(const Typeface& font, const MarkedText::Look& look);
    void breakLines(double limit, double tab);
    size_t lineBreak(size_t first, size_t over);
    void addLine(size_t first, size_t end);
    size_t endOfRoom(Point room) const;
    void fit(Point room, std::string_view text, const std::string& font, double limit, double tab);
    size_t cut(Point room, std::string_view text, const std::string& font, double limit, double tab);
    void scale(double by);
    void align(const TextStyle& style);
    void findLinks();

    MarkedText text_;
    std::vector<Glyph> glyphs_;
    std::vector<Run> runs_;
    std::vector<char> breaks_;  // for each letter, found when the first line is too long
    std::vector<Line> lines_;
    std::vector<Link> links_;
    Rect bounds_;
    double width_ = 0, height_ = 0;
    double size_ = 0;  // of the smallest letters
    bool isCut_ = false, isTooSmall_ = false, splitsNumber_ = false;
};

}  // namespace engine
