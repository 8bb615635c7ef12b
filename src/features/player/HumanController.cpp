/*
 * Keeps the player's properties in one keyed store, filled whole at login and changed key by key
 * afterwards. Both ways end in changed(), which notifies the views and then updates the role list
 * on the device. That list is grouped by account and holds one record per role, so it can be shown
 * before a server is entered. The check methods compare a cost with the store and tell the player
 * when it is not met.
 */
#include "features/player/HumanController.h"

#include "core/alert/Alert.h"
#include "core/mvc/Core.h"
#include "core/mvc/registry.h"
#include "core/res/Resource.h"
#include "core/res/lang.h"
#include "core/sys/LocalStore.h"
#include "core/utils/StringUtils.h"
#include "features/login/PlayerController.h"
#include "features/platform/Platform.h"

DEFINE_CONTROLLER(human, HumanController)

namespace {

// A cost equal to what is owned is enough. The text appears on each failed call, so a check made
// only to draw something would also show it.
bool enough(int32_t owned, int32_t cost, const char* otherwise)
{
    if (owned < cost) Alert::showText(getLang(otherwise));
    return owned >= cost;
}

}  // namespace

void HumanController::saveHumanDataDic(const LoginHumanInfoData& human, const std::string& isFirstLogin)
{
    const std::pair<int32_t, Value> told[] = {
        {HumanConst::ID, human.id},
        {HumanConst::NAME, human.name},
        {HumanConst::ICON, human.icon},
        {HumanConst::BORDER, human.border},
        {HumanConst::LEVEL, human.level},
        {HumanConst::EXP, human.exp},
        {HumanConst::LEVEL_NEED_EXP, human.levelNeedExp},
        {HumanConst::MAX_PHY, human.maxPhy},
        {HumanConst::CUR_PHY, human.currentPhy},
        {HumanConst::DIAMOND, human.diamond},
        {HumanConst::GOLD, human.gold},
        {HumanConst::MAX_LEVEL, human.maxLevel},
        {HumanConst::FGID, human.fgid},
        {HumanConst::GUILD_NAME, human.guildName},
        {HumanConst::FID, human.fid},
    };
    // Only the listed keys are written; the arena, tower and guild currencies keep what they had.
    // The platform calls come after this, when the new values can be read.
    for (const auto& [key, value] : told) humanDataDic_.set(key, value);
    changed();
    if (StringUtils::trim(isFirstLogin).empty()) Platform::curPlatform().bindUser();
    Platform::curPlatform().updateUser();
}

CompanyInfoData HumanController::company() const
{
    return {.id = id(), .name = name(), .icon = icon(), .border = border(), .level = level()};
}

void HumanController::changed()
{
    notify(NotificationConst::UPDATE_HUMAN_DATA);
    saveRole();
}

// The server list shows on which servers an account has played, and as whom.
void HumanController::saveRole()
{
    const auto shown = std::tuple(id(), icon(), border(), name(), level());
    // Stores the new tuple and compares the old one in a single step, so a change of gold or
    // stamina alone writes nothing to the device.
    if (std::exchange(savedRole_, shown) == shown) return;
    const PlayerController& player = Controller::player();
    Value accounts = player.playerDataDic;
    // The player's own dictionary goes first; the stored copy is read only when there is none.
    if (accounts.isNone()) accounts = LocalStore::getObject(LocalStoreConst::KEY_LOGIN_PALYER_DATA);
    const std::string account = Platform::isPlatformLogin() ? player.userId : player.userName();
    Value roles = accounts[account];
    if (roles.isNone()) roles = Value::list();

    // Without an id there is no role to record, but the account's list is still written back, even
    // when empty.
    if (!id().isZero()) {
        const std::string key = id().toString16();
        Value role;
        for (const Value& one : roles.items())
            if (one["id"].text() == key) role = one;
        if (role.isNone()) {
            role = Value::map({{"id", key},
                               {"ip", Resource::settings.SERVER_IP},
                               {"port", Resource::settings.SERVER_PORTS},
                               {"serverId", Resource::settings.SERVER_ID},
                               {"serverName", player.lastLoginServerName},
                               {"state", player.lastLoginServerState},
                               {"color", player.lastLoginServerStateCol},
                               {"userName", player.userName()},
                               {"password", player.storedPassword()}});
            roles.push(role);
        }
        // These four are refreshed on each save, while the fields about the server are set only
        // when the record is created.
        role.set("icon", icon());
        role.set("border", border());
        role.set("name", name());
        role.set("level", level());
    }
    accounts.set(account, roles);
    LocalStore::setObject(LocalStoreConst::KEY_LOGIN_PALYER_DATA, accounts);
}

bool HumanController::checkGold(int32_t cost) const { return enough(gold(), cost, "lang_10"); }
bool HumanController::checkDiamond(int32_t cost) const { return enough(diamond(), cost, "lang_11"); }
bool HumanController::checkCurrentPhy(int32_t cost) const { return enough(currentPhy(), cost, "lang_12"); }

std::string HumanController::getConst(int32_t key) const
{
    // A value that does not count as true gives "", so callers cannot tell a 0 from a missing
    // constant.
    const Value value = constsDict_[key];
    return value.flag() ? value.text() : "";
}
