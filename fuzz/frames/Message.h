#pragma once
#include <map>
#include <random>

#include "core/net/ServerMessage.h"

class DevServer;

// What a server says in one frame.
struct Message {
    MessageType id;
    Bytes body;
};

// What the development server answers when ann runs every kind of errand, by id. Throws when a message that the client
// hears is not among it, or is not read to its last byte.
std::map<MessageType, std::vector<Message>> gatherSeeds(DevServer& server);

// Gives fields values that no good server would send, and leaves the message readable.
Message bent(Message message, std::mt19937& dice);

const std::map<MessageType, Survey>& surveys();  // of all that the client hears
