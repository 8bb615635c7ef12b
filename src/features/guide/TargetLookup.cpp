/*
 * Follows a step's path from a screen down to a control, and looks again on a timer until that can
 * be tapped. look() walks the path once without calling anybody; updateTargetUI() judges the
 * result and either reports through onFound or onFailed, or has waitFor() plan the next look.
 * There are three reasons to wait: a panel that is opening, a card that has not arrived, and a
 * part that is not there yet. Both reports come after stop(), so no timer or notification follows
 * them.
 */
#include "features/guide/TargetLookup.h"

#include "core/log/Log.h"
#include "core/mvc/registry.h"
#include "core/ui/controls/List.h"
#include "core/ui/controls/Page.h"
#include "core/ui/panels/EffectManager.h"
#include "core/utils/StringUtils.h"
#include "engine/base/Loop.h"
#include "engine/base/mistakes.h"
#include "widgets/Card.h"

namespace {

constexpr double retryMs = 500, longestOpeningMs = 1500;
constexpr int leastFrames = 40;  // of an opening: while the device hangs, no answer can be heard
constexpr double glanceMs = 30;  // a panel without a transition announces nothing
constexpr int mostTries = 20;    // when a battle waits

// "#Stage:3" is short for "stagemap.getStageById(3)".
constexpr std::pair<std::string_view, const char*> targetFunctions[] = {
    {"Build", "mainScene.getBuildByID"},
    {"Stage", "stagemap.getStageById"},
    {"MainBottom", "mainView.mainBottomPanel.getBtnByIndex"},
    {"BattleHead", "battle.getHead"},
    {"StageParty", "stageparty.getHeadList"},
};

// A function name that the table lacks gives an empty path.
std::string pathOf(const TutorData& step)
{
    if (step.funList.empty()) return step.target;
    const auto [name, argument] = step.function();
    const auto function = std::ranges::find(targetFunctions, name, &std::pair<std::string_view, const char*>::first);
    return function == std::end(targetFunctions) ? "" : function->second + ("(" + toText(argument) + ")");
}

// A red dot is tapped on what has it.
engine::DisplayObject* tappable(engine::DisplayObject* object)
{
    while (object && !object->touchable()) object = object->parent();
    return object;
}

}  // namespace

// An object can be visible itself and still be hidden by something above it, so the whole chain is
// checked.
bool TargetLookup::isOnScreen(const engine::DisplayObject& object)
{
    for (const engine::DisplayObject* up = &object; up; up = up->parent())
        if (!up->visible()) return false;
    return object.stage();
}

// The first look is taken at once, so onFound or onFailed may be called before this returns.
void TargetLookup::start()
{
    Core::subscribeNotification(NotificationConst::NOTIFY_OPEN_PANEL_EFFECT_COMPLETE, {this, &TargetLookup::panelOpened});
    Core::subscribeNotification(NotificationConst::GUIDE_VIEW_COMPLETE, {this, &TargetLookup::cardArrived});
    updateTargetUI();
}

void TargetLookup::updateTargetUI()
{
    // A callback may drop the last reference to this lookup.
    const Ref<TargetLookup> alive(this);
    const auto [object, wait] = look();
    if (wait != Wait::none) return waitFor(wait);

    auto* target = object.is<engine::DisplayObject>();
    // A disabled control ends the search straight away instead of being waited for.
    if (auto* control = object.is<Component>(); control && control->touchable() && !control->enabled()) {
        Log::debug("当前组件不可用");
        return fail("未找到对象:");
    }
    if (target && isOnScreen(*target)) {
        stop();
        return onFound(*tappable(target));
    }
    Log::debug("Guide没有找到目标对象 : " + step_.targetText());
    // What exists but is hidden may still appear, and so may the parts of a panel; anywhere else
    // the search fails now.
    if (target || isInPanel_) return waitFor(Wait::retry);
    fail("未找到对象:");
}

// While a panel or a card is still on its way the answer is yes, so a transition does not count as
// the loss of the target.
bool TargetLookup::leadsTo(const engine::DisplayObject& target)
{
    const auto [object, wait] = look();
    return wait == Wait::none ? tappable(object.is<engine::DisplayObject>()) == &target : wait != Wait::retry;
}

TargetLookup::Sight TargetLookup::look()
{
    const std::vector<std::string> segments = StringUtils::split(pathOf(step_), '.');
    IView* screen = segments.empty() ? nullptr : View::find(segments[0]);
    if (!screen) return {};
    if (mustWaitFor(*screen)) return {.wait = Wait::panel};

    // The walk starts at the screen's content, or at the screen itself if it has none.
    Sight sight{screen->content() ? Value(screen->content()) : Value(screen)};
    if (!Parts::of(sight.object)) return {};  // a scene that is not on
    for (const std::string& segment : std::span(segments).subspan(1)) {
        if (sight.object.isNone()) return {.wait = Wait::retry};
        sight = follow(sight.object, segment);
        if (sight.wait != Wait::none) break;
        // Only before the first retry; after that a card is passed without waiting for its
        // notification.
        if (sight.object.is<Card>() && !hasCardArrived_ && tries_ == 0) return {.wait = Wait::card};
        // The first pager met costs one retry, whatever it shows; the next look goes through it.
        if (sight.object.is<Pager>() && !std::exchange(hasMetPager_, true)) return {.wait = Wait::retry};
    }
    return sight;
}

// "name", "name(argument)" or "name[index]". What the object has not got is passed over.
TargetLookup::Sight TargetLookup::follow(const Value& from, const std::string& segment)
{
    // For "getBuildByID(9)" open is 12 and close 14, so the argument is the one character at 13.
    // Without brackets both are npos, and the whole segment is the name.
    const size_t open = segment.find_first_of("[("), close = segment.find_first_of("])");
    const std::string name = segment.substr(0, open);
    const Value argument = open < close ? segment.substr(open + 1, close - open - 1) : "";
    const bool isElement = open < close && segment[open] == '[';

    const Parts* parts = Parts::of(from);
    if (!parts || !parts->hasPart(name)) {
        engine::noteMistake("guide", step_.targetText() + " passes over " + name);
        // A plain name stays on the same object, so the next segment is tried there; a missing
        // element yields none, which look() answers with a retry if more segments follow.
        return {isElement ? Value() : from};
    }
    const Value part = parts->part(name, argument);
    if (!isElement) return {part};
    if (part.kind() == Value::Kind::list) return {part[argument.integer()]};
    const List* list = part.is<List>();
    if (!list) return {part};
    if (!std::exchange(hasMetList_, true)) return {.wait = Wait::retry};
    // A roleID above 0 takes the place of the index in the path.
    return {step_.roleID > 0 ? parts->part("entryOf", step_.roleID) : Value(list->getRenderByIndex(argument.integer()))};
}

// Also leaves two facts for later: isInPanel_ for updateTargetUI() and isPanelComing_ for
// waitFor().
bool TargetLookup::mustWaitFor(IView& screen)
{
    const auto* panel = dynamic_cast<BasePanel*>(screen.content());
    isInPanel_ = panel;
    isPanelComing_ = panel && panel->isWanted();
    return panel && (!panel->isShown() || EffectManager::instance().isMoveing(panel->UID));
}

void TargetLookup::waitFor(Wait what)
{
    // The time limit belongs to one kind of wait: repeated glances for the same reason do not
    // renew it, a change of reason does.
    const bool isNew = std::exchange(waitingFor_, what) != what;
    // Retries are limited only for an awaited lookup: the 21st fails, after 20 pauses of 500 ms,
    // about ten seconds.
    if (what == Wait::retry && ++tries_ > mostTries && isAwaited_) return fail("未找到对象:");
    if (isNew) {
        waitsSince_ = engine::Loop::instance().turns();
        waitTimeout_.once(longestOpeningMs, {this, &TargetLookup::timedOut});
    }
    // Neither a retry nor a panel that is wanted runs against the clock.
    if (what == Wait::retry || (what == Wait::panel && isPanelComing_)) waitTimeout_.stop();
    nextLook_.once(what == Wait::retry ? retryMs : glanceMs, {this, &TargetLookup::updateTargetUI});
}

// Both limits must be passed: if only 25 turns of the loop fit into the 1500 ms, it checks again
// every 30 ms until there are 40.
void TargetLookup::timedOut()
{
    const int frames = engine::Loop::instance().turns() - waitsSince_;
    if (frames < leastFrames) return waitTimeout_.once(glanceMs, {this, &TargetLookup::timedOut});
    fail("等待面板初始化超时退出引导 --- ");
}

// Another panel has come first: the player may take her time with it.
void TargetLookup::panelOpened()
{
    if (waitingFor_ == Wait::panel) waitTimeout_.stop();
}

// Just sets the flag; the look already planned picks it up.
void TargetLookup::cardArrived() { hasCardArrived_ = true; }

void TargetLookup::fail(const std::string& why)
{
    const Ref<TargetLookup> alive(this);
    stop();
    onFailed(why + step_.targetText());
}

// Must name the same notifications and methods as start(), so that both subscriptions are taken
// back.
void TargetLookup::stop()
{
    nextLook_.stop();
    waitTimeout_.stop();
    Core::unsubscribeNotification(NotificationConst::NOTIFY_OPEN_PANEL_EFFECT_COMPLETE, {this, &TargetLookup::panelOpened});
    Core::unsubscribeNotification(NotificationConst::GUIDE_VIEW_COMPLETE, {this, &TargetLookup::cardArrived});
}
