#include <SDL_main.h>
#include <fmt/format.h>

#include <fstream>
#include <sstream>

#include "app/Orvik.h"
#include "app/options.h"
#include "engine/base/Loop.h"
#include "engine/base/random.h"
#include "engine/io/Files.h"
#include "engine/system/device.h"
#ifdef WITH_DRIVER
#include "devkit/driver/Driver.h"
#include "devkit/phone/Phone.h"
#include "devkit/server/OwnServers.h"
#endif

using namespace engine;

namespace {

#ifdef WITH_DRIVER
std::string readScript(const std::string& file)
{
    std::ifstream in(file);
    if (!in) throw std::runtime_error("The script " + file + " can't be read.");
    return (std::ostringstream() << in.rdbuf()).str();
}

int drive(Window& window, const std::string& file, OwnServers* servers)
{
    Driver::Server server;
    if (servers) server = [&](const std::string& command) { return servers->command(command); };
    Driver driver(readScript(file), server);
    driver.savePicture = [&](const std::string& picture) { return window.save(picture); };
    driver.onEnd = [&] { window.quit(); };
    if (!driver.over()) window.run();
    if (driver.over() && driver.failure().empty()) return 0;
    fmt::print(stderr, "{}: {}\n", file, driver.over() ? driver.failure() : "the window was closed before its end");
    return 1;
}
#endif

int run(const Options& options)
{
    if (!options.help.empty()) {
        fmt::print("{}\n", options.help);
        return 0;
    }
    if (!options.platform.empty() && !device::simulate(options.platform))
        throw std::runtime_error("--as takes AND, IOS, WIN, MAC or LNX.");
    if (options.seed) seedRandom(*options.seed);
    files::setRoots(options.assets, options.storage);
    // Never closed: the system takes it back, and graphics drivers leak when they are unloaded.
    static Window& window = *new Window({.title = "Card company", .width = options.width, .height = options.height});
    Loop::instance().fast(options.fast);
#ifdef WITH_DRIVER
    Phone{options.memory, options.wifi}.start();
    const auto servers = options.serve.empty() ? nullptr : std::make_unique<OwnServers>(World(options.serve, options.overlays));
#endif
    Orvik::start(window);
#ifdef WITH_DRIVER
    if (!options.drive.empty()) return drive(window, options.drive, servers.get());
#endif
    if (window.offscreen()) fmt::print(stderr, "There is no display, so the client runs unseen. Ctrl+C ends it.\n");
    window.run();
    return 0;
}

}  // namespace

int main(int count, char** arguments)
{
    try {
        return run(Options::read(count, arguments));
    } catch (const std::exception& error) {
        fmt::print(stderr, "{}\n", error.what());
        return 2;
    }
}
