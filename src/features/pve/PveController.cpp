#include "features/pve/PveController.h"

#include "core/mvc/registry.h"
#include "features/battle/BattleControler.h"

DEFINE_CONTROLLER(pve, PveController)

void PveController::gc_stage_battle(std::vector<PvePetInfoData> secrs, std::vector<PveWaveInfoData> waves)
{
    Controller::battle().gc_stage_battle(std::move(secrs), std::move(waves));
}

void PveController::gc_stage_battle_win(int32_t expReward, int32_t moneyReward, int32_t /*levelReward*/, int32_t heroexpReward,
                                        std::vector<PveCharterUpdateInfoData> secrs)
{
    Controller::battle().gc_stage_battle_win(expReward, moneyReward, heroexpReward, std::move(secrs));
}
