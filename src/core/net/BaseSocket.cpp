/*
 * Runs one connection from the search for a port to the cutting of frames. connect() starts the
 * timer and tries the first port; each tick gives up a pending attempt and goes on to the next
 * port, until opened() stops the timer. Received bytes pass through socketDataHandler(), which
 * cuts out whole frames, to excute(), which finds the handler by id. The owner may call close() or
 * connect() from within msgCallBack.
 */
#include "core/net/BaseSocket.h"

#include "core/log/Log.h"
#include "core/utils/StringUtils.h"
#include "engine/base/mistakes.h"

namespace {

constexpr double portMs = 10000;
constexpr size_t headSize = 4, longestFrame = 0xFFFF;
constexpr int32_t lowestHeard = 20000;

std::string digits(MessageType id) { return std::to_string(int32_t(id)); }

}  // namespace

BaseSocket::BaseSocket()
{
    tcp_.onOpen = [this] { opened(); };
    tcp_.onData = [this](std::span<const uint8_t> bytes) { socketDataHandler(bytes); };
    tcp_.onError = [this] { failed(); };
    tcp_.onClose = [this] { lost(); };
}

void BaseSocket::registerDataCallBack(const ServerMessage& feature)
{
    for (const auto& [id, parse] : feature.cast()) processDataHandler_.add(id, parse);
}

// With ports "8001,8002" and no answer, the first is tried at once, the second after 10 seconds,
// and TRYEND is told after 20.
void BaseSocket::connect(const std::string& host, const std::string& ports)
{
    close();
    host_ = host;
    ports_ = StringUtils::split(ports, ',');
    timeoutTimer_.every(portMs, [this] { timeoutHandler(); });
    tryConnect();
}

void BaseSocket::tryConnect()
{
    if (ports_.empty()) {
        timeoutTimer_.stop();
        return infoHandler(TRYEND, "");
    }
    curPort_ = ports_.front();
    ports_.erase(ports_.begin());
    trying_ = true;
    tcp_.connect(host_, engine::textToInt(curPort_), portMs);
    infoHandler(PORT, " " + curPort_);
}

void BaseSocket::timeoutHandler()
{
    if (trying_) {
        tcp_.close();
        failed();
    }
    // The owner may have called close() on hearing IOERROR; that stops the timer, and no further
    // port is tried.
    if (timeoutTimer_.running()) tryConnect();
}

void BaseSocket::opened()
{
    trying_ = false;
    timeoutTimer_.stop();
    infoHandler(CONNECT, " " + curPort_);
}

void BaseSocket::failed()
{
    trying_ = false;
    infoHandler(IOERROR, " " + curPort_);
}

void BaseSocket::lost()
{
    // Closes before telling, or an owner who connects anew on CLOSE would have that attempt closed
    // again. curPort_ survives close().
    close();
    infoHandler(CLOSE, " " + curPort_);
}

void BaseSocket::close()
{
    tcp_.close();
    timeoutTimer_.stop();
    trying_ = false;
    received_.clear();
    // A count, not a flag: a handler may close and connect again before socketDataHandler() goes
    // on.
    ++connection_;
}

void BaseSocket::send(MessageType id, std::span<const uint8_t> body)
{
    if (!connected()) return infoHandler(SENDERROR, digits(id));
    const size_t length = headSize + body.size();
    // The length field has 16 bits: a body of 65532 bytes would make 65536 and be written as 0.
    if (length > longestFrame)
        return engine::reportError(messageName(id), "too long to be sent: " + std::to_string(length) + " bytes");
    tcp_.write(Writer().u16(uint16_t(length)).s16(int16_t(id)).raw(body).bytes());
}

void BaseSocket::sendBody(std::span<const uint8_t> bytes)
{
    if (!tcp_.write(bytes)) infoHandler(SENDERROR, "bodyonly");
}

void BaseSocket::socketDataHandler(std::span<const uint8_t> bytes)
{
    // A handler may close the connection: then the rest is nobody's.
    const int connection = connection_;
    Bytes stream = std::move(received_);
    stream.insert(stream.end(), bytes.begin(), bytes.end());
    std::span<const uint8_t> rest(stream);
    while (rest.size() >= headSize && connection == connection_) {
        Reader head(rest);
        const size_t length = head.u16();
        const auto id = MessageType(head.s16());
        // A length below 4 cannot cover its own head, and 0 would keep the loop on the same bytes.
        if (length < headSize) return lost();
        if (length > rest.size()) break;
        excute(id, Reader(rest.subspan(headSize, length - headSize)));
        rest = rest.subspan(length);
    }
    // Of 10 bytes that begin with a frame of 8, the last 2 wait here for the next piece.
    if (connection == connection_) received_.assign(rest.begin(), rest.end());
}

void BaseSocket::excute(MessageType id, Reader body)
{
    if (int32_t(id) < lowestHeard && id != MessageType::GC_LEADER_GENERAL_TMPL_LIST)
        return engine::noteMistake("Nobody hears a message below 20000", digits(id) + " " + messageName(id));
    Log::info(std::string("rev:") + messageName(id));
    auto parse = processDataHandler_.cast().find(id);
    if (parse == processDataHandler_.cast().end()) {
        engine::noteMistake("Nobody hears the message", digits(id) + " " + messageName(id));
        return infoHandler(EXCUTEERROR, digits(id));
    }
    if (guard(messageName(id), [&] { parse->second(body); })) infoHandler(MESSAGE, digits(id));
}
