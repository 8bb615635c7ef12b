#pragma once
#include "devkit/server/ContentServer.h"
#include "devkit/server/DevServer.h"

// Both development servers in the client's own process, at free ports, with the client sent there. So any
// number of clients can be tested at once, and a script has a say in what the server does.
struct OwnServers {
    explicit OwnServers(const std::string& worldFile);  // before the client reads its settings

    DevServer game;
    ContentServer content;
};
