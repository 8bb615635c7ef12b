#pragma once
#include "core/net/ServerMessage.h"
#include "devkit/server/World.h"

// The game server for development and tests. It answers what the client asks, out of one small world and
// by the client's own field lists. It listens on loopback only and knows nothing of safety or load.
//
//     DevServer server(World::read("devkit/server/world.xml"));
//     server.tell(MessageType::GC_PROPERTY_INT, Long(), with(properties, keyValueLayout));
//     server.command("dialog 1 0 - hello");
class DevServer {
public:
    explicit DevServer(World world, int port = 0);  // 0: one that is free
    ~DevServer();
    int port() const;

    World world;

    // To the client that is being answered, or else to every one.
    template <class... Fields> void tell(MessageType id, const Fields&... fields)
    {
        Writer body;
        WireWriter wire(body);
        wire(fields...);
        send(id, body.bytes());
    }
    static int32_t now();  // seconds since 1970
    void dialog(int32_t showType, const std::string& text, int32_t option = 0, const std::string& tag = "");
    void hangUp();

    std::string refusal;       // logins are refused with this text
    double delay = 0;          // ms before every answer
    bool singleBytes = false;  // answers come byte by byte

    std::string command(const std::string& line);  // what the console takes; answers what it did

    std::vector<MessageType> heard;  // from all clients

private:
    // What is answered, by feature.
    void login();

    void hear(MessageType id, Reader& body);
    template <class Take, class... Layouts> void on(MessageType id, Take take, Layouts... layouts)
    {
        answers_[id] = parser(std::function(take), layouts...);
    }
    void send(MessageType id, std::span<const uint8_t> body);

    struct Client;
    struct Network;
    std::unique_ptr<Network> network_;
    std::map<MessageType, Parse> answers_;
    std::string token_;  // of the last login
};
