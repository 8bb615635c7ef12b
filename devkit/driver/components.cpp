/*
 * Finds objects on the Stage by path and tells what is shown there. findWithin() tries visible
 * children from the top down, and follow() takes what is left of the path behind a label that
 * fits; they call each other until the path is used up, and a dead end moves on to the next
 * candidate. Looking can change the screen, since a row's index scrolls its list. The other
 * functions read the same live tree to tell what lies behind what, who takes a touch and which
 * text is shown.
 */
#include "devkit/driver/components.h"

#include <fmt/format.h>

#include <regex>

#include "core/res/Style.h"
#include "core/ui/controls/List.h"
#include "core/ui/controls/SkinText.h"
#include "core/ui/controls/TabBar.h"
#include "core/ui/panels/PanelLayer.h"
#include "devkit/clientTime.h"
#include "devkit/driver/steps.h"
#include "engine/display/Stage.h"
#include "engine/text/TextInput.h"

using namespace engine;

namespace {

const std::string& pathOf(const DisplayObject& object)
{
    auto* component = dynamic_cast<const Component*>(&object);
    return component && !component->styleName().empty() ? component->styleName() : object.name();
}

// A view's length at a time until the row has a cell, then just far enough to show all of it.
BaseCell* scrollToRow(List& list, int index)
{
    if (index < 0 || index >= int(list.dataProvider().size())) return nullptr;
    const ClientTime counted(true);  // as if a finger had done it
    list.validate();
    const bool isAcross = Resource::getStyle(list.styleName())["layoutType"].text() == "h";
    const double view = isAcross ? list.width() : list.height();
    // From the top, so that the search has to go one way only.
    if (!list.getRenderByIndex(index)) list.updateListPositionByPosition(0);
    // A position that no longer changes is the end of the list; without this test a row that never
    // gets a cell would keep the loop going for ever.
    for (double before = -1; !list.getRenderByIndex(index) && before != list.scrollPosition();) {
        before = list.scrollPosition();
        list.updateListPositionByPosition(before + view);
    }
    BaseCell* row = list.getRenderByIndex(index);
    if (!row) return nullptr;
    const double start = isAcross ? row->x() : row->y(), end = start + (isAcross ? row->width() : row->height());
    // With a view of 300 and a row from 500 to 600, a list at 100 moves to 300, where the row just
    // ends in view, and a list at 550 moves back to 500. A row longer than the view is shown from
    // its start.
    const double position = std::min(start, std::max(list.scrollPosition(), end - view));
    if (std::abs(position - list.scrollPosition()) >= 1) list.updateListPositionByPosition(position);
    // Asked again, since scrolling may have given the row another cell.
    return list.getRenderByIndex(index);
}

DisplayObject* findWithin(DisplayObject& outer, std::string_view path);

// Follows what is left of a path behind the part that names this object.
DisplayObject* follow(DisplayObject& object, std::string_view rest)
{
    if (rest.empty()) return &object;
    if (rest[0] == '.') return findWithin(object, rest.substr(1));
    const size_t end = rest.find(']');
    if (rest[0] != '[' || end == rest.npos) return nullptr;
    const int index = toInt(toNumber(rest.substr(1, end - 1)));
    rest.remove_prefix(end + 1);
    if (auto* tabs = dynamic_cast<TabBar*>(&object)) return tabs->tab(index);
    auto* list = dynamic_cast<List*>(&object);
    BaseCell* row = list ? scrollToRow(*list, index) : nullptr;
    if (!row || rest.empty()) return row;
    // For a row of style cell and the rest ".icon", this looks for "cell.icon" first, and follow()
    // then for "icon" alone.
    DisplayObject* part = findWithin(*row, row->styleName() + std::string(rest));
    return part ? part : follow(*row, rest);
}

// The topmost that is visible.
DisplayObject* findWithin(DisplayObject& outer, std::string_view path)
{
    auto* container = dynamic_cast<Container*>(&outer);
    // The last child is drawn on top, so counting down finds what a player sees first.
    for (size_t i = container ? container->childCount() : 0; i-- > 0;) {
        DisplayObject& child = *container->child(i);
        if (!child.visible()) continue;
        for (const std::string* label : {&child.name(), &pathOf(child)}) {
            // A prefix is enough here, because follow() refuses a false one: "btn1" fits "btn10"
            // too, but the "0" left over is neither a dot nor a bracket.
            if (label->empty() || !path.starts_with(*label)) continue;
            if (DisplayObject* found = follow(child, path.substr(label->size()))) return found;
        }
        // The whole path again, one level deeper, so that a path can begin at any depth.
        if (DisplayObject* found = findWithin(child, path)) return found;
    }
    return nullptr;
}

void describe(Container& in, int depth, std::string& out)
{
    for (size_t i = 0; i < in.childCount(); ++i) {
        DisplayObject* child = in.child(i);
        if (!child->visible()) continue;
        auto* field = dynamic_cast<TextField*>(child);
        const std::string text = field ? textOf(*field) : "";
        // An object with neither label nor text gets no line, and its children take its depth.
        const bool tells = !pathOf(*child).empty() || !text.empty();
        const std::string& label = child->name().empty() ? pathOf(*child) : child->name();
        if (tells) out += fmt::format("{:{}}{}{}\n", "", 2 * depth, label, field ? " \"" + text + '"' : "");
        if (auto* container = dynamic_cast<Container*>(child)) describe(*container, depth + tells, out);
    }
}

}  // namespace

DisplayObject* findOnScreen(const std::string& path)
{
    DisplayObject* above = findWithin(Stage::instance().overlay(), path);
    return above ? above : findWithin(Stage::instance(), path);
}

DisplayObject& need(const std::string& path)
{
    if (DisplayObject* found = findOnScreen(path)) return *found;
    // NotYet makes the player try the step again in the next frame, where other exceptions end the
    // script.
    throw script::NotYet("It is not there.");
}

// For LIST[3].NAME the list itself must be known, and then NAME is looked for in every row that
// has a cell at present, whatever the index. While no row has one, the answer is no.
bool isKnownPath(const std::string& path)
{
    if (path == "waiting" || path == "toast") return true;  // these may come and go within a frame
    const std::string head = path.substr(0, path.find('['));
    if (!Resource::hasStyle(head) && !findOnScreen(head)) return false;
    const size_t part = path.find("].");
    if (part == path.npos) return true;
    // Only its rows tell which layout a list shows.
    auto* list = dynamic_cast<List*>(findOnScreen(head));
    for (int index = 0; list && index < int(list->dataProvider().size()); ++index) {
        BaseCell* row = list->getRenderByIndex(index);
        if (!row) continue;
        if (Resource::hasStyle(row->styleName() + path.substr(part + 1)) || findWithin(*row, path.substr(part + 2))) return true;
    }
    return false;
}

std::string labelOf(const DisplayObject& object)
{
    if (!object.name().empty()) return object.name();
    if (!pathOf(object).empty()) return pathOf(object);
    if (dynamic_cast<const MaskSprite*>(&object)) return "the mask behind a panel";
    return object.parent() ? labelOf(*object.parent()) : "something without a name";
}

// An object is within itself; null is within nothing.
bool isWithin(const DisplayObject* object, const DisplayObject* outer)
{
    while (object && object != outer) object = object->parent();
    return object;
}

// An outer object counts as behind what it holds. Otherwise both are followed up to the children
// of their nearest common parent, whose order decides, so the two must hang in the same tree.
bool isBehind(const DisplayObject& one, const DisplayObject& other)
{
    if (isWithin(&other, &one) || isWithin(&one, &other)) return isWithin(&other, &one);
    const DisplayObject *mine = &one, *theirs = &other;
    while (!isWithin(&other, mine->parent())) mine = mine->parent();
    while (theirs->parent() != mine->parent()) theirs = theirs->parent();
    return mine->parent()->indexOf(mine) < mine->parent()->indexOf(theirs);
}

bool listens(DisplayObject& object)
{
    const Container* root = &Stage::instance();
    // The Stage itself is never named as the one that takes a touch.
    if (&object == root || object.onTouch().empty()) return false;
    auto* layers = object.parent() == root ? dynamic_cast<Container*>(&object) : nullptr;
    for (size_t i = 0; layers && i < layers->childCount(); ++i)
        if (dynamic_cast<PanelLayer*>(layers->child(i))) return false;  // the screen's root, which shows every touch
    return true;
}

// The nearest that listens, from the hit object upwards; null if none does.
DisplayObject* listenerOf(DisplayObject* hit)
{
    while (hit && !listens(*hit)) hit = hit->parent();
    return hit;
}

Rect stageBox() { return {0, 0, Stage::instance().stageWidth(), Stage::instance().stageHeight()}; }

std::string textOf(DisplayObject& object)
{
    static const std::regex tag("<[^>]*>");
    if (auto* pictures = dynamic_cast<SkinText*>(&object)) return pictures->text();
    if (auto* input = dynamic_cast<TextInput*>(&object)) return input->text();
    if (auto* field = dynamic_cast<TextField*>(&object))
        return field->html() ? std::regex_replace(field->text(), tag, "") : field->text();
    // The first visible child that has a text speaks for the whole container, searched depth first
    // from the bottom child up.
    if (auto* container = dynamic_cast<Container*>(&object))
        for (size_t i = 0; i < container->childCount(); ++i)
            if (std::string text = container->child(i)->visible() ? textOf(*container->child(i)) : ""; !text.empty()) return text;
    return "";
}

std::string describe(Container& object)
{
    std::string lines;
    describe(object, 1, lines);
    return lines;
}

std::string describeScreen() { return describe(Stage::instance()); }
