#pragma once
#include <memory>
#include <string>

#include "engine/base/Callback.h"
#include "engine/io/bytes.h"

namespace engine {

// A TCP connection. All events come from the loop, never from inside a call; bytes received before the
// end are delivered before it; one's own close() raises none.
class TcpClient {
public:
    TcpClient() = default;
    TcpClient(const TcpClient&) = delete;
    ~TcpClient() { close(); }

    void connect(const std::string& host, int port, double timeoutMs = 10000);  // replaces an attempt in progress
    void close();
    bool connected() const;
    bool isEnding() const;                       // the other side has closed it, and onClose is about to tell
    bool write(std::span<const uint8_t> bytes);  // keeps what the system does not take at once; false when not connected

    Callback<void()> onOpen;
    Callback<void(std::span<const uint8_t>)> onData;
    Callback<void()> onClose;                        // the end of an open connection that was not asked for
    Callback<void(const std::string& why)> onError;  // the attempt failed

private:
    struct State;
    std::shared_ptr<State> state_;
};

}  // namespace engine
