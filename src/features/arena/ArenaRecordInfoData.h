#pragma once
#include "core/net/Wire.h"

// One stored fight, as the list of records shows it.
struct ArenaRecordInfoData {
    Long rid;
    int32_t result = 0;
    int32_t score = 0;         // above 0 the attacker has won, below 0 the defender: so many places
    std::string name;          // "the other company,the attacker's id,the defender's id"
    std::string icon, border;  // of the other company,
    int32_t level = 0;         // like this
    Long vsTime;               // ms since 1970

    struct Names {
        std::string company;
        Long attacker;  // zero when it cannot be read
    };
    Names names() const;
};
inline Value identityOf(const ArenaRecordInfoData& record) { return record.rid; }
inline constexpr auto arenaRecordLayout = [](auto& wire, auto& record) {
    wire(record.rid, record.result, record.score, record.name, record.icon, record.border, record.level, record.vsTime);
};
