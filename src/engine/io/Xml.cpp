/*
 * Reads and edits XML through pugixml. An element is kept as a bare pointer and turned back into a
 * pugixml node for each call. parse() builds the document, and the elements reached from its root
 * share ownership of it. A null pointer becomes pugixml's null node, which answers with empty
 * names and values, so lookups can be chained without checks.
 */
#include "engine/io/Xml.h"

#include <pugixml.hpp>
#include <sstream>

namespace engine {
namespace {

pugi::xml_node node(void* element) { return pugi::xml_node(static_cast<pugi::xml_node_struct*>(element)); }

}  // namespace

Xml Xml::parse(std::string_view text)
{
    Xml root;
    auto document = std::make_shared<pugi::xml_document>();
    // load_buffer() copies the text, so the caller's may go away afterwards.
    if (!document->load_buffer(text.data(), text.size())) return root;
    root.element_ = document->document_element().internal_object();
    root.document_ = document;
    return root;
}

std::string Xml::name() const { return node(element_).name(); }
std::string Xml::operator[](const char* attribute) const { return node(element_).attribute(attribute).value(); }

std::vector<std::pair<std::string, std::string>> Xml::attributes() const
{
    std::vector<std::pair<std::string, std::string>> all;
    for (pugi::xml_attribute one : node(element_).attributes()) all.emplace_back(one.name(), one.value());
    return all;
}

std::string Xml::text() const
{
    std::string all;
    for (pugi::xml_node piece : node(element_))
        if (piece.type() == pugi::node_pcdata || piece.type() == pugi::node_cdata) all += piece.value();
    const char* blanks = " \t\r\n";
    size_t from = all.find_first_not_of(blanks);
    // Blanks alone give "". For " 1.2 " from is 1 and the last other character is at 3, so 3
    // characters stay.
    return from == all.npos ? "" : all.substr(from, all.find_last_not_of(blanks) - from + 1);
}

Xml Xml::child(const char* name) const
{
    Xml found;
    found.element_ = node(element_).child(name).internal_object();
    if (found) found.document_ = document_;
    return found;
}

std::vector<Xml> Xml::children(const char* name) const
{
    std::vector<Xml> all;
    for (pugi::xml_node one : node(element_)) {
        // A null name takes all child elements; text and comments between them are skipped.
        if (one.type() != pugi::node_element || (name && std::string_view(name) != one.name())) continue;
        Xml& child = all.emplace_back();
        child.element_ = one.internal_object();
        child.document_ = document_;
    }
    return all;
}

// Changes the shared document, so other Xml objects for this element see it too.
void Xml::text(const std::string& value) { node(element_).text().set(value.c_str()); }

std::string Xml::print() const
{
    std::ostringstream out;
    if (element_) node(element_).root().print(out, "    ");
    return out.str();
}

}  // namespace engine
