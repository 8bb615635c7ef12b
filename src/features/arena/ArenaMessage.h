/*
 * Sends the arena's requests, each as its message type followed by the arguments in the order
 * given. The result of a fight differs from the rest: its sending is handed to Data::whenInPlay.
 */
#pragma once
#include "core/net/Data.h"

namespace ArenaCGMessage {

inline void CG_ARENA_ENTER() { Data::send(MessageType::CG_ARENA_ENTER); }
inline void CG_ARENA_REFRESH() { Data::send(MessageType::CG_ARENA_REFRESH); }
inline void CG_ARENA_RULE() { Data::send(MessageType::CG_ARENA_RULE); }
inline void CG_ARENA_REPORT_LIST(Long player) { Data::send(MessageType::CG_ARENA_REPORT_LIST, player); }
inline void CG_ARENA_REPORT(Long rid) { Data::send(MessageType::CG_ARENA_REPORT, rid); }
inline void CG_ARENA_DEPLOY(const std::vector<Long>& secrs) { Data::send(MessageType::CG_ARENA_DEPLOY, secrs); }
inline void CG_ARENA_START(Long id, const std::vector<Long>& secrs, int32_t rank)
{
    Data::send(MessageType::CG_ARENA_START, id, secrs, rank);
}
inline void CG_ARENA_RESULT(int32_t result, const Bytes& battleReport, int32_t battlePower, int32_t ebattlePower)
{
    // Captured by value, because the sending may run after the caller's report bytes are gone.
    Data::whenInPlay([=] { Data::send(MessageType::CG_ARENA_RESULT, result, battleReport, battlePower, ebattlePower); });
}

}  // namespace ArenaCGMessage
