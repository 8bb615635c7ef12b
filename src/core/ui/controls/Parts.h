#pragma once
#include <functional>
#include <map>

#include "core/names.h"
#include "engine/display/DisplayObject.h"

class Group;

// What an object answers to on a path of the tutorial: "charListView.listMain[0].getCharByIndex(1)". Screens, panels, cells,
// scenes and proxies have parts. The classes made from the layouts override bind() with one part() for each component.
class Parts {
public:
    using Ask = std::function<Value(const Value& argument)>;

    // As it is now: a display object, a proxy, or a list of these; none while there is none, or no part of that name.
    // Components of the layout also answer to their names there ("btn_close").
    Value part(std::string_view name, const Value& argument = {}) const;
    bool hasPart(std::string_view name) const { return parts_.contains(name) || find(name); }
    static const Parts* of(const Value& part);  // to go on from there; null for what has no parts

protected:
    ~Parts() = default;
    virtual const Group* layout() const { return nullptr; }  // below whose root the components stand
    virtual void bind() {}

    // Fills the member with the component at that path, or leaves it empty when the layout lacks it.
    template <class Kind> void part(Ref<Kind>& member, const char* name, const char* path)
    {
        member = cast<Kind>(find(path));
        part(name, member);
    }
    // Names a member that code fills, now or later: a Ref, or a vector or array of them.
    template <class Member> void part(std::string name, Member& member)
    {
        part(std::move(name), [&member](const Value&) -> Value {
            if constexpr (requires { member.get(); })
                return member;
            else
                return Value::list(std::vector<Value>(member.begin(), member.end()));
        });
    }
    // Names what has to be asked for, perhaps with an index or an id.
    void part(std::string name, Ask ask) { parts_[std::move(name)] = std::move(ask); }

private:
    Ref<engine::DisplayObject> find(std::string_view path) const;
    std::map<std::string, Ask, std::less<>> parts_;
};
