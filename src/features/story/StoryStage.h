#pragma once
#include <list>

#include "core/ui/controls/Text.h"
#include "engine/base/Timer.h"
#include "engine/display/Tween.h"
#include "engine/display/shapes.h"
#include "features/story/StoryData.h"

// Where a story is played, in front of everything else: a backdrop, the elements between two black bars, and a
// sheet that takes every touch. It performs one action at a time.
class StoryStage : public engine::Container {
public:
    void init() override;

    void show();
    void close() { removeFromParent(); }
    virtual void clear();  // an action under way never reports

    void switchStoryUI(const StoryData& story);
    void showCurtain();
    void setUIByXml(const Xml& xml, int32_t id = -1);
    Ref<engine::DisplayObject> getTarget(int32_t id) const;

    // Reports once; inside this call when there is nothing to wait for.
    void doAction(StoryActionData action, Callback<void()> ended);

protected:
    Ref<engine::Container> guideUI;  // holds the elements

private:
    struct Motion {
        Ref<engine::DisplayObject> element;
        engine::Tween::Targets ends;
        bool autoclear;
        engine::Tween tween, clock;  // the clock is the stage's own, and goes on when the element has gone
    };

    bool startAction(const StoryActionData& action);  // false without its element
    void tweenComplete(std::list<Motion>::iterator motion);
    void cutTweensShort();
    void awaitCondition();
    void storyClick(engine::TouchEvent& touch);
    void actionEnd();
    void removeElementsOf(const StoryActionData& action);

    Ref<engine::Quad> maskBg_, touchUI_;
    Ref<engine::Container> curtain_;
    Ref<Text> goonClickTxt_;
    std::map<int32_t, Xml> templates_;
    std::map<int32_t, Ref<engine::DisplayObject>> uiDict_;

    StoryActionData acData_;
    Callback<void()> acComplete_;
    std::list<Motion> tweens_;
    engine::Timer timeOut_;
};
