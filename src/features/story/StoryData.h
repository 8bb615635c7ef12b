#pragma once
#include <map>

#include "core/names.h"

// One beat of a story: a change of one element, or a group of such changes that run together.
struct StoryActionData {
    int32_t target = 0;
    double dur = 0;         // seconds; 0: at once
    std::string condition;  // how it ends: "time:N", "both:N", "click", or as soon as it stands still
    std::string prop, msg;
    bool autoclear = false;  // the element goes when its change is done
    bool ec = false;         // the elements of all its actions go when it ends
    std::string ease;
    int32_t dll = 0;                            // the template for an element that is not there yet
    std::vector<StoryActionData> acAnimations;  // what they hold in turn is not played
    std::vector<int32_t> allTargets;            // its own and those within it, to any depth
};

// A story file, read. docs/stories.md tells how one is written.
struct StoryData {
    static StoryData decode(const Xml& root);

    uint32_t ui_backGroundColor = 0;
    double ui_backGroundAlpha = 0.3;
    std::vector<Xml> uiList;
    std::map<int32_t, Xml> dllList;
    std::vector<StoryActionData> actions;
    std::vector<std::string> loadCardRes, loadEffRes;  // the art that it needs
};
