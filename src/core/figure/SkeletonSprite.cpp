/*
 * Shows one skeleton at a time: initRes asks SkeletonManager for it, attach takes the answer,
 * replay sets the animation going and completed reports its end. The answer may come before
 * initRes returns or much later, so each request has a number, and pausing, hiding or naming
 * another animation meanwhile is remembered until attach. Role adds a queue on top, in which
 * completed begins the next action or falls back to "idle".
 */
#include "core/figure/SkeletonSprite.h"

#include "core/alert/Alert.h"
#include "core/figure/SkeletonManager.h"
#include "core/res/Resource.h"
#include "engine/base/random.h"

constexpr char EVENT_STOP[] = "e_stop";

void SkeletonSprite::initRes(const std::string& animation, Callback<void()> loaded, bool loops, bool clears)
{
    mirror_ = false;
    if (animation.empty()) return;
    const size_t bar = animation.find('|');
    const std::string resource = animation.substr(0, bar), name = bar == std::string::npos ? "" : animation.substr(bar + 1);
    loop = loops;
    autoClear = clears;
    onLoaded_ = std::move(loaded);
    // While this same animation is still loading, replay does nothing, and the pending answer will
    // call the callback just stored instead of the earlier one.
    if (resource == resource_ && name == animation_) return replay();
    resource_ = resource;
    animation_ = name;
    isComplete_ = false;
    // A timer left from an animation that could not play would otherwise end the new one.
    givingUp_.stop();
    // After a second initRes request_ is 2, so the answer that carries 1 is dropped. destroy
    // raises the number for the same reason.
    const auto answer = [this, request = ++request_](const Ref<engine::Skeleton>& armature) {
        if (request == request_) attach(armature);
    };
    SkeletonManager::getArmature(animation, {this, answer});
}

void SkeletonSprite::attach(const Ref<engine::Skeleton>& armature)
{
    if (armature_) {
        std::exchange(armature_, nullptr)->destroy();
        stopped_ = false;  // it was the old one that was stopped
    }
    if (!armature) resource_.clear();  // the next request tries again
    // The callback may destroy this sprite or ask for another skeleton, and either makes the
    // armature in hand stale. If it calls play instead, the name is kept and started further down.
    const int request = request_;
    std::exchange(onLoaded_, nullptr)();
    if (destroyed() || request != request_) return;
    isComplete_ = true;
    if (!armature) return replay();
    armature_ = armature;
    armature_->scaleX(mirror_ ? -1 : 1);
    armature_->onComplete = {this, &SkeletonSprite::completed};
    armature_->onEvent = {this, [this](const std::string& name) {
                              if (name == EVENT_STOP) stop();
                          }};
    add(armature_);
    if (!stopped_) start();
    loaded();
}

// What is still loading plays when it has come.
void SkeletonSprite::replay()
{
    if (!isComplete_) return;
    if (!animation_.empty()) play(animation_, loop);
    const bool canPlay = armature_ && (animation_.empty() || armature_->data()->has(animation_));
    // Completion waits for the next frame, so a caller still inside initRes does not lose its
    // sprite to clear there.
    if (!loop && !canPlay) givingUp_.once(0, {this, &SkeletonSprite::completed});
}

void SkeletonSprite::completed()
{
    loopComplete(*this);
    // loopComplete may have destroyed the sprite already.
    if (!destroyed() && !loop && autoClear) clear();
}

bool SkeletonSprite::checkAnimation(const std::string& animation) const
{
    if (!armature_) return false;
    if (armature_->data()->has(animation)) return true;
    if (Resource::settings.DEBUG) Alert::confirm("Help:" + resource_ + "|" + animation + " 不存在.");
    return false;
}

void SkeletonSprite::play(const std::string& animation, bool loops, int track)
{
    // Kept even when it cannot be played yet: replay takes the name from here once the armature
    // has come.
    animation_ = animation;
    if (!checkAnimation(animation)) return;
    givingUp_.stop();
    armature_->set(animation, loops, track);
}

void SkeletonSprite::addAniQueue(const std::string& animation, bool loops, double delay, int track)
{
    if (armature_) armature_->add(animation, loops, delay, track);
}

void SkeletonSprite::start()
{
    // Asked before goon, which sets the armature running. Showing a sprite that already plays
    // therefore does not restart it.
    const bool rested = armature_ ? !armature_->running() : stopped_;
    goon();
    if (rested) replay();
}

void SkeletonSprite::pause()
{
    stopped_ = true;
    if (armature_) armature_->run(false);
}

void SkeletonSprite::goon()
{
    stopped_ = false;
    if (armature_) armature_->run(true);
}

void SkeletonSprite::mirror(bool on)
{
    if (!on) return;
    mirror_ = true;
    if (armature_) armature_->scaleX(-1);
}

void SkeletonSprite::visible(bool value)
{
    Container::visible(value);
    if (value)
        start();
    else
        stop();
}

void SkeletonSprite::destroy()
{
    ++request_;
    armature_ = nullptr;
    loopComplete = nullptr;
    onLoaded_ = nullptr;
    Container::destroy();
}

void Role::doAction(const std::string& action, Callback<void()> over, bool loops, bool isAppendAdd)
{
    if (!armature()) play(action, loops);  // when it has come
    if (!checkAnimation(action)) return over();
    if (isAppendAdd && !curAni().empty()) return waiting_.push_back({action, loops, std::move(over)});
    // Emptied before begin, whose callback may append new actions that must stay in the queue. The
    // replaced ones are told last, when the new action already plays.
    auto replaced = std::exchange(waiting_, {});
    begin({action, loops, std::move(over)});
    for (Action& one : replaced) one.over();
}

void Role::begin(Action action)
{
    Callback<void()> before = std::exchange(over_, std::move(action.over));
    playsOnce_ = !action.loop;
    play(action.name, action.loop);
    // Called last, so that it may itself ask for an action: that one then properly replaces the
    // action just begun.
    before();
}

void Role::completed()
{
    if (!waiting_.empty()) {
        Action next = std::move(waiting_.front());
        waiting_.pop_front();
        begin(std::move(next));
    } else if (curAni() != STAND || playsOnce_) {
        begin({STAND, true, {}});
    }
    if (!destroyed()) SkeletonSprite::completed();
}

void Role::randomAction()
{
    if (!armature()) return;
    std::vector<std::string> actions = armature()->data()->animations();
    std::erase_if(actions, [this](const std::string& action) { return action == STAND || action == curAni(); });
    // With three actions a value of 0.5 gives 1.5, thus index 1. The index stays in range as long
    // as randomReal is below 1.
    if (!actions.empty()) doAction(actions[size_t(engine::randomReal() * double(actions.size()))]);
}
