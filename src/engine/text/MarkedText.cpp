/*
 * Turns plain or marked-up text into letters and a list of pieces that say how they look.
 * readPlain takes the letters as they come; readHtml runs an HtmlReader, which knows the tags
 * font, a, b and br and drops other tags but keeps the text between them. Pieces follow one
 * another without gaps, each reaching from the end of the one before to its own end, so endPiece
 * has to be called before a look changes and once at the end.
 */
#include "engine/text/MarkedText.h"

#include <algorithm>
#include <charconv>

#include "engine/base/numbers.h"
#include "engine/base/text16.h"

namespace engine {
namespace {

using Look = MarkedText::Look;

constexpr size_t mostLetters = 0xFFFF, deepest = 100;
constexpr std::string_view blanks = " \t\r\n";

// Takes a letter off the front. Every kind of line end reads as "\n", other control characters as 0.
char32_t nextLetter(std::string_view& text)
{
    // The callers leave out a 0, so a control character vanishes without a gap.
    char32_t letter = text16::next(text);
    if (letter == '\r') {
        if (text.starts_with('\n')) text.remove_prefix(1);
        return '\n';
    }
    return letter >= ' ' || letter == '\n' || letter == '\t' ? letter : 0;
}

// The same for letters that may be written as "&lt;".
char32_t nextMarkedLetter(std::string_view& text)
{
    static constexpr std::pair<std::string_view, char32_t> names[] = {{"&lt;", '<'},   {"&gt;", '>'},    {"&amp;", '&'},
                                                                      {"&quot;", '"'}, {"&apos;", '\''}, {"&nbsp;", 0xA0}};
    // What a name stands for is not read again: "&amp;lt;" gives the letters "&lt;", not "<". An
    // unknown name stays as it is written, beginning with its "&".
    if (text.starts_with('&')) {
        for (auto [name, letter] : names) {
            if (!text.starts_with(name)) continue;
            text.remove_prefix(name.size());
            return letter;
        }
    }
    return nextLetter(text);
}

bool isLetter(char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); }

// The second text must be in lower case already. Setting bit 0x20 makes 'B' (0x42) into 'b'
// (0x62); the lengths have to agree as well.
bool same(std::string_view text, std::string_view lower)
{
    return std::equal(text.begin(), text.end(), lower.begin(), lower.end(),
                      [](char a, char b) { return (isLetter(a) ? a | 0x20 : a) == b; });
}

// The value of an attribute of a tag, quoted or not.
std::string_view attribute(std::string_view tag, std::string_view name)
{
    for (size_t equals; (equals = tag.find('=')) != tag.npos;) {
        std::string_view found = tag.substr(0, equals);
        found = found.substr(0, found.find_last_not_of(blanks) + 1);
        // The name is the last word before the "=", so a word without a value in front of it is
        // skipped.
        found = found.substr(found.find_last_of(blanks) + 1);

        tag.remove_prefix(std::min(tag.find_first_not_of(blanks, equals + 1), tag.size()));
        bool quoted = tag.starts_with('"') || tag.starts_with('\'');
        // A missing closing quote lets the value run to the end of the tag.
        size_t end = std::min(quoted ? tag.find(tag.front(), 1) : tag.find_first_of(blanks), tag.size());
        if (same(found, name)) return tag.substr(quoted, end - quoted);
        // Steps over the whole value, so the "=" in href="page?a=b" is not taken for the end of
        // another name.
        tag.remove_prefix(std::min(end + 1, tag.size()));
    }
    return {};
}

// "#ffd200" or "0xffd200".
uint32_t colorOr(uint32_t fallback, std::string_view text)
{
    // from_chars does not accept a prefix itself.
    text.remove_prefix(text.starts_with('#') ? 1 : text.starts_with("0x") ? 2 : 0);
    uint32_t color = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), color, 16);
    // Eight digits lose their first two: "80ffd200" gives ffd200. An empty text, one that begins
    // with no hex digit, or a number too large for 32 bits gives the fallback.
    return error == std::errc() ? color & 0xFFFFFF : fallback;
}

double sizeOr(double fallback, std::string_view text)
{
    double size = text.empty() ? NaN : toNumber(text);
    // A size of 200 in a tag becomes 72. The style's own size is not held to these limits, just to
    // those of lookOf.
    return std::isnan(size) ? fallback : std::clamp(size, 8.0, 72.0);
}

// The comparison also turns a size that is not a number into 1.
Look lookOf(const TextStyle& style) { return {style.size > 0 ? std::min(style.size, 1000.0) : 1, style.color, style.bold}; }

class HtmlReader {
public:
    HtmlReader(MarkedText& into, const Look& look) : into_(into), look_(look) {}

    void read(std::string_view text)
    {
        size_t close = 0;  // the end of the next tag; searched for once, or "<<<<" would take for ever
        for (size_t at = 0; at < text.size();) {
            size_t open = std::min(text.find('<', at), text.size());
            letters(text.substr(at, open - at));
            if (open == text.size()) break;
            if (close <= open) close = text.find('>', open);
            // The letter behind "<" can be read because a ">" was found further on. In "1 < 2" or
            // "<3" the sign is no tag and is shown.
            if (close != text.npos && (isLetter(text[open + 1]) || text[open + 1] == '/' || text[open + 1] == '!')) {
                tag(text.substr(open + 1, close - open - 1));
                at = close + 1;
            } else {
                letters("<");
                at = open + 1;
            }
        }
        into_.endPiece(look_);
    }

private:
    struct Element {
        std::string_view name;
        Look before;
    };

    void letters(std::string_view text)
    {
        // At the limit the rest is dropped, though tags are still read.
        while (!text.empty() && into_.letters.size() < mostLetters)
            if (char32_t letter = nextMarkedLetter(text)) into_.letters += letter;
    }

    void tag(std::string_view tag)
    {
        bool closes = tag.starts_with('/');
        tag.remove_prefix(closes);
        std::string_view name = tag.substr(0, std::find_if_not(tag.begin(), tag.end(), isLetter) - tag.begin());
        if (same(name, "br")) return letters("\n");
        // The literal is passed on, not the name as written, so that "<B>" can be closed by
        // "</b>". It also outlives the text that Element::name would otherwise point into.
        for (std::string_view known : {"font", "a", "b"}) {
            if (same(name, known)) return closes ? close(known) : open(known, tag.substr(name.size()));
        }
    }

    void open(std::string_view name, std::string_view attributes)
    {
        if (open_.size() >= deepest) return;
        // The letters so far keep the old look; this has to come before look_ changes.
        into_.endPiece(look_);
        open_.push_back({name, look_});
        if (name == "b") look_.bold = true;
        if (name == "font") {
            look_.color = colorOr(look_.color, attribute(attributes, "color"));
            look_.size = sizeOr(look_.size, attribute(attributes, "size"));
        }
        if (name == "a") {
            // The number is taken before the address is added, so it is the index of the new one.
            look_.link = int(into_.links.size());
            into_.links.emplace_back(attribute(attributes, "href"));
        }
    }

    // Also ends what was opened inside: after "<b><font color=...>x</b>" the look is the one from
    // before the b. A closing tag with nothing to close is ignored.
    void close(std::string_view name)
    {
        auto found = std::find_if(open_.rbegin(), open_.rend(), [&](const Element& one) { return one.name == name; });
        if (found == open_.rend()) return;
        into_.endPiece(look_);
        look_ = found->before;
        // base() points one behind the element that the reverse iterator means, hence the 1.
        open_.erase(found.base() - 1, open_.end());
    }

    MarkedText& into_;
    Look look_;
    std::vector<Element> open_;
};

}  // namespace

void MarkedText::readPlain(std::string_view text, const TextStyle& style)
{
    clear();
    while (!text.empty() && letters.size() < mostLetters)
        if (char32_t letter = nextLetter(text)) letters += letter;
    endPiece(lookOf(style));
}

void MarkedText::readHtml(std::string_view text, const TextStyle& style)
{
    clear();
    // Tags add no letters, so the limit on letters alone would not bound the work; this one stops
    // at 262140 bytes.
    HtmlReader(*this, lookOf(style)).read(text.substr(0, 4 * mostLetters));
}

void MarkedText::clear()
{
    letters.clear();
    pieces.clear();
    links.clear();
}

void MarkedText::endPiece(const Look& look)
{
    // With no new letters there is no piece, so the ends rise strictly and no piece is empty.
    if (letters.size() > (pieces.empty() ? 0 : pieces.back().end)) pieces.push_back({letters.size(), look});
}

void MarkedText::endIn(size_t letter, char32_t mark)
{
    // There must be at least one piece, and letter must not lie behind the end. With pieces ending
    // at 5, 9 and 12 and letter 7, the third piece goes and the second then ends at 8, so the mark
    // looks like the last letter kept.
    letters.resize(letter);
    letters += mark;
    while (pieces.size() > 1 && pieces[pieces.size() - 2].end >= letter) pieces.pop_back();
    pieces.back().end = letters.size();
}

}  // namespace engine
