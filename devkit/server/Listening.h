/*
 * Accepts connections on one port and runs their handlers from the engine's loop, without a thread
 * of its own. The constructor opens the port and adds turn to the loop's poll; accept() passes
 * each socket to visit and then waits for the next. The handlers that visit starts on the socket
 * run in the same turns. Since turn and the accept handler point to this object, it must stay
 * where it was made.
 */
#pragma once
#include <asio.hpp>

#include "devkit/clientTime.h"
#include "engine/base/Loop.h"

// A port on loopback, served in every turn of the loop. For the servers' own sources only.
struct Listening {
    using Socket = asio::ip::tcp::socket;

    Listening(int port, std::function<void(Socket)> visit) : acceptor(open(context, port)), visit(std::move(visit))
    {
        engine::Loop::instance().poll.add(turn);
        accept();
    }
    ~Listening() { engine::Loop::instance().poll.remove(turn); }

    static asio::ip::tcp::acceptor open(asio::io_context& context, int port)
    {
        try {
            return {context, {asio::ip::address_v4::loopback(), uint16_t(port)}};
        } catch (const std::exception& error) {
            throw std::runtime_error("port " + std::to_string(port) + ": " + error.what());
        }
    }
    // Asks the socket, since for port 0 the system has chosen the number.
    int port() const { return acceptor.local_endpoint().port(); }
    void accept()
    {
        acceptor.async_accept([this](const asio::error_code& error, Socket socket) {
            if (error) return;
            socket.set_option(asio::ip::tcp::no_delay(true));
            // DevServer writes directly from the loop, and a client that reads slowly would
            // otherwise stop it.
            socket.non_blocking(true);
            visit(std::move(socket));
            accept();
        });
    }

    // Declared first, because the acceptor is made from it and must end before it.
    asio::io_context context;
    asio::ip::tcp::acceptor acceptor;
    std::function<void(Socket)> visit;
    engine::Callback<void()> turn = [this] {
        const ClientTime counted(false);
        // poll() leaves a context stopped when it runs out of work, and a stopped one would run
        // nothing more. It handles what is ready and does not wait.
        context.restart();
        context.poll();
    };
};
