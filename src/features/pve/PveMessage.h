/*
 * Sends the campaign's requests to the server: entering a chapter or stage, the party, the battle
 * and its end, and the sweeps. The arguments go out in the order in which they are passed to
 * Data::send, which differs from a function's own order nowhere here. The end of a battle goes
 * through Data::whenInPlay instead of being sent directly.
 */
#pragma once
#include "core/net/Data.h"
#include "model/stageBattle.h"

namespace PveCGMessage {

inline void CG_CHAPTER_ENTER(int32_t functionId, int32_t chapterId, int32_t difficulty, int32_t stageId)
{
    Data::send(MessageType::CG_CHAPTER_ENTER, functionId, chapterId, difficulty, stageId);
}
inline void CG_STAGE_ENTER(int32_t functionId, int32_t stageId) { Data::send(MessageType::CG_STAGE_ENTER, functionId, stageId); }
inline void CG_STAGE_SECR(int32_t functionId, int32_t stageId) { Data::send(MessageType::CG_STAGE_SECR, functionId, stageId); }
inline void CG_STAGE_BATTLE(int32_t functionId, int32_t stageId, const std::vector<Long>& secrs)
{
    Data::send(MessageType::CG_STAGE_BATTLE, functionId, stageId, secrs);
}
inline void CG_GUIDE_WAVES(const std::vector<int32_t>& waveIds) { Data::send(MessageType::CG_GUIDE_WAVES, waveIds); }
inline void CG_STAGE_BATTLE_END(int32_t functionId, int32_t result, int32_t star, int32_t battlePower,
                                const std::vector<TowerPetInfoData>& secrs, const std::vector<TowerPetInfoData>& esecrs)
{
    // The lambda copies both lists, so it does not depend on the caller's vectors still being
    // there when it runs.
    Data::whenInPlay([=] {
        Data::send(MessageType::CG_STAGE_BATTLE_END, functionId, result, star, battlePower, with(secrs, towerPetLayout),
                   with(esecrs, towerPetLayout));
    });
}
inline void CG_STAGE_SWEEP_VIEW(int32_t functionId, int32_t stageId)
{
    Data::send(MessageType::CG_STAGE_SWEEP_VIEW, functionId, stageId);
}
// cnt is a choice, not a number of sweeps: 0 asks for one, 1 for as many as the offer's cnt says.
inline void CG_STAGE_SWEEP(int32_t functionId, int32_t stageId, int32_t cnt)  // PveConst::SWEEP_ONCE or SWEEP_MANY
{
    Data::send(MessageType::CG_STAGE_SWEEP, functionId, stageId, cnt);
}

}  // namespace PveCGMessage
