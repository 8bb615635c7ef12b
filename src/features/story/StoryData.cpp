/*
 * Turns a story's XML into StoryData: the backdrop, the elements for the start, templates by uid,
 * the actions in order, and the names of the art to load beforehand. decode() gathers the sections
 * through contentsOf(), shows start elements and templates to noteArt(), and builds the actions
 * with decodeAction().
 */
#include "features/story/StoryData.h"

#include <algorithm>

namespace {

StoryActionData decodeChange(const Xml& xml)
{
    StoryActionData action;
    action.target = engine::textToInt(xml["target"]);
    action.dur = toNumber(xml["dur"]);
    action.condition = xml["condition"];
    action.prop = xml["prop"];
    action.msg = xml["msg"];
    action.autoclear = xml["autoclear"] == "true";
    action.ec = xml["ec"] == "true";
    action.ease = xml["ease"];
    action.dll = engine::textToInt(xml["dll"]);
    return action;
}

// Without recursion: a file may nest deeper than the stack reaches.
StoryActionData decodeAction(const Xml& xml)
{
    StoryActionData action = decodeChange(xml);
    for (const Xml& nested : xml.children("action")) action.acAnimations.push_back(decodeChange(nested));
    // A stack stands in for the recursion. Action 1 holding 2 and 3, with 4 inside 3, gives 1, 3,
    // 4, 2; the order is of no matter to the stage, which uses the list only to remove elements.
    for (std::vector<Xml> left{xml}; !left.empty();) {
        const Xml one = std::move(left.back());
        left.pop_back();
        action.allTargets.push_back(engine::textToInt(one["target"]));
        for (const Xml& nested : one.children("action")) left.push_back(nested);
    }
    return action;
}

std::vector<Xml> contentsOf(const Xml& root, const char* section)
{
    std::vector<Xml> all;
    for (const Xml& one : root.children(section))
        for (const Xml& child : one.children()) all.push_back(child);
    return all;
}

void noteArt(StoryData& story, const Xml& element)
{
    if (element.name() != "card" && element.name() != "eff") return;
    auto& list = element.name() == "card" ? story.loadCardRes : story.loadEffRes;
    // Art used twice is listed once, at the place of its first use.
    if (std::ranges::find(list, element["res"]) == list.end()) list.push_back(element["res"]);
}

}  // namespace

StoryData StoryData::decode(const Xml& root)
{
    StoryData story;
    const Xml ui = root.child("ui");
    story.ui_backGroundColor = uint32_t(engine::textToInt(ui["color"]));
    // An alpha of 0 counts; a missing or unreadable one leaves the default of 0.3.
    if (const double alpha = toNumber(ui["alpha"]); !ui["alpha"].empty() && std::isfinite(alpha))
        story.ui_backGroundAlpha = alpha;
    story.uiList = contentsOf(root, "ui");
    for (const Xml& element : story.uiList) noteArt(story, element);
    for (const Xml& element : contentsOf(root, "dll")) {
        // When a uid comes twice, the later template stays.
        story.dllList[engine::textToInt(element["uid"])] = element;
        noteArt(story, element);
    }
    for (const Xml& action : contentsOf(root, "movie")) story.actions.push_back(decodeAction(action));
    return story;
}
