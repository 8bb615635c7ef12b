#pragma once
#include <deque>

#include "core/mvc/ICache.h"
#include "core/names.h"
#include "engine/base/Timer.h"
#include "engine/display/Container.h"
#include "engine/display/Skeleton.h"

// Shows one skeletal animation, named "skeleton|animation". It takes no touches. A one-shot effect
// (neither looping nor staying) is gone when it has played. What does not loop and cannot be had
// counts as played in the next frame.
class SkeletonSprite : public engine::Container, public ICache {
public:
    SkeletonSprite() { touchable(false); }

    // Asks for a skeleton, or plays again what it has. The answer to an older request is ignored.
    void initRes(const std::string& animation, Callback<void()> loaded = {}, bool loop = false, bool autoClear = true);

    Callback<void(SkeletonSprite&)> loopComplete;  // it has played through, each time
    bool loop = false, autoClear = false;
    const std::string& curAni() const { return animation_; }
    const Ref<engine::Skeleton>& armature() const { return armature_; }  // empty while it loads

    void play(const std::string& animation, bool loop, int track = 0);
    void addAniQueue(const std::string& animation, bool loop, double delay = 0, int track = 0);
    void start();  // from its beginning, unless it runs
    void pause();
    void stop() { pause(); }
    void goon();  // from where it stands
    bool isStop() const { return stopped_; }

    bool mirror() const { return mirror_; }
    void mirror(bool on);  // stays until another skeleton is asked for
    using Container::visible;
    void visible(bool value) override;  // hidden, it does not move

    virtual void clear() { destroy(); }  // its animation is over
    void destroy() override;

protected:
    virtual void loaded() {}   // the armature is there
    virtual void completed();  // its animation has played through once more

    // Whether it can be played now. In the debug configuration a dialog names one that the skeleton lacks.
    bool checkAnimation(const std::string& animation) const;

private:
    void attach(const Ref<engine::Skeleton>& armature);
    void replay();

    std::string resource_, animation_;
    Callback<void()> onLoaded_;
    Ref<engine::Skeleton> armature_;
    engine::Timer givingUp_;
    int request_ = 0;
    bool stopped_ = false, mirror_ = false;
    bool isComplete_ = false;  // the last request has been answered
};

// A person. Every action falls back to the looping "idle".
class Role : public SkeletonSprite {
public:
    static constexpr char STAND[] = "idle", ATK[] = "atk", ATK2[] = "atk2", ATK3[] = "atk3", DAMAGED[] = "damaged", ULT[] = "ult";

    // The callback comes once, when this action is over or another takes its place; at once when there is
    // nothing to play it. Appended, the action waits for those before it.
    void doAction(const std::string& action, Callback<void()> over = {}, bool loop = false, bool isAppendAdd = false);
    void randomAction();  // any but "idle" and the current one

protected:
    void completed() override;

private:
    struct Action {
        std::string name;
        bool loop;
        Callback<void()> over;
    };
    void begin(Action action);
    std::deque<Action> waiting_;
    Callback<void()> over_;
    bool playsOnce_ = false;
};
