#pragma once
#include <deque>

#include "features/guide/TutorUIData.h"

// One step of a guide: a control that the player is to tap.
struct TutorData {
    std::string preStory, endStory;
    std::vector<TutorUIData> uiList;
    std::string target;                // a dotted path; empty for a function
    std::vector<std::string> funList;  // "#Build:9" is "", "Build" and "9"; empty for a path
    int32_t roleID = 0;                // whom a list of secretaries on the path is searched for

    std::pair<std::string, int32_t> function() const;  // its name and argument
    std::string targetText() const;                    // for reports
};

// One guide of the tutorial file (docs/tutorial.md).
struct GuideData {
    int32_t id = 0;
    int32_t level = 0, mission = 0, wave = 0, chapter = 0, task = 0;  // what starts it; a mission is a stage
    std::string preStory, endStory;
    std::deque<TutorData> tutors;
    std::string battleWave;  // "10102:10101" makes it a scripted battle
    std::string opp;         // the moment of its wave
};

std::vector<GuideData> decodeGuide(const Xml& file);
