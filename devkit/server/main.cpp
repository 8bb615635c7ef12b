#include <poll.h>
#include <unistd.h>

#include <cstdio>
#include <iostream>

#include "devkit/server/ContentServer.h"
#include "devkit/server/DevServer.h"
#include "engine/base/Loop.h"

// devserver CONTENT WORLD [OVERLAY...]: the two servers at the addresses that the sample content names. Commands come from
// the standard input.
int main(int count, char** arguments)
{
    if (count < 3) {
        std::fprintf(stderr, "devserver CONTENT WORLD [OVERLAY...]\n  the folders of the sample content and of the world, and "
                             "files to lay over that\n");
        return 2;
    }
    try {
        DevServer game(World(arguments[2], {arguments + 3, arguments + count}), 9100);
        ContentServer content(arguments[1], 9180);
        std::printf("The game server listens at 127.0.0.1:%d, the content server at %s. 'help' lists the commands.\n",
                    game.port(), content.url().c_str());
        std::fflush(stdout);

        pollfd input{STDIN_FILENO, POLLIN, 0};
        for (std::string line; true; engine::Loop::instance().turn()) {
            if (input.fd < 0 || ::poll(&input, 1, 0) != 1) continue;
            if (std::getline(std::cin, line))
                std::cout << game.command(line) << std::flush;
            else
                input.fd = -1;  // it goes on without a console
        }
    } catch (const std::exception& error) {
        std::fprintf(stderr, "The development server cannot start: %s\n", error.what());
        return 1;
    }
}
