/*
 * Ties each tower message to its TowerController method. Records need a layout to be read, the
 * reward's plain integers do not.
 */
#include "features/tower/TowerMessage.h"

#include "features/tower/TowerController.h"

DEFINE_MESSAGES(TowerGCMessage)
{
    hear(MessageType::GC_TOWER_ENEMY, &TowerController::gc_tower_enemy, towerCompanyLayout);
    hear(MessageType::GC_TOWER_DEPLOY, &TowerController::gc_tower_deploy, towerPartyLayout);
    hear(MessageType::GC_TOWER_REWARD, &TowerController::gc_tower_reward);
}
