/*
 * Sends the two leaderboard requests; the one for a board carries its id.
 */
#pragma once
#include "core/net/Data.h"

namespace RankCGMessage {

inline void CG_RANK_TYPE_LIST() { Data::send(MessageType::CG_RANK_TYPE_LIST); }
inline void CG_RANK_DATA_LIST(int32_t subId) { Data::send(MessageType::CG_RANK_DATA_LIST, subId); }

}  // namespace RankCGMessage
