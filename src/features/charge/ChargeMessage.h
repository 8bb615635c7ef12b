/*
 * Sends the two charge requests; the one for privileges carries the wanted level.
 */
#pragma once
#include "core/net/Data.h"

namespace ChargeCGMessage {

inline void CG_CHARGE_ENTER() { Data::send(MessageType::CG_CHARGE_ENTER); }
inline void CG_PRIVILEGE_LIST(int32_t vipLevel) { Data::send(MessageType::CG_PRIVILEGE_LIST, vipLevel); }

}  // namespace ChargeCGMessage
