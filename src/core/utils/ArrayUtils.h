#pragma once
#include <algorithm>
#include <functional>

#include "core/names.h"

// Lists in order. One number after the other decides; not-a-number is the lowest, and equals stay as they stood.
//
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

}  // namespace ArrayUtils
