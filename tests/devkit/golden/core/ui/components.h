// What generated layout headers ask of the toolkit, for LayoutsTest.
class BaseCell {
public:
    explicit BaseCell(const char*) {}

protected:
    virtual void bind() {}
};
// Empty types are enough, since the generated header only declares references to them.
struct Button : engine::Object {};
struct Group : engine::Object {};
struct List : engine::Object {};
struct SkinImage : engine::Object {};
struct Text : engine::Object {};

class BasePanel {
public:
    BasePanel(const char* layout, uint32_t uid) : layout(layout), uid(uid) {}
    // Gives a test a way to the protected bind().
    void build() { bind(); }

    std::string layout;
    uint32_t uid;
    std::map<std::string, std::string> parts;

protected:
    virtual void bind() {}
    // Notes the path under the name of the field and leaves the reference unset, so tests read
    // `parts`.
    template <class Part> void part(Ref<Part>&, const char* field, const char* path) { parts[field] = path; }
};
