/*
 * Sends the player's guild requests, one small function for each message type, with the arguments
 * in the order in which they go out. The functions return nothing: what the server answers arrives
 * separately, as a message to GuildController. Some of those without arguments are also passed as
 * callbacks, to ask() and Alert::ask().
 */
#pragma once
#include "core/net/Data.h"

namespace GuildCGMessage {

inline void CG_GUILD_EXIT() { Data::send(MessageType::CG_GUILD_EXIT); }
// Answered with the player's own guild or, without one, with the list of guilds; this is why both
// pages can send it on refresh.
inline void CG_GUILD_ENTER() { Data::send(MessageType::CG_GUILD_ENTER); }
inline void CG_GUILD_CREATE_VIEW() { Data::send(MessageType::CG_GUILD_CREATE_VIEW); }
inline void CG_GUILD_CREATE(const std::string& name, const std::string& icon)
{
    Data::send(MessageType::CG_GUILD_CREATE, name, icon);
}
inline void CG_GUILD_FIND(int32_t fgid) { Data::send(MessageType::CG_GUILD_FIND, fgid); }
inline void CG_GUILD_JOIN(int32_t fgid) { Data::send(MessageType::CG_GUILD_JOIN, fgid); }
inline void CG_GUILD_LOG() { Data::send(MessageType::CG_GUILD_LOG); }

inline void CG_GUILD_JOIN_VIEW() { Data::send(MessageType::CG_GUILD_JOIN_VIEW); }
inline void CG_GUILD_JOIN_STATE(Long uuid, int32_t state) { Data::send(MessageType::CG_GUILD_JOIN_STATE, uuid, state); }
inline void CG_GUILD_MEMBER_MANAGER() { Data::send(MessageType::CG_GUILD_MEMBER_MANAGER); }
inline void CG_GUILD_MEMBER_OPER(int32_t oper, Long uuid) { Data::send(MessageType::CG_GUILD_MEMBER_OPER, oper, uuid); }
inline void CG_GUILD_NOTICE(const std::string& notice) { Data::send(MessageType::CG_GUILD_NOTICE, notice); }
inline void CG_GUILD_MAIL(const std::string& content) { Data::send(MessageType::CG_GUILD_MAIL, content); }
// Fetches the current settings and the level's bounds, from which the dialog starts editing.
inline void CG_GUILD_SETTING_DEFAULT() { Data::send(MessageType::CG_GUILD_SETTING_DEFAULT); }
// All three go out together, also those that the player left as they were.
inline void CG_GUILD_SETTING(const std::string& icon, int32_t gtype, int32_t reqLvl)
{
    Data::send(MessageType::CG_GUILD_SETTING, icon, gtype, reqLvl);
}
inline void CG_GUILD_FREE() { Data::send(MessageType::CG_GUILD_FREE); }  // dismisses it

inline void CG_GUILD_VISIT_VIEW() { Data::send(MessageType::CG_GUILD_VISIT_VIEW); }
inline void CG_GUILD_VISIT(Long uuid, int32_t inx) { Data::send(MessageType::CG_GUILD_VISIT, uuid, inx); }
inline void CG_GUILD_VISIT_REWARD_VIEW() { Data::send(MessageType::CG_GUILD_VISIT_REWARD_VIEW); }
inline void CG_GUILD_VISIT_REWARD() { Data::send(MessageType::CG_GUILD_VISIT_REWARD); }

}  // namespace GuildCGMessage
