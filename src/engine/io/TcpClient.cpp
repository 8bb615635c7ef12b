/*
 * Runs TCP connections without threads: the loop calls poll(), which lets asio run the handlers
 * that are due. A State does the work of one connection, from the name lookup through connecting
 * to a chain of reads, each started by the one before. The handlers share ownership of the State,
 * so it may outlive its TcpClient; close() cuts the tie by setting `owner` to null. Handlers test
 * this first, and again after each callback, because a callback may close or destroy the client.
 */
#include "engine/io/TcpClient.h"

#include <asio.hpp>

#include <array>
#include <optional>

#include "engine/base/Loop.h"
#include "engine/base/Timer.h"

using asio::ip::tcp;

namespace engine {
namespace {

asio::io_context& network()
{
    static auto& context = *new asio::io_context;  // never destroyed: the end of the program would wait for a name server
    return context;
}

void poll()
{
    // A context that has run out of work counts as stopped and would run nothing more without
    // this.
    network().restart();
    for (int events = 0; events < 256 && network().poll_one(); ++events) {}  // a flood leaves time for the frame
}

}  // namespace

struct TcpClient::State : std::enable_shared_from_this<State> {
    explicit State(TcpClient* owner) : owner(owner) {}

    void connect(const std::string& host, int port, double timeoutMs)
    {
        Loop::instance().poll.add(&poll);
        // Holds no share of the State, so close() has to stop the timer.
        timeout.once(timeoutMs, [this] { fail("no answer in time"); });
        resolver.async_resolve(host, std::to_string(port), [self = shared_from_this()](const auto& error, const auto& places) {
            if (!self->owner) return;
            if (error) return self->fail(error.message());
            asio::async_connect(self->socket, places, [self](const auto& error, const auto&) {
                if (!self->owner) return;
                if (error) return self->fail(error.message());
                self->opened();
            });
        });
    }

    void opened()
    {
        asio::error_code ignored;
        socket.set_option(tcp::no_delay(true), ignored);
        socket.set_option(asio::socket_base::keep_alive(true), ignored);
        socket.non_blocking(true, ignored);  // for isEnding()
        timeout.stop();
        attempt.reset();
        open = true;
        // The callback is copied first, since it may destroy the client and with it the original.
        guard("socket", [tell = owner->onOpen] { tell(); });
        if (owner) receive();
    }

    void receive()
    {
        socket.async_read_some(asio::buffer(in), [self = shared_from_this()](const auto& error, size_t count) {
            // Bytes that come together with an error are delivered before the end is told. They
            // lie in `in`, which the next read overwrites, so the receiver has them only during
            // the call.
            if (self->owner && count) guard("socket", [&, tell = self->owner->onData] { tell({self->in.data(), count}); });
            if (!self->owner) return;
            if (error) return self->lost();
            self->receive();
        });
    }

    // A failed write is left to the reading side, which first delivers what has come.
    void send()
    {
        // One write at a time: `sending` must not change while asio reads from it, so new bytes
        // gather in `waiting` and go out together when the write is done.
        if (!sending.empty() || waiting.empty()) return;
        sending.swap(waiting);
        asio::async_write(socket, asio::buffer(sending), [self = shared_from_this()](const auto& error, size_t) {
            self->sending.clear();
            if (!error) self->send();
        });
    }

    void lost()
    {
        auto tell = owner->onClose;
        // Closing comes before telling, so that the callback can call connect() at once without
        // its new connection being closed here. After it `owner` is null, hence the copy above.
        owner->close();
        guard("socket", tell);
    }

    void fail(const std::string& why)
    {
        auto tell = owner->onError;
        owner->close();
        guard("socket", [&] { tell(why); });
    }

    TcpClient* owner;  // null when it no longer wants to know
    tcp::resolver resolver{network()};
    tcp::socket socket{network()};
    Timer timeout;
    std::optional<Loop::UnderWay> attempt{std::in_place};
    bool open = false;
    std::array<uint8_t, 1 << 14> in;
    Bytes sending, waiting;
};

void TcpClient::connect(const std::string& host, int port, double timeoutMs)
{
    close();
    state_ = std::make_shared<State>(this);
    state_->connect(host, port, timeoutMs);
}

void TcpClient::close()
{
    // The State is taken out first, which makes a second close() do nothing. Handlers still to
    // come hold their own share and find `owner` null.
    auto state = std::exchange(state_, nullptr);
    if (!state) return;
    asio::error_code ignored;
    state->owner = nullptr;
    state->timeout.stop();
    state->attempt.reset();
    state->resolver.cancel();
    state->socket.close(ignored);
}

bool TcpClient::connected() const { return state_ && state_->open; }

bool TcpClient::isEnding() const
{
    char next;
    asio::error_code error;
    // Peeking leaves the byte for the reading side. Unread bytes give no error and an open, silent
    // connection gives would_block, so neither counts as ending; the socket must not block, or
    // this call would wait.
    if (connected()) state_->socket.receive(asio::buffer(&next, 1), tcp::socket::message_peek, error);
    return error && error != asio::error::would_block;
}

bool TcpClient::write(std::span<const uint8_t> bytes)
{
    if (!connected()) return false;
    state_->waiting.insert(state_->waiting.end(), bytes.begin(), bytes.end());
    state_->send();
    return true;
}

}  // namespace engine
