/*
 * Builds the town from the login's list of functions and keeps each building by its id. Server
 * notifications then light dots or refresh single buildings through that map, and moveMainScene()
 * brings a building into the middle of the window. MainSceneView makes the scene on the first
 * show() and holds it until destroy().
 */
#include "features/town/MainSceneView.h"

#include "core/mvc/registry.h"
#include "core/res/URLConst.h"
#include "core/sys/Global.h"
#include "features/login/LoginController.h"
#include "model/BuildConst.h"
#include "model/NewEventConst.h"
#include "widgets/parts.h"

DEFINE_SCREEN(mainScene, MainSceneView)

namespace {

// Notices that are not listed here light nothing in the town.
const std::map<int32_t, int32_t> buildingOfNotice = {
    {NewEventConst::BONUS_FREE, BuildConst::BUILD_LUCKY_DRAW}, {NewEventConst::ARENA_BATTLE_REPORT, BuildConst::BUILD_PVP},
    {NewEventConst::MAIL, BuildConst::BUILD_POSTOFFICE},       {NewEventConst::GUILD_APPLY, BuildConst::BUILD_GUILD},
    {NewEventConst::GUILD_JOIN, BuildConst::BUILD_GUILD},      {NewEventConst::GUILD_KICK, BuildConst::BUILD_GUILD},
};

}  // namespace

void MainScene::configUI()
{
    name("town");
    sceneId = SceneId::town;
    loadBackGound(URLConst::MAP_10000, true);
    part("getBuildByID", [this](const Value& id) { return getBuildByID(id.integer()); });
    Core::subscribeNotification(NotificationConst::NOTIFY_NEW_EVENT_SERVER, {this, &MainScene::updateDots});
    Core::subscribeNotification(NotificationConst::NOTIFY_UPDATE_BUILD_INFO_DATA, {this, &MainScene::updateBuilding});
    // The list is read just once. Later changes come through updateBuilding(), which can refresh a
    // building but not add one.
    for (const LoginFunctionInfoData& function : Controller::login().buildDataList) {
        auto building = make<BuildItenRender>();
        addItem(building);
        building->setData(function);
        buildings_[function.id] = building;
    }
}

BuildItenRender* MainScene::getBuildByID(int32_t buildID) const
{
    auto found = buildings_.find(buildID);
    return found == buildings_.end() ? nullptr : found->second.get();
}

void MainScene::moveMainScene(int32_t buildID, bool isShowEffect, Callback<void()> effectCompleteBack)
{
    const BuildItenRender* building = getBuildByID(buildID);
    // For an unknown building nothing moves, and the callback is not called.
    if (!building) return;
    // With a window 1000 wide, a full width of 1200 and a building at 800, this is 500 - 800 + 200
    // = -100 before bounded() limits it.
    const int32_t target = toInt(bounded((Global::WIN_WIDTH >> 1) - building->x() + Global::FULL_WIDTH - Global::WIN_WIDTH));
    if (isShowEffect)
        addTween(target, std::move(effectCompleteBack));
    else
        x(target);
}

void MainScene::updateDots(const Notification& note)
{
    for (const auto& [key, value] : note.args[0].as<std::vector<LoginCommonInfoData>>()) {
        auto found = buildingOfNotice.find(key);
        // A dot whose notice is missing from the list stays as it was, unlike those of the middle
        // bar.
        if (found == buildingOfNotice.end()) continue;
        if (BuildItenRender* building = getBuildByID(found->second)) building->eventDot(value == 1);
    }
}

void MainScene::updateBuilding(const Notification& note)
{
    const auto function = note.args[0].as<LoginFunctionInfoData>();
    if (BuildItenRender* building = getBuildByID(function.id)) building->setData(function);
}

void MainSceneView::show()
{
    // A scene that is already there is shown again, with its position and dots.
    if (!scene_) scene_ = make<MainScene>();
    View::switchScene(*this);
}

void MainSceneView::destroy() { discard(scene_); }
