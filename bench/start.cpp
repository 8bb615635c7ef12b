#include <unistd.h>

#include <chrono>
#include <filesystem>

#include "PlainQuads.h"
#include "app/Orvik.h"
#include "core/mvc/registry.h"
#include "core/res/Resource.h"
#include "core/res/URLConst.h"
#include "devkit/driver/components.h"
#include "devkit/paths.h"
#include "devkit/server/OwnServers.h"
#include "engine/base/Loop.h"
#include "engine/gpu/Renderer.h"
#include "engine/gpu/astc.h"
#include "engine/io/Files.h"
#include "engine/system/device.h"
#include "features/platform/Platform.h"
#include "features/town/MainSceneView.h"
#include "model/BuildConst.h"

// From nothing to a login screen that takes touches, and what cannot be done without: a window, and the same files read
// and unpacked. Each is a process of its own: this program once more, with the name of its part. The memory is
// compared with that of a program that only shows one quad, at the login screen and in the town.

using namespace engine;

namespace {

// For the process that waits: now, and this is what it takes.
void ready()
{
    std::printf("ready\n");
    std::fflush(stdout);
}
void tellMemory() { std::printf("%f\n", device::usedMemory()); }

void turn(int frames)
{
    while (frames-- > 0) Loop::instance().turn();
}

// Starts a client, and plays on from its login screen.
void play(void (*fromLogin)(Window&))
{
    char folder[] = "/tmp/start.XXXXXX";
    files::setRoots(paths::content(), mkdtemp(folder));
    Window window({"start", 757, 1136, true});
    OwnServers servers{World(paths::world())};
    Orvik::start(window);
    while (!findOnScreen("login_UI.Btn_login")) turn(1);
    turn(1);
    fromLogin(window);
    std::fflush(stdout);
    std::filesystem::remove_all(folder);
    std::_Exit(0);
}

void startClient()
{
    play([](Window& window) {
        ready();
        turn(30);
        window.picture();  // with its pixels, which frames off-screen leave out
        tellMemory();
    });
}

void tellFramesDrawn(int of)
{
    int drawn = 0;
    while (of-- > 0) {
        Renderer::current()->drawCalls = 0;
        turn(1);
        drawn += Renderer::current()->drawCalls > 0;
    }
    std::printf("%d\n", drawn);
}

void startTown()
{
    play([](Window& window) {
        window.picture();
        Platform::curPlatform().startLoginGame("ann", "secret");
        while (!findOnScreen("town")) turn(1);
        ready();
        turn(45);  // until the bars have filled
        window.picture();
        tellMemory();
        tellFramesDrawn(90);
        View::mainScene().moveMainScene(BuildConst::BUILD_RANKING);
        tellFramesDrawn(90);
    });
}

void startFloor()
{
    files::setRoots(paths::content(), paths::content());
    Window window({"start", 757, 1136, true});
    auto read = [](const std::string& name) { return *files::read({Root::app, name}); };
    Resource::setConfig(Xml::parse(asText(read(URLConst::getLocalConfig()))));
    std::vector<std::string> names = URLConst::getResList();
    for (const char* folder : {"assets/boot/", "assets/config/"})
        for (const std::string& name : files::list({Root::app, folder})) names.push_back(folder + name);
    for (const std::string& folder : {URLConst::getTexture(), URLConst::getFont()})
        for (const std::string& name : files::listAll({Root::app, folder})) names.push_back(folder + name);
    for (const std::string& name : names) {
        const Bytes bytes = read(name);
        if (name.ends_with(".png")) benchmark::DoNotOptimize(Picture::decode(bytes));
        if (name.ends_with(".xml") || name.ends_with(".fnt")) benchmark::DoNotOptimize(Xml::parse(asText(bytes)));
        if (!name.ends_with(".atf")) continue;
        // As the client does: those that are lossless, and of the others the one that the login screen shows.
        const auto data = std::span(bytes).subspan(8);
        if (const auto blocks = astc::read(data); !blocks)
            benchmark::DoNotOptimize(Picture::decode(data));
        else if (name.ends_with("/login_bg.atf"))
            benchmark::DoNotOptimize(astc::decode(*blocks));
    }
    ready();
    std::_Exit(0);
}

void startQuad()
{
    PlainQuads quads(1);
    quads.vertices = {{0, 0, 0, 0, ~0u}, {32, 0, 1, 0, ~0u}, {32, 32, 1, 1, ~0u}, {0, 32, 0, 1, ~0u}};
    quads.show();
    ready();
    tellMemory();
}

struct Run {
    double seconds, megabytes = NaN, stillFrames = NaN, glideFrames = NaN;
};

Run run(const char* part)
{
    const auto begin = std::chrono::steady_clock::now();
    const std::string self = std::filesystem::read_symlink("/proc/self/exe");
    FILE* out = popen(("exec \"" + self + "\" " + part + " 2>/dev/null").c_str(), "r");
    char line[100] = "";
    while (std::fgets(line, sizeof line, out) && std::string_view(line) != "ready\n") {}
    Run run{std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count()};
    mustHold(std::string_view(line) == "ready\n", part);
    for (double* figure : {&run.megabytes, &run.stillFrames, &run.glideFrames})
        if (std::fgets(line, sizeof line, out)) *figure = toNumber(line);
    mustHold(pclose(out) == 0, part);
    return run;
}

void client(benchmark::State& state)
{
    double megabytes = 0;
    for (auto _ : state) {
        const Run login = run("startClient");
        state.SetIterationTime(login.seconds);
        megabytes = login.megabytes;
    }
    state.counters["MB above a quad"] = megabytes - run("startQuad").megabytes;
}
BENCHMARK(client)->Name("start/client")->UseManualTime()->Unit(benchmark::kMillisecond);

void town(benchmark::State& state)
{
    for (auto _ : state) {
        const Run visit = run("startTown");
        state.SetIterationTime(visit.seconds);
        state.counters["MB above a quad"] = visit.megabytes - run("startQuad").megabytes;
        state.counters["drawn of 90, still"] = visit.stillFrames;
        state.counters["drawn of 90, one glide"] = visit.glideFrames;
    }
}
BENCHMARK(town)->Name("town/client")->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);

void floor(benchmark::State& state)
{
    for (auto _ : state) state.SetIterationTime(run("startFloor").seconds);
}
BENCHMARK(floor)->Name("start/floor")->UseManualTime()->Unit(benchmark::kMillisecond);

}  // namespace

int main(int count, char** arguments)
{
    const std::string_view part = count == 2 ? arguments[1] : "";
    for (auto [name, start] : {std::pair("startClient", &startClient),
                               {"startTown", &startTown},
                               {"startFloor", &startFloor},
                               {"startQuad", &startQuad}}) {
        if (part != name) continue;
        alarm(60);  // ends one that waits for ever
        start();
        return 0;
    }
    benchmark::Initialize(&count, arguments);
    if (benchmark::ReportUnrecognizedArguments(count, arguments)) return 1;
    benchmark::RunSpecifiedBenchmarks();
}
