/*
 * Walks the display tree once, collects the texts and controls in front with the boxes they fill
 * on the stage, and derives layout faults and touch targets from that list. Front does the walk in
 * its constructor: Surroundings are handed down by value, so one branch never affects its
 * neighbours, while touchable boxes are handed back up to the containers. layoutFaults() then
 * judges each thing alone, against the bars and against the later things. The list holds plain
 * pointers, so it is only good while the objects live.
 */
#include "devkit/driver/inspection.h"

#include <fmt/format.h>

#include "core/ui/controls/Page.h"
#include "core/ui/controls/Scroller.h"
#include "core/ui/controls/Text.h"
#include "core/ui/controls/attributes.h"
#include "core/ui/controls/buttons.h"
#include "core/ui/panels/BaseScene.h"
#include "devkit/driver/components.h"
#include "engine/display/Stage.h"
#include "engine/text/TextInput.h"

using namespace engine;

namespace {

constexpr double SLACK = 8;  // points of shadow or padding that may be hidden

// True if the object is of at least one of the kinds; a null pointer is of none.
template <class... Kinds> bool isA(const DisplayObject* object) { return (dynamic_cast<const Kinds*>(object) || ...); }
double areaOf(const Rect& box) { return box.width * box.height; }

// Converts two opposite corners and sorts them, since a mirrored object swaps them: corners at x
// 100 and 40 give x 40 and width 60.
Rect onStage(const DisplayObject& object, const Rect& local)
{
    const Point a = object.toStage({local.x, local.y}), b = object.toStage({local.right(), local.bottom()});
    return {std::min(a.x, b.x), std::min(a.y, b.y), std::abs(a.x - b.x), std::abs(a.y - b.y)};
}

// What an object takes over from those around it.
struct Surroundings {
    // Large enough that the first clip replaces it unchanged.
    Rect window{-1e6, -1e6, 2e6, 2e6};  // that their clips leave
    // One untouchable ancestor makes all within it untouchable, and one ancestor with a flag
    // passes that flag to all within it.
    bool isTouchable = true, mayCut = false, mayOverlap = false;
    bool roams = false;  // the player moves it across the edges of the stage
};

struct Seen : Surroundings {
    DisplayObject* object;
    Rect box;
    bool isText = false;  // else a control
};

// Walks the stage from back to front.
class Front {
public:
    Front() { visit(Stage::instance(), {}); }

    // A container follows its own children here, because it is added once their boxes are known.
    std::vector<Seen> things;
    std::vector<Seen> bars;

private:
    Rect visit(DisplayObject& object, Surroundings around);
    Rect visitLeaf(DisplayObject& object, const Surroundings& around);
    static Surroundings enter(DisplayObject& object, Surroundings around);
};

Surroundings Front::enter(DisplayObject& object, Surroundings around)
{
    around.isTouchable &= object.touchable();
    if (auto* component = dynamic_cast<Component*>(&object); component && Resource::hasStyle(component->styleName())) {
        const Style& style = Resource::getStyle(component->styleName());
        around.mayCut |= attributes::flag(style, "cuts");
        around.mayOverlap |= attributes::flag(style, "overlaps");
    }
    const Rect bounds = object.boundsIn(nullptr);  // a container's end at its clip
    around.window = around.window.within(bounds);
    around.roams |= isA<Pager>(&object) || (isA<BaseScene>(&object) && bounds.width > stageBox().width + SLACK);
    return around;
}

// Returns where it can be touched.
Rect Front::visit(DisplayObject& object, Surroundings around)
{
    // Other leaves with alpha 0 are still visited, since they can take touches or cover the stage.
    if (!object.visible() || (object.alpha() == 0 && isA<Container, TextField>(&object))) return {};
    auto* container = dynamic_cast<Container*>(&object);
    if (!container) return visitLeaf(object, around);
    around = enter(object, around);
    Rect box;
    // These take touches over their whole window, even where no child stands. The children of a
    // TextInput are not visited, so its inner text is not judged.
    if (isA<Scroller, TextInput>(&object) && around.isTouchable) box = around.window;
    for (size_t i = 0; i < container->childCount() && !isA<TextInput>(&object); ++i)
        box = box.with(visit(*container->child(i), around));
    if (!box.empty() && listens(object)) things.push_back({around, &object, box});

    // An unnamed object gets the label of what is around it, so the insides of a bar carry the
    // bar's label too; the comparison with the parent drops them.
    const std::string label = labelOf(object);
    if ((label == "main_top" || label == "main_down") && label != labelOf(*object.parent())) {  // the outermost of that name
        // The laid-out size is preferred, because the window also takes in children that reach
        // beyond it.
        const bool isLaidOut = isA<Component>(&object) && object.height() > 0;
        bars.push_back({around, &object, isLaidOut ? onStage(object, {0, 0, object.width(), object.height()}) : around.window});
    }
    return box;
}

Rect Front::visitLeaf(DisplayObject& object, const Surroundings& around)
{
    // Comes before the touch test, so that untouchable texts are judged too. A text scrolled
    // wholly out of its window has no box left and is dropped.
    if (auto* field = dynamic_cast<TextField*>(&object); field && field->textBounds().width > 0) {
        const Rect letters = onStage(object, field->textBounds()).within(around.window);
        if (!letters.empty()) things.push_back({around, &object, letters, true});
    }
    if (!around.isTouchable || !object.touchable()) return {};
    const Rect box = object.boundsIn(nullptr).within(around.window);
    // A touchable leaf over at least 99% of the stage hides what was collected so far. It clears
    // the lists before it is added itself, so it stays. An untouchable one has returned above and
    // hides nothing.
    if (areaOf(box.within(stageBox())) >= 0.99 * areaOf(stageBox())) {
        things.clear();
        bars.clear();
    }
    if (!box.empty() && listens(object)) things.push_back({around, &object, box});
    return box;
}

std::string nameOf(const Seen& thing)
{
    return labelOf(*thing.object) + (thing.isText ? " \"" + textOf(*thing.object) + '"' : "");
}

// The room that its layout gives a text: the field of a label grows with its letters.
Point roomFor(const TextField& field)
{
    if (auto* button = dynamic_cast<const Button*>(field.parent())) return {button->width(), button->height()};
    auto* label = dynamic_cast<const Text*>(field.parent());
    return {field.width(), label ? label->height() : field.height()};
}

// Gives the first fault only, or "" for none. The cast relies on isText being set for TextField
// objects alone, as visitLeaf does.
std::string boxFault(const Seen& text)
{
    const auto& field = static_cast<const TextField&>(*text.object);
    if (field.isCut()) return "A text ends in …: " + nameOf(text);
    if (field.isTooSmall()) return "A text is too small to read: " + nameOf(text);
    const Rect letters = field.textBounds();
    const Point room = roomFor(field);
    // A line is higher than its letters, and a single one is always drawn.
    const double spare = field.lineCount() > 1 ? 0.1 * letters.height / field.lineCount() : 0.3 * letters.height;
    // One line with letters 20 high may exceed its room by 6; three lines of 60 together may
    // exceed it by 2. The width has 2 to spare in either case.
    if (letters.width <= room.x + 2 && letters.height <= room.y + spare) return "";
    return fmt::format("A text does not fit its box: {} needs {:.0f} x {:.0f} and has {:.0f} x {:.0f}", nameOf(text),
                       letters.width, letters.height, room.x, room.y);
}

// Not the sheets that only catch a drag or a tap beside everything else, nor the buildings and fighters of a scene.
bool isControl(const Seen& thing)
{
    if (thing.isText || isA<Scroller, Pager, BaseScene>(thing.object)) return false;
    return isA<Component, TextInput>(thing.object) && areaOf(thing.box) < 0.5 * areaOf(stageBox());
}

// Two buttons may hardly touch. A button may stand on something larger that takes taps, as long as half of that is left.
bool collide(const Seen& below, const Seen& above)
{
    if (below.mayOverlap || above.mayOverlap || below.roams || above.roams) return false;
    // A container comes later in the list than its children, so without isWithin it would collide
    // with its own contents.
    if (!isControl(below) || !isControl(above) || isWithin(below.object, above.object)) return false;
    const Rect shared = below.box.within(above.box);
    // A shared strip 8 wide passes, one of 9 goes on to the last test. There two buttons always
    // collide, while a larger control of 100 x 100 may lose 50 x 100 but not 60 x 100.
    if (std::min(shared.width, shared.height) <= SLACK) return false;
    const bool areButtons = isA<BaseButton, TextInput>(below.object) && isA<BaseButton, TextInput>(above.object);
    return areButtons || areaOf(shared) > 0.5 * areaOf(below.box);
}

std::string placeFault(const Seen& thing, const std::vector<Seen>& bars)
{
    if (thing.roams || !(thing.isText || isControl(thing))) return "";
    // The stage is checked before the overlap flag, so overlaps="true" does not excuse a thing
    // that leaves the stage. With 7 points outside it passes, with 9 it does not.
    const Rect shown = thing.box.within(stageBox());
    if (!thing.mayCut && (shown.width < thing.box.width - SLACK || shown.height < thing.box.height - SLACK))
        return "Off the stage: " + nameOf(thing);
    // What belongs to one bar is not checked against the others either.
    if (thing.mayOverlap || std::ranges::any_of(bars, [&](const Seen& bar) { return isWithin(thing.object, bar.object); }))
        return "";
    for (const Seen& bar : bars) {
        const Rect hidden = thing.box.within(bar.box);
        if (std::min(hidden.width, hidden.height) > SLACK && isBehind(*thing.object, *bar.object))
            return "Under " + nameOf(bar) + ": " + nameOf(thing);
    }
    return "";
}

}  // namespace

std::vector<std::string> layoutFaults()
{
    const Front front;
    std::vector<std::string> faults;
    for (auto thing = front.things.begin(); thing != front.things.end(); ++thing) {
        if (thing->isText && !thing->mayCut) faults.push_back(boxFault(*thing));
        faults.push_back(placeFault(*thing, front.bars));
        // Starts after the thing itself, so each pair is judged once, with the one further back as
        // "below".
        for (auto above = thing + 1; !thing->isText && above != front.things.end(); ++above)
            if (collide(*thing, *above)) faults.push_back("Controls overlap: " + nameOf(*thing) + " and " + nameOf(*above));
    }
    // The checks return "" when all is well, and those entries go here.
    std::erase(faults, "");
    return faults;
}

std::vector<Touchable> touchables()
{
    std::vector<Touchable> all;
    const Front front;
    // Boxes are cut to the stage, and what lies wholly outside is left out, so a point picked in a
    // box is on the stage.
    for (const Seen& thing : front.things)
        if (const Rect box = thing.box.within(stageBox()); !thing.isText && !box.empty()) all.push_back({thing.object, box});
    return all;
}
