/*
 * Turns the tutorial file's XML into guides with their steps in file order. decodeGuide() reads
 * one record per guide and decodeTutor() one per step, where the target text is kept either as a
 * dotted path or as a function with its argument. Readers of a step get these back through
 * function() and targetText(), which rely on at most one of the two forms being filled.
 */
#include "features/guide/GuideData.h"

#include <algorithm>

#include "core/utils/StringUtils.h"
#include "features/guide/GuideManager.h"

namespace {

// "#Build:9" is rewritten to ",Build,9" before the split, hence the empty entry at the front of
// the list.
void decodeTutorTargetFun(TutorData& tutor, std::string target)
{
    if (target.find('#') == target.npos) {
        tutor.target = std::move(target);
        return;
    }
    std::ranges::replace_if(
        target, [](char c) { return c == '#' || c == ':'; }, ',');
    tutor.funList = StringUtils::split(target, ',');
}

TutorData decodeTutor(const Xml& xml)
{
    TutorData tutor{.preStory = xml["preStory"], .endStory = xml["endStory"], .roleID = engine::textToInt(xml["roleID"])};
    decodeTutorTargetFun(tutor, xml["target"]);
    for (const Xml& item : xml.children()) tutor.uiList.emplace_back(item);
    return tutor;
}

}  // namespace

std::pair<std::string, int32_t> TutorData::function() const
{
    // Skips the empty entry that the leading # leaves. "#Build" without an argument gives 0.
    const auto name = std::ranges::find_if_not(funList, &std::string::empty);
    if (name == funList.end()) return {};
    return {*name, name + 1 == funList.end() ? 0 : engine::textToInt(name[1])};
}

std::string TutorData::targetText() const
{
    // With one form empty, both can simply be joined: a path comes out unchanged, "#Build:9" as
    // ",Build,9".
    std::string text = target;
    for (size_t i = 0; i < funList.size(); ++i) text += (i > 0 ? "," : "") + funList[i];
    return text;
}

std::vector<GuideData> decodeGuide(const Xml& file)
{
    std::vector<GuideData> guides;
    for (const Xml& xml : file.children("guides")) {
        const auto integer = [&](const char* name) { return engine::textToInt(xml[name]); };
        // A guide without opp belongs to BEGIN, so that checkWave() can compare the moments
        // directly.
        GuideData& guide = guides.emplace_back(GuideData{.id = integer("id"),
                                                         .level = integer("level"),
                                                         .mission = integer("mission"),
                                                         .wave = integer("wave"),
                                                         .chapter = integer("chapter"),
                                                         .task = integer("task"),
                                                         .preStory = xml["preStory"],
                                                         .endStory = xml["endStory"],
                                                         .battleWave = xml["battleWave"],
                                                         .opp = xml["opp"].empty() ? GuideManager::BEGIN : xml["opp"]});
        for (const Xml& tutor : xml.children("tutor")) guide.tutors.push_back(decodeTutor(tutor));
    }
    return guides;
}
