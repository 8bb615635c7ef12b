#pragma once
#include <string>
#include <vector>

#include "core/net/Wire.h"

// Units (secretaries and monsters), companies and dropped items, as several messages tell them. Each
// message sends its own choice of the fields; what it does not send keeps its default.

struct KeyValuePairFloatData {
    int32_t key = 0;  // a battle attribute
    double value = 0;
};
inline constexpr auto keyValueFloatLayout = [](auto& wire, auto& pair) { wire(pair.key, pair.value); };

// What one battle attribute counts for in a battle power.
struct PveBattlePowerInfoData {
    int32_t key = 0;
    double val = 0;
};
inline constexpr auto battlePowerLayout = [](auto& wire, auto& weight) { wire(weight.key, weight.val); };

struct PveCharterInfoData {
    std::string name;
    int32_t level = 0;
    std::string normalDesc;
    std::string icon;
    int32_t quality = 0;
    int32_t star = 0;
    int32_t type = 0;
    int32_t locate = 0;  // slot in the formation of six
    Long id;
    int32_t battlePower = 0;
    std::string res;     // skeleton
    std::string audRes;  // sound
    std::string scale;   // display scale in battle, a decimal text
    int32_t hpCur = 0, hpMax = 0;
    int32_t spCur = 0, spMax = 0;  // energy

    bool isNobody() const { return icon.empty() || icon == "null"; }  // an empty slot
};
inline constexpr auto teamMemberLayout = [](auto& wire, auto& unit) {
    wire(unit.icon, unit.quality, unit.level, unit.star, unit.type);
};
inline constexpr auto stageEnemyLayout = [](auto& wire, auto& unit) {
    wire(unit.name, unit.level, unit.normalDesc, unit.icon, unit.quality, unit.star, unit.type, unit.locate);
};
inline constexpr auto partySecretaryLayout = [](auto& wire, auto& unit) {
    wire(unit.id, unit.battlePower, unit.name, unit.level, unit.icon, unit.quality, unit.star, unit.type);
};
inline constexpr auto battleUnitLayout = [](auto& wire, auto& unit) {
    wire(unit.id, unit.name, unit.level, unit.icon, unit.quality, unit.star, unit.res, unit.audRes, unit.scale, unit.locate,
         unit.type);
};
inline constexpr auto towerEnemyLayout = [](auto& wire, auto& unit) {
    wire(unit.icon, unit.quality, unit.level, unit.star, unit.type, unit.hpCur, unit.hpMax, unit.spCur, unit.spMax);
};
inline constexpr auto towerPartyLayout = [](auto& wire, auto& unit) {
    wire(unit.id, unit.hpCur, unit.hpMax, unit.spCur, unit.spMax);
};

struct CompanyInfoData {
    Long id;
    std::string name, icon, border;
    int32_t level = 0;
    int32_t rank = 0;  // in the arena
    int32_t battleForce = 0;
    int32_t winCnt = 0;
    std::string groupName;  // its guild
    std::vector<PveCharterInfoData> secrs;
    int32_t descParam = 0;  // what a leaderboard shows beside the rank
};
inline constexpr auto opponentLayout = [](auto& wire, auto& company) {
    wire(company.id, company.name, company.icon, company.border, company.level, company.rank, company.battleForce, company.winCnt,
         company.groupName);
    wire.list(company.secrs, teamMemberLayout);
};
inline constexpr auto rankingLayout = [](auto& wire, auto& company) {
    wire(company.descParam);
    opponentLayout(wire, company);
};
inline constexpr auto contactLayout = [](auto& wire, auto& company) {
    wire(company.id, company.name, company.icon, company.border, company.level);
};

struct PveItemInfoData {
    int32_t id = 0;
    std::string name, desc, icon;
    int32_t quality = 0;
    int32_t reqLevel = 0;
    int32_t sellType = 0, sellCnt = 0;
    int32_t ownCnt = 0;
    int32_t dropCnt = 0;
};
inline constexpr auto stagePreviewLayout = [](auto& wire, auto& item) {
    wire(item.id, item.name, item.desc, item.icon, item.quality, item.reqLevel, item.sellType, item.sellCnt, item.ownCnt);
};
inline constexpr auto battleDropLayout = [](auto& wire, auto& item) {
    wire(item.id, item.name, item.desc, item.icon, item.quality, item.reqLevel, item.sellType, item.sellCnt, item.dropCnt);
};
inline constexpr auto sweepDropLayout = [](auto& wire, auto& item) {
    wire(item.name, item.desc, item.icon, item.quality, item.reqLevel, item.sellType, item.sellCnt, item.dropCnt);
};
