/*
 * Reads the ports and paths from the command line, sets up the game server and the content server
 * in one process and then turns the engine's loop without end. Between two turns it looks for a
 * line on the console, so commands run on the thread that turns the loop. Bad arguments exit with
 * 2, an exception with 1.
 */
#include <poll.h>
#include <unistd.h>

#include <charconv>
#include <cstdio>
#include <iostream>

#include "devkit/server/OwnServers.h"
#include "engine/base/Loop.h"

namespace {

constexpr const char* usage = R"(devserver [--game PORT] [--content PORT] CONTENT WORLD [OVERLAY...]
  the folder of the content, that of the world, and files to lay over the world
  --game PORT      where the game server listens; else 9100
  --content PORT   where the content server listens; else 9180
                   0 is a port that is free
)";

struct Arguments {
    int game = 9100, content = 9180;
    std::vector<std::string> paths;

    bool read(int count, char** arguments)
    {
        for (int i = 1; i < count; ++i) {
            const std::string_view name = arguments[i];
            if (!name.starts_with("--")) {
                paths.emplace_back(name);
                continue;
            }
            // ++i steps on to the value; an option that comes last has none and fails here.
            if ((name != "--game" && name != "--content") || ++i == count) return false;
            if (!readPort(arguments[i], name == "--game" ? game : content)) return false;
        }
        return paths.size() >= 2;
    }

private:
    static bool readPort(std::string_view text, int& port)
    {
        // The number has to fill the whole text: "91x" stops after 91 and is refused, as are "-1"
        // and "70000" by the range.
        const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), port);
        return error == std::errc() && end == text.data() + text.size() && port >= 0 && port < 65536;
    }
};

void serve(OwnServers& servers)
{
    pollfd input{STDIN_FILENO, POLLIN, 0};
    // The turn stands in the loop's step, so that continue reaches it too.
    for (std::string line; true; engine::Loop::instance().turn()) {
        // A timeout of 0 never waits, or the servers would stand still until somebody types.
        if (input.fd < 0 || ::poll(&input, 1, 0) != 1) continue;
        if (std::getline(std::cin, line))
            std::cout << servers.command(line) << std::flush;
        else
            input.fd = -1;  // it goes on without a console
    }
}

}  // namespace

// The two development servers by themselves. Commands come from the standard input.
int main(int count, char** arguments)
{
    Arguments told;
    if (!told.read(count, arguments)) {
        std::fputs(usage, stderr);
        return 2;
    }
    try {
        const auto& paths = told.paths;
        engine::files::setRoots(paths[0], "");
        OwnServers servers(World(paths[1], {paths.begin() + 2, paths.end()}), told.game, told.content);
        // The ports are asked of the servers, since a 0 in the arguments leaves the choice open.
        std::printf("The game server listens at 127.0.0.1:%d, the content server at %s. 'help' lists the commands.\n",
                    servers.game.port(), servers.content.url().c_str());
        // serve() does not return, so into a pipe this line would otherwise stay in the buffer.
        std::fflush(stdout);
        serve(servers);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "The development server cannot start: %s\n", error.what());
        return 1;
    }
}
