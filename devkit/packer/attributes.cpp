/*
 * Knows which attributes each kind of control takes and what their values may look like. `table`
 * is the one source: `known` turns it into a map for each kind, which `valuesOf` and
 * `attributesOf` ask, while `attributeTable` prints it in its own order. The rows of the first
 * section belong to every kind that another section names. A kind that no section names has no
 * attributes at all, not even those.
 */
#include "devkit/packer/attributes.h"

#include <map>
#include <utility>

#include "devkit/packer/layouts.h"

namespace {

// Macros and not constants, so that the compiler can join them with the literals beside them into
// one pattern. NUMBER takes `-3.5` but neither `.5` nor `+2`.
#define NUMBER "-?\\d+(\\.\\d+)?"
// Takes `50%` and `100%-46`: a share, and pixels added to it or taken off.
#define SHARE "\\d+%([+-]\\d+)?"

Values oneOf(const std::string& words)
{
    const std::regex gap(" ");
    // `v h` is told as `v` and `h` in backquotes with a comma between, and its pattern is `v|h`.
    // The texts behind `c_str` live until the Values have copied them. A word with a sign that
    // means something to a regex would need escaping first.
    return {("`" + std::regex_replace(words, gap, "`, `") + "`").c_str(), std::regex_replace(words, gap, "|").c_str()};
}

// `[^]` also takes line breaks, which a dot does not. `names` may be empty, `name` may not.
const Values name("a name", "\\w+"), names("names with blanks between", "[\\w ]*"), anything("any text", "[^]*");
// The whole value has to match, so the alternatives need no brackets around them. A place may be
// negative; a length may not, nor can it be `center`.
const Values place("a whole number, a share as `100%-46`, or `center`", "-?\\d+|" SHARE "|center");
const Values length("a whole number, or a share", "\\d+|" SHARE);
// A count has no zeros in front: `0` and `10` pass, `007` does not.
const Values number("a number", NUMBER), count("a whole number from 0", "0|[1-9]\\d*");
const Values radians("an angle in radians", NUMBER), split("two numbers, as `8,4`", NUMBER "," NUMBER);
const Values flag = oneOf("true false 1 0"), truth = oneOf("true false");
const Values colour("a colour, as `0xCC2929`", "0x[0-9A-Fa-f]{6}");
const Values grid("a rectangle, as `x=8,y=8,w=190,h=7`", "x=\\d+,y=\\d+,w=[1-9]\\d*,h=[1-9]\\d*");
// A texture may be empty, while the beginning of the digits needs at least one letter.
const Values texture("a texture", ".*", Values::texture), digits("how the textures of the digits begin", ".+", Values::digits);
// The pattern lets everything through; whether a key is there is judged by the Naming behind it.
const Values text("a language key; what looks like none is shown as it is", "[^]*", Values::texts);
const Values texts("language keys with commas between", ".*", Values::texts);
const Values font("a font of `font.xml`, or `Verdana`", ".+", Values::font), layout("a layout", ".+", Values::layout);

struct Row {
    // One or more names with blanks between, which share the values.
    const char* attributes;
    Values values;
};

struct Section {
    // Names with blanks between. A kind may stand in several sections and gets the rows of all of
    // them. The section without kinds has to stay the first, as `known` takes it from there.
    std::string kinds;  // none: all of them
    std::vector<Row> rows;
};

// An attribute that a control reads has its row here. `packer attributes` prints the table for docs/layouts.md.
// clang-format off
const std::vector<Section> table = {
    {"", {
        {"name replaces", name},
        {"use omit", names},
        {"x y", place},
        {"width height", length},
        {"wide", oneOf("stay stretch left right center")},
        {"tall", oneOf("stay grow down half top")},
        {"front overlaps cuts", flag},
        {"touchable", truth}}},
    {"Group", {
        {"uid", count}}},
    {"Group BaseCell List", {
        {"border", count}}},
    {"Text ScrollText", {
        {"text", text},
        {"size", count},
        {"color shortColor", colour},
        {"fontName", font},
        {"bold isHtml", flag},
        {"align", oneOf("left center right")},
        {"valign", oneOf("top center bottom")},
        {"rotation", radians}}},
    {"SkinText", {
        {"text", anything},
        {"texturePre", digits},
        {"scale", number},
        {"align", oneOf("left center right")}}},
    {"Input", {
        {"text", text},
        {"size maxChars", count},
        {"color", colour},
        {"displayAsPassword wordWrap", truth}}},
    {"SkinImage", {
        {"bg", texture},
        {"rotation", radians}}},
    {"ScaleImage", {
        {"bg", texture},
        {"scale9Grid", grid}}},
    {"ImageButton Button CheckBox RadioButton", {
        {"upSkin downSkin disabledSkin seletedSkin", texture},
        {"toggle selected", flag}}},
    {"Button CheckBox RadioButton", {
        {"label", text},
        {"fontSize", count},
        {"fontColor", colour},
        {"fontName", font}}},
    {"Button", {
        {"bold", flag},
        {"scale9Grid", grid},
        {"labelY labelDownY", number}}},
    {"CheckBox RadioButton", {
        {"group", name},
        {"tfOffsetX tfOffsetY", number}}},
    {"TabBar", {
        {"textGroup", texts},
        {"upSkin downSkin disabledSkin", texture},
        {"scale9Grid", grid},
        {"size maxTabWidth", count},
        {"fontColor", colour},
        {"fontName", font},
        {"gap upOffsetY downOffsetY disableOffsetY", number},
        {"align", oneOf("horizontal vertical")}}},
    {"ProcessBar", {
        {"bg bar", texture},
        {"scale9Grid", grid},
        {"processWidth processHeight num", number},
        {"text", anything},
        {"size", count},
        {"color", colour},
        {"fontName", font},
        {"isEffect", flag}}},
    {"List", {
        {"layoutType", oneOf("v h tiles")},
        {"gap verticalGap horizontalGap paddingLeft paddingRight paddingTop paddingBottom", number},
        {"scrollbarSkin", texture},
        {"scrollbarScale3", split},
        {"cellStyle", layout},
        {"editDataCnt", count}}},
};
// clang-format on

using Attributes = std::map<std::string, const Values*, std::less<>>;

const Attributes& known(std::string_view kind)
{
    // Built at the first call, when `table` is complete. The map points into `table`, which never
    // changes, so what `valuesOf` returns stays good.
    static const auto byKind = [] {
        std::map<std::string, Attributes, std::less<>> all;
        for (const Section& section : table)
            for (const std::string& kind : wordsOf(section.kinds))
                for (const Section* rows : {&table.front(), &section})
                    for (const Row& row : rows->rows)
                        for (const std::string& attribute : wordsOf(row.attributes)) all[kind][attribute] = &row.values;
        return all;
    }();
    static const Attributes none;
    auto found = byKind.find(kind);
    // A reference to a map that stays, never a copy: `valuesOf` compares iterators of two calls.
    return found == byKind.end() ? none : found->second;
}

}  // namespace

const Values* valuesOf(std::string_view kind, std::string_view attribute)
{
    auto found = known(kind).find(attribute);
    return found == known(kind).end() ? nullptr : found->second;
}

std::string attributesOf(std::string_view kind)
{
    std::string all;
    // In the order of the alphabet, as the map has them, with blanks between. An unknown kind
    // gives an empty text.
    for (const auto& [attribute, values] : known(kind)) all += (all.empty() ? "" : " ") + attribute;
    return all;
}

std::string attributeTable()
{
    std::string lines = "| kind | attribute | value |\n|---|---|---|\n";
    for (const Section& section : table) {
        // `oneOf` serves here only to put names into backquotes; its pattern is not used.
        std::string kinds = section.kinds.empty() ? "every kind " : oneOf(section.kinds).told + " ";
        for (const Row& row : section.rows)
            lines += "| " + std::exchange(kinds, "") + "| " + oneOf(row.attributes).told + " | " + row.values.told + " |\n";
    }
    return lines;
}
