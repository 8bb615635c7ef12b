/*
 * Sends the player's answer to a dialog, and word that a notice was seen, to the server.
 */
#pragma once
#include "core/net/Data.h"

namespace CommonCGMessage {

inline void CG_DIALOG_MESSAGE(int32_t option, const std::string& tag) { Data::send(MessageType::CG_DIALOG_MESSAGE, option, tag); }
inline void CG_NOTICE_CANCEL(int32_t key) { Data::send(MessageType::CG_NOTICE_CANCEL, key); }

}  // namespace CommonCGMessage
