#pragma once
#include "core/names.h"

// A few values that stay on the device between two runs, encrypted. What is missing reads as "" or none.
namespace LocalStore {

void setString(std::string_view key, std::string_view value);
std::string getString(std::string_view key);
void setObject(std::string_view key, const Value& value);  // lists and maps of texts, numbers, flags and ids; else throws
Value getObject(std::string_view key);
void removeItem(std::string_view key);
void clear();

}  // namespace LocalStore

namespace LocalStoreConst {

// The last server that was used.
inline constexpr char KEY_LAST_LOGIN_SERVER_NAME[] = "KEY_LAST_LOGIN_SERVER_NAME";
inline constexpr char KEY_LAST_LOGIN_SERVER_STATE[] = "KEY_LAST_LOGIN_SERVER_STATE";
inline constexpr char KEY_LAST_LOGIN_SERVER_STATE_COL[] = "KEY_LAST_LOGIN_SERVER_STATE_COL";
inline constexpr char KEY_LAST_LOGIN_SERVER_IP[] = "KEY_LAST_LOGIN_SERVER_IP";
inline constexpr char KEY_LAST_LOGIN_SERVER_PORT[] = "KEY_LAST_LOGIN_SERVER_PORT";
inline constexpr char KEY_LAST_LOGIN_SERVER_ID[] = "KEY_LAST_LOGIN_SERVER_ID";

inline constexpr char KEY_LOGIN_PALYER_DATA[] = "KEY_LOGIN_PALYER_DATA";  // by account, its roles
inline constexpr char KEY_SECRETARY_POS_DIC[] = "KEY_SECRETARY_POS_DIC";  // before party type and player: a formation

}  // namespace LocalStoreConst
