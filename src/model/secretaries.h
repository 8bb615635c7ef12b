#pragma once
#include "model/items.h"
#include "model/units.h"

// Secretaries, as the server tells them. Each message sends its own choice of the fields; what it does
// not send keeps its default.

struct SecrInfoData {
    Long id;
    int32_t tmpId = 0;  // the kind
    int32_t battlePower = 0;
    int32_t secrType = 0;
    std::string name, icon;
    int32_t quality = 0, star = 0, level = 0;
    std::string card;  // the pack of her card's art
    int32_t exp = 0, levelNeedExp = 0;
    int32_t jobStatus = 0;  // SecrConst: 1 cannot be recruited, 2 can be, 3 is owned
    int32_t jobNeedFrags = 0, jobNeedMoneyCnt = 0, ownFrags = 0;
    std::vector<ItemInfoData> frags, items;  // her fragments, and what is in her slots
    std::string desc;
    int32_t initLevel = 0, initStar = 0, initQuality = 0;  // when recruited
    int32_t maxStar = 0, maxQuality = 0;
};
inline constexpr auto secretaryLayout = [](auto& wire, auto& secretary) {
    wire(secretary.id, secretary.tmpId, secretary.battlePower, secretary.secrType, secretary.name, secretary.icon,
         secretary.quality, secretary.card, secretary.level, secretary.star, secretary.exp, secretary.levelNeedExp,
         secretary.jobStatus, secretary.jobNeedFrags, secretary.jobNeedMoneyCnt, secretary.ownFrags);
    wire.list(secretary.frags, secretaryItemLayout);
    wire.list(secretary.items, secretaryItemLayout);
    wire(secretary.desc, secretary.initLevel, secretary.initStar, secretary.initQuality, secretary.maxStar, secretary.maxQuality);
};
inline constexpr auto showcaseLayout = [](auto& wire, auto& secretary) {
    wire(secretary.name, secretary.icon, secretary.quality, secretary.level, secretary.star, secretary.desc, secretary.secrType);
};
inline constexpr auto drawnSecretaryLayout = [](auto& wire, auto& secretary) {
    wire(secretary.name, secretary.icon, secretary.quality, secretary.level, secretary.star, secretary.desc, secretary.card,
         secretary.secrType, secretary.initLevel, secretary.initStar, secretary.initQuality);
};

struct SecrSkillInfoData {
    int32_t id = 0;
    std::string icon, name;
    int32_t level = 0, maxLevel = 0;
    std::string tip;
    int32_t openNeedQuality = 0;
    int32_t upgradeNeedGold = 0;
};
inline constexpr auto secretarySkillLayout = [](auto& wire, auto& skill) {
    wire(skill.id, skill.icon, skill.name, skill.level, skill.maxLevel, skill.tip, skill.openNeedQuality, skill.upgradeNeedGold);
};

// An equipment slot.
struct SecrItemInfoData {
    int32_t id = 0;
    std::string name;
    int32_t quality = 0;
    int32_t canUpgrade = 0;
    std::string icon;
    int32_t level = 0, maxLevel = 0;
    int32_t upgradeConsume = 0;          // gold
    std::vector<ItemInfoData> reqItems;  // what an evolution needs
    int32_t rankUp = 0;                  // not 0: it can be evolved
    std::vector<KeyValuePairFloatData> stats;
};
inline constexpr auto equipmentLayout = [](auto& wire, auto& slot) {
    wire(slot.id, slot.name, slot.quality, slot.canUpgrade, slot.icon, slot.level, slot.maxLevel, slot.upgradeConsume);
    wire.list(slot.reqItems, itemLayout);
    wire(slot.rankUp);
    wire.list(slot.stats, keyValueFloatLayout);
};

// The new state of one of a secretary's slots.
struct SecrEquipItemInfoData {
    Long uuid;  // the secretary
    int32_t index = 0;
    int32_t state = 0;  // SecrConst
};
inline constexpr auto slotStateLayout = [](auto& wire, auto& slot) { wire(slot.uuid, slot.index, slot.state); };

// How much an attribute grows with each level, before and after a new star.
struct SecrResultInfoData {
    int32_t key = 0;  // PlayerConst
    double oldVal = 0, newVal = 0;
};
inline constexpr auto growthLayout = [](auto& wire, auto& growth) { wire(growth.key, growth.oldVal, growth.newVal); };
