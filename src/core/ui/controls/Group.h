#pragma once
#include <map>
#include <string>

#include "core/ui/controls/Component.h"
#include "core/ui/controls/Parts.h"

struct Style;

// A container built from its layout. Setting styleName builds the whole subtree: for each child
// element the component of its kind, filed under its full dotted path.
class Group : public Component, public Parts {
public:
    using Component::styleName;
    void styleName(const std::string& path) override;

    // The component at a full dotted path ("mail_list.mail_main.main_list"), or an empty reference.
    Ref<Component> getComponent(std::string_view path) const;
    // The same as its own kind; empty when there is none, or when it is of another kind.
    template <class Kind> Ref<Kind> getComponent(std::string_view path) const { return cast<Kind>(getComponent(path)); }

    // By the path below this group: "main_list".
    template <class Kind = Group> Ref<Kind> named(const std::string& path) const
    {
        return getComponent<Kind>(styleName() + "." + path);
    }

    void autoFillComponents(const Style& style);  // builds the children that the style lists
    void destroy() override;
    void paint(engine::Painter& painter) override;

    bool isEditMode = false;  // its parts work as always, but only frames and texts show

protected:
    void init() override;
    void draw() override;
    const Group* layout() const override { return this; }

private:
    void build(const std::string& path);

    std::map<std::string, Ref<Component>, std::less<>> components_;
    int border_ = 0;
    Ref<engine::DisplayObject> frame_;
};

// Drives a group that stands in somebody's layout: one class for a repeated piece, wherever it is. The
// classes made from shared layouts give it their members.
class GroupProxy : public engine::Object, public Parts {
public:
    explicit GroupProxy(Ref<Group> group = {}) : targetGroup(std::move(group)) { part("targetGroup", targetGroup); }
    void init() override { bind(); }

    const Ref<Group> targetGroup;

protected:
    const Group* layout() const override { return targetGroup.get(); }
};
