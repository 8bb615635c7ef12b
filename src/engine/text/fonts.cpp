/*
 * Keeps the typefaces that texts are set in: bitmap fonts registered by name, and a regular and a
 * bold font that are opened from a file at their first use. addBitmap parses a font's description,
 * checks it and stores it; find hands it out again, or the packaged font where the name is
 * unknown. Both kinds live in one registry, whose version number rises when a bitmap font comes or
 * goes, so that a layout made under an older number can be told to be stale.
 */
#include "engine/text/fonts.h"

#include <cmath>
#include <map>
#include <unordered_map>

#include "engine/base/log.h"
#include "engine/base/numbers.h"
#include "engine/io/Files.h"
#include "engine/io/Xml.h"
#include "engine/text/PackagedFont.h"

namespace engine {
namespace {

// Letters cut from a texture, scaled to the size asked for.
class BitmapFont : public Typeface {
public:
    BitmapFont(Ref<Texture> texture, const Xml& font) : texture_(std::move(texture))
    {
        Xml common = font.child("common");
        double lineHeight = toNumber(common["lineHeight"]);
        base_ = toNumber(common["base"]);
        size_ = std::abs(toNumber(font.child("info")["size"]));
        // Both are fractions of the size: lineHeight 40, base 32 and size 32 give an ascent of 1
        // and a descent of 0.25, so a line in size 16 is 16 + 4 = 20 points high.
        ascent = base_ / size_;
        descent = (lineHeight - base_) / size_;
        for (const Xml& one : font.child("chars").children("char")) read(one);
    }

    // What is beyond these bounds is damage.
    bool sound() const
    {
        // A size of 0 makes the height infinite or NaN, and neither passes both comparisons.
        double height = ascent + descent;
        return !letters_.empty() && height > 0.1 && height < 10 && std::abs(ascent) < 10;
    }

    bool has(char32_t letter) const override { return letters_.count(letter) > 0; }

    // One glyph for each letter, without kerning: an advance of 20 in a font of size 32 becomes 10
    // at size 16. A letter that the font lacks makes at() throw, so has() must be asked first.
    void shape(std::u32string_view text, size_t from, size_t end, double size, std::vector<Glyph>& glyphs) const override
    {
        for (; from < end; ++from)
            glyphs.push_back({text[from], uint32_t(from), float(letters_.at(text[from]).advance * size / size_)});
    }

    const Texture* draw(const Glyph& glyph, double size, Point pen, double, Patch& patch) const override
    {
        const Letter& letter = letters_.at(glyph.id);
        const Rect& part = letter.part;
        double scale = size / size_;
        // The letter's y counts from the top of the line and the pen stands on the baseline, so
        // the base is taken off. With base 32, y 8 and scale 0.5 the patch begins 12 points above
        // the pen.
        patch = {float(pen.x + letter.x * scale),
                 float(pen.y + (letter.y - base_) * scale),
                 float(part.width * scale),
                 float(part.height * scale),
                 float(part.x),
                 float(part.y),
                 float(part.width),
                 float(part.height)};
        return part.empty() ? nullptr : texture_.get();
    }

private:
    struct Letter {
        Rect part;
        double x, y, advance;
    };

    // A letter is left out when its part leaves the texture or its offsets or advance reach ten
    // font sizes, 320 for size 32. The others stay usable, and has() answers false for the one
    // left out. A repeated id replaces the earlier letter.
    void read(const Xml& one)
    {
        Rect part{toNumber(one["x"]), toNumber(one["y"]), toNumber(one["width"]), toNumber(one["height"])};
        Letter letter{part, toNumber(one["xoffset"]), toNumber(one["yoffset"]), toNumber(one["xadvance"])};
        bool inside = part.x >= 0 && part.y >= 0 && part.width >= 0 && part.height >= 0 && part.right() <= texture_->width() &&
                      part.bottom() <= texture_->height();
        double far = 10 * size_;
        bool near = std::abs(letter.x) < far && std::abs(letter.y) < far && std::abs(letter.advance) < far;
        if (inside && near) letters_[char32_t(textToInt(one["id"]))] = letter;
    }

    Ref<Texture> texture_;
    double size_, base_;
    std::unordered_map<char32_t, Letter> letters_;
};

struct Registry {
    std::map<std::string, Ref<Typeface>> bitmaps;
    Ref<Typeface> packaged[2];  // regular and bold, opened when the first text asks
    unsigned version = 1;
};

Registry& registry()
{
    static Registry& one = *new Registry;  // never destroyed: texts may outlive main()
    return one;
}

}  // namespace

namespace fonts {

std::string packagedFile(bool bold)
{
    const std::string name = bold ? "NotoSansCJK-Bold.ttc" : "NotoSansCJK-Regular.ttc";
    const Path own = Path(Root::app, "assets/font") / name;
    if (files::exists(own)) return own.full();
    for (const char* place : {"/usr/share/fonts", "/usr/local/share/fonts", "/system/fonts"}) {
        const Path folder(Root::absolute, place);
        // Comparing the end lets a path match that has folders before the file's name.
        for (const std::string& file : files::listAll(folder, "ttc"))
            if (file.ends_with(name)) return (folder / file).full();
    }
    throw std::runtime_error("The font " + name +
                             " is missing. Install it (for Debian it is in fonts-noto-cjk), or put it into " +
                             Path(Root::app, "assets/font").full() + ".");
}

// Without a texture the description is not even parsed. A name that is taken already gets the new
// font, and the version rises for that as well.
bool addBitmap(const std::string& name, const Ref<Texture>& texture, std::string_view xml)
{
    Ref<BitmapFont> font = texture ? new BitmapFont(texture, Xml::parse(xml)) : nullptr;
    if (!font || !font->sound()) {
        log("The bitmap font " + name + " is damaged: its texts use the packaged font");
        return false;
    }
    registry().bitmaps[name] = font;
    outdate();
    return true;
}

void removeBitmap(const std::string& name)
{
    // An unknown name changes nothing, so no layout becomes stale for it.
    if (registry().bitmaps.erase(name)) outdate();
}

bool hasBitmap(const std::string& name) { return registry().bitmaps.count(name) > 0; }

const Typeface& packaged(bool bold)
{
    Ref<Typeface>& font = registry().packaged[bold];
    // When packagedFile() throws, the slot stays empty and the next call searches again.
    if (!font) font = new PackagedFont(packagedFile(bold));
    return *font;
}

// A bitmap font ignores bold. The reference is borrowed from the registry: replacing or removing
// the font may end it, so ask again once version() has changed.
const Typeface& find(const std::string& name, bool bold)
{
    auto found = registry().bitmaps.find(name);
    return found == registry().bitmaps.end() ? packaged(bold) : *found->second;
}

unsigned version() { return registry().version; }
void outdate() { ++registry().version; }

}  // namespace fonts
}  // namespace engine
