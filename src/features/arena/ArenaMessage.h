#pragma once
#include "core/net/Data.h"

namespace ArenaCGMessage {

inline void CG_ARENA_DEPLOY(const std::vector<Long>& secrs) { Data::send(MessageType::CG_ARENA_DEPLOY, secrs); }
inline void CG_ARENA_START(Long id, const std::vector<Long>& secrs, int32_t rank)
{
    Data::send(MessageType::CG_ARENA_START, id, secrs, rank);
}
inline void CG_ARENA_RESULT(int32_t result, const Bytes& battleReport, int32_t battlePower, int32_t ebattlePower)
{
    Data::send(MessageType::CG_ARENA_RESULT, result, battleReport, battlePower, ebattlePower);
}

}  // namespace ArenaCGMessage
