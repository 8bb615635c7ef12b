#pragma once
#include <cstdint>
#include <string>

namespace GuildConst {

enum Role : int32_t { MEMBER, ELDER, LEADER };
enum JoinRule : int32_t { FREE, BY_APPLICATION, CLOSED };
enum Decision : int32_t { ACCEPT, REFUSE };
enum Operation : int32_t { MAKE_LEADER = 0, MAKE_ELDER = 1, EXPEL = 3 };
inline constexpr int32_t FREE_VISIT = -1;  // in place of a price's currency

// Empty for a number that is none.
std::string getRoleName(int32_t role);
std::string getGuildTypeDesc(int32_t guildType);

}  // namespace GuildConst
