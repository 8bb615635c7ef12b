#pragma once
#include "core/names.h"
#include "engine/display/DisplayObject.h"

class Group;

// Members for the components of a layout, for panels, cells and proxies. The classes made from the
// layouts override bind() with one part() for each component.
class Parts {
public:
    // By its field name ("mailMain_mainList"), as the tutorial names it; empty when there is none.
    Ref<engine::DisplayObject> part(std::string_view name) const;

protected:
    ~Parts() = default;
    virtual Group* layout() = 0;  // below whose root the components stand
    virtual void bind() {}

    // Fills the member with the component at that path, or leaves it empty when the layout lacks it.
    template <class Kind> void part(Ref<Kind>& member, const char* name, const char* path)
    {
        member = cast<Kind>(find(path));
        part(name, member);
    }
    // Adds one that code makes.
    void part(std::string name, Ref<engine::DisplayObject> object) { parts_.emplace_back(std::move(name), std::move(object)); }

private:
    Ref<engine::DisplayObject> find(const char* path);
    std::vector<std::pair<std::string, Ref<engine::DisplayObject>>> parts_;
};
