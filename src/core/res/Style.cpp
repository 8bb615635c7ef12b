/*
 * Turns layout XML into a flat table of styles, keyed by dotted path. addlayoutRes walks each tree
 * through add, which converts the attributes, fits the element to the window and files its
 * children before itself; getStyle then only looks up. The window size in Global must be set
 * before layouts are added, because the fitted numbers are stored and not worked out again.
 */
#include "core/res/Style.h"

#include <functional>
#include <unordered_map>

#include "core/sys/Global.h"
#include "engine/base/log.h"
#include "engine/base/mistakes.h"

namespace {

struct Entry {
    Style style;
    std::string error;  // thrown when somebody asks for the style
};

// With is_transparent here and in std::equal_to<>, find takes a string_view without building a
// std::string.
struct Hash : std::hash<std::string_view> {
    using is_transparent = void;
};

std::unordered_map<std::string, Entry, Hash, std::equal_to<>> table;
const int deepest = 100;  // levels of a layout; below that a file is broken, or meant to break us

// "x=8,y=8,w=190,h=7"; the letters are not looked at.
Rect toRect(std::string_view text)
{
    double numbers[4];
    std::string_view rest = text;
    for (double& number : numbers) {
        size_t comma = rest.find(',');
        // The comma must be missing after the fourth number and only there, so "x=8,y=8" throws at
        // its second part, and a fifth number throws too.
        if ((comma == rest.npos) != (&number == &numbers[3])) throw std::runtime_error("scale Error:" + std::string(text));
        std::string_view part = rest.substr(0, comma);
        number = toNumber(part.substr(std::min<size_t>(2, part.size())));
        rest.remove_prefix(std::min(part.size() + 1, rest.size()));
    }
    return {numbers[0], numbers[1], numbers[2], numbers[3]};
}

Value toAttribute(const std::string& name, const std::string& text)
{
    if (name == "w" || name == "h") return engine::textToInt(text);
    if (name == "rect" || name == "scale9Grid") return toRect(text);
    if (text == "true") return true;
    if (text == "false") return false;
    return text;
}

// Layouts are written for 640 x 1136. `wide` and `tall` say what an element does with the room that the window has beyond that.
void fitToWindow(Style& style)
{
    const int32_t wider = toInt(Global::WIN_WIDTH - Global::FULL_WIDTH), taller = toInt(Global::WIN_HEIGHT - Global::FULL_HEIGHT);
    const auto add = [](int32_t& number, int32_t more) { number = toInt(double(number) + more); };
    const std::string wide = style["wide"].text(), tall = style["tall"].text();
    if (wide == "stretch") add(style.width, wider);
    // The shift rounds down: when wider is 5, left moves by -3 and right by 2, which puts them 5
    // further apart, just as stretch starts 3 earlier and grows by 5.
    if (wide == "stretch" || wide == "left") add(style.x, -wider >> 1);
    if (wide == "right") add(style.x, wider >> 1);
    if (wide == "center") add(style.x, (wider + 1) >> 1);
    if (tall == "grow") add(style.height, taller);
    if (tall == "down") add(style.y, taller);
    if (tall == "half") add(style.y, taller >> 1);
    if (tall == "top") add(style.y, -(taller >> 1));
}

// Files an element and all below it, and returns its path.
std::string add(const Xml& element, const std::string& parent, int depth)
{
    std::string path = parent.empty() ? element["name"] : parent + "." + element["name"];
    Entry entry;
    Style& style = entry.style;
    style.styleName = path;
    style.localName = element.name();
    for (auto& [name, text] : element.attributes()) {
        try {
            style.set(name, toAttribute(name, text));
        } catch (const std::exception& error) {
            // A bad attribute spoils no other: the rest of the element and of the file is still
            // read, and only getStyle for this path throws.
            entry.error = error.what();
        }
    }
    // This has to follow the loop, since it reads wide and tall and adds to numbers that set would
    // overwrite.
    fitToWindow(style);
    if (depth < deepest)
        for (const Xml& child : element.children())
            if (child.name() != "style") style.elements.push_back(add(child, path, depth + 1));
    // An element at the top without a name is not filed itself, but its children are, as if they
    // stood at the top.
    if (!path.empty()) table[path] = std::move(entry);
    return path;
}

}  // namespace

const Value& Style::operator[](std::string_view attribute) const
{
    static const Value none;
    for (auto& [name, value] : attributes_)
        if (name == attribute) return value;
    return none;
}

void Style::set(std::string_view attribute, Value value)
{
    // These four go to the fields and not to the list, so operator[] gives none for them.
    for (auto [name, number] : {std::pair("x", &x), {"y", &y}, {"width", &width}, {"height", &height}})
        if (attribute == name) return void(*number = value.integer());
    for (auto& [name, held] : attributes_) {
        if (name != attribute) continue;
        held = std::move(value);
        return;
    }
    attributes_.emplace_back(attribute, std::move(value));
}

void Resource::addlayoutRes(const Xml& root)
{
    for (const Xml& ui : root.children("ui"))
        for (const Xml& element : ui.children())
            if (element.name() != "style") add(element, "", 0);
}

// True also for a path whose getStyle throws.
bool Resource::hasStyle(std::string_view path) { return table.contains(path); }

const Style& Resource::getStyle(std::string_view path)
{
    static const Style empty;
    if (path.empty()) return empty;
    auto found = table.find(path);
    if (found == table.end()) {
        engine::log("style不存在 " + std::string(path));
        engine::noteMistake("No layout has", path);
        return empty;
    }
    if (!found->second.error.empty()) throw std::runtime_error(found->second.error);
    // The reference stays valid while the table grows, but defining the path again overwrites the
    // record behind it.
    return found->second.style;
}
