#pragma once
#include "core/net/Data.h"

namespace TowerCGMessage {

inline void CG_TOWER_START(const std::vector<Long>& secrs) { Data::send(MessageType::CG_TOWER_START, secrs); }

}  // namespace TowerCGMessage
