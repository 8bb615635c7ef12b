/*
 * Leads the player through a queue of steps, each with optional stories before and after it. A
 * step looks up its target, listens for a tap on it, points at it and then watches it on a timer,
 * until the tap runs the callback and moves on to the next step. Stories and lookups answer late,
 * so turn_ is raised whenever the guide changes course, and a story or glide that carries an older
 * number is ignored.
 */
#include "features/guide/Guide.h"

#include "core/mvc/registry.h"
#include "features/platform/Analytics.h"
#include "features/town/MainSceneView.h"

namespace {
constexpr double watchMs = 30, lookAgainMs = 500;
constexpr double longestGlideMs = 1000;  // one that is cut short does not report

Point cornerOf(const engine::DisplayObject& target)
{
    // The position is that of the pivot: x 100 with a pivot of 30 puts the left edge at 70 in the
    // parent, which then converts it to the stage.
    return target.parent()->toStage({target.x() - target.pivotX(), target.y() - target.pivotY()});
}

}  // namespace

void Guide::start() { playStory(data.preStory, {this, &Guide::nextTutor}); }

void Guide::playStory(const std::string& id, Callback<void()> then)
{
    if (id.empty()) return then();
    // A later story, a tap or standBack() raises turn_, so the end of this story then no longer
    // calls its continuation.
    story_->readyStory(id, {this, [this, then, turn = ++turn_] {
                                if (turn == turn_) then();
                            }});
    view_->showWait();  // while it loads
}

void Guide::interlude(const std::string& id)
{
    if (id.empty()) return;
    standBack();
    // Once steps have begun, the story ends the guide; before that, it leads into the first step
    // or, for a battle wave, to the callback.
    if (hasBegunSteps_) return playStory(id, onEnd);
    playStory(id, {this, data.battleWave.empty() ? &Guide::nextTutor : &Guide::runCallback});
}

bool Guide::isNextTarget(std::string_view function, int32_t argument) const
{
    return !data.tutors.empty() && data.tutors.front().function() == std::pair(std::string(function), argument);
}

void Guide::nextTutor()
{
    // The finished step is set aside for its end story, and curTutorData_ stays empty until
    // beginStep() takes the next one.
    const std::optional<TutorData> before = std::exchange(curTutorData_, std::nullopt);
    playStory(before ? before->endStory : "", {this, &Guide::doTutor});
}

void Guide::doTutor()
{
    hasBegunSteps_ = true;
    onStep();
    if (data.tutors.empty()) return playStory(data.endStory, onEnd);
    playStory(data.tutors.front().preStory, {this, &Guide::beginStep});
}

void Guide::beginStep()
{
    curTutorData_ = std::move(data.tutors.front());
    // Taken off the queue at once, so that isNextTarget() sees the step after this one.
    data.tutors.pop_front();
    hasPointed_ = isAway_ = false;
    if (curTutorData_->uiList.empty()) return runCallback();
    view_->showWait();
    lookForTarget();
}

void Guide::lookForTarget()
{
    lookup_ = make<TargetLookup>(*curTutorData_, bool(curTutorCallback));
    lookup_->onFound = {this, &Guide::targetFound};
    lookup_->onFailed = {this, [this](const std::string& why) {
                             if (mayWait()) return watch_.once(lookAgainMs, {this, &Guide::lookForTarget});
                             Analytics::onEventLabel("引导Error", "ID:" + toText(data.id) + "\r\n" + why);
                             onEnd();
                         }};
    lookup_->start();
}

void Guide::targetFound(engine::DisplayObject& target)
{
    target_ = &target;
    onTarget(target);
    if (target.onTouch().empty())
        target.onTouch().add({this, &Guide::targetTouched});
    else
        target.on(ComponentEvent::TRIGGERED, {this, &Guide::targetTapped});

    const auto [function, building] = curTutorData_->function();
    if (function != "Build") return updateGuideUI();
    watch_.once(longestGlideMs, {this, &Guide::updateGuideUI});
    View::mainScene().content()->moveMainScene(building, true, {this, [this, turn = turn_] {
                                                                    if (turn == turn_) updateGuideUI();
                                                                }});
}

void Guide::updateGuideUI()
{
    // The watch starts even without a target, because watchTarget() is what looks for a new one.
    watch_.every(watchMs, {this, &Guide::watchTarget});
    if (!target_) return;
    view_->removeGuide();
    GuideUI::clearArrows(targeArrows_);
    targeArrows_ = view_->updateGuideUI(curTutorData_->uiList, target_.get());
    hasPointed_ = !targeArrows_.empty();
    drawnAt_ = target_->parent() ? cornerOf(*target_.get()) : Point();
    view_->standAside(GuideUI::isCovered(*target_.get()));
}

void Guide::watchTarget()
{
    const bool isIt = target_ && lookup_->leadsTo(*target_.get()), isThere = isIt && TargetLookup::isOnScreen(*target_.get());
    if (isIt && !isThere && mayWait()) {  // it goes on listening, in case another guide takes over
        isAway_ = true;
        for (const auto& arrow : targeArrows_) arrow->visible(target_->visible());
        return view_->standAside(true);
    }
    // A target that was away is dropped and looked up afresh, which also draws its arrows again.
    if (!isThere || std::exchange(isAway_, false)) {
        dropTarget();
        view_->removeGuide();
        return lookForTarget();
    }
    // A shift of half a pixel is let pass; one of a whole pixel or more draws the guide again at
    // the new place.
    if ((cornerOf(*target_.get()) - drawnAt_).length() >= 1) return updateGuideUI();
    view_->standAside(GuideUI::isCovered(*target_.get()));
}

// Nothing holds a player whom only an arrow leads, so she comes back to it when she likes. A battle does not wait for that.
bool Guide::mayWait() const
{
    return hasPointed_ && !curTutorCallback &&
           std::ranges::find(curTutorData_->uiList, "shape", &TutorUIData::type) == curTutorData_->uiList.end();
}

void Guide::targetTouched(const engine::TouchEvent& touch)
{
    if (touch.phase == engine::TouchPhase::ended) targetTapped();
}

// Before the control's own action.
void Guide::targetTapped()
{
    // The handlers below may release the last other reference to this guide, so it holds itself
    // until the method ends.
    const Ref<Guide> alive(this);
    dropTarget();
    onTap(*this);
    view_->removeGuide();
    const int turn = ++turn_;
    runCallback();
    // The callback may have started a story or ended the guide, which raises turn_; going on from
    // here as well would run two courses at once.
    if (turn == turn_ && data.battleWave.empty()) nextTutor();
}

void Guide::dropTarget()
{
    watch_.stop();
    GuideUI::clearArrows(std::exchange(targeArrows_, {}));
    engine::DisplayObject* target = std::exchange(target_, nullptr).get();
    if (!target) return;
    // targetFound() added only one of these two listeners and does not note which, so both are
    // removed.
    target->onTouch().remove({this, &Guide::targetTouched});
    target->off(ComponentEvent::TRIGGERED, {this, &Guide::targetTapped});
}

void Guide::standBack()
{
    // Stops what is pending but leaves the target and its arrows alone; end() drops those too.
    ++turn_;
    lookup_ = nullptr;
    watch_.stop();
}

void Guide::end()
{
    standBack();
    dropTarget();
}
