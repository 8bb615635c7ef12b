/*
 * Turns the values of a log call into one line and passes it on by level. In write(), msg goes to
 * the toDevice hook alone; the other levels go to standard error, then to the overlay if the level
 * is shown, and from there to the remote log in the debug configuration. Until init() has made the
 * overlay, lines end at standard error, and net() drops its text while there is no connection.
 */
#include "core/log/Log.h"

#include <fmt/format.h>

#include <cstdio>

#include "core/log/LogSocket.h"
#include "core/log/MovieMonitor.h"
#include "core/res/Resource.h"
#include "core/utils/StringUtils.h"
#include "engine/base/Clock.h"
#include "engine/base/log.h"
#include "engine/display/Stage.h"
#include "engine/system/desktop.h"
#include "engine/text/TextInput.h"

using Resource::settings;

namespace Log {
namespace {

constexpr int arrowUp = 38;

Ref<MovieMonitor>& monitor = *new Ref<MovieMonitor>;  // there may be something to log at the very end
Ref<LogSocket>& logSocket = *new Ref<LogSocket>;

std::string text(const Value& value);

template <class List> std::string join(const List& values)
{
    std::string line;
    for (const Value& value : values) {
        if (&value != &*values.begin()) line += ',';
        line += text(value);
    }
    return line;
}

// Lists inside lists are flattened through join(), so 1 and the list 2, 3 give "1,2,3".
std::string text(const Value& value) { return value.kind() == Value::Kind::list ? join(value.items()) : value.text(); }

std::string stamp(Level level)
{
    const char* words[] = {"DEBUG", "INFO", "ERROR"};
    std::tm now = StringUtils::localTime(engine::Clock::date());
    return fmt::format("[{} {}/{}/{} {}:{}:{}] ", words[int(level)], now.tm_mon + 1, now.tm_mday, now.tm_year + 1900, now.tm_hour,
                       now.tm_min, now.tm_sec);
}

void toggle(const engine::KeyEvent& key)
{
    if (key.shift && key.code == arrowUp && !engine::TextInput::isAnyFocused()) isDebug(!monitor->parent());
}

}  // namespace

void write(Level level, std::initializer_list<Value> values)
{
    std::string line = join(values);
    if (level == Level::msg) {
        if (toDevice) toDevice(line);
        return;
    }
    console(line);
    // Debug lines count as shown only while the overlay hangs in the display tree; with it closed
    // they reach neither the overlay nor the remote log.
    bool isShown = level == Level::error || (level == Level::info ? settings.DEBUG : monitor && monitor->parent());
    if (!monitor || !isShown) return;
    monitor->append(stamp(level) + line);
    if (settings.DEBUG) net(line);
}

void console(const std::string& line) { std::fprintf(stderr, "%s\n", line.c_str()); }

void init()
{
    if (monitor) return;
    monitor = make<MovieMonitor>();
    monitor->name("log");
    engine::Stage::instance().onKey.add(toggle);
    engine::setLog([](const std::string& line) { error(line); });
}

void isDebug(bool isOn)
{
    if (!monitor) return;
    if (isOn)
        engine::Stage::instance().overlay().add(monitor);
    else
        monitor->removeFromParent();
}

void openNet(const std::string& host, const std::string& ports, Callback<void(const std::string&)> received)
{
    if (!logSocket && !host.empty()) {
        logSocket = make<LogSocket>();
        logSocket->connect(host, ports);
    }
    if (logSocket) logSocket->recCallback = std::move(received);
}

void net(const std::string& text)
{
    // LogSocket::send() logs its own failure, which can come back here through write(); once the
    // connection is gone, that round ends at this check.
    if (logSocket && logSocket->connected()) logSocket->send(text);
}

void file(const std::string& text)
{
    // Holds the text of the whole run, because each call hands all of it to the file again, not
    // just the new line.
    static std::string fileLog;
    fileLog += text + "\r\n";
    if (auto desktop = engine::desktop::folder()) engine::files::write(*desktop / "client.log", engine::asBytes(fileLog));
}

}  // namespace Log
