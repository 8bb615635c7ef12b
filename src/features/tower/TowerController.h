#pragma once
#include "core/mvc/IController.h"
#include "features/tower/TowerEnemyData.h"

// What is left of the player's secretaries in the tower. How far the player has climbed is kept by PveController.
class TowerController : public IController {
public:
    void destory() override { deployed_.clear(); }

    const PveCharterInfoData* getSecrInfoDataByid(Long id) const;  // null when the server has not told of her
    bool getSecrIsDeathBySecrId(Long secrId) const;                // and then she is alive

    void gc_tower_enemy(const TowerEnemyData& company);
    void gc_tower_deploy(std::vector<PveCharterInfoData> secrs);
    void gc_tower_reward(int32_t stageCur, int32_t isReward);

private:
    std::vector<PveCharterInfoData> deployed_;
};
