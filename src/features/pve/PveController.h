#pragma once
#include <map>

#include "core/mvc/IController.h"
#include "model/stageBattle.h"

// The campaign. For now it only knows which stage was entered last, and the runs that are left of some.
class PveController : public IController {
public:
    void destory() override { stageCntCur_.clear(); }

    void updateStagteIdStageCntCurDic(int32_t stageId, int32_t stageCntCur) { stageCntCur_[stageId] = stageCntCur; }
    int32_t getStageCntCurByStageId(int32_t id) const { return stageCntCur_.contains(id) ? stageCntCur_.at(id) : -1; }

    void battleWinUpdateCntCurDic()
    {
        if (stageCntCur_.contains(stageId)) --stageCntCur_[stageId];
    }
    void battlePreStage() {}  // back to the chapter's map

    void gc_stage_battle(std::vector<PvePetInfoData> secrs, std::vector<PveWaveInfoData> waves);
    void gc_stage_battle_win(int32_t expReward, int32_t moneyReward, int32_t levelReward, int32_t heroexpReward,
                             std::vector<PveCharterUpdateInfoData> secrs);

    std::string name;  // of the stage whose detail was last shown
    int32_t curBattleStageID = 0, star = 0, keyStage = 0;
    int32_t stageId = 0;
    int32_t curStageId = 0;  // at which the map's arrow points; -1: none
    int32_t eliteId = -1;    // the elite chapter last received

private:
    std::map<int32_t, int32_t> stageCntCur_;
};
