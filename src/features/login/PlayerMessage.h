#pragma once
#include "core/net/Data.h"

// The account's side of a login.
namespace PlayerCGMessage {

inline void CG_PLAYER_LOGIN(const std::string& account, const std::string& password, int32_t device, int32_t serverId)
{
    Data::send(MessageType::CG_PLAYER_LOGIN, account, password, device, serverId);
}
inline void CG_START_GAME(const std::string& token) { Data::send(MessageType::CG_START_GAME, token); }

}  // namespace PlayerCGMessage
