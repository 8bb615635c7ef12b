/*
 * Sends the request for the pools, and a draw by its pool's id.
 */
#pragma once
#include "core/net/Data.h"

namespace BonusCGMessage {

inline void CG_BONUS_ENTER() { Data::send(MessageType::CG_BONUS_ENTER); }
inline void CG_BONUS_BUY(int32_t id) { Data::send(MessageType::CG_BONUS_BUY, id); }

}  // namespace BonusCGMessage
