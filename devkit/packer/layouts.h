#pragma once
#include <deque>
#include <filesystem>
#include <map>
#include <pugixml.hpp>
#include <span>
#include <string>
#include <vector>

// A file of XML that can say where its elements stand. One that is not well formed throws a std::runtime_error.
struct XmlFile {
    XmlFile(const std::filesystem::path& path, std::string name);
    std::string where(pugi::xml_node element) const;  // "name:line"

    std::string name, text;
    pugi::xml_document document;
};

size_t lineAt(std::string_view text, size_t offset);
std::string describe(pugi::xml_node element);  // Button "btn_ok"
std::vector<std::string> wordsOf(const std::string& text);

// The layouts below a folder, as they lie beside their screens. An element with the attribute `use` takes
// over what the layout of that name says; its own attributes and children win.
//
//     <Button use="btn_gold" name="btn_ok" label="ok" x="20" y="400"/>
//
// docs/layouts.md tells the rest. Every failure throws a std::runtime_error that names the file and the line.
class Layouts {
public:
    struct Layout {
        std::string file;       // relative to the folder
        pugi::xml_node source;  // as written
        pugi::xml_node tree;    // complete
    };

    // These may use the layouts of another folder.
    explicit Layouts(const std::filesystem::path& folder, const std::filesystem::path& shared = {});
    std::span<const Layout> all() const { return std::span(all_).subspan(shared_); }
    bool has(const std::string& name) const { return byName_.contains(name); }
    std::string where(pugi::xml_node source) const;  // "file:line" of an element as it is written; "" for any other

private:
    void readAll(const std::filesystem::path& folder);
    void read(const std::filesystem::path& path, const std::string& file);
    void lay(pugi::xml_node over, pugi::xml_node what, int depth = 0);

    std::deque<XmlFile> files_;
    pugi::xml_document trees_;
    std::vector<Layout> all_;
    size_t shared_ = 0;  // how many of them are another folder's
    std::map<std::string, size_t> byName_;
};

// `mail_main` becomes `mailMain`: the name of a component's member.
std::string fieldName(std::string_view name);

// The header with the classes that belong to the layouts of one file: the panel of a Group with a `uid`,
// the proxy of one without, the cell of a BaseCell. Each has a member for every component.
std::string layoutHeader(const Layouts& layouts, const std::string& file);
