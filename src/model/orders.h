#pragma once
#include "core/utils/ArrayUtils.h"
#include "model/SecrConst.h"
#include "model/items.h"

// The orders in which the game lists things. Each takes only the kind of list that it is made for.
//
//     Order::battlePower(secretaries);
namespace Order {

using ArrayUtils::ascending;
using ArrayUtils::descending;
using ArrayUtils::sortBy;

// Of secretaries, which are property maps.
inline void ownFrags(std::vector<Value>& list) { sortBy(list, descending(SecrConst::OWN_FRAGS)); }
inline void battlePower(std::vector<Value>& list)
{
    sortBy(list, descending(SecrConst::BATTLE_POWER), descending(SecrConst::TMPID));
}
inline void BUZHEN_BATTLE_POWER(std::vector<Value>& list) { sortBy(list, descending(SecrConst::BATTLE_POWER)); }
inline void BUZHEN_BATTLE_TYPE(std::vector<Value>& list) { sortBy(list, ascending(SecrConst::SECRTYPE)); }
inline void BUZHEN_BATTLE(std::vector<Value>& list)
{
    sortBy(list, ascending(SecrConst::SECRTYPE), descending(SecrConst::BATTLE_POWER));
}

inline void SORT_ITEM_CAN_PIECE(std::vector<ItemInfoData>& list)
{
    auto canPiece = [](const ItemInfoData& item) { return item.ownCnt >= item.reqCnt; };
    sortBy(list, descending(canPiece), descending(&ItemInfoData::ownCnt));
}

template <class Member> void SORT_LAST_LOGIN_TIME(std::vector<Member>& list) { sortBy(list, descending(&Member::lasttime)); }
template <class Member> void SORT_ACTIVE7(std::vector<Member>& list) { sortBy(list, descending(&Member::weekactive)); }

// Of tasks, the tower's floors and the products that are sold for money.
template <class Record> void byId(std::vector<Record>& list) { sortBy(list, ascending(&Record::id)); }

}  // namespace Order
