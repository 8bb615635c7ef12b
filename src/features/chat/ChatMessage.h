/*
 * Sends the chat requests, each as its message type followed by its arguments in the order the
 * server reads them. The blacklist requests name a player by id alone.
 */
#pragma once
#include "core/net/Data.h"

namespace ChatCGMessage {

inline void CG_CHAT_MESSAGE(int32_t channel, const std::string& content, Long otherId)
{
    Data::send(MessageType::CG_CHAT_MESSAGE, channel, content, otherId);
}
inline void CG_CHAT_PANEL() { Data::send(MessageType::CG_CHAT_PANEL); }
inline void CG_CHAT_BLACK(Long otherId) { Data::send(MessageType::CG_CHAT_BLACK, otherId); }
inline void CG_CHAT_BLACK_REMOVE(Long otherId) { Data::send(MessageType::CG_CHAT_BLACK_REMOVE, otherId); }
inline void CG_CHAT_BLACK_LIST() { Data::send(MessageType::CG_CHAT_BLACK_LIST); }

}  // namespace ChatCGMessage
