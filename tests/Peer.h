/*
 * Plays a server on a loopback socket for tests of network code, and turns the engine's loop until
 * a condition holds. The peer keeps one connection at a time: answer or heard accepts it, and
 * hangUp ends it so that the next can be taken.
 */
#pragma once
#include <gtest/gtest.h>
#include <netinet/in.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <chrono>
#include <functional>
#include <thread>

#include "engine/base/Loop.h"

// The other end, on loopback.
struct Peer {
    explicit Peer(int backlog = 8) : listening(::socket(AF_INET, SOCK_STREAM, 0))
    {
        // The port stays 0, so the system picks a free one and getsockname tells which.
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address;
        ::bind(listening, reinterpret_cast<sockaddr*>(&address), size);
        ::listen(listening, backlog);
        ::getsockname(listening, reinterpret_cast<sockaddr*>(&address), &size);
        port = ntohs(address.sin_port);
    }
    ~Peer()
    {
        hangUp();
        ::close(listening);
    }
    bool called() const
    {
        // A timeout of 0 asks without waiting.
        pollfd look{listening, POLLIN, 0};
        return ::poll(&look, 1, 0) == 1;
    }
    void answer(std::string_view text)
    {
        // Waits if nobody has called yet, and the loop stands still meanwhile.
        if (line < 0) line = ::accept(listening, nullptr, nullptr);
        EXPECT_EQ(::send(line, text.data(), text.size(), MSG_NOSIGNAL), ssize_t(text.size()));
    }
    std::string heard()  // what has arrived since the last time
    {
        if (line < 0 && called()) line = ::accept(listening, nullptr, nullptr);
        char bytes[4096];
        // Takes up to 4096 bytes; nothing there, an error and a closed connection all give "".
        ssize_t size = line < 0 ? 0 : ::recv(line, bytes, sizeof bytes, MSG_DONTWAIT);
        return std::string(bytes, size_t(std::max<ssize_t>(size, 0)));
    }
    void hangUp()
    {
        if (line >= 0) ::shutdown(line, SHUT_WR);
        if (line >= 0) ::close(line);
        line = -1;
    }
    int listening, port, line = -1;
};

inline bool turnUntil(const std::function<bool()>& reached)
{
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(60);  // a busy machine takes its time
    while (!reached() && std::chrono::steady_clock::now() < end) {
        engine::Loop::instance().step(0);
        std::this_thread::sleep_for(std::chrono::microseconds(200));
    }
    // Asked once more, for what the last step may have brought.
    return reached();
}
