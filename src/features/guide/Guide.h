#pragma once
#include <optional>

#include "features/guide/GuideUI.h"
#include "features/guide/TargetLookup.h"
#include "features/story/StoryController.h"

// One guide under way. A step is its opening story, the search for its target, the overlay, the tap, its closing story.
// The overlay follows a target that moves and stands aside while something covers it; one that goes is looked for again, and
// awaited without limit when nothing but an arrow has led to it.
class Guide : public engine::Object {
public:
    Guide(GuideData data, Ref<GuideUI> view, Ref<StoryController> story)
        : data(std::move(data)), view_(std::move(view)), story_(std::move(story))
    {}

    GuideData data;                                   // loses its steps as they begin
    Callback<void()> onStep;                          // one begins, or there is none left
    Callback<void(engine::DisplayObject&)> onTarget;  // it is found
    Callback<void(Guide&)> onTap;                     // on its target, before anything follows from that
    Callback<void()> onEnd;                           // it is through, or cannot go on
    Callback<void()> curTutorCallback;                // who waits for it: until the next tap or a step without overlay
    void runCallback() { std::exchange(curTutorCallback, {})(); }

    void start();
    void nextTutor();  // in a scripted battle the battle says when
    bool isNextTarget(std::string_view function, int32_t argument) const;
    engine::DisplayObject* target() const { return target_.get(); }  // while it waits for the tap

    void playStory(const std::string& id, Callback<void()> then);  // no story: at once
    void interlude(const std::string& id);                         // stands in for its opening story; later it ends the guide

    void standBack();  // for another guide: only its target still listens, under the arrows that hang beside it
    void end();

private:
    void doTutor();
    void beginStep();
    void lookForTarget();
    void targetFound(engine::DisplayObject& target);
    void updateGuideUI();
    void watchTarget();
    bool mayWait() const;
    void targetTouched(const engine::TouchEvent& touch);
    void targetTapped();
    void dropTarget();

    Ref<GuideUI> view_;
    Ref<StoryController> story_;
    std::optional<TutorData> curTutorData_;
    bool hasBegunSteps_ = false;
    int turn_ = 0;  // what was begun in an earlier turn moves nothing
    Ref<TargetLookup> lookup_;
    WeakRef<engine::DisplayObject> target_;
    GuideUI::Arrows targeArrows_;
    Point drawnAt_;
    bool hasPointed_ = false, isAway_ = false;
    engine::Timer watch_;
};
