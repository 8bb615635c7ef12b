#pragma once
#include "core/net/Data.h"

// All but the first are about the current floor.
namespace TowerCGMessage {

inline void CG_TOWER_ENEMY(int32_t stageId) { Data::send(MessageType::CG_TOWER_ENEMY, stageId); }
inline void CG_TOWER_DEPLOY() { Data::send(MessageType::CG_TOWER_DEPLOY); }
inline void CG_TOWER_START(const std::vector<Long>& secrs) { Data::send(MessageType::CG_TOWER_START, secrs); }
inline void CG_TOWER_REWARD() { Data::send(MessageType::CG_TOWER_REWARD); }
inline void CG_TOWER_REFRESH() { Data::send(MessageType::CG_TOWER_REFRESH); }

}  // namespace TowerCGMessage
