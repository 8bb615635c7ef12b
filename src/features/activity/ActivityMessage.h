/*
 * Sends the activity requests: the list needs no argument, entering takes an activity's id, and a
 * reward its id and tier.
 */
#pragma once
#include "core/net/Data.h"

namespace ActivityCGMessage {

inline void CG_ACTIVITY_LIST() { Data::send(MessageType::CG_ACTIVITY_LIST); }
inline void CG_ACTIVITY_ENTER(int32_t id) { Data::send(MessageType::CG_ACTIVITY_ENTER, id); }
inline void CG_ACTIVITY_REWARD(int32_t id, int32_t tier) { Data::send(MessageType::CG_ACTIVITY_REWARD, id, tier); }

}  // namespace ActivityCGMessage
