/*
 * Plays story actions on screen, one at a time. doAction() finishes whatever still moves and
 * starts the new change or group; once the last motion has landed, awaitCondition() chooses
 * between a timer, a touch and an immediate end, and actionEnd() reports through acComplete_. A
 * finished touch goes straight to actionEnd(), even in mid-motion. Elements are found by id in
 * uiDict_ and built from templates_ when missing, so switchStoryUI() has to come before the first
 * action.
 */
#include "features/story/StoryStage.h"

#include "core/mvc/registry.h"
#include "core/res/lang.h"
#include "core/sys/Global.h"
#include "core/ui/panels/Screen.h"
#include "features/story/ChatMsg.h"
#include "features/story/storyElements.h"

namespace {

constexpr double AC_WAITTIME = 1;  // seconds
constexpr double curtainWidth = 900, curtainHeight = 100, curtainSeconds = 0.5;

void speak(ChatMsg& bubble, const std::string& msg, const engine::Tween::Targets& ends)
{
    if (!msg.empty()) bubble.text(msg);
    bubble.validate();
    // The text is laid out for the size the bubble will reach, not for the sizes it passes through
    // on the way.
    for (const auto& [property, end] : ends) {
        if (property == "width") bubble.refreshTextW(toInt(end));
        if (property == "height") bubble.refreshTextH(toInt(end));
    }
}

void jumpTo(engine::DisplayObject& element, const engine::Tween::Targets& ends)
{
    if (element.destroyed()) return;
    for (const auto& [property, end] : ends) element.property(property, end);
}

}  // namespace

void StoryStage::init()
{
    add(guideUI = make<engine::Container>());
    maskBg_ = make<engine::Quad>(1, 1, 0);
    touchUI_ = make<engine::Quad>(1, 1, 0);
    touchUI_->name("story");
    touchUI_->alpha(0.001);
    touchUI_->onTouch().add({this, &StoryStage::storyClick});
    curtain_ = make<engine::Container>();
    curtain_->touchable(false);

    goonClickTxt_ = make<Text>();
    goonClickTxt_->name("story_hint");
    goonClickTxt_->width(200);
    goonClickTxt_->height(60);
    goonClickTxt_->color(0x29CC29);
    goonClickTxt_->size(30);
    goonClickTxt_->bold(true);
    goonClickTxt_->align("center");
    goonClickTxt_->valign("center");
    goonClickTxt_->touchable(false);
}

void StoryStage::show()
{
    if (!parent()) View::screen().guide->add(this);
}

void StoryStage::clear()
{
    // Dropped first, so nothing below can report to a story that is being put away.
    acComplete_ = {};
    timeOut_.stop();
    cutTweensShort();
    maskBg_->removeFromParent();
    touchUI_->removeFromParent();
    goonClickTxt_->removeFromParent();
    curtain_->removeAll(true);
    guideUI->removeAll(true);
    uiDict_.clear();
    templates_.clear();
    close();
}

void StoryStage::switchStoryUI(const StoryData& story)
{
    using namespace Global;
    templates_ = story.dllList;
    maskBg_->size(WIN_WIDTH, WIN_HEIGHT);
    maskBg_->colour(story.ui_backGroundColor);
    maskBg_->alpha(story.ui_backGroundAlpha);
    // The backdrop goes beneath guideUI and the touch sheet above it, so touches meet the sheet
    // before the elements.
    addAt(maskBg_, 0);
    touchUI_->size(WIN_WIDTH, WIN_HEIGHT);
    add(touchUI_);
    guideUI->place((WIN_WIDTH - FULL_WIDTH) / 2, (WIN_HEIGHT - FULL_HEIGHT) / 2);
    goonClickTxt_->text(getLang("storyGoonTxt"));
    goonClickTxt_->move(WIN_WIDTH - 300, WIN_HEIGHT - curtainHeight);
    show();
}

void StoryStage::showCurtain()
{
    const double width = std::max<double>(curtainWidth, Global::WIN_WIDTH);
    // In a window 640 high the top bar moves from -100 to 0 and the lower one from 740 to 540. If
    // the window is narrower than 900, the bars stick out equally on both sides.
    const auto slideIn = [&](double from, double to) {
        engine::Quad* bar = curtain_->add(make<engine::Quad>(width, curtainHeight, 0));
        bar->place((Global::WIN_WIDTH - width) / 2, from);
        engine::Tween::run(bar, curtainSeconds, {{"y", to}}, {.easing = "easeOut"});
    };
    slideIn(-curtainHeight, 0);
    slideIn(Global::WIN_HEIGHT + curtainHeight, Global::WIN_HEIGHT - curtainHeight);
    add(curtain_);
}

void StoryStage::setUIByXml(const Xml& xml, int32_t id)
{
    const Ref<engine::DisplayObject> element = StoryElement::build(xml);
    if (!element || element->destroyed()) return;
    guideUI->add(element);
    // An id in the XML wins over the one passed in. Start elements without one share -1, where the
    // latest takes over the entry though the earlier ones stay in guideUI.
    const int32_t ownId = engine::textToInt(xml["id"]);
    uiDict_[ownId > 0 ? ownId : id] = element;
}

Ref<engine::DisplayObject> StoryStage::getTarget(int32_t id) const
{
    const auto found = uiDict_.find(id);
    // A destroyed element may still have its entry; taken as missing, it can be built anew from a
    // template.
    if (found == uiDict_.end() || found->second->destroyed()) return {};
    return found->second;
}

void StoryStage::doAction(StoryActionData action, Callback<void()> ended)
{
    timeOut_.stop();
    cutTweensShort();
    goonClickTxt_->removeFromParent();
    acData_ = std::move(action);
    acComplete_ = std::move(ended);

    // A group plays only its nested changes, not its own. A single change without an element ends
    // at once, whatever its condition, or a "click" would hold up the story for nothing.
    if (acData_.acAnimations.empty() && !startAction(acData_)) return actionEnd();
    for (const StoryActionData& nested : acData_.acAnimations) startAction(nested);
    if (tweens_.empty()) awaitCondition();
}

bool StoryStage::startAction(const StoryActionData& action)
{
    if (!getTarget(action.target) && templates_.contains(action.dll)) setUIByXml(templates_[action.dll], action.target);
    const Ref<engine::DisplayObject> element = getTarget(action.target);
    if (!element) return false;

    const engine::Tween::Targets ends = StoryElement::prepare(*element, action.prop);
    const bool takesTime = action.dur > 0;
    if (!takesTime) jumpTo(*element, ends);
    if (const auto bubble = cast<ChatMsg>(element)) speak(*bubble, action.msg, ends);
    if (!takesTime) {
        if (action.autoclear) element->destroy();
        return true;
    }
    // The clock's callback keeps this iterator, which a list leaves valid while other motions come
    // and go.
    const auto motion = tweens_.insert(tweens_.end(), {element, ends, action.autoclear, {}, {}});
    motion->tween = engine::Tween::run(element.get(), action.dur, ends, {.easing = action.ease});
    motion->clock = engine::Tween::run(this, action.dur, {}, {.end = [this, motion] { tweenComplete(motion); }});
    return true;
}

void StoryStage::tweenComplete(std::list<Motion>::iterator motion)
{
    motion->tween.stop();
    jumpTo(*motion->element, motion->ends);
    if (motion->autoclear) motion->element->destroy();
    tweens_.erase(motion);
    // In a group with motions of 1 and 3 seconds, the condition is looked at after 3.
    if (tweens_.empty()) awaitCondition();
}

void StoryStage::cutTweensShort()
{
    for (Motion& motion : std::exchange(tweens_, {})) {
        motion.tween.stop();
        // A clock left running would call tweenComplete() with an iterator to a motion that is
        // gone after this loop.
        motion.clock.stop();
        jumpTo(*motion.element, motion.ends);
        if (motion.autoclear) motion.element->destroy();
    }
}

void StoryStage::awaitCondition()
{
    const size_t colon = acData_.condition.find(':');
    const std::string kind = acData_.condition.substr(0, colon);
    if (kind == "time" || kind == "both") {
        // "time:2.5" gives 2500 ms and a plain "time" 1000; a number that is zero, negative or
        // unreadable gives 0, which still goes through the timer.
        const double seconds = colon == std::string::npos ? AC_WAITTIME : toNumber(acData_.condition.substr(colon + 1));
        timeOut_.once(seconds > 0 ? seconds * 1000 : 0, {this, &StoryStage::actionEnd});
    } else if (kind != "click") {
        return actionEnd();
    }
    add(goonClickTxt_);  // in front of the bar
}

void StoryStage::storyClick(engine::TouchEvent& touch)
{
    if (touch.phase == engine::TouchPhase::ended) actionEnd();
}

void StoryStage::actionEnd()
{
    timeOut_.stop();
    cutTweensShort();
    if (acData_.ec) removeElementsOf(acData_);
    // Comes last and is emptied before the call, for the callback may run doAction(), which puts
    // new data and a new callback in place.
    std::exchange(acComplete_, {})();
}

void StoryStage::removeElementsOf(const StoryActionData& action)
{
    for (const int32_t target : action.allTargets)
        if (const auto entry = uiDict_.extract(target)) entry.mapped()->destroy();
}
