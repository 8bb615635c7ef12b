/*
 * Sends the requests for the mission and daily task lists, which take no argument, and those for a
 * reward, which carry the task's id.
 */
#pragma once
#include "core/net/Data.h"

namespace TaskCGMessage {

inline void CG_TASK_ENTER() { Data::send(MessageType::CG_TASK_ENTER); }
inline void CG_TASK_REWARD(int32_t id) { Data::send(MessageType::CG_TASK_REWARD, id); }

}  // namespace TaskCGMessage

namespace TodoCGMessage {

inline void CG_TODO_ENTER() { Data::send(MessageType::CG_TODO_ENTER); }
inline void CG_TODO_REWARD(int32_t id) { Data::send(MessageType::CG_TODO_REWARD, id); }

}  // namespace TodoCGMessage
