#pragma once
#include <string>

#include "model/units.h"

// What the server tells at the login, and keeps up to date afterwards.

// The player's company.
struct LoginHumanInfoData {
    Long id;
    std::string name, icon, border;
    int32_t level = 0, exp = 0, levelNeedExp = 0;
    int32_t maxPhy = 0, currentPhy = 0;  // stamina
    int32_t diamond = 0, gold = 0;
    int32_t maxLevel = 0;  // of her secretaries
    int32_t fid = 0;       // the account number that the profile shows
    int32_t fgid = 0;      // the guild
    std::string guildName;
};
inline constexpr auto humanLayout = [](auto& wire, auto& human) {
    wire(human.id, human.name, human.icon, human.border, human.level, human.exp, human.levelNeedExp, human.maxPhy,
         human.currentPhy, human.diamond, human.gold, human.maxLevel, human.fid, human.fgid, human.guildName);
};

// A function of the town, and its building.
struct LoginFunctionInfoData {
    int32_t id = 0;
    std::string name, icon;
    int32_t effect = 0;
    int32_t right = 0;  // 0 is locked
    std::string desc;
    int32_t visable = 0;
    int32_t x = 0, y = 0;
    int32_t openLevel = 0;
};
inline constexpr auto functionLayout = [](auto& wire, auto& function) {
    wire(function.id, function.name, function.icon, function.effect, function.right, function.desc, function.visable, function.x,
         function.y, function.openLevel);
};

struct SecrLevelInfoData {
    int32_t level = 0, levelUpNeedExp = 0;
};
inline constexpr auto secretaryLevelLayout = [](auto& wire, auto& level) { wire(level.level, level.levelUpNeedExp); };

// How often something can still be bought today. The key is one of CommonConst.
struct LoginBuyInfoData {
    int32_t key = 0, remain = 0, max = 0;
};
inline constexpr auto buyLayout = [](auto& wire, auto& buy) { wire(buy.key, buy.remain, buy.max); };

// How items of one quality are enchanted.
struct LoginEnchantInfoData {
    int32_t quality = 0;
    int32_t maxlevel = 0;
    int32_t cost = 0;
    int32_t value0 = 0, value1 = 0, value2 = 0, value3 = 0, value4 = 0;  // progress from level K to the next
};
inline constexpr auto enchantLayout = [](auto& wire, auto& rule) {
    wire(rule.quality, rule.maxlevel, rule.cost, rule.value0, rule.value1, rule.value2, rule.value3, rule.value4);
};

// Whether something has a red dot. The key is one of NewEventConst.
struct LoginCommonInfoData {
    int32_t key = 0, value = 0;
};
inline constexpr auto noticeLayout = [](auto& wire, auto& notice) { wire(notice.key, notice.value); };

// Everything that a login brings.
struct LoginData {
    LoginHumanInfoData human;
    std::vector<LoginFunctionInfoData> functions;
    std::vector<PveBattlePowerInfoData> pbpis;
    std::vector<SecrLevelInfoData> slis;
    int32_t phyBuyCur = 0, phyBuyMax = 0;  // purchases of stamina left today, and allowed
    Long phyNextTime;                      // when the next point comes back, ms
    int32_t phyInterval = 0;               // ms for a point
    std::string isFirstLogin;              // the tutorial's steps that are done, joined by ","
    int32_t sweepNeedLevel = 0;
    int32_t vipLevel = 0;
};
inline constexpr auto loginLayout = [](auto& wire, auto& login) {
    wire.record(login.human, humanLayout);
    wire.list(login.functions, functionLayout);
    wire.list(login.pbpis, battlePowerLayout);
    wire.list(login.slis, secretaryLevelLayout);
    wire(login.phyBuyCur, login.phyBuyMax, login.phyNextTime, login.phyInterval, login.isFirstLogin, login.sweepNeedLevel,
         login.vipLevel);
};
