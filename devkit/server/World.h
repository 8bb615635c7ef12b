#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

// An element of a world file, or none: that has no children and no attributes. It remembers what was read of it, so that
// what is misspelt shows. Every complaint is a std::runtime_error that begins with the file and the line.
//
//     for (Element from : world.children("building")) READ(from, buildings.emplace_back(), id, name, x, y);
//     const int32_t price = world.child("rename").number("price");
class Element {
public:
    explicit operator bool() const { return !node_->name.empty(); }
    Element child(const std::string& name) const;  // the first of that name
    std::vector<Element> children(const std::string& name) const;

    // Without a fallback the attribute must be there.
    bool has(const std::string& attribute) const;
    std::string text(const std::string& attribute) const;
    int32_t number(const std::string& attribute) const;
    double real(const std::string& attribute) const;
    std::string text(const std::string& attribute, const std::string& fallback) const;
    int32_t number(const std::string& attribute, int32_t fallback) const;
    double real(const std::string& attribute, double fallback) const;
    std::vector<std::string> words(const std::string& attribute) const;  // between blanks; none without the attribute
    std::vector<int32_t> numbers(const std::string& attribute) const;

    // For READ. What the element does not say stays as it is.
    void read(const char* attribute, std::string& field) const { field = text(attribute, field); }
    void read(const char* attribute, int32_t& field) const { field = number(attribute, field); }
    void read(const char* attribute, double& field) const { field = real(attribute, field); }
    void read(const char* attribute, bool& field) const { field = number(attribute, field) != 0; }
    void read(const char* attribute, std::vector<int32_t>& field) const;
    void read(const char* attribute, std::vector<std::string>& field) const;

    [[noreturn]] void fail(const std::string& what) const;
    void checkAllRead() const;  // of this element and all within it
    void putOff() const;        // checks of the elements around it pass this one over

private:
    friend class World;
    struct Attribute {
        std::string name, value, place;
        bool read = false;
    };
    struct Node {
        std::string name, place;
        std::vector<Attribute> attributes;
        std::vector<Element> children;
        bool read = false, putOff = false;
    };
    Attribute* find(const std::string& attribute) const;
    template <class Number> Number parse(const std::string& attribute, const std::string& word) const;

    std::shared_ptr<Node> node_ = std::make_shared<Node>();
};

// READ(element, record, field...) fills up to 16 fields from the attributes that have their names.
#define READ(element, record, ...)                                                                                               \
    [](const Element& from_, auto& record_) { READ_SCAN(READ_SCAN(READ_FIELD(__VA_ARGS__))) }(element, record)
#define READ_FIELD(field, ...)                                                                                                   \
    from_.read(#field, record_.field);                                                                                           \
    __VA_OPT__(READ_NEXT READ_CALL(__VA_ARGS__))
#define READ_NEXT() READ_FIELD
#define READ_CALL ()
#define READ_SCAN(...) READ_ONCE(READ_ONCE(READ_ONCE(READ_ONCE(READ_ONCE(READ_ONCE(READ_ONCE(READ_ONCE(__VA_ARGS__))))))))
#define READ_ONCE(...) __VA_ARGS__

// The files of a folder, each found by the name of its root element, with overlays laid over them (docs/server.md).
class World : public Element {
public:
    explicit World(const std::string& folder, const std::vector<std::string>& overlays = {});

private:
    static Element load(const std::string& file);
    static void overlay(const Element& base, const Element& changes);
};
