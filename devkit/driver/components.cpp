#include "devkit/driver/components.h"

#include <fmt/format.h>

#include <regex>

#include "core/ui/controls/List.h"
#include "core/ui/controls/SkinText.h"
#include "core/ui/controls/TabBar.h"
#include "engine/display/Stage.h"
#include "engine/text/TextInput.h"

using namespace engine;

namespace {

const std::string& pathOf(const DisplayObject& object)
{
    auto* component = dynamic_cast<const Component*>(&object);
    return component ? component->styleName() : object.name();
}

// The topmost visible object below this one that fits.
template <class Fits> DisplayObject* search(DisplayObject* in, const Fits& fits)
{
    auto* container = dynamic_cast<Container*>(in);
    for (size_t i = container ? container->childCount() : 0; i-- > 0;) {
        DisplayObject* child = container->child(i);
        if (!child->visible()) continue;
        if (fits(*child)) return child;
        if (DisplayObject* found = search(child, fits)) return found;
    }
    return nullptr;
}

DisplayObject* findByLayout(DisplayObject* in, const std::string& path)
{
    const size_t bracket = path.find('['), end = path.find(']', bracket);
    const std::string head = path.substr(0, bracket);
    DisplayObject* found = search(in, [&](const DisplayObject& object) { return pathOf(object) == head; });
    if (bracket == path.npos) return found;
    const int index = toInt(toNumber(path.substr(bracket + 1, end - bracket - 1)));
    if (auto* tabs = dynamic_cast<TabBar*>(found)) return tabs->tab(index);
    auto* list = dynamic_cast<List*>(found);
    BaseCell* row = list ? list->getRenderByIndex(index) : nullptr;
    return !row || end + 1 >= path.size() ? row : findByLayout(row, row->styleName() + path.substr(end + 1));
}

DisplayObject* findByNames(DisplayObject* in, const std::string& path)
{
    const size_t dot = path.find('.');
    DisplayObject* found = nullptr;
    search(in, [&](DisplayObject& object) {
        if (object.name() != path.substr(0, dot)) return false;
        found = dot == path.npos ? &object : findByNames(&object, path.substr(dot + 1));
        return found != nullptr;
    });
    return found;
}

void describe(Container& in, int depth, std::string& out)
{
    for (size_t i = 0; i < in.childCount(); ++i) {
        DisplayObject* child = in.child(i);
        if (!child->visible()) continue;
        auto* field = dynamic_cast<TextField*>(child);
        const std::string text = field ? textOf(*field) : "";
        const bool tells = !pathOf(*child).empty() || !text.empty();
        if (tells) out += fmt::format("{:{}}{}{}\n", "", 2 * depth, pathOf(*child), field ? " \"" + text + '"' : "");
        if (auto* container = dynamic_cast<Container*>(child)) describe(*container, depth + tells, out);
    }
}

}  // namespace

DisplayObject* findOnScreen(const std::string& path)
{
    Stage& stage = Stage::instance();
    DisplayObject* found = findByLayout(&stage, path);
    return found ? found : findByNames(&stage, path);
}

std::string textOf(DisplayObject& object)
{
    static const std::regex tag("<[^>]*>");
    if (auto* pictures = dynamic_cast<SkinText*>(&object)) return pictures->text();
    if (auto* input = dynamic_cast<TextInput*>(&object)) return input->text();
    if (auto* field = dynamic_cast<TextField*>(&object))
        return field->html() ? std::regex_replace(field->text(), tag, "") : field->text();
    if (auto* container = dynamic_cast<Container*>(&object))
        for (size_t i = 0; i < container->childCount(); ++i)
            if (std::string text = container->child(i)->visible() ? textOf(*container->child(i)) : ""; !text.empty()) return text;
    return "";
}

std::string describeScreen()
{
    std::string screen;
    describe(Stage::instance(), 1, screen);
    return screen;
}
