#include "devkit/server/DevServer.h"

#include <algorithm>
#include <deque>

#include "devkit/server/Listening.h"
#include "engine/base/Clock.h"

struct DevServer::Client : std::enable_shared_from_this<Client> {
    explicit Client(Listening::Socket socket) : socket(std::move(socket)) {}

    // Calls take() for every message, and gone() at the end.
    void listen()
    {
        asio::async_read(socket, asio::buffer(frame.data(), headSize), [self = shared_from_this()](const auto& error, size_t) {
            if (error) return self->gone();
            const size_t length = Reader(self->frame).u16();
            if (length < headSize) return self->gone();
            auto body = asio::buffer(self->frame.data() + headSize, length - headSize);
            asio::async_read(self->socket, body, [self, length](const auto& error, size_t) {
                if (error) return self->gone();
                Reader message(std::span(self->frame).first(length));
                message.u16();
                self->take(MessageType(message.s16()), message);
                self->listen();
            });
        });
    }

    // What is due, as much of it as the system takes.
    void write(bool singleBytes)
    {
        while (!waiting.empty() && waiting.front().first <= engine::Clock::now()) {
            Bytes& bytes = waiting.front().second;
            asio::error_code error;
            const size_t piece = singleBytes ? 1 : bytes.size();
            const size_t written = socket.write_some(asio::buffer(bytes, piece), error);
            bytes.erase(bytes.begin(), bytes.begin() + ptrdiff_t(written));
            if (bytes.empty()) waiting.pop_front();
            if (error || written < piece || singleBytes) return;
        }
    }

    static constexpr size_t headSize = 4;
    Listening::Socket socket;
    std::function<void(MessageType, Reader&)> take;
    std::function<void()> gone;
    Bytes frame = Bytes(0xFFFF);
    std::deque<std::pair<double, Bytes>> waiting;  // when each may go
};

struct DevServer::Network {
    Network(DevServer& server, int port) : server(server), listening(port, [this](auto socket) { visit(std::move(socket)); })
    {
        engine::Loop::instance().poll.add(writing);
    }
    ~Network() { engine::Loop::instance().poll.remove(writing); }

    void visit(Listening::Socket socket)
    {
        auto client = std::make_shared<Client>(std::move(socket));
        Client* one = client.get();
        client->gone = [this, one] { std::erase_if(clients, [one](const auto& each) { return each.get() == one; }); };
        client->take = [this, one](MessageType id, Reader& body) {
            asked = one;
            engine::Finally done([this] { asked = nullptr; });
            server.hear(id, body);
        };
        clients.push_back(client);
        client->listen();
    }

    DevServer& server;
    Listening listening;
    std::vector<std::shared_ptr<Client>> clients;  // they end before it
    Client* asked = nullptr;                       // who is being answered
    engine::Callback<void()> writing = [this] {
        for (const auto& client : clients) client->write(server.singleBytes);
    };
};

DevServer::DevServer(World world, int port) : world(std::move(world)), network_(std::make_unique<Network>(*this, port))
{
    login();
}
DevServer::~DevServer() = default;
int DevServer::port() const { return network_->listening.port(); }

void DevServer::hear(MessageType id, Reader& body)
{
    heard.push_back(id);
    auto answer = answers_.find(id);
    if (answer != answers_.end()) guard(messageName(id), [&] { answer->second(body); });
}

void DevServer::send(MessageType id, std::span<const uint8_t> body)
{
    if (Client::headSize + body.size() > 0xFFFF) throw std::length_error(messageName(id) + std::string(" is too long"));
    const Bytes frame = Writer().u16(uint16_t(Client::headSize + body.size())).s16(int16_t(id)).raw(body).take();
    for (const auto& client : network_->clients)
        if (!network_->asked || network_->asked == client.get())
            client->waiting.emplace_back(engine::Clock::now() + delay, frame);
}

void DevServer::hangUp()
{
    for (const auto& client : network_->clients) client->socket.close();
    network_->clients.clear();
}

int32_t DevServer::now() { return toInt(engine::Clock::date() / 1000); }

void DevServer::dialog(int32_t showType, const std::string& text, int32_t option, const std::string& tag)
{
    tell(MessageType::GC_DIALOG_MESSAGE, showType, text, option, tag);
}
