/*
 * Turns a text into glyphs with a place each, and into the patches that draw them. set() runs the
 * steps, each on the results of those before: the text becomes letters and pieces of one look,
 * shape() makes glyphs and runs, breakLines() gives each glyph its x and gathers lines, fit()
 * shrinks or cuts, and align() and findLinks() place the outcome. Pieces end at a letter, runs and
 * lines at a glyph, and Glyph::from leads from a glyph back to its letter. placeOf() and draw()
 * read the finished layout.
 */
#include "engine/text/TextLayout.h"

#include <linebreak.h>

#include <algorithm>
#include <limits>

#include "engine/base/mistakes.h"

namespace engine {
namespace {

// Letters shaped at a time. Some take time by the square of their number.
constexpr size_t mostShaped = 500;

// The longest number that there is, with the signs within it: what has more digits may go on in the next line.
constexpr size_t mostDigits = 24;

// What has more letters is a sentence, and no number with its caption.
constexpr size_t longestCaption = 30;

bool isBlank(char32_t letter) { return letter <= ' ' || letter == 0x3000; }
bool isDigit(char32_t letter) { return letter >= '0' && letter <= '9'; }
bool isOfNumber(char32_t letter) { return isDigit(letter) || letter == '.' || letter == ',' || letter == ':' || letter == '/'; }

// What the library that finds line breaks bears: some releases abort at U+FFFF, and at the letters of which two make a flag.
// They get a Chinese letter with an accent instead, so that a flag stays whole.
std::u32string breakable(std::u32string letters)
{
    // Four of these letters in a row become 中, accent, 中, accent: a break may come between the two
    // flags, but not within one. The number of letters stays, so that the breaks found fit the
    // text.
    bool isHalf = false;  // of a flag
    for (char32_t& letter : letters) {
        const bool isOfFlag = letter >= 0x1F1E6 && letter <= 0x1F1FF;
        isHalf = isOfFlag && !isHalf;
        if (isOfFlag) letter = isHalf ? U'中' : 0x301;
        if (letter == 0xFFFF) letter = 0xFFFD;
    }
    return letters;
}

double share(std::string_view align) { return align == "center" ? 0.5 : align == "right" || align == "bottom" ? 1 : 0; }

}  // namespace

void TextLayout::set(std::string_view text, bool html, const TextStyle& style, double width, double height, AutoSize autoSize,
                     Point room)
{
    if (html)
        text_.readHtml(text, style);
    else
        text_.readPlain(text, style);
    shape(text, style.font);

    const bool wraps = style.wordWrap && autoSize != AutoSize::horizontal && width > 0;
    // The 0.01 keeps a text that is just as wide as the box on one line in spite of rounding.
    const double limit = wraps ? width + 0.01 : std::numeric_limits<double>::infinity(), tab = 2 * style.size;
    breakLines(limit, tab);
    fit(room, text, style.font, limit, tab);

    width_ = autoSize == AutoSize::horizontal ? bounds_.width : width;
    height_ = autoSize == AutoSize::vertical ? bounds_.height : height;
    align(style);
    findLinks();
}

void TextLayout::shape(std::string_view text, const std::string& fontName)
{
    glyphs_.clear();
    runs_.clear();
    breaks_.clear();
    const std::u32string& letters = text_.letters;
    size_t at = 0;
    for (const MarkedText::Piece& piece : text_.pieces) {
        const Typeface& font = fonts::find(fontName, piece.look.bold);
        while (at < piece.end) {
            // Control letters get a glyph without a picture, so that breakLines() meets them:
            // there a tab gets its width, and a line break ends the line.
            if (letters[at] < ' ') {
                glyphs_.push_back({Glyph::none, uint32_t(at++)});
                addRun(font, piece.look);
                continue;
            }
            bool has = font.has(letters[at]);
            size_t end = at + 1, most = std::min(piece.end, at + mostShaped);
            while (end < most && letters[end] >= ' ' && font.has(letters[end]) == has) ++end;
            // Captions are bitmap fonts, and bold: so is what they lack.
            const bool isCaption = &font != &fonts::packaged(piece.look.bold);
            if (!has && isCaption) noteMistake("A bitmap font lacks letters of", text);
            const Typeface& shaper = has ? font : fonts::packaged(piece.look.bold || isCaption);
            shaper.shape(letters, at, end, piece.look.size, glyphs_);
            addRun(shaper, piece.look);
            at = end;
        }
    }
}

void TextLayout::addRun(const Typeface& font, const MarkedText::Look& look)
{
    if (!runs_.empty() && runs_.back().font == &font && runs_.back().look == look)
        runs_.back().end = glyphs_.size();
    else
        runs_.push_back({glyphs_.size(), &font, look});
}

void TextLayout::breakLines(double limit, double tab)
{
    lines_.clear();
    bounds_ = {};
    splitsNumber_ = false;
    size_t first = 0;
    double pen = 0;
    for (size_t i = 0; i < glyphs_.size();) {
        Glyph& glyph = glyphs_[i];
        char32_t letter = text_.letters[glyph.from];
        // To the next stop, or to the one after it when that is less than a fifth away: with stops
        // every 50, a pen at 30 goes to 50, and one at 45 to 100.
        if (letter == '\t') glyph.advance = float(tab * (std::floor(pen / tab + 0.2) + 1) - pen);
        // A line takes at least one glyph, however narrow the box, or the loop would not end.
        // Blanks do not start a new line; they hang over the edge.
        if (i > first && pen + glyph.advance > limit && !isBlank(letter)) {
            // This may lie before i; the glyphs from there on are then placed again, beginning at
            // 0.
            size_t next = lineBreak(first, i);
            addLine(first, next);
            first = i = next;
            pen = 0;
            continue;
        }
        glyph.x = float(pen);
        pen += glyph.advance;
        ++i;
        // A line break belongs to the line that it ends, so one at the end of the text opens no
        // further line.
        if (letter == '\n' || i == glyphs_.size()) {
            addLine(first, i);
            first = i;
            pen = 0;
        }
    }
}

// Where the next line begins, when the glyph `over` has no room on this one.
size_t TextLayout::lineBreak(size_t first, size_t over)
{
    const std::u32string& letters = text_.letters;
    if (breaks_.empty()) {
        [[maybe_unused]] static bool ready = (init_linebreak(), true);
        breaks_.resize(letters.size());
        const std::u32string known = breakable(letters);
        set_linebreaks_utf32(reinterpret_cast<const utf32_t*>(known.data()), known.size(), "zh", breaks_.data());
    }
    // breaks_ tells for each letter whether a break may follow it, so the letter before the glyph
    // is asked. In "ab cd" that is the blank, and the next line begins with c. Glyphs of the same
    // letter are not parted.
    for (size_t i = over; i > first; --i) {
        size_t from = glyphs_[i].from;
        if (from > glyphs_[i - 1].from && breaks_[from - 1] == LINEBREAK_ALLOWBREAK) return i;
    }
    // A word longer than the line.
    const size_t from = glyphs_[over].from;
    // A number split here makes fit() shrink the text even if all lines have room.
    splitsNumber_ |= from > 0 && over - first < mostDigits && isOfNumber(letters[from - 1]) && isOfNumber(letters[from]);
    return over;
}

void TextLayout::addLine(size_t first, size_t end)
{
    Line line{first, end};
    // Blanks at the end do not count in the width, or they would shift a centered line.
    for (size_t i = end; i > first; --i) {
        const Glyph& last = glyphs_[i - 1];
        if (isBlank(text_.letters[last.from])) continue;
        line.width = last.x + last.advance;
        break;
    }
    double descent = 0;
    auto run = std::partition_point(runs_.begin(), runs_.end(), [&](const Run& one) { return one.end <= first; });
    for (size_t at = first; at < end; at = run++->end) {
        line.ascent = std::max(line.ascent, run->font->ascent * run->look.size);
        descent = std::max(descent, run->font->descent * run->look.size);
    }
    line.height = line.ascent + descent;
    lines_.push_back(line);
    bounds_.width = std::max(bounds_.width, line.width);
    bounds_.height += line.height;
}

// The first glyph without a place in the room. A first line is never too high.
size_t TextLayout::endOfRoom(Point room) const
{
    constexpr double overhang = 2;
    double y = 0;
    for (const Line& line : lines_) {
        // Nine tenths of a line's height are enough, as in draw(): two lines of 30 need 57, not
        // 60. A side of 0 sets no limit.
        if (room.y > 0 && line.first > 0 && line.width > 0 && y + 0.9 * line.height > room.y) return line.first;
        if (room.x > 0 && line.width > room.x + overhang) {
            size_t end = line.first + 1;
            while (end < line.end && glyphs_[end].x + glyphs_[end].advance <= room.x) ++end;
            return end;
        }
        y += line.height;
    }
    return glyphs_.size();
}

// What has no room is drawn smaller, by whole points, as long as it can be read. Then its words end in "…";
// a number with its caption goes on getting smaller.
void TextLayout::fit(Point room, std::string_view text, const std::string& font, double limit, double tab)
{
    const auto fits = [&] { return !splitsNumber_ && endOfRoom(room) == glyphs_.size(); };
    isCut_ = isTooSmall_ = false;
    if (room == Point{} || fits()) return;

    // There is a first piece, because a text without glyphs fits and has returned above.
    size_ = text_.pieces.front().look.size;
    for (const MarkedText::Piece& piece : text_.pieces) size_ = std::min(size_, piece.look.size);
    const auto shrinkTo = [&](double least) {
        while (!fits() && size_ - 1 >= least) {
            // The smallest size goes down by one point and the others in proportion: 20 and 30
            // become 19 and 28.5.
            scale((size_ - 1) / size_);
            breakLines(limit, tab);
        }
    };
    shrinkTo(TextField::leastReadable);
    if (fits()) return;

    const bool mayBeCaption = text_.letters.size() <= longestCaption;
    // A copy, because cut() overwrites text_. The flag is kept below for the same reason:
    // breakLines() resets it.
    const MarkedText whole = mayBeCaption ? text_ : MarkedText();
    const bool splitsNumber = splitsNumber_;
    const size_t kept = std::max<size_t>(cut(room, text, font, limit, tab), 1);  // "12…" might be 1200
    // Looks for a digit from the last whole letter on. If the cut may have hidden part of a
    // number, the caption comes back whole and shrinks further, down to 1 point if need be.
    isTooSmall_ = mayBeCaption && (splitsNumber || std::any_of(whole.letters.begin() + kept - 1, whole.letters.end(), isDigit));
    if (!isTooSmall_) return;
    isCut_ = false;
    text_ = whole;
    shape(text, font);
    breakLines(limit, tab);
    shrinkTo(1);
}

// Ends the text in "…" where the room does, and not within a number. Answers how many letters are whole.
size_t TextLayout::cut(Point room, std::string_view text, const std::string& font, double limit, double tab)
{
    const std::u32string& letters = text_.letters;
    size_t end = endOfRoom(room);
    if (end == glyphs_.size()) return letters.size();
    isCut_ = true;
    for (size_t letter = glyphs_[end].from;;) {
        // In "Total 1200", a cut at letter 8 goes back over the digits and the blank to letter 5,
        // which gives "Total…".
        while (letter > 0 && (isBlank(letters[letter - 1]) || (isOfNumber(letters[letter - 1]) && isOfNumber(letters[letter]))))
            --letter;
        text_.endIn(letter, U'…');
        shape(text, font);
        breakLines(limit, tab);
        if (letter == 0 || endOfRoom(room) == glyphs_.size()) return letter;
        // Accents take no room, nor do blanks that carry one: thousands of them go at once with the letter before them.
        size_t last = glyphs_.size() - 1;
        const auto takesNone = [&](const Glyph& glyph) { return glyph.advance == 0 || isBlank(letters[glyph.from]); };
        while (last > 0 && takesNone(glyphs_[last - 1])) --last;
        // Each round ends at least one letter earlier, so the loop comes to an end.
        letter = std::min<size_t>(letter - 1, glyphs_[last].from);
    }
}

void TextLayout::scale(double by)
{
    // In steps that the letters' pictures know.
    const auto resize = [by](MarkedText::Look& look) { look.size = std::round(look.size * by * 64) / 64; };
    // Pieces as well as runs, because fit() may shape the text again from them. Glyph::x is not
    // scaled, so breakLines() has to follow.
    for (MarkedText::Piece& piece : text_.pieces) resize(piece.look);
    for (Run& run : runs_) resize(run.look);
    for (Glyph& glyph : glyphs_) {
        glyph.advance *= float(by);
        glyph.dx *= float(by);
        glyph.dy *= float(by);
    }
    size_ *= by;
}

void TextLayout::align(const TextStyle& style)
{
    double free = height_ - bounds_.height;
    // Several lines that are too high for the box begin at its top, so that the first ones are
    // seen. A single line may stick out on both sides: 50 high and centered in 40, it begins at
    // -5.
    bounds_.y = lines_.size() > 1 && free < 0 ? 0 : free * share(style.valign);
    bounds_.x = (width_ - bounds_.width) * share(style.align);
    double y = bounds_.y;
    for (Line& line : lines_) {
        line.x = (width_ - line.width) * share(style.align);
        line.y = y;
        y += line.height;
    }
}

void TextLayout::findLinks()
{
    links_.clear();
    if (text_.links.empty()) return;
    for (const std::string& href : text_.links) links_.push_back({href, {}});
    auto line = lines_.begin();
    size_t at = 0;
    for (const Run& run : runs_) {
        while (at < run.end) {
            size_t end = std::min(run.end, line->end);
            if (run.look.link >= 0) {
                std::vector<Rect>& places = links_[size_t(run.look.link)].places;
                double left = line->x + glyphs_[at].x, right = line->x + glyphs_[end - 1].x + glyphs_[end - 1].advance;
                // Runs of one link on the same line, such as a bold word within it, widen one
                // place instead of adding another. The comparison can be exact, because y was
                // copied from the line.
                if (!places.empty() && places.back().y == line->y)
                    places.back().width = right - places.back().x;
                else if (right > left)
                    places.push_back({left, line->y, right - left, line->height});
            }
            at = end;
            if (at == line->end) ++line;
        }
    }
}

double TextLayout::placeOf(size_t letter) const
{
    if (lines_.empty()) return 0;
    const auto glyph = std::ranges::find_if(glyphs_, [&](const Glyph& one) { return one.from >= letter; });
    const double x = glyph != glyphs_.end() ? glyph->x : glyphs_.back().x + glyphs_.back().advance;
    size_t line = 0;
    while (line + 1 < lines_.size() && lines_[line].end <= size_t(glyph - glyphs_.begin())) ++line;
    // Line::x is left out, so this is the field's own x only where lines begin at the left edge.
    // With a width of 200, a blank at 203 counts as 200, or it would lie behind the next line's
    // first letter.
    return double(line) * width_ + (line + 1 < lines_.size() ? std::min(x, width_) : x);  // blanks may hang over the edge
}

void TextLayout::draw(double pixelScale, TextPicture& picture) const
{
    picture.patches.clear();
    picture.stretches.clear();
    auto run = runs_.begin();
    for (const Line& line : lines_) {
        // A first line is drawn even if it is too high; at any later one without room the drawing
        // ends.
        bool fits = line.y + 0.9 * line.height <= height_;
        if (!fits && &line != &lines_.front()) break;
        for (size_t i = line.first; i < line.end; ++i) {
            while (run->end <= i) ++run;
            const Glyph& glyph = glyphs_[i];
            if (glyph.id == Glyph::none) continue;
            Patch patch;
            Point pen{line.x + glyph.x, line.y + line.ascent};
            const Texture* texture = run->font->draw(glyph, run->look.size, pen, pixelScale, patch);
            if (!texture) continue;
            picture.patches.push_back(patch);
            size_t end = picture.patches.size();
            auto& stretches = picture.stretches;
            // Neighbours with the same texture and colour share a stretch. After 5 black patches
            // and 2 red ones, the ends are 5 and 7.
            if (stretches.empty() || stretches.back().texture != texture || stretches.back().color != run->look.color)
                stretches.push_back({end, texture, run->look.color});
            else
                stretches.back().end = end;
        }
    }
}

}  // namespace engine
