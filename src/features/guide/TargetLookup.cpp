#include "features/guide/TargetLookup.h"

#include "core/log/Log.h"
#include "core/mvc/registry.h"
#include "core/ui/controls/List.h"
#include "core/ui/controls/Page.h"
#include "core/ui/panels/EffectManager.h"
#include "core/utils/StringUtils.h"
#include "features/battle/BattleView.h"
#include "features/party/StagePartyView.h"
#include "features/pve/PveController.h"
#include "features/pve/StageMapView.h"
#include "features/secr/CharListView.h"
#include "features/secr/CharSelectView.h"
#include "features/town/MainSceneView.h"
#include "features/town/MainView.h"
#include "widgets/Card.h"

namespace {

constexpr double retryMs = 500, longestOpeningMs = 1500;
constexpr double glanceMs = 30;  // a panel without a transition announces nothing
constexpr int mostTries = 20;

// What a screen can be asked for: as "#Stage:3", or on a path as "stagemap.getStageById(3)".
struct TargetFunction {
    std::string_view name, getter, method;
    Value (*find)(int32_t argument);
};
constexpr TargetFunction targetFunctions[] = {
    {"Build", "mainScene", "getBuildByID",
     [](int32_t id) { return View::mainScene().content() ? Value(View::mainScene().content()->getBuildByID(id)) : Value(); }},
    {"Stage", "stagemap", "getStageById",
     [](int32_t id) { return Value(View::stagemap().getStageById(id == -1 ? Controller::pve().stageCur : id)); }},
    {"MainBottom", "mainView", "getBtnByIndex",
     [](int32_t index) { return Value(View::mainView().mainBottomPanel().getBtnByIndex(index)); }},
    {"BattleHead", "battle", "getHead", [](int32_t pos) { return Value(View::battle().getHead(pos)); }},
    {"StageParty", "stageparty", "getHeadList", [](int32_t slot) { return Value(View::stageparty().getHeadList(slot)); }},
};

Value propertyOf(const Value& object, std::string_view name, const Value& otherwise)
{
    if (const Parts* parts = Parts::of(object); parts && parts->hasPart(name)) return parts->part(name);
    if (auto* pager = object.is<Pager>(); pager && name == "curShowRenderer") return pager->curShowRenderer();
    if (auto* bars = object.is<MainView>(); bars && name == "mainBottomPanel") return &bars->mainBottomPanel();
    return otherwise;
}

}  // namespace

bool TargetLookup::isOnScreen(const engine::DisplayObject& object)
{
    for (const engine::DisplayObject* up = &object; up; up = up->parent())
        if (!up->visible()) return false;
    return object.stage();
}

void TargetLookup::start()
{
    Core::subscribeNotification(NotificationConst::NOTIFY_OPEN_PANEL_EFFECT_COMPLETE, {this, &TargetLookup::panelOpened});
    Core::subscribeNotification(NotificationConst::GUIDE_VIEW_COMPLETE, {this, &TargetLookup::cardArrived});
    updateTargetUI();
}

void TargetLookup::updateTargetUI()
{
    const Ref<TargetLookup> alive(this);
    const auto [object, wait] = step_.funList.empty() ? byPath() : byFunction();
    if (wait != Wait::none) return waitFor(wait);

    auto* target = object.is<engine::DisplayObject>();
    if (auto* control = object.is<Component>(); control && !control->enabled()) {
        Log::debug("当前组件不可用");
        return fail("未找到对象:");
    }
    if (target && isOnScreen(*target)) {
        stop();
        return onFound(*target);
    }
    Log::debug("Guide没有找到目标对象 : " + step_.targetText());
    if (target || isInPanel_) return waitFor(Wait::retry);
    fail("未找到对象:");
}

TargetLookup::Sight TargetLookup::byFunction()
{
    const auto [name, argument] = step_.function();
    const auto function = std::ranges::find(targetFunctions, name, &TargetFunction::name);
    if (function == std::end(targetFunctions)) return {};
    if (mustWaitFor(*View::find(function->getter))) return {.wait = Wait::panel};
    return {function->find(argument)};
}

TargetLookup::Sight TargetLookup::byPath()
{
    const std::vector<std::string> segments = StringUtils::split(step_.target, '.');
    IView* screen = segments.empty() ? nullptr : View::find(segments[0]);
    if (!screen) return {};
    if (mustWaitFor(*screen)) return {.wait = Wait::panel};

    Sight sight{screen->content() ? Value(screen->content()) : Value(screen)};
    for (const std::string& segment : std::span(segments).subspan(1)) {
        if (sight.object.isNone()) return {.wait = Wait::retry};
        sight = follow(sight.object, segment);
        if (sight.wait != Wait::none) break;
        if (sight.object.is<Card>() && !hasCardArrived_ && tries_ == 0) return {.wait = Wait::card};
        if (sight.object.is<Pager>() && !std::exchange(hasMetPager_, true)) return {.wait = Wait::retry};
    }
    return sight;
}

// What the object has not got is passed over.
TargetLookup::Sight TargetLookup::follow(const Value& from, const std::string& segment)
{
    const size_t open = segment.find_first_of("[(");
    if (open == segment.npos) return {propertyOf(from, segment, from)};

    const std::string name = segment.substr(0, open), rest = segment.substr(open + 1);
    const int32_t argument = engine::textToInt(rest.substr(0, rest.find_first_of("])")));
    if (segment[open] == '[') return element(propertyOf(from, name, {}), argument);
    const auto function = std::ranges::find(targetFunctions, name, &TargetFunction::method);
    const bool isOwn = function != std::end(targetFunctions) && step_.target.starts_with(function->getter);
    return {isOwn ? function->find(argument) : from};
}

TargetLookup::Sight TargetLookup::element(const Value& of, int32_t index)
{
    if (of.kind() == Value::Kind::list) return {of[index]};
    const List* list = of.is<List>();
    if (!list) return {of};
    if (!std::exchange(hasMetList_, true)) return {.wait = Wait::retry};
    if (step_.roleID <= 0) return {list->getRenderByIndex(index)};
    if (step_.target.starts_with("charListView")) return {View::charListView().entryOf(step_.roleID)};
    if (step_.target.starts_with("charSelect")) return {View::charSelect().entryOf(step_.roleID)};
    return {};
}

bool TargetLookup::mustWaitFor(IView& screen)
{
    const auto* panel = dynamic_cast<BasePanel*>(screen.content());
    isInPanel_ = panel;
    isPanelComing_ = panel && panel->isWanted();
    return panel && (!panel->isShown() || EffectManager::instance().isMoveing(panel->UID));
}

void TargetLookup::waitFor(Wait what)
{
    const bool isNew = std::exchange(waitingFor_, what) != what;
    if (what == Wait::retry && ++tries_ > mostTries) return fail("未找到对象:");
    if (isNew) waitTimeout_.once(longestOpeningMs, [this] { fail("等待面板初始化超时退出引导 --- "); });
    if (what == Wait::retry || (what == Wait::panel && isPanelComing_)) waitTimeout_.stop();
    nextLook_.once(what == Wait::retry ? retryMs : glanceMs, {this, &TargetLookup::updateTargetUI});
}

// Another panel has come first: the player may take her time with it.
void TargetLookup::panelOpened()
{
    if (waitingFor_ == Wait::panel) waitTimeout_.stop();
}

void TargetLookup::cardArrived() { hasCardArrived_ = true; }

void TargetLookup::fail(const std::string& why)
{
    const Ref<TargetLookup> alive(this);
    stop();
    onFailed(why + step_.targetText());
}

void TargetLookup::stop()
{
    nextLook_.stop();
    waitTimeout_.stop();
    Core::unsubscribeNotification(NotificationConst::NOTIFY_OPEN_PANEL_EFFECT_COMPLETE, {this, &TargetLookup::panelOpened});
    Core::unsubscribeNotification(NotificationConst::GUIDE_VIEW_COMPLETE, {this, &TargetLookup::cardArrived});
}
