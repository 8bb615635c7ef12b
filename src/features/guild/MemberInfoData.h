#pragma once
#include <string>

#include "core/net/Wire.h"

// One of a guild, or who asks to join it.
struct MemberInfoData {
    Long uuid;
    std::string icon, border;
    int32_t level = 0;
    std::string name;
    int32_t role = 0;
    Long lasttime;  // of the last login, ms
    int32_t weekactive = 0;
    Long applyTime;  // ms
};
inline Value identityOf(const MemberInfoData& member) { return member.uuid; }
inline constexpr auto memberLayout = [](auto& wire, auto& member) {
    wire(member.uuid, member.icon, member.border, member.level, member.name, member.role, member.lasttime, member.weekactive);
};
inline constexpr auto applicantLayout = [](auto& wire, auto& member) {
    wire(member.uuid, member.icon, member.border, member.level, member.name, member.applyTime);
};
