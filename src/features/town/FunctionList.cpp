/*
 * Turns a building's or a button's number into the view, controller call or server request behind
 * it. Each public function stores the number in functionID first and then branches, so that
 * whatever it opens can already read it. The three small helpers cover the ways that need some
 * state set before they open.
 */
#include "features/town/FunctionList.h"

#include "core/mvc/registry.h"
#include "core/net/Data.h"
#include "features/activity/ActivityMessage.h"
#include "features/guide/GuideManager.h"
#include "features/guild/GuildMessage.h"
#include "features/missions/MissionView.h"
#include "features/pve/PveController.h"
#include "features/rank/RankController.h"
#include "features/shop/ShopBaseView.h"
#include "features/town/MainSceneView.h"
#include "model/BuildConst.h"
#include "model/ShopConst.h"

namespace {

void enterCampaign()
{
    // Reset before the map is entered, so that a value from an earlier visit does not carry over.
    Controller::pve().eliteId = -1;
    Controller::pve().enterMap({}, PveConst::BACK_TO_TOWN);
}

void enterMissions(const char* panelType)
{
    // show() reads panelType, so it has to be set first.
    View::missionView().panelType = panelType;
    View::missionView().show();
}

void goHome()
{
    // show() must come first: it builds the scene that moveMainScene() uses without a check. While
    // a guide exists the street stays where it is.
    View::mainScene().show();
    if (!GuideManager::isExistGuide()) View::mainScene().moveMainScene(BuildConst::BUILD_COMPANY);
}

}  // namespace

void FunctionList::showFunction(int32_t id)
{
    using namespace BuildConst;
    // Set even for a number that no case below knows.
    functionID = id;
    switch (id) {
    case BUILD_COMPANY: return View::Any::company().show();
    case BUILD_STAGE_MAP: return enterCampaign();
    case BUILD_MYSTERIOUS_SHOP: return View::shopBaseView().enter(ShopConst::SHOP_ID_1);
    case BUILD_POSTOFFICE: return View::Any::mail().show();
    case BUILD_OCEAN_SHOP: return View::shopBaseView().enter(ShopConst::SHOP_ID_2);
    case BUILD_BLACK_MARKET_SHOP: return View::shopBaseView().enter(ShopConst::SHOP_ID_3);
    case BUILD_SKYSCRAPER: return View::Any::skyscraperMapView().show();
    case BUILD_PVP: return View::Any::arenaView().show();
    case BUILD_LUCKY_DRAW: return View::Any::luckydrawBaseView().show();
    case BUILD_ANGEL_INVEST: return View::Any::events0BaseView().show();
    case BUILD_EVENTS_2: return View::Any::events1BaseView().show();
    case BUILD_EQUIP_ENCHANTING: return View::Any::enchantBaseView().show();
    // No view is opened here, only the request to enter is sent.
    case BUILD_GUILD: return GuildCGMessage::CG_GUILD_ENTER();
    case BUILD_RANKING: return Controller::rank().openRankPanel();
    }
}

void FunctionList::showStageMap(const MapPlace& place, int32_t back)
{
    // Unlike enterCampaign(), this leaves eliteId as it is.
    functionID = BuildConst::BUILD_STAGE_MAP;
    Controller::pve().enterMap(place, back);
}

void FunctionList::showMainBottomFunction(int32_t id)
{
    using namespace BuildConst;
    // The bottom bar passes the index of its button, so the BOTTOM_ constants have to follow the
    // order of MainbottomPanel's buttons_.
    functionID = id;
    switch (id) {
    case BOTTOM_COMPANY: return goHome();
    case BOTTOM_SECR: return View::Any::charListView().show();
    case BOTTOM_BAG: return View::Any::bagView().show();
    case BOTTOM_PIECE: return View::Any::pieceCompoundView().show();
    case BOTTOM_DAILY_TASK: return enterMissions(TaskConst::DAILY_TASK);
    case BOTTOM_TASK: return enterMissions(TaskConst::TASK);
    }
}

void FunctionList::showMainMiddleFunction(int32_t id)
{
    using namespace BuildConst;
    // The index comes from the middle bar, or is MIDDLE_CHARGE from the top bar's plus button.
    functionID = id;
    switch (id) {
    case MIDDLE_SIGN: return View::Any::loginbonusBaseView().show();
    case MIDDLE_CHARGE: return View::Any::chargeBaseView().show();
    case MIDDLE_ACTIVITY: return ActivityCGMessage::CG_ACTIVITY_LIST();
    }
}
