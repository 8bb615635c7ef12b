#include "core/log/LogSocket.h"

#include "core/log/Log.h"
#include "core/res/Resource.h"

void LogSocket::init()
{
    socket_.onOpen = {this, &LogSocket::greet};
    socket_.onClose = {this, &LogSocket::greet};  // which fails, and so is logged
    socket_.onError = [](const std::string& why) { Log::error("LogSocket:" + why); };
    socket_.onData = {this, &LogSocket::received};
}

void LogSocket::connect(const std::string& host, const std::string& ports)
{
    socket_.connect(host, engine::textToInt(ports.substr(0, ports.find(','))));
}

void LogSocket::send(const std::string& text)
{
    if (!socket_.write(engine::asBytes(text))) Log::error("LogSocket:" + text);
}

// The console can switch the debug configuration on. Somebody else must not get commands that way.
void LogSocket::received(std::span<const uint8_t> bytes)
{
    bool isAllowed = toNumber(Resource::config.child("debug").text()) == 1;
    if (isAllowed) recCallback(std::string(engine::asText(bytes)));
}
