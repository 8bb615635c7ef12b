/*
 * Sends the two sign-in requests, which carry no arguments.
 */
#pragma once
#include "core/net/Data.h"

namespace SignCGMessage {

inline void CG_SIGN_DATA() { Data::send(MessageType::CG_SIGN_DATA); }
inline void CG_SIGN() { Data::send(MessageType::CG_SIGN); }

}  // namespace SignCGMessage
