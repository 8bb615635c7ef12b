#pragma once
#include "model/units.h"

namespace TowerConst {

inline constexpr int32_t FLOOR_ID_BASE = 2500;                            // a floor's stage id is this and its number
inline constexpr int32_t TO_WIN = 0, CHEST_WAITS = 1, CHEST_CLAIMED = 2;  // `isReward`: how the current floor stands

}  // namespace TowerConst

// The company that holds a floor.
struct TowerEnemyData {
    std::string name, icon, border;
    int32_t level = 0;
    std::string groupName;                   // its guild
    std::vector<PveCharterInfoData> enemys;  // by slot
};
inline constexpr auto towerCompanyLayout = [](auto& wire, auto& company) {
    wire(company.name, company.icon, company.border, company.level, company.groupName);
    wire.list(company.enemys, towerEnemyLayout);
};
