#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

// An element of a parsed XML document, or none. It keeps the whole document alive, and copies are
// cheap. What is absent reads as none or "".
//
//     Xml root = Xml::parse(text);
//     for (const Xml& server : root.children()) add(server["ip"], server["port"]);
//     std::string version = root.child("version").text();
class Xml {
public:
    static Xml parse(std::string_view text);  // the root element; none when the text is damaged

    explicit operator bool() const { return element_ != nullptr; }
    std::string name() const;
    std::string operator[](const char* attribute) const;
    std::vector<std::pair<std::string, std::string>> attributes() const;  // in document order
    std::string text() const;                                             // its own, CDATA included, without the blanks around it
    Xml child(const char* name) const;                                    // the first of that name
    std::vector<Xml> children(const char* name = nullptr) const;

    void text(const std::string& value);
    std::string print() const;  // the whole document

private:
    std::shared_ptr<void> document_;
    void* element_ = nullptr;
};

}  // namespace engine
