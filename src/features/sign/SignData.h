#pragma once
#include "model/items.h"

// What one sign-in of the month brings. The `val` of an item is its place among the items of the same message.
struct SignData : RewardSimpleInfoData {
    enum Flag { LATER, NEXT, RECEIVED };
    Flag receivedFlag = LATER;
};

// The sign-ins of a month.
struct SignMonth {
    std::string desc;  // the rules
    int32_t month = 0;
    int32_t cnt = 0;            // days signed
    int32_t todaySignFlag = 0;  // 1 when today's is done
    std::vector<SignData> entries;
};
inline constexpr auto signMonthLayout = [](auto& wire, auto& sheet) {  // the rewards follow it
    wire(sheet.desc, sheet.month, sheet.cnt, sheet.todaySignFlag);
};
