/*
 * Starts the client from its command line. run prepares platform, random seed, folders and fonts
 * before it makes the window, then lets Orvik fill the stage and the window run until it ends.
 * With the development kit it can also start servers of its own and hand the window to drive,
 * which plays a script. Errors travel as exceptions up to main, which prints them and picks the
 * exit code.
 */
#include <SDL_main.h>
#include <fmt/format.h>

#include <filesystem>
#include <fstream>
#include <sstream>

#include "app/Orvik.h"
#include "app/options.h"
#include "engine/base/Loop.h"
#include "engine/base/random.h"
#include "engine/io/Files.h"
#include "engine/system/device.h"
#include "engine/text/fonts.h"
#ifdef WITH_DEVKIT
#include "devkit/driver/Driver.h"
#include "devkit/phone/Phone.h"
#include "devkit/server/OwnServers.h"
#endif

using namespace engine;

namespace {

#ifdef WITH_DEVKIT
std::string readScript(const std::string& file)
{
    std::ifstream in(file);
    // On Linux a directory can be opened as a stream and fails only when read, hence the second
    // check.
    if (!in || std::filesystem::is_directory(file)) throw std::runtime_error("The script " + file + " can't be read.");
    return (std::ostringstream() << in.rdbuf()).str();
}

bool savePicture(Window& window, std::filesystem::path file, const std::filesystem::path& folder)
{
    // Only the file name survives: with the folder "out", "shots/a.png" is saved as "out/a.png".
    // Equal names from different folders overwrite each other.
    if (!folder.empty()) file = folder / file.filename();
    std::error_code ignored;
    std::filesystem::create_directories(file.parent_path(), ignored);
    return window.save(file);
}

int drive(Window& window, const Options& options, OwnServers* servers)
{
    // Without a seed the driver gets 1, not a random one, so that runs can be repeated.
    Driver::Setting setting{.seed = options.seed.value_or(1), .rounds = options.rounds};
    if (servers) {
        setting.tellServer = [&](const std::string& command) { return servers->command(command); };
        setting.timesHeard = [&](MessageType id) { return int(std::ranges::count(servers->game.heard, id)); };
    }
    if (options.pictures != "none")
        setting.savePicture = [&](const std::string& file) { return savePicture(window, file, options.pictures); };
    const std::string& file = options.drive;
    Driver driver(readScript(file), setting);
    driver.onEnd = [&] { window.quit(); };
    // A script may be over as soon as it is read; then no game is started and only the result
    // below counts.
    if (!driver.over()) {
        Orvik::start(window);
        window.run();
        for (const std::string& cost : driver.costs()) fmt::print(stderr, "{}: {}\n", file, cost);
    }
    // Success needs both: the script reached its end and reports no failure. A window closed early
    // counts as failed.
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
    // An empty platform skips simulate, so only a name that was given can be refused.
    if (!options.platform.empty() && !device::simulate(options.platform))
        throw std::runtime_error("--as takes AND, IOS, WIN, MAC or LNX.");
    if (options.seed) seedRandom(*options.seed);
    files::setRoots(options.assets, options.storage);
    for (const bool bold : {false, true}) fonts::packagedFile(bold);
    // Never closed: the system takes it back, and graphics drivers leak when they are unloaded.
    static Window& window = *new Window({.title = "Card company",
                                         .width = options.width,
                                         .height = options.height,
                                         .anyShape = options.anyShape,
                                         .drawsEvery = options.drawsEvery});
    Loop::instance().fast(options.fast);
#ifdef WITH_DEVKIT
    Phone{options.memory, options.wifi}.start();
    // The date is set before the servers and their World are built, and only when there is a world
    // to serve.
    if (!options.serve.empty()) Clock::date(options.date);
    // Lives until run returns, so the plain pointer that drive and its callbacks hold stays valid.
    // Without --serve it is null.
    const auto servers = options.serve.empty() ? nullptr : std::make_unique<OwnServers>(World(options.serve, options.overlays));
    if (!options.drive.empty()) return drive(window, options, servers.get());
#else
    if (!options.serve.empty() || !options.drive.empty())
        throw std::runtime_error("This client was built without the development kit: --serve and --drive need it.");
#endif
    Orvik::start(window);
    if (window.offscreen()) fmt::print(stderr, "There is no display, so the client runs unseen. Ctrl+C ends it.\n");
    window.run();
    return 0;
}

}  // namespace

// Exit codes: 0 for a normal end, 1 for a failed script, 3 when there is no window, 2 for other
// exceptions.
int main(int count, char** arguments)
{
    try {
        return run(Options::read(count, arguments));
    } catch (const std::exception& error) {
        fmt::print(stderr, "{}\n", error.what());
        return dynamic_cast<const NoWindow*>(&error) ? 3 : 2;  // ./play does without a window
    }
}
