#pragma once
#include "devkit/server/ContentServer.h"
#include "devkit/server/DevServer.h"

// Both development servers, with the client sent there. `devserver` is a process of them. A client can also have its
// own, at free ports: so any number of clients can be tested at once, and a script has a say in what the servers do.
struct OwnServers {
    // Before the client reads its settings. Without ports they are its own: it logs in there whatever server it chooses.
    explicit OwnServers(World world);
    OwnServers(World world, int gamePort, int contentPort);

    // "update VERSION": there are newer texts and layouts; "lose FILE": it is not there; "hold FILE": it never comes;
    // "find FILE": it does again; "region SETTING TEXT": the region's settings say so.
    // Everything else is for the game server's console.
    std::string command(const std::string& line);
    void update(const std::string& version);
    void region(const std::string& setting, const std::string& text);

    DevServer game;
    ContentServer content;
};
