/*
 * Builds a tree of components from a layout and finds them again by path. styleName() sets a
 * group's own place and size, then build() makes each listed child, whose own styleName() builds
 * the level below if it is a group. Each group files its direct children under their full paths,
 * and getComponent() and Parts::find() walk down through these maps.
 */
#include "core/ui/controls/Group.h"

#include "core/res/Resource.h"
#include "core/res/Style.h"
#include "core/ui/controls/ComponentAnalysis.h"
#include "core/ui/controls/EditFrame.h"
#include "core/ui/controls/Text.h"
#include "core/ui/controls/attributes.h"
#include "engine/display/Painter.h"

namespace {

// What has a frame, and plain containers as a list's scroller, for the frames in them.
bool showsInEditMode(engine::DisplayObject* part)
{
    if (dynamic_cast<Component*>(part)) return dynamic_cast<Group*>(part) || dynamic_cast<Text*>(part);
    return dynamic_cast<engine::Container*>(part);
}

}  // namespace

void Group::init() { isEditMode = Resource::settings.isEditMode; }

void Group::styleName(const std::string& path)
{
    Component::styleName(path);
    const Style& style = Resource::getStyle(path);
    x(style.x);
    y(style.y);
    // A size that is missing or zero becomes 100.
    width(style.width ? style.width : 100);
    height(style.height ? style.height : 100);
    if (isEditMode) border_ = toInt(attributes::number(style, "border", 1));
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
    // Has to be set before styleName(), which reads it for the border and hands it on to the
    // children it builds.
    if (auto* group = dynamic_cast<Group*>(component.get())) group->isEditMode = isEditMode;
    component->styleName(path);
    if (style["touchable"].text() == "false") {
        component->enabled(false);
        component->touchable(false);
    }
    add(component);
    components_[path] = component;
}

Ref<Component> Group::getComponent(std::string_view path) const
{
    // A direct child is found at once, a deeper one in the group that the next segments name.
    const Group* group = this;
    // Looking for "mail_list.mail_main.main_list" in the group "mail_list", the whole path is not
    // filed here, but "mail_list.mail_main" is, so the search goes on in that group, where the
    // whole path is found. A prefix that names nothing is passed over, and a path without a dot
    // finds nothing.
    for (size_t end = path.find('.'); end != std::string::npos;) {
        const auto& components = group->components_;
        if (auto found = components.find(path); found != components.end()) return found->second;
        end = path.find('.', end + 1);
        auto inner = components.find(path.substr(0, end));
        if (inner == components.end()) continue;
        if (auto* below = dynamic_cast<const Group*>(inner->second.get())) group = below;
    }
    return {};
}

Ref<engine::DisplayObject> Parts::find(std::string_view path) const
{
    return layout() ? layout()->getComponent((layout()->styleName() + ".").append(path)) : nullptr;
}

Value Parts::part(std::string_view name, const Value& argument) const
{
    const auto ask = parts_.find(name);
    // A part registered under the name goes before the layout, and only such a part gets the
    // argument.
    const Value part = ask == parts_.end() ? find(name) : ask->second(argument);
    const engine::Object* object = part.is<engine::Object>();
    // An object whose life has ended is given out as an empty value.
    return object && object->lifeEnded() ? Value() : part;
}

const Parts* Parts::of(const Value& part) { return dynamic_cast<const Parts*>(part.is<engine::Object>()); }

void Group::paint(engine::Painter& painter)
{
    if (!isEditMode) return Component::paint(painter);
    for (size_t i = 0; i < childCount(); ++i)
        if (showsInEditMode(child(i))) painter.draw(*child(i));
}

void Group::draw()
{
    if (isInvalid(Stale::skin | Stale::size)) EditFrame::refresh(*this, frame_, border_);
}

void Group::destroy()
{
    // components_ is still needed after the base has been destroyed, which may drop the last other
    // reference.
    const Ref<Group> alive(this);
    Component::destroy();
    components_.clear();
}
