#pragma once
#include <map>

#include "core/names.h"
#include "engine/display/DisplayObject.h"

class Group;

// Members for the components of a layout, for panels, cells and proxies. The classes made from the
// layouts override bind() with one part() for each component.
class Parts {
public:
    // By its field name ("mailMain_mainList"), as the tutorial names it: a display object, a proxy, or a list of
    // these. None while the field is empty or its object destroyed, and when there is no such field.
    Value part(std::string_view name) const;
    bool hasPart(std::string_view name) const { return parts_.contains(name); }
    static const Parts* of(const Value& part);  // to go on from there; null for what has no parts

protected:
    ~Parts() = default;
    virtual Group* layout() { return nullptr; }  // below whose root the components stand
    virtual void bind() {}

    // Fills the member with the component at that path, or leaves it empty when the layout lacks it.
    template <class Kind> void part(Ref<Kind>& member, const char* name, const char* path)
    {
        member = cast<Kind>(find(path));
        part(name, member);
    }
    // Names what code makes, in place of what had that name. What comes later is named with nullptr until then.
    void part(std::string name, Value object) { parts_[std::move(name)] = std::move(object); }
    template <class Refs>
    requires requires(const Refs& refs) { refs.begin()->get(); }
    void part(std::string name, const Refs& objects)
    {
        part(std::move(name), Value::list(std::vector<Value>(objects.begin(), objects.end())));
    }

private:
    Ref<engine::DisplayObject> find(const char* path);
    std::map<std::string, Value, std::less<>> parts_;
};
