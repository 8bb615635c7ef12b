/*
 * Steps that touch, type and tilt. Each reads its words at once and returns an Action, mostly an
 * `inOrder` of a press, something in between, and a release. `spotOn` turns a path into a point on
 * the stage when the press is due, and throws NotYet while that point cannot be touched. `feel`
 * passes the touch on and notes it in `run.finger`, from where releases, slides and second taps go
 * on. The actions hold the Run by reference, so it must outlive them.
 */
#include <cstdio>
#include <optional>

#include "core/ui/controls/Component.h"
#include "devkit/clientTime.h"
#include "devkit/driver/components.h"
#include "devkit/driver/steps.h"
#include "engine/display/Stage.h"
#include "engine/system/device.h"

using namespace engine;

namespace script {
namespace {

// `120,40` gives a point, and a path to a component gives nothing. So wherever a step takes a
// path, it can take a point as well.
std::optional<Point> asPoint(const std::string& path)
{
    Point point;
    if (std::sscanf(path.c_str(), "%lf,%lf", &point.x, &point.y) != 2) return {};
    return point;
}

// What does not listen itself, as the label of a row, is touched through the one around it that does.
bool getsTouch(DisplayObject& target, Point at)
{
    DisplayObject* hit = Stage::instance().hitTest(at);
    if (isWithin(hit, &target)) return true;
    return !listens(target) && isWithin(&target, listenerOf(hit));
}

// For what is hollow, and for what code has made, which its neighbours may half hide: a building, a fighter.
Point freeSpot(DisplayObject& target, const Rect& box)
{
    // Tries 25 spots, the middle first. In a box of 100 x 50 the first is 50,25 and the next
    // 30,25, on the same row.
    for (double down : {0.5, 0.3, 0.7, 0.1, 0.9})
        for (double across : {0.5, 0.3, 0.7, 0.1, 0.9})
            if (const Point at{box.x + box.width * across, box.y + box.height * down}; getsTouch(target, at)) return at;
    // Nothing is free. The middle lets `spotOn` find out what lies over it and name that.
    return middleOf(box);
}

Point spotOn(const std::string& path, Point aside, bool isChecked)
{
    // A point is taken as it is: no component is looked up, and neither the screen's edge nor what
    // lies there is checked.
    if (const auto point = asPoint(path)) return *point + aside;
    DisplayObject& target = need(path);
    // In the coordinates of the stage, as `hitTest` and `stageBox` need it.
    const Rect box = target.boundsIn(nullptr);
    DisplayObject* inMiddle = Stage::instance().hitTest(middleOf(box));
    const bool isHollow = inMiddle && isBehind(*inMiddle, target);
    // An `aside` counts from the middle, so it must not be mixed with a free spot found elsewhere.
    // Without one, a Component is touched in its middle, unless what is hit there lies behind it.
    const bool isExact = aside != Point() || (dynamic_cast<Component*>(&target) && !isHollow);
    const Point at = isExact ? middleOf(box) + aside : freeSpot(target, box);
    if (!stageBox().contains(at)) throw NotYet("That is off the screen.");
    // An `aside` may lead out of the box on purpose, and then something else is meant to be
    // touched. With a box 100 wide, `80,0` lands 30 beyond its right edge and is not checked.
    if (isChecked && box.contains(at) && !getsTouch(target, at))
        throw NotYet("The touch goes to " + labelOf(*Stage::instance().hitTest(at)) + ".");
    return at;
}

// All touches of this file go through here, which keeps `run.finger` true to the last one.
void feel(Run& run, TouchPhase phase, Point at)
{
    const ClientTime counted(true);
    Stage::instance().touch(phase, run.finger = at);
}

void hit(const KeyEvent& key)
{
    const ClientTime counted(true);
    Stage::instance().onKey.guarded("key", key);
}

// Neither waits for panels nor minds what covers the target. It can still throw NotYet, when the
// spot is off the screen.
Action pressAtOnce(Run& run, const std::string& path, Point aside = {})
{
    return once([&run, path, aside] { feel(run, TouchPhase::began, spotOn(path, aside, false)); });
}

// What slides in is pressed when it has arrived; what never rests, after a second.
Action press(Run& run, const std::string& path, Point aside = {})
{
    if (asPoint(path)) return pressAtOnce(run, path, aside);
    return [&run, path, aside, before = std::optional<Point>(), frames = 0]() mutable {
        awaitTransitions();
        const Point at = spotOn(path, aside, true);
        // `before` is empty at first, so the first call never presses. A target seen at x 10, 14
        // and 14 is pressed in the third call. One that moves each time is pressed in the 30th,
        // where it is just then.
        if (std::exchange(before, at) != at && ++frames < 30) return false;
        feel(run, TouchPhase::began, at);
        return true;
    };
}

Action release(Run& run)
{
    // The finger is looked up when this runs, not when it is built, as the press before it has yet
    // to set it.
    return once([&run] { feel(run, TouchPhase::ended, run.finger); });
}

Action slide(Run& run, Point way)
{
    constexpr int FRAMES = 6;
    return [&run, way, frame = 0, from = Point()]() mutable {
        // `feel` moves `run.finger`, so the start is kept apart; otherwise the parts would add up.
        // A way of 60,0 goes through 10, 20 and so on to 60, one part a frame.
        if (frame++ == 0) from = run.finger;
        feel(run, TouchPhase::moved, from + Point{way.x * frame / FRAMES, way.y * frame / FRAMES});
        return frame == FRAMES;
    };
}

template <bool isAtOnce> Action tapStep(Run& run, Words& words)
{
    const std::string path = words.word();
    const Point aside = words.empty() ? Point() : words.point();
    return inOrder({isAtOnce ? pressAtOnce(run, path, aside) : press(run, path, aside), release(run)});
}

Action doubleTapStep(Run& run, Words& words)
{
    const std::string path = words.word();
    // The first number is the wait, so an `aside` can only follow a wait: `doubletap shop 200 5
    // 0`.
    const Action wait = pause(words.empty() ? 0 : words.number());
    const Point aside = words.empty() ? Point() : words.point();
    // Falls where the first tap did, even if that one has moved or removed the target.
    const Action again = once([&run] { feel(run, TouchPhase::began, run.finger); });
    return inOrder({press(run, path, aside), release(run), wait, again, release(run)});
}

// The words are read in the right order because a list in braces is evaluated from left to right.
// The arguments of a plain call would not promise that.
Action holdStep(Run& run, Words& words) { return inOrder({press(run, words.word()), pause(words.number()), release(run)}); }

// It rests at its end: no fling.
Action dragStep(Run& run, Words& words)
{
    return inOrder({press(run, words.word()), slide(run, words.point()), pause(100), release(run)});
}

Action followStep(Run& run, Words& words)
{
    const Action pressThere = once([&run, path = words.word()] {
        awaitTransitions();
        // The origin of the arrow is its tip. The press goes there and not to the middle of the
        // path, which only has to be what answers.
        const Point tip = need("guide_arrow").toStage({});
        if (!getsTouch(need(path), tip)) throw NotYet("The arrow points at " + labelOf(*Stage::instance().hitTest(tip)) + ".");
        feel(run, TouchPhase::began, tip);
    });
    return inOrder({pressThere, release(run)});
}

Action readStep(Run& run, Words&)
{
    const Action tapOn = [&run] {
        // The story may have ended by itself since the last frame.
        if (!findOnScreen("story")) return true;
        feel(run, TouchPhase::began, middleOf(stageBox()));
        feel(run, TouchPhase::ended, run.finger);
        return !findOnScreen("story");  // by the next frame another one may have begun
    };
    return inOrder({step(run, "wait story"), tapOn});
}

// Only a tap that takes effect counts as progress, so a battle that hangs fails the script.
Action fightStep(Run& run, Words&)
{
    // One tap that works is enough for a frame. Then it answers false and looks at the screen anew
    // in the next, until a result is shown.
    const Action playOn = [&run] {
        if (findOnScreen("stage_result") || findOnScreen("stage_lose")) return true;
        for (const char* path : {"nextBattleBtn", "main_battle.MB_down.ready"}) {
            const Ref<DisplayObject> lit(findOnScreen(path));
            if (!lit || !getsTouch(*lit, middleOf(lit->boundsIn(nullptr)))) continue;
            feel(run, TouchPhase::began, middleOf(lit->boundsIn(nullptr)));
            feel(run, TouchPhase::ended, run.finger);
            // The tap has worked when the path now leads to nothing or to another component. If
            // the same one is still there, the next path gets its try, and after the last one
            // NotYet is thrown.
            if (findOnScreen(path) != lit.get()) return false;
        }
        throw NotYet("The battle does not end, and nothing in it answers a tap.");
    };
    return inOrder({step(run, "wait main_battle"), playOn});
}

Action writeStep(Run&, Words& words)
{
    return once([text = words.rest()] {
        const ClientTime counted(true);
        Stage::instance().onText.guarded("typing", text);
    });
}

Action typeStep(Run& run, Words& words)
{
    const Action clear = once([] {
        for (const KeyEvent key : {KeyEvent{.code = 65, .ctrl = true}, {.code = 8}}) hit(key);
    });
    // `press` takes the path first, and `writeStep` then takes the rest of the line as the text.
    return inOrder({press(run, words.word()), release(run), clear, writeStep(run, words)});
}

Action keyStep(Run&, Words& words)
{
    KeyEvent key{.code = toInt(words.number())};
    const std::string held = words.rest();
    key.ctrl = held.find("ctrl") != held.npos;
    key.shift = held.find("shift") != held.npos;
    return once([key] { hit(key); });
}

Action tiltStep(Run&, Words& words)
{
    return once([reading = device::Tilt{words.number(), words.number(), words.number()}] { device::tilt(reading); });
}

}  // namespace

// `press` and `release` are the halves of a tap, for scripts that do something else while the
// finger is down.
Steps touchSteps()
{
    return {
        {"tap", tapStep<false>},
        {"touch", tapStep<true>},
        {"doubletap", doubleTapStep},
        {"hold", holdStep},
        {"drag", dragStep},
        {"press", [](Run& run, Words& words) { return press(run, words.word()); }},
        {"release", [](Run& run, Words&) { return release(run); }},
        {"follow", followStep},
        {"read", readStep},
        {"fight", fightStep},
        {"type", typeStep},
        {"write", writeStep},
        {"key", keyStep},
        {"tilt", tiltStep},
    };
}

}  // namespace script
