#pragma once
#include "core/mvc/IView.h"
#include "engine/base/Timer.h"
#include "engine/display/DisplayObject.h"
#include "features/guide/GuideData.h"

// Finds the control that a step names among the live screens, and waits for the screen that is to hold it.
// It reports once, perhaps inside start(); one that is let go of reports nothing. What is still to come it looks for until it
// is there; when somebody awaits the guide, twenty times.
class TargetLookup : public engine::Object {
public:
    explicit TargetLookup(TutorData step, bool isAwaited = false) : step_(std::move(step)), isAwaited_(isAwaited) {}

    Callback<void(engine::DisplayObject& target)> onFound;
    Callback<void(const std::string& why)> onFailed;
    void start();
    bool leadsTo(const engine::DisplayObject& target);  // still: a list may show another row there by now

    static bool isOnScreen(const engine::DisplayObject& object);

private:
    enum class Wait { none, panel, card, retry };
    struct Sight {
        Value object;
        Wait wait = Wait::none;
    };

    void updateTargetUI();
    Sight look();
    Sight follow(const Value& from, const std::string& segment);
    bool mustWaitFor(IView& screen);
    void waitFor(Wait what);
    void timedOut();
    void panelOpened();
    void cardArrived();
    void fail(const std::string& why);
    void stop();

    TutorData step_;
    bool isAwaited_;
    Wait waitingFor_ = Wait::none;
    bool isInPanel_ = false, isPanelComing_ = false, hasCardArrived_ = false;
    bool hasMetList_ = false, hasMetPager_ = false;  // each is given a moment to lay itself out
    int waitsSince_ = 0;                             // the frame in which it began to wait for that
    int tries_ = 0;                                  // a card that is met only in a later one has no entrance to wait for
    engine::Timer nextLook_, waitTimeout_;
};
