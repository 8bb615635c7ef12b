#pragma once
#include <map>
#include <optional>

#include "core/mvc/IController.h"
#include "features/fight/BattleConst.h"
#include "features/fight/BattleReportDataParse.h"

struct BattleSettings;

// Between the server and a battle: asks for one, hands the answer to who fights it (the battle screen, or the unseen
// fight of the arena), and makes the result of a win.
class BattleControler : public IController {
public:
    void destory() override;

    int32_t battleType = BattleConst::TYPE_PVE;  // also set by the ways into the campaign and the halls

    void CG_STAGE_BATTLE(int32_t type, int32_t stageId, const std::vector<Long>& secrs);
    void CG_TOWER_START(int32_t type, int32_t stageId, const std::vector<Long>& secrs);
    void CG_ARENA_START(int32_t type, Long companyID, int32_t rank);
    void CG_GUIDE_WAVES(const std::vector<int32_t>& waves);

    void gc_stage_battle(std::vector<PvePetInfoData> secrs, std::vector<PveWaveInfoData> waves);
    void gc_stage_battle_win(int32_t expReward, int32_t moneyReward, int32_t heroexpReward,
                             std::vector<PveCharterUpdateInfoData> secrs);

    // The first replay after the player's own attack ends in that attack's result, unless another record is asked for first.
    void expectReport(int32_t ownCamp);  // of the record that comes next
    void playBattleReport(const Bytes& reportObj);
    std::optional<RecordResultInfo> curPVPBattleResult;

    static BattleSettings settingsOfPlayer(BattleSettings settings);  // with what the server, the language and the device say

private:
    void ask(int32_t type, int32_t deployType);
    void fightInArena(const StageBattle& message, const std::function<int32_t(Long)>& ownSlot);
    void tellResult(RecordResultInfo record);

    int32_t deployType_ = 0;                  // the line-up of the battle that was asked for; 0 when none was
    std::map<Long, int32_t> preSecrExpDict_;  // before the battle
    RecordResultInfo arenaOutcome_;
    bool awaitsRewards_ = false;  // of that win
    int32_t reportCamp_ = BattleConst::CAMP_PART1;
};
