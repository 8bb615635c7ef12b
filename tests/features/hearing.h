#pragma once
#include "core/net/Data.h"

// Hands the client one message, as if the server had sent it.
template <class... Fields> void serverSays(MessageType id, const Fields&... fields)
{
    Writer body;
    WireWriter wire(body);
    wire(fields...);
    Reader in(body.bytes());
    for (const ServerMessage& feature : Data::serverMessages())
        if (feature.cast().contains(id)) return feature.cast().at(id)(in);
    throw std::logic_error("nobody hears this message");
}

// The arguments of each notification of one name, while it lives.
struct Overheard : engine::Object {
    explicit Overheard(uint32_t name) { Core::subscribeNotification(name, {this, &Overheard::keep}); }
    void keep(Notification& note) { args.push_back(note.args); }
    std::vector<Value> args;
};
