/*
 * Sends the player's mail requests to the server; the two about a single mail carry its mid.
 */
#pragma once
#include "core/net/Data.h"

namespace MailCGMessage {

inline void CG_MAIL_ENTER() { Data::send(MessageType::CG_MAIL_ENTER); }
inline void CG_MAIL_FLAG_UPDATE(Long mid) { Data::send(MessageType::CG_MAIL_FLAG_UPDATE, mid); }
inline void CG_MAIL_ITEM_REWARD(Long mid) { Data::send(MessageType::CG_MAIL_ITEM_REWARD, mid); }

}  // namespace MailCGMessage
