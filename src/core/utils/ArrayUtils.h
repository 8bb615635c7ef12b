#pragma once
#include <algorithm>
#include <functional>

#include "core/SecrConst.h"
#include "core/names.h"

// Lists in order. One number after the other decides; not-a-number is the lowest, and equals stay as they stood.
//
//     ArrayUtils::sort("battlePower", secretaries);
//     ArrayUtils::sortBy(members, ArrayUtils::descending(&MemberInfoData::weekactive));
namespace ArrayUtils {

// A number of an element: a member, or the key of a property map.
template <class Number> struct Direction {
    Number number;
    int sign;
};
template <class Number> Direction<Number> ascending(Number number) { return {number, 1}; }
template <class Number> Direction<Number> descending(Number number) { return {number, -1}; }

template <class Number, class Element> double numberOf(Number number, const Element& element)
{
    double value;
    if constexpr (std::is_integral_v<Number>)
        value = element[number].number();
    else
        value = Value(std::invoke(number, element)).number();
    return std::isnan(value) ? -INFINITY : value;
}

template <class Element, class... Number> void sortBy(std::vector<Element>& list, Direction<Number>... directions)
{
    std::stable_sort(list.begin(), list.end(), [&](const Element& a, const Element& b) {
        int order = 0;
        auto compare = [&](auto direction) {
            double first = numberOf(direction.number, a), second = numberOf(direction.number, b);
            order = direction.sign * ((first > second) - (first < second));
            return order != 0;
        };
        (compare(directions) || ...);
        return order < 0;
    });
}

// The orders that have a name: of secretaries (property maps), items, guild members, and what else has an id.
// An unknown name leaves the list as it is.
template <class Element> void sort(std::string_view order, std::vector<Element>& list)
{
    using namespace SecrConst;
    if constexpr (std::is_same_v<Element, Value>) {
        if (order == "ownFrags") sortBy(list, descending(OWN_FRAGS));
        if (order == "battlePower") sortBy(list, descending(BATTLE_POWER), descending(TMPID));
        if (order == "BUZHEN_BATTLE_POWER") sortBy(list, descending(BATTLE_POWER));
        if (order == "BUZHEN_BATTLE_TYPE") sortBy(list, ascending(SECRTYPE));
        if (order == "BUZHEN_BATTLE") sortBy(list, ascending(SECRTYPE), descending(BATTLE_POWER));
    } else if constexpr (requires(Element one) { one.reqCnt; }) {
        auto canPiece = [](const Element& item) { return item.ownCnt >= item.reqCnt; };
        if (order == "SORT_ITEM_QUALITY") sortBy(list, ascending(&Element::quality));
        if (order == "SORT_ITEM_CAN_PIECE") sortBy(list, descending(canPiece), descending(&Element::ownCnt));
    } else if constexpr (requires(Element one) { one.weekactive; }) {
        if (order == "SORT_LAST_LOGIN_TIME") sortBy(list, descending(&Element::lasttime));
        if (order == "SORT_ACTIVE7") sortBy(list, descending(&Element::weekactive));
    } else {
        bool isById = order == "SORT_ON_TASK" || order == "SORT_SKY_SCRAPER" || order == "SORT_CHARGE_HEAD";
        if (isById) sortBy(list, ascending(&Element::id));
    }
}

}  // namespace ArrayUtils
