#pragma once
#include <initializer_list>

#include "core/names.h"

// The client's log, for its developers. A call takes any values and joins them with commas. Passwords
// and tokens are never among them.

namespace Log {

enum class Level { debug, info, error, msg };
void write(Level level, std::initializer_list<Value> values);

template <class... Args> void debug(const Args&... args) { write(Level::debug, {Value(args)...}); }
template <class... Args> void info(const Args&... args) { write(Level::info, {Value(args)...}); }
template <class... Args> void error(const Args&... args) { write(Level::error, {Value(args)...}); }
template <class... Args> void msg(const Args&... args) { write(Level::msg, {Value(args)...}); }  // the device's own log

void console(const std::string& line);  // one line for whoever started the program, and nobody else

}  // namespace Log
