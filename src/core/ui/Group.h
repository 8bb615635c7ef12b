#pragma once
#include <map>
#include <string>

#include "core/ui/Component.h"

struct Style;

// A container built from its layout. Setting styleName builds the whole subtree: for each child
// element the component of its kind, filed under its full dotted path.
class Group : public Component {
public:
    using Component::styleName;
    void styleName(const std::string& path) override;

    // The component at a full dotted path ("mail_list.mail_main.main_list"), or an empty reference.
    virtual Ref<Component> getComponent(const std::string& path) const;
    // The same as its own kind; empty when there is none, or when it is of another kind.
    template <class Kind> Ref<Kind> getComponent(const std::string& path) const { return cast<Kind>(getComponent(path)); }

    // A component by its field name ("mailMain_mainList"), as the tutorial names it; empty when there is none.
    Ref<engine::DisplayObject> part(std::string_view name) const;

    void autoFillComponents(const Style& style);  // builds the children that the style lists
    void destroy() override;                      // with every component of its layout

    int border() const { return border_; }  // the frame that shows where it stands in edit mode
    void border(int value);
    bool isEditMode = false;

    struct Collection : engine::Object {
        std::map<std::string, Ref<Component>, std::less<>> components;
        std::map<std::string, Ref<engine::Object>, std::less<>> choices;  // check boxes and radio buttons by their group's name
    };

protected:
    void init() override;
    void draw() override;

    // Members for the components of the layout. The generated classes override bind() with one part()
    // for each: it fills the member with the component at that path below the layout's root.
    virtual void bind() {}
    virtual const std::string& rootPath() const { return styleName(); }
    template <class Kind> void part(Ref<Kind>& member, const char* name, const char* path)
    {
        member = getComponent<Kind>(rootPath() + "." + path);
        this->name(name, member);
    }
    using Component::name;
    void name(const char* name, Ref<engine::DisplayObject> object) { parts_[name] = std::move(object); }  // one that code makes

    static const Ref<Collection>& collectionOf(const Group& group) { return group.collection_; }
    Ref<Collection> collection_ = make<Collection>();

private:
    void build(const std::string& path);
    std::map<std::string, Ref<engine::DisplayObject>, std::less<>> parts_;
    int border_ = 0;
    Ref<engine::DisplayObject> frame_;
};

// Drives a group that stands in somebody's layout: one class for a repeated piece, wherever it is.
class GroupProxy : public Group {
public:
    explicit GroupProxy(Ref<Group> target = {}) : target_(std::move(target)) {}
    void init() override { group(target_); }

    const Ref<Group>& group() const { return target_; }
    void group(Ref<Group> target);
    bool visible() const override { return target_ ? target_->visible() : Component::visible(); }
    void visible(bool value) override;
    void destroy() override;

    Value proxyData;  // free for the proxy's owner

protected:
    const std::string& rootPath() const override { return target_->styleName(); }

private:
    Ref<Group> target_;
};
