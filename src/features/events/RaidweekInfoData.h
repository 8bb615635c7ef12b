#pragma once
#include "model/items.h"

// An event of a hall.
struct RaidweekInfoData {
    int32_t id = 0;
    std::string name, icon;
    std::string bg;            // its picture
    std::string desc1, desc2;  // only the second hall shows both
    int32_t isOpen = 0;
    std::vector<ItemInfoData> items;  // what it may bring
};
inline constexpr auto raidLayout = [](auto& wire, auto& raid) {
    wire(raid.id, raid.name, raid.icon, raid.bg, raid.desc1, raid.desc2, raid.isOpen);
    wire.list(raid.items, itemLayout);
};

// One difficulty of an event.
struct RaidweekStageInfoData {
    int32_t sid = 0;  // its stage
    std::string icon;
    int32_t unlockLevel = 0;
};
inline Value identityOf(const RaidweekStageInfoData& stage) { return stage.sid; }
inline constexpr auto raidStageLayout = [](auto& wire, auto& stage) { wire(stage.sid, stage.icon, stage.unlockLevel); };

// The difficulties of an event.
struct EventDifficulties {
    int32_t remainCnt = 0, totalCnt = 0;  // tries today
    int32_t phyConsume = 0;               // stamina for each
    int32_t curDiffculty = 0;
    std::vector<RaidweekStageInfoData> items;
};
inline constexpr auto eventDifficultiesLayout = [](auto& wire, auto& event) {
    wire(event.remainCnt, event.totalCnt, event.phyConsume, event.curDiffculty);
    wire.list(event.items, raidStageLayout);
};
