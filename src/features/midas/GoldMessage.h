/*
 * Sends the requests to view and to carry out the gold and stamina exchanges; only CG_GOLD_EXEC
 * carries an argument.
 */
#pragma once
#include "core/net/Data.h"

namespace GoldCGMessage {

inline void CG_GOLD_VIEW() { Data::send(MessageType::CG_GOLD_VIEW); }
inline void CG_GOLD_EXEC(double scale) { Data::send(MessageType::CG_GOLD_EXEC, scale); }
inline void CG_PHY_VIEW() { Data::send(MessageType::CG_PHY_VIEW); }
inline void CG_PHY_EXEC() { Data::send(MessageType::CG_PHY_EXEC); }

}  // namespace GoldCGMessage
