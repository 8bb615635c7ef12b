/*
 * Sends the player's shop requests to the server, each as a message type followed by its
 * arguments, whose order is part of the message.
 */
#pragma once
#include "core/net/Data.h"

// `functionId` is the way by which the player came: FunctionList::functionID.
namespace ShopCGMessage {

inline void CG_SHOP_LIST() { Data::send(MessageType::CG_SHOP_LIST); }
inline void CG_SHOP_DATA(int32_t functionId, int32_t shopId) { Data::send(MessageType::CG_SHOP_DATA, functionId, shopId); }
inline void CG_SHOP_REFRESH(int32_t functionId, int32_t shopId) { Data::send(MessageType::CG_SHOP_REFRESH, functionId, shopId); }
// `index` is ShopData::index, the slot's place in the shop as the server listed it, counted from
// 0.
inline void CG_SHOP_ITEM_BUY(int32_t functionId, int32_t shopId, int32_t index)
{
    Data::send(MessageType::CG_SHOP_ITEM_BUY, functionId, shopId, index);
}
inline void CG_SHOP_ITEM_SELL_AUTO() { Data::send(MessageType::CG_SHOP_ITEM_SELL_AUTO); }

}  // namespace ShopCGMessage
