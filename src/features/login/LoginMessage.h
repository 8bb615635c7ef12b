/*
 * Sends the login, flag and purchase messages, the flag through whenInPlay() and the other two
 * directly.
 */
#pragma once
#include "core/net/Data.h"

namespace LoginCGMessage {

inline void CG_SNS_LOGIN(const std::string& userId, const std::string& loginToken, const std::string& channelID)
{
    Data::send(MessageType::CG_SNS_LOGIN, userId, loginToken, channelID);
}
inline void CG_FLAG_UPDATE(const std::string& flag)
{
    // The flag is captured by value, since the caller's string may be gone when this runs.
    Data::whenInPlay([=] { Data::send(MessageType::CG_FLAG_UPDATE, flag); });
}
inline void CG_BUY(int32_t key, int32_t stageId) { Data::send(MessageType::CG_BUY, key, stageId); }

}  // namespace LoginCGMessage
