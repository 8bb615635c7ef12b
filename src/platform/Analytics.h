#pragma once
#include "core/log/Log.h"

// What is told to the analytics service. For now it is only logged.
namespace Analytics {

inline void login(const std::string& accountId) { Log::info("analytics: login", accountId); }
inline void logout() { Log::info("analytics: logout"); }
inline void setGameServer(const std::string& serverId) { Log::info("analytics: server", serverId); }
inline void setCoinNum(int32_t count, const std::string& currency) { Log::info("analytics: coins", count, currency); }

}  // namespace Analytics
