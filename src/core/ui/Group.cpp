/*
 * Builds a tree of components from layout styles and keeps each one under its full dotted path.
 * styleName() takes size and place from the style, then shows a frame in edit mode or has build()
 * make the children, whose own styleName() goes on with the next level. GroupProxy builds nothing
 * of its own when it gets a target: it shares the target's table and binds its members from it.
 */
#include "core/ui/Group.h"

#include "core/res/Resource.h"
#include "core/res/Style.h"
#include "core/ui/ComponentAnalysis.h"
#include "core/ui/EditFrame.h"
#include "core/ui/choices.h"

void Group::init() { isEditMode = Resource::settings.isEditMode; }

void Group::styleName(const std::string& path)
{
    Component::styleName(path);
    const Style& style = Resource::getStyle(path);
    x(style.x);
    y(style.y);
    width(style.width ? style.width : 100);
    height(style.height ? style.height : 100);
    if (isEditMode)
        border(style["border"].integer());
    else
        autoFillComponents(style);
}

void Group::autoFillComponents(const Style& style)
{
    for (const std::string& path : style.elements) build(path);
}

void Group::build(const std::string& path)
{
    const Style& style = Resource::getStyle(path);
    Ref<Component> component = ComponentAnalysis::getComponentByName(style.localName);
    if (!component) return;
    // This comes before styleName(), which reads the flag to choose between a frame and children.
    if (auto* group = dynamic_cast<Group*>(component.get())) group->isEditMode = isEditMode;
    component->styleName(path);
    add(component);
    collection_->components[path] = component;
    if (Value choice = style["group"]; !choice.isNone()) ChoiceGroup::join(collection_->choices[choice.text()], component);
}

Ref<Component> Group::getComponent(const std::string& path) const
{
    // The tables are keyed by full paths: a direct child is found at once, a deeper one in the group
    // that the next segments name.
    const Collection* table = collection_.get();
    // For "a.b.c" the full path is tried in this table first, then "a.b" is looked up, and if that
    // is a group its table is searched for "a.b.c". A path without a dot finds nothing.
    for (size_t end = path.find('.'); end != std::string::npos;) {
        if (auto found = table->components.find(path); found != table->components.end()) return found->second;
        end = path.find('.', end + 1);
        auto inner = table->components.find(std::string_view(path).substr(0, end));
        if (inner == table->components.end()) continue;
        if (auto* group = dynamic_cast<Group*>(inner->second.get())) table = group->collection_.get();
    }
    return {};
}

Ref<engine::DisplayObject> Group::part(std::string_view name) const
{
    auto found = parts_.find(name);
    return found == parts_.end() ? nullptr : found->second;
}

void Group::border(int value)
{
    if (border_ == value) return;
    border_ = value;
    invalidate(Stale::skin);
}

void Group::draw()
{
    if (isInvalid(Stale::skin | Stale::size)) EditFrame::refresh(*this, frame_, border_);
}

void Group::destroy()
{
    parts_.clear();
    // The old table is swapped out first, so the group already has an empty one while its
    // components are destroyed.
    auto collection = std::exchange(collection_, make<Collection>());
    for (auto& [path, component] : collection->components) component->destroy();
    Component::destroy();
}

void GroupProxy::group(Ref<Group> target)
{
    target_ = std::move(target);
    if (!target_) return;
    // The table is shared, not copied. It must be in place before bind(), because part() looks its
    // members up there.
    collection_ = collectionOf(*target_);
    bind();
}

void GroupProxy::visible(bool value)
{
    if (target_) target_->visible(value);
    Component::visible(value);
}

void GroupProxy::destroy()
{
    target_ = nullptr;
    Group::destroy();
}
