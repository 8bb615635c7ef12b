/*
 * Sends the player's requests about weekly events: entering a hall, listing an event's
 * difficulties and starting a stage, each with the town function's id first.
 */
#pragma once
#include "core/net/Data.h"

namespace RaidweekCGMessage {

inline void CG_RAIDWEEK_ENTER(int32_t functionId, int32_t gid) { Data::send(MessageType::CG_RAIDWEEK_ENTER, functionId, gid); }
inline void CG_RAIDWEEK_DIFFCULTY(int32_t functionId, int32_t id)
{
    Data::send(MessageType::CG_RAIDWEEK_DIFFCULTY, functionId, id);
}
inline void CG_RAIDWEEK_START(int32_t functionId, int32_t sid) { Data::send(MessageType::CG_RAIDWEEK_START, functionId, sid); }

}  // namespace RaidweekCGMessage
