/*
 * Builds a tree of elements from the XML files of a folder, lays overlay files over it in the
 * order given, and hands out attributes as text, numbers or lists. The parsed document is copied
 * into nodes that elements hold by shared pointer, so a copied Element still refers to the same
 * node. That is why the const lookups can mark what they touch as read, and why checkAllRead sees
 * marks made through any copy. It belongs after all readers have run, since until then unread data
 * is no mistake.
 */
#include "devkit/server/World.h"

#include <algorithm>
#include <charconv>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <pugixml.hpp>
#include <set>
#include <sstream>
#include <stdexcept>

Element Element::child(const std::string& name) const
{
    for (const Element& one : node_->children) {
        if (one.node_->name != name) continue;
        one.node_->read = true;
        return one;
    }
    Element none;
    none.node_->place = node_->place + ": <" + name + "> is missing";
    return none;
}

// Marks every match as read, even if the caller then ignores some of them. The result holds
// handles to the tree's own nodes, not copies of their content.
std::vector<Element> Element::children(const std::string& name) const
{
    std::vector<Element> found;
    for (const Element& one : node_->children) {
        if (one.node_->name != name) continue;
        one.node_->read = true;
        found.push_back(one);
    }
    return found;
}

// Does not mark the attribute as read. The pointer goes into the node's vector, so adding or
// erasing attributes invalidates it.
Element::Attribute* Element::find(const std::string& attribute) const
{
    const auto found = std::ranges::find(node_->attributes, attribute, &Attribute::name);
    return found == node_->attributes.end() ? nullptr : &*found;
}

bool Element::has(const std::string& attribute) const { return find(attribute) != nullptr; }

// The typed getters all end here, and it is the one place that marks an attribute as read; asking
// has() alone is not enough for checkAllRead.
std::string Element::text(const std::string& attribute) const
{
    Attribute* found = find(attribute);
    if (!found) fail("the attribute \"" + attribute + "\" is missing");
    found->read = true;
    return found->value;
}

// The whole word must be a number: "12a", "+5" and an empty word fail, and so does a value out of
// range for the type. The attribute has to exist, because the error takes its place from find();
// callers ensure this by getting the word from that attribute.
template <class Number> Number Element::parse(const std::string& attribute, const std::string& word) const
{
    Number number{};
    const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), number);
    if (error != std::errc() || end != word.data() + word.size())
        throw std::runtime_error(find(attribute)->place + ": \"" + word + "\" is no number for \"" + attribute + "\"");
    return number;
}

int32_t Element::number(const std::string& attribute) const { return parse<int32_t>(attribute, text(attribute)); }
double Element::real(const std::string& attribute) const { return parse<double>(attribute, text(attribute)); }
// The fallback covers only an absent attribute. One that is there but malformed still throws.
int32_t Element::number(const std::string& name, int32_t fallback) const { return has(name) ? number(name) : fallback; }
double Element::real(const std::string& name, double fallback) const { return has(name) ? real(name) : fallback; }
std::string Element::text(const std::string& name, const std::string& fallback) const
{
    return has(name) ? text(name) : fallback;
}

std::vector<std::string> Element::words(const std::string& attribute) const
{
    std::istringstream all(text(attribute, ""));
    return {std::istream_iterator<std::string>(all), {}};
}

std::vector<int32_t> Element::numbers(const std::string& attribute) const
{
    std::vector<int32_t> all;
    for (const std::string& word : words(attribute)) all.push_back(parse<int32_t>(attribute, word));
    return all;
}

// An attribute that is present replaces the whole list; nothing is appended to what the field
// held.
void Element::read(const char* attribute, std::vector<int32_t>& field) const
{
    if (has(attribute)) field = numbers(attribute);
}

void Element::read(const char* attribute, std::vector<std::string>& field) const
{
    if (has(attribute)) field = words(attribute);
}

void Element::fail(const std::string& what) const { throw std::runtime_error(node_->place + ": " + what); }
void Element::putOff() const { node_->putOff = true; }

// Throws at the first thing unread. A put-off child must still have been read itself, but its
// content is skipped until checkAllRead is called on it directly.
void Element::checkAllRead() const
{
    for (const Attribute& one : node_->attributes)
        if (!one.read) throw std::runtime_error(one.place + ": nobody reads \"" + one.name + "\" of <" + node_->name + ">");
    for (const Element& one : node_->children) {
        if (!one.node_->read) one.fail("nobody reads <" + one.node_->name + ">");
        if (!one.node_->putOff) one.checkAllRead();
    }
}

World::World(const std::string& folder, const std::vector<std::string>& overlays)
{
    if (!std::filesystem::is_directory(folder)) throw std::runtime_error("There is no folder " + folder + " with a world.");
    node_->place = folder;
    // A directory is listed in no particular order; the sorted set makes child() pick the same
    // first element on every run.
    std::set<std::filesystem::path> files;
    for (const auto& file : std::filesystem::directory_iterator(folder))
        if (file.path().extension() == ".xml") files.insert(file.path());
    for (const auto& file : files) node_->children.push_back(load(file.string()));
    // The root name of an overlay is not compared with anything. Its children are matched against
    // the root elements of the folder's files.
    for (const std::string& file : overlays) overlay(*this, load(file));
}

Element World::load(const std::string& file)
{
    std::ifstream in(file);
    if (!in) throw std::runtime_error(file + " can't be read.");
    const std::string text = (std::ostringstream() << in.rdbuf()).str();
    std::vector<ptrdiff_t> lineEnds;
    for (size_t at = text.find('\n'); at != text.npos; at = text.find('\n', at + 1)) lineEnds.push_back(ptrdiff_t(at));
    const auto place = [&](ptrdiff_t offset) {
        return file + ":" + std::to_string(std::ranges::lower_bound(lineEnds, offset) - lineEnds.begin() + 1);
    };

    std::string buffer = text;  // parsed in place, so that a name's address tells where it stands
    pugi::xml_document document;
    // The fixed encoding keeps the parser working in this buffer instead of a converted copy,
    // which the address arithmetic for attributes below relies on.
    if (const auto result = document.load_buffer_inplace(buffer.data(), buffer.size(), pugi::parse_default, pugi::encoding_utf8);
        !result)
        throw std::runtime_error(place(result.offset) + ": " + result.description());

    // Copies names and values into strings, so nothing points into the buffer or the document once
    // load returns. Comments and blank text between elements are dropped by the default parse
    // options, so only real text reaches the failure below.
    const auto convert = [&](auto& self, pugi::xml_node from) -> Element {
        Element element;
        *element.node_ = {.name = from.name(), .place = place(from.offset_debug())};
        if (from.type() != pugi::node_element) element.fail("a text belongs in an attribute");
        for (pugi::xml_attribute one : from.attributes())
            element.node_->attributes.push_back({one.name(), one.value(), place(one.name() - buffer.data())});
        for (pugi::xml_node one : from) element.node_->children.push_back(self(self, one));
        return element;
    };
    return convert(convert, document.document_element());
}

void World::overlay(const Element& base, const Element& changes)
{
    std::vector<Element>& siblings = base.node_->children;
    for (const Element& change : changes.node_->children) {
        const std::string how = change.text("overlay", "change");
        // Taken off before matching and merging; otherwise it would count as a selector for
        // "remove" and be copied into the world by "change".
        std::erase_if(change.node_->attributes, [](const Attribute& one) { return one.name == "overlay"; });
        // For "change", only id, key and account select, and the other attributes are new values:
        // id="7" price="30" finds number 7 whatever its price. For "remove" every attribute must
        // match, so the same element removes 7 only if its price is 30. Without selecting
        // attributes, all siblings of that name match.
        const auto isMeant = [&](const Element& one) {
            return one.node_->name == change.node_->name && std::ranges::all_of(change.node_->attributes, [&](const auto& said) {
                       const bool selects = how == "remove" || said.name == "id" || said.name == "key" || said.name == "account";
                       return !selects || (one.has(said.name) && one.find(said.name)->value == said.value);
                   });
        };
        if (how == "add") {
            siblings.push_back(change);
            continue;
        }
        if (how != "change" && how != "remove") change.fail("\"overlay\" is add, change or remove");
        const auto meant = std::ranges::count_if(siblings, isMeant);
        if (meant == 0) change.fail("the world has no such <" + change.node_->name + ">; overlay=\"add\" adds one");
        if (how == "remove") {
            std::erase_if(siblings, isMeant);
            continue;
        }
        // A change must hit exactly one element, whereas a removal may take several.
        if (meant > 1) change.fail("the world has several such <" + change.node_->name + ">");
        const Element target = *std::ranges::find_if(siblings, isMeant);
        for (const Attribute& said : change.node_->attributes) {
            // The whole attribute is replaced, place included, so a later complaint about the
            // value points to the overlay's line.
            if (Attribute* old = target.find(said.name))
                *old = said;
            else
                target.node_->attributes.push_back(said);
        }
        // Nested elements follow the same rules, now among the target's children.
        overlay(target, change);
    }
}
