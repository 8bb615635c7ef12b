/*
 * Turns layout files into complete element trees and writes C++ classes from them. Reading comes
 * first and registers each top element by name, so that a layout can use one from a later file.
 * Then each layout of the main folder is laid into a tree of its own: used layouts first, its own
 * words over them, child by child. Settling follows, because percentages and centring need the
 * parent's final size. layoutHeader() walks the finished trees and leaves the sources alone.
 */
#include "devkit/packer/layouts.h"

#include <algorithm>
#include <fstream>
#include <regex>
#include <set>
#include <sstream>
#include <stdexcept>

namespace {

// BaseCell is missing here because lay() accepts it only as the outermost element.
const std::set<std::string, std::less<>> kinds = {
    "Button",      "CheckBox",   "Group",      "ImageButton", "Input",    "List",   "ProcessBar",
    "RadioButton", "ScaleImage", "ScrollText", "SkinImage",   "SkinText", "TabBar", "Text",
};
const std::set<std::string_view> containers = {"BaseCell", "Group", "List"};

std::string_view nameOf(pugi::xml_node node) { return node.attribute("name").value(); }

// Carries the element along, so that the constructor of Layouts can add the file and line that
// lay() and settle() do not know.
struct Mistake : std::runtime_error {
    Mistake(pugi::xml_node element, const std::string& told) : runtime_error(describe(element) + " " + told), element(element) {}
    pugi::xml_node element;
};

void set(pugi::xml_node node, pugi::xml_attribute attribute)
{
    auto own = node.attribute(attribute.name());
    if (!own) own = node.append_attribute(attribute.name());
    own.set_value(attribute.value());
}

// Looks among the direct children only. The asker is the element that gets the blame.
pugi::xml_node partOf(pugi::xml_node whole, const std::string& name, pugi::xml_node asker)
{
    auto part = whole.find_child_by_attribute("name", name.c_str());
    if (!part) throw Mistake(asker, "speaks of \"" + name + "\", which is not there");
    return part;
}

// Turns "100%-46" and "center" into numbers. Returns the element's length, or the room's when it names none.
int settleAxis(pugi::xml_node node, const char* place, const char* length, int room)
{
    static const std::regex share("(\\d+)%([+-]\\d+)?");
    // In a room of 640, "100%-46" gives 640 * 100 / 100 - 46 = 594. The division drops fractions,
    // so 33% is 211. Plain numbers do not match and stay.
    for (auto attribute : {node.attribute(length), node.attribute(place)})
        if (std::cmatch found; std::regex_match(attribute.value(), found, share))
            attribute.set_value(room * std::stoi(found[1]) / 100 + (found[2].matched ? std::stoi(found[2]) : 0));
    // Comes after the loop, as the length may have been a percentage itself. A width of 200 in 640
    // is placed at 220.
    if (std::string_view(node.attribute(place).value()) == "center") {
        if (!node.attribute(length)) throw Mistake(node, "needs a " + std::string(length) + " to be centred");
        node.attribute(place).set_value((room - node.attribute(length).as_int()) / 2);
    }
    return node.attribute(length).as_int(room);
}

// What can only be said once a tree is complete: places that depend on the parent's size, and who stands in front.
void settle(pugi::xml_node node, int width, int height)
{
    // From here on width and height are this element's own, and so the room of its children.
    width = settleAxis(node, "x", "width", width);
    height = settleAxis(node, "y", "height", height);
    // Goes over a copy of the list, since append_move changes the order of the siblings. Several
    // children with `front` keep their order among themselves at the end.
    for (auto child : std::vector(node.begin(), node.end())) {
        if (child.attribute("front").as_bool()) node.append_move(child);
        settle(child, width, height);
    }
    // The parent has read the mark by now, so the finished tree does not carry it.
    node.remove_attribute("front");
}

}  // namespace

XmlFile::XmlFile(const std::filesystem::path& path, std::string name)
    : name(std::move(name)), text((std::ostringstream() << std::ifstream(path).rdbuf()).str())
{
    // The text is kept because offsets are turned into lines by counting in it. The parameter
    // `name` has been moved from, hence this->name. A file that cannot be opened reads as empty
    // and fails here as well.
    if (auto result = document.load_string(text.c_str()); !result)
        throw std::runtime_error(this->name + ":" + std::to_string(lineAt(text, result.offset)) + ": " + result.description());
}

std::string XmlFile::where(pugi::xml_node element) const
{
    return name + ":" + std::to_string(lineAt(text, element.offset_debug()));
}

// Lines count from 1: offset 0 gives 1, and each line break before the offset adds one.
size_t lineAt(std::string_view text, size_t offset) { return 1 + std::ranges::count(text.substr(0, offset), '\n'); }

std::string describe(pugi::xml_node element) { return std::string(element.name()) + " \"" + std::string(nameOf(element)) + "\""; }

std::vector<std::string> wordsOf(const std::string& text)
{
    // pugixml gives "" for an attribute that is absent, so an element without `use` or `omit` ends
    // here with no words.
    if (text.empty()) return {};
    std::istringstream words(text);
    return {std::istream_iterator<std::string>(words), {}};
}

Layouts::Layouts(const std::filesystem::path& folder, const std::filesystem::path& shared)
{
    if (!shared.empty()) readAll(shared);
    // The shared layouts take the first places in all_, so this one number separates them. They
    // get no tree and only come in through `use`.
    shared_ = all_.size();
    readAll(folder);
    for (Layout& layout : std::span(all_).subspan(shared_)) {
        layout.tree = trees_.append_child(layout.source.name());
        try {
            lay(layout.tree, layout.source);
            settle(layout.tree, 640, 1136);
        } catch (const Mistake& mistake) {
            // A mistake found by settle() points into trees_, where no file is known; the layout's
            // own source then gives the line.
            const std::string place = where(mistake.element);
            throw std::runtime_error((place.empty() ? where(layout.source) : place) + ": " + mistake.what());
        }
    }
}

std::string Layouts::where(pugi::xml_node source) const
{
    for (const XmlFile& file : files_)
        if (file.document == source.root()) return file.where(source);
    return "";
}

void Layouts::readAll(const std::filesystem::path& folder)
{
    std::vector<std::filesystem::path> files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
        if (entry.path().extension() == ".xml") files.push_back(entry.path());
    // The directory iterator promises no order; sorting makes each run read the files alike.
    std::sort(files.begin(), files.end());
    for (const auto& path : files) read(path, path.lexically_relative(folder).generic_string());
}

void Layouts::read(const std::filesystem::path& path, const std::string& file)
{
    // A deque leaves its elements in place as it grows, and all_ keeps nodes that point into these
    // documents.
    auto root = files_.emplace_back(path, file).document.document_element();
    bool several = std::string_view(root.name()) == "ui";
    // A root called "ui" holds several layouts. Any other root is the one layout itself, and the
    // null node ends the loop after it.
    for (auto node = several ? root.first_child() : root; node; node = several ? node.next_sibling() : pugi::xml_node()) {
        if (node.type() != pugi::node_element) continue;
        // The index is the place that push_back fills below. For a name already known emplace
        // changes nothing and hands back the earlier entry, which the message needs. Shared names
        // count too.
        auto [other, isNew] = byName_.emplace(nameOf(node), all_.size());
        if (!isNew)
            throw std::runtime_error(where(node) + ": " + describe(node) + " stands in " + where(all_[other->second].source) +
                                     " too");
        all_.push_back({file, node, {}});
    }
}

// Lays what an element says over what is known of it.
void Layouts::lay(pugi::xml_node over, pugi::xml_node what, int depth)
{
    if (!kinds.contains(what.name()) && !(depth == 0 && std::string_view(what.name()) == "BaseCell"))
        throw Mistake(what, "is of no known kind");
    // A cell may build on a Group through `use`; otherwise both kinds have to be the same.
    bool isCell = std::string_view(over.name()) == "BaseCell" && std::string_view(what.name()) == "Group";
    if (std::string_view(over.name()) != what.name() && !isCell) throw Mistake(what, "takes over a " + std::string(over.name()));
    // Stops layouts that use each other in a circle. Nesting counts as well as use, so a tree
    // deeper than this is refused too.
    if (depth > 30) throw Mistake(what, "uses itself");
    // Later words win over earlier ones, and what the element says itself is laid last.
    for (const std::string& use : wordsOf(what.attribute("use").value())) {
        auto shared = byName_.find(use);
        if (shared == byName_.end()) throw Mistake(what, "uses \"" + use + "\", which is not there");
        lay(over, all_[shared->second].source, depth + 1);
    }
    // Happens after the uses and before the own children, so a part can be dropped and one of the
    // same name begun afresh.
    for (const std::string& name : wordsOf(what.attribute("omit").value())) over.remove_child(partOf(over, name, what));
    // These three steer the laying and do not enter the tree.
    for (auto attribute : what.attributes())
        if (std::string_view name = attribute.name(); name != "use" && name != "omit" && name != "replaces") set(over, attribute);
    // Checked this late because the name may come from a used layout.
    if (nameOf(over).empty()) throw Mistake(what, "has no name");
    std::set<std::string_view> written;
    for (auto child : what.children()) {
        if (child.type() != pugi::node_element) continue;
        if (!containers.contains(what.name())) throw Mistake(what, "cannot hold other elements");
        // The part of that name which a used layout has already brought, if there is one.
        auto known =
            over.find_child([&](pugi::xml_node node) { return child.attribute("name") && nameOf(node) == nameOf(child); });
        auto replaced = child.attribute("replaces");
        // With `replaces` the child is laid over the part it names, and its own name then renames
        // that part: replaces="title" name="caption" turns title into caption.
        auto part = replaced ? partOf(over, replaced.value(), child) : known;
        bool isSecond = child.attribute("name") && !written.insert(nameOf(child)).second;
        // Refuses a name written twice here, and a new name that belongs to a part other than the
        // replaced one.
        if (isSecond || (known && known != part)) throw Mistake(child, "has a sibling of the same name");
        lay(part ? part : over.append_child(child.name()), child, depth + 1);
    }
}

std::string fieldName(std::string_view name)
{
    std::string field;
    bool capital = false;
    for (char letter : name) {
        // An underscore at the start does not make a capital: "_mail__main" becomes "mailMain".
        if (letter != '_') field += capital && !field.empty() ? char(toupper(letter)) : letter;
        capital = letter == '_';
    }
    return field;
}

namespace {

struct Part {
    std::string kind, field, path;
};

void collect(pugi::xml_node parent, const std::string& field, const std::string& path, std::vector<Part>& parts)
{
    for (auto node : parent.children()) {
        // A Text "title_top" in a Group "mail_box" gets the field mailBox_titleTop and the path
        // mail_box.title_top. Parents come before their children.
        Part part{node.name(), field + fieldName(nameOf(node)), path + std::string(nameOf(node))};
        parts.push_back(part);
        collect(node, part.field + "_", part.path + ".", parts);
    }
}

std::string classOf(pugi::xml_node tree, const std::vector<Part>& parts)
{
    std::string name(nameOf(tree)), kind = tree.name();
    // BaseCell goes first, so a uid does not make a panel of a cell. "mail_main" becomes
    // MailMainBasePanel with a uid and MailMainBaseProxy without.
    std::string base = kind == "BaseCell" ? kind : tree.attribute("uid") ? "BasePanel" : "GroupProxy";
    std::string type = fieldName(name) + (base == "GroupProxy" ? "BaseProxy" : base);
    type[0] = char(toupper(type[0]));

    std::string text = "\nclass " + type + " : public " + base + " {\npublic:\n";
    if (base == "GroupProxy") text += "    using GroupProxy::GroupProxy;\n\n";
    if (base == "BaseCell") text += "    " + type + "() : BaseCell(\"" + name + "\") {}\n\n";
    if (base == "BasePanel")
        text += "    " + type + "() : BasePanel(\"" + name + "\", " + tree.attribute("uid").value() + ") {}\n\n";
    for (const Part& part : parts) text += "    Ref<" + part.kind + "> " + part.field + ";\n";
    text += "\nprotected:\n    void bind() override\n    {\n        " + base + "::bind();\n";
    for (const Part& part : parts) text += "        part(" + part.field + ", \"" + part.field + "\", \"" + part.path + "\");\n";
    return text + "    }\n};\n";
}

}  // namespace

std::string layoutHeader(const Layouts& layouts, const std::string& file)
{
    std::string classes;
    bool hasPanel = false;
    for (const auto& layout : layouts.all()) {
        std::string_view kind = layout.tree.name();
        // Other kinds at the top, such as a Button, get no class.
        if (layout.file != file || (kind != "Group" && kind != "BaseCell")) continue;
        std::vector<Part> parts;
        collect(layout.tree, "", "", parts);
        classes += classOf(layout.tree, parts);
        // empty() asks whether the attribute is absent, not whether its value is blank, which
        // matches the test in classOf().
        hasPanel |= !layout.tree.attribute("uid").empty();
    }
    return "// Made from " + file + ".\n#pragma once\n#include \"core/ui/components.h\"\n" +
           (hasPanel ? "#include \"core/ui/panels/BasePanel.h\"\n" : "") + classes;
}
