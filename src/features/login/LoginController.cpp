/*
 * Takes in the login data, spreads it over the controllers that use it, and answers questions
 * about functions and purchase limits from what it keeps. gc_login_data() saves the player's data
 * before it starts the game, requests the data of other features, stores the chosen server on the
 * device and announces the finished login. Later messages change the kept data in pieces.
 */
#include "features/login/LoginController.h"

#include <algorithm>

#include "core/mvc/Core.h"
#include "core/mvc/registry.h"
#include "core/net/Data.h"
#include "core/res/Resource.h"
#include "core/res/lang.h"
#include "core/sys/LocalStore.h"
#include "features/bag/ItemMessage.h"
#include "features/guide/GuideManager.h"
#include "features/login/PlayerController.h"
#include "features/mail/MailMessage.h"
#include "features/missions/TaskMessage.h"
#include "features/platform/Analytics.h"
#include "features/player/CommonController.h"
#include "features/player/HumanController.h"
#include "features/secr/SecrController.h"
#include "features/secr/SecrMessage.h"
#include "features/shop/ShopMessage.h"
#include "model/CommonConst.h"
#include "model/PlayerConst.h"

DEFINE_CONTROLLER(login, LoginController)

void LoginController::gc_login_data(const LoginData& login)
{
    phyInterval_ = login.phyInterval;
    sweepNeedLevel_ = login.sweepNeedLevel;
    Controller::human().saveHumanDataDic(login.human, login.isFirstLogin);
    Controller::human().vipLevel = login.vipLevel;
    Controller::common().updateRefMessage(CommonConst::PHY_BUY_CNT, login.phyBuyCur, login.phyBuyMax, login.phyNextTime);
    Controller::secr().saveSecrLevelUpNeedExp(login.slis);
    Controller::secr().pbpis = login.pbpis;
    buildDataList = login.functions;
    for (const LoginFunctionInfoData& function : buildDataList)  // for a town that stands already
        notify(NotificationConst::NOTIFY_UPDATE_BUILD_INFO_DATA, function);

    View::readyStartGame();
    ItemCGMessage::CG_ITEM_ENTER();
    SecrCGMessage::CG_SECR_DATA_LIST();
    MailCGMessage::CG_MAIL_ENTER();
    ShopCGMessage::CG_SHOP_LIST();
    TaskCGMessage::CG_TASK_ENTER();
    // The server is stored here, after its login data has arrived, so one that never answered does
    // not replace the last good choice.
    rememberServer();
    GuideManager::init(login.isFirstLogin);
    notify(NotificationConst::LOGIN_COMPELETE);

    Analytics::login(login.human.id.toString16());
    Analytics::setGameServer(Resource::settings.SERVER_ID);
    Analytics::setCoinNum(login.human.gold, getLang("currency_type_desc_6"));
    Analytics::setCoinNum(login.human.diamond, getLang("currency_type_desc_4"));
}

void LoginController::rememberServer() const
{
    using namespace LocalStoreConst;
    const PlayerController& player = Controller::player();
    // An empty name or state leaves the stored one in place, while the four values further down
    // are written even when empty.
    if (!player.lastLoginServerName.empty()) LocalStore::setString(KEY_LAST_LOGIN_SERVER_NAME, player.lastLoginServerName);
    if (!player.lastLoginServerState.empty()) LocalStore::setString(KEY_LAST_LOGIN_SERVER_STATE, player.lastLoginServerState);
    LocalStore::setString(KEY_LAST_LOGIN_SERVER_STATE_COL, player.lastLoginServerStateCol);
    LocalStore::setString(KEY_LAST_LOGIN_SERVER_IP, Resource::settings.SERVER_IP);
    LocalStore::setString(KEY_LAST_LOGIN_SERVER_PORT, Resource::settings.SERVER_PORTS);
    LocalStore::setString(KEY_LAST_LOGIN_SERVER_ID, Resource::settings.SERVER_ID);
}

void LoginController::gc_login_consts(int32_t beatdownLimit)
{
    Controller::human().setConsts(PlayerConst::BATTLE_HURTBREAK, beatdownLimit);
}

void LoginController::gc_login_update(const LoginFunctionInfoData& function)
{
    auto known = std::find_if(buildDataList.begin(), buildDataList.end(), [&](const auto& one) { return one.id == function.id; });
    // An unknown id is not added to the list, but the notification goes out all the same.
    if (known != buildDataList.end()) *known = function;
    notify(NotificationConst::NOTIFY_UPDATE_BUILD_INFO_DATA, function);
}

void LoginController::gc_buy_data(const std::vector<LoginBuyInfoData>& buys)
{
    // Merges by key: a message with keys 1 and 2 leaves an entry for key 3 as it was.
    for (const LoginBuyInfoData& buy : buys) buys_[buy.key] = buy;
}

std::string LoginController::getBuildNameByBuildId(int32_t id) const
{
    for (const LoginFunctionInfoData& function : buildDataList)
        if (function.id == id) return function.name;
    return "";
}

const LoginBuyInfoData* LoginController::getBuyDataByKey(int32_t key) const
{
    auto found = buys_.find(key);
    // The pointer leads into buys_, so a later message for this key changes what it shows, and
    // destory() makes it invalid. Look it up again instead of keeping it.
    return found == buys_.end() ? nullptr : &found->second;
}

int32_t LoginController::getRemainByKey(int32_t key) const
{
    const LoginBuyInfoData* buy = getBuyDataByKey(key);
    // A key without an entry gives 0, the same as one with nothing remaining; only
    // getBuyDataByKey() tells the two apart.
    return buy ? buy->remain : 0;
}
