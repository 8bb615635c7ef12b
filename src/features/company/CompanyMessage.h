#pragma once
#include "core/net/Data.h"

// A change has no answer of its own: it shows in the player's properties, or the server refuses it in a dialog.
namespace CompanyCGMessage {

inline void CG_COMPANY_RENNAME(const std::string& name) { Data::send(MessageType::CG_COMPANY_RENNAME, name); }
inline void CG_COMPANY_ICON_LIST() { Data::send(MessageType::CG_COMPANY_ICON_LIST); }
inline void CG_COMPANY_ICON(int32_t id) { Data::send(MessageType::CG_COMPANY_ICON, id); }
inline void CG_COMPANY_BORDER_LIST() { Data::send(MessageType::CG_COMPANY_BORDER_LIST); }
inline void CG_COMPANY_BORDER(int32_t id) { Data::send(MessageType::CG_COMPANY_BORDER, id); }
inline void CG_EXCHANGE(const std::string& code) { Data::send(MessageType::CG_EXCHANGE, code); }

}  // namespace CompanyCGMessage
