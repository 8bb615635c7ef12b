#include "devkit/packer/check.h"

#include <regex>
#include <sstream>
#include <stdexcept>

namespace {

const std::set<std::string_view> skins = {"upSkin", "downSkin", "disabledSkin", "seletedSkin", "bg", "bar", "scrollbarSkin"};
const std::set<std::string_view> shownAsWritten = {"ProcessBar", "SkinText"};
const std::regex key("[A-Za-z]\\w+"), grid("x=\\d+,y=\\d+,w=[1-9]\\d*,h=[1-9]\\d*");

bool isMissing(pugi::xml_node node, pugi::xml_attribute attribute, const Names& names)
{
    std::string_view name = attribute.name();
    std::string value = attribute.value();
    if (skins.contains(name)) return !names.textures.contains(value);
    if (name == "texturePre") return !names.textures.contains(value + "0");
    if (name == "scale9Grid") return !std::regex_match(value, grid);
    bool isText = name == "label" || name == "textGroup" || (name == "text" && !shownAsWritten.contains(node.name()));
    if (!isText) return false;
    std::istringstream parts(value);
    for (std::string part; std::getline(parts, part, ',');)
        if (std::regex_match(part, key) && !names.texts.contains(part)) return true;
    return false;
}

void collect(pugi::xml_node node, const std::string& file, const Names& names, std::string& missing)
{
    for (auto attribute : node.attributes())
        if (isMissing(node, attribute, names))
            missing += file + ": " + node.name() + " \"" + node.attribute("name").value() + "\" has " + attribute.name() + " \"" +
                       attribute.value() + "\", which is not there\n";
    for (auto child : node.children()) collect(child, file, names, missing);
}

}  // namespace

void check(const Layouts& layouts, const Names& names)
{
    std::string missing;
    for (const auto& layout : layouts.all()) collect(layout.tree, layout.file, names, missing);
    if (!missing.empty()) throw std::runtime_error(missing);
}
