#pragma once
#include <initializer_list>

#include "core/names.h"

// The client's log, for its developers. A call takes any values and joins them with commas; they go to the
// standard error output, to the overlay that Shift+Up shows, and in the debug configuration from there to
// a remote log. Passwords and tokens are never among them.
namespace Log {

enum class Level { debug, info, error, msg };
void write(Level level, std::initializer_list<Value> values);

template <class... Args> void debug(const Args&... args) { write(Level::debug, {Value(args)...}); }  // while the overlay is shown
template <class... Args> void info(const Args&... args) { write(Level::info, {Value(args)...}); }    // in the debug configuration
template <class... Args> void error(const Args&... args) { write(Level::error, {Value(args)...}); }
template <class... Args> void msg(const Args&... args) { write(Level::msg, {Value(args)...}); }  // to the device's own log
inline void (*toDevice)(const std::string& text) = nullptr;

void console(const std::string& line);  // for whoever started the program, and nobody else

void init();              // from here on there is an overlay
void isDebug(bool isOn);  // shows it

// One connection in a run, to the first of the ports. What arrives is received as commands, if the client's
// own configuration allows it.
void openNet(const std::string& host, const std::string& ports = "8181", Callback<void(const std::string&)> received = {});
void net(const std::string& text);

void file(const std::string& text);  // a line of "client.log" on the desktop, which holds those of this run

}  // namespace Log
