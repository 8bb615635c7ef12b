#pragma once
#include "core/ui/controls/Group.h"
#include "features/guide/TutorUIData.h"
#include "features/story/StoryStage.h"

// What the tutorial draws over the game. Besides being the stage of its stories, it darkens all but a step's target,
// lets touches through only there, and points at it.
class GuideUI : public StoryStage {
public:
    using Arrows = std::vector<Ref<engine::DisplayObject>>;

    Callback<void()> onSkip;

    void showWait();  // no touch reaches the game, for two seconds at most
    void hideWait();

    // Draws a step. Its arrows may hang in the target's panel, so they stay until clearArrows().
    Arrows updateGuideUI(std::vector<TutorUIData> uiDatas, engine::DisplayObject* target);
    void standAside(bool isAside);                               // nothing of the step is shown but the way to skip it
    static bool isCovered(const engine::DisplayObject& target);  // a finger would not reach it, were there no overlay
    void removeGuide();
    static void clearArrows(const Arrows& arrows);
    void clear() override;

private:
    void setGuideUI(std::vector<TutorUIData>& uiDatas, engine::DisplayObject* target);
    void setMaskShape(TutorUIData& uiData, engine::DisplayObject* target);
    Arrows setArrows(const std::vector<TutorUIData>& uiDatas, const TutorUIData* shape, engine::DisplayObject* target);
    Ref<engine::DisplayObject> addArrow(const TutorUIData& uiData, const TutorUIData* shape, engine::DisplayObject* target);
    void startFadein();

    Ref<Group> skipGuide_;
    Ref<engine::Quad> waitbg_;
    engine::Timer waitMaskTimeout_;
    std::vector<std::pair<Ref<engine::DisplayObject>, std::string>> fadeins_;
};
