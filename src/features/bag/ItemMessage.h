/*
 * Wraps each bag request in a function that fixes its type and the order of its arguments. They
 * return nothing: what the server answers arrives as separate messages, which ItemController
 * handles.
 */
#pragma once
#include "core/net/Data.h"

namespace ItemCGMessage {

inline void CG_ITEM_ENTER() { Data::send(MessageType::CG_ITEM_ENTER); }
inline void CG_ITEM_SELL(const std::string& uuid, int32_t cnt) { Data::send(MessageType::CG_ITEM_SELL, uuid, cnt); }
// Without a secretary a default Long is still sent, so the message has three arguments either way.
inline void CG_ITEM_USE(const std::string& uuid, int32_t cnt, Long secrUuid = {})
{
    Data::send(MessageType::CG_ITEM_USE, uuid, cnt, secrUuid);
}
inline void CG_ITEM_COMBINE(int32_t tmpId) { Data::send(MessageType::CG_ITEM_COMBINE, tmpId); }
inline void CG_ITEM_COMBINE_LIST(int32_t tmpId) { Data::send(MessageType::CG_ITEM_COMBINE_LIST, tmpId); }
inline void CG_ITEM_EXCHANGE_CODE(const std::string& code) { Data::send(MessageType::CG_ITEM_EXCHANGE_CODE, code); }

}  // namespace ItemCGMessage
