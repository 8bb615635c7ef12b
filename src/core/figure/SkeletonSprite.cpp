#include "core/figure/SkeletonSprite.h"

#include "core/figure/SkeletonManager.h"
#include "core/log/Log.h"
#include "engine/random.h"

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
    if (resource == resource_ && name == animation_) {
        if (complete_ && !name.empty()) play(name, loop);
        return;
    }
    resource_ = resource;
    animation_ = name;
    complete_ = false;
    SkeletonManager::getArmature(animation, {this, [this, request = ++request_](const Ref<engine::Skeleton>& armature) {
                                     if (request == request_) this->loaded(armature);
                                 }});
}

void SkeletonSprite::loaded(const Ref<engine::Skeleton>& armature)
{
    dropArmature();
    Callback<void()> told = std::exchange(onLoaded_, nullptr);
    told();
    if (destroyed() || !armature) return;
    complete_ = true;
    armature_ = armature;
    armature_->scaleX(mirror_ ? -1 : 1);
    armature_->onComplete = {this, &SkeletonSprite::completed};
    armature_->onEvent = {this, [this](const std::string& name) {
                              if (name == EVENT_STOP) stop();
                          }};
    add(armature_);
    if (!stopped_) start();
}

void SkeletonSprite::completed(int, int)
{
    Ref<SkeletonSprite> self(this);
    Callback<void(SkeletonSprite&)> told = loopComplete;
    told(*this);
    if (!destroyed() && !loop && autoClear) clear();
}

void SkeletonSprite::play(const std::string& animation, bool loops, int track)
{
    animation_ = animation;
    if (!armature_) return;
    if (!armature_->data()->has(animation)) return Log::info("Help:" + resource_ + "|" + animation + " 不存在.");
    armature_->set(animation, loops, track);
}

void SkeletonSprite::addAniQueue(const std::string& animation, bool loops, double delay, int track)
{
    if (armature_) armature_->add(animation, loops, delay, track);
}

void SkeletonSprite::start()
{
    const bool rested = armature_ && !armature_->running();
    goon();
    if (rested && !animation_.empty()) play(animation_, loop);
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
    if (value) start();
    else stop();
}

void SkeletonSprite::dropArmature()
{
    if (armature_) std::exchange(armature_, nullptr)->destroy();
}

void SkeletonSprite::destroy()
{
    ++request_;
    armature_ = nullptr;
    Container::destroy();
}

void Role::doAction(const std::string& action, Callback<void()> over, bool loops, bool isAppendAdd)
{
    if (!armature() || !armature()->data()->has(action)) {
        if (!armature()) play(action, loops);  // when it has come
        return over();
    }
    if (isAppendAdd) {
        over_.push_back(std::move(over));
        return addAniQueue(action, loops);
    }
    auto replaced = std::exchange(over_, {});
    over_.push_back(std::move(over));
    play(action, loops);
    for (auto& callback : replaced) callback();
}

void Role::completed(int track, int loops)
{
    Ref<Role> self(this);
    Callback<void()> over;
    if (!over_.empty()) {
        over = std::move(over_.front());
        over_.pop_front();
    }
    if (over_.empty() && curAni() != STAND) play(STAND, true);
    over();
    if (!destroyed()) SkeletonSprite::completed(track, loops);
}

void Role::randomAction()
{
    if (!armature()) return;
    std::vector<std::string> actions = armature()->data()->animations();
    std::erase_if(actions, [this](const std::string& action) { return action == STAND || action == curAni(); });
    if (actions.empty()) return;
    doAction(actions[size_t(engine::randomReal() * double(actions.size()))]);
}
