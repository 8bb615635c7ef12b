/*
 * Takes in the server's tower messages. Enemy data is passed on as a notification, the player's
 * party is kept in deployed_ for the two lookups, and progress is written into PveController.
 */
#include "features/tower/TowerController.h"

#include "core/mvc/NotificationConst.h"
#include "core/mvc/registry.h"
#include "features/fight/BattleConst.h"
#include "features/party/StagePartyView.h"
#include "features/pve/PveController.h"

DEFINE_CONTROLLER(tower, TowerController)

const PveCharterInfoData* TowerController::getSecrInfoDataByid(Long id) const
{
    // The pointer leads into deployed_, so it must not be kept past the next gc_tower_deploy() or
    // destory().
    const auto found = std::ranges::find(deployed_, id, &PveCharterInfoData::id);
    return found == deployed_.end() ? nullptr : &*found;
}

bool TowerController::getSecrIsDeathBySecrId(Long secrId) const
{
    return std::ranges::any_of(deployed_, [&](const PveCharterInfoData& her) { return her.id == secrId && her.hpCur <= 0; });
}

void TowerController::gc_tower_enemy(const TowerEnemyData& company)
{
    notify(NotificationConst::NOTIFY_OPEN_SKY_SCRAPERSTAGE_INFO_PANEL, company);
}

void TowerController::gc_tower_deploy(std::vector<PveCharterInfoData> secrs)
{
    // Stored before the party view is told, so that its lookups find the new list.
    deployed_ = std::move(secrs);
    View::stageparty().setSkyScraperData(BattleConst::TYPE_TOWER);
}

void TowerController::gc_tower_reward(int32_t stageCur, int32_t isReward)
{
    // Both fields are set before the notification, so that listeners see a matching pair.
    Controller::pve().stageCur = stageCur;
    Controller::pve().isReward = isReward;
    notify(NotificationConst::NOTIFY_UPDATE_STAGE_MAP);
}
