// A whole client, logged in as ann, against a server that is not to be trusted. The input is a row of moves: the player opens
// screens, touches them and follows the scripts of tests/scripts; the development server answers, but its messages are bent,
// lost, repeated or unasked. Afterwards it is honest again, and touches must lead back to the town.
//
// Each input has a new server, an empty store and the same dice. An error that the loop's guard reports is no finding, and is
// printed once. FRAMES_STORY=1 prints the moves. From the project's folder, and into a corpus that is thrown away:
//     GALLIUM_NOOP=1 ASAN_OPTIONS=detect_leaks=0:quarantine_size_mb=64 build/fuzz/fuzz/fuzz_frames -close_fd_mask=2
//         -detect_leaks=0 -len_control=0 -max_len=300 -mutate_depth=20 -timeout=60 FOLDER fuzz/corpus/frames
#include <fmt/format.h>
#include <unistd.h>

#include <deque>
#include <filesystem>
#include <fstream>

#include "app/Orvik.h"
#include "core/mvc/registry.h"
#include "core/net/BaseSocket.h"
#include "core/net/Data.h"
#include "core/sys/LocalStore.h"
#include "devkit/driver/components.h"
#include "devkit/driver/inspection.h"
#include "devkit/driver/steps.h"
#include "devkit/paths.h"
#include "devkit/server/OwnServers.h"
#include "engine/base/Loop.h"
#include "engine/base/random.h"
#include "engine/display/Stage.h"
#include "engine/gpu/Renderer.h"
#include "engine/io/Files.h"
#include "features/battle/BattleReportView.h"
#include "fuzz/frames/Message.h"

namespace fs = std::filesystem;
using namespace engine;

namespace {

constexpr double noon = 1750219200e3;  // the scripts' date
constexpr int mostMoves = 40;

const char* const getters[] = {
#define SCREEN(getter, Class) #getter,
#define CONTROLLER(getter, Class)
#include "core/mvc/getters.inc"
};

void narrate(const std::string& move)
{
    static const bool isWanted = std::getenv("FRAMES_STORY");
    if (isWanted) fmt::print(stderr, "> {}\n", move);
}

// What ann does in each script, without what it checks.
using Road = std::vector<std::string>;
std::vector<Road> readRoads()
{
    const std::set<std::string> deeds = {"open", "server", "tap", "touch", "doubletap", "hold", "drag", "type", "wait"};
    std::map<fs::path, Road> byFile;
    for (const auto& file : fs::recursive_directory_iterator("tests/scripts")) {
        std::ifstream in(file.path());
        bool isAnn = false;
        for (std::string line; std::getline(in, line); isAnn |= line == "login ann")
            if (isAnn && deeds.contains(line.substr(0, line.find(' ')))) byFile[file.path()].push_back(line);
    }
    std::vector<Road> roads;
    for (const auto& [file, road] : byFile) roads.push_back(road);
    return roads;
}

// What is made once: the client, up to its login screen.
struct Stand {
    Stand();

    Clock::Manual clock{0, noon};
    BaseSocket socket;
    std::vector<std::vector<Message>> seeds;
    const std::vector<Road> roads = readRoads();
    int frames = 0;  // of this input
};

Stand::Stand()
{
    static const fs::path storage = fs::temp_directory_path() / ("frames" + std::to_string(getpid()));
    fs::create_directories(storage);
    std::atexit([] { fs::remove_all(storage); });
    files::setRoots(paths::content(), storage);
    seedRandom(1);
    static const Window& window = *new Window({"frames", 640, 960, true});  // graphics drivers leak when they are unloaded
    OwnServers servers{World(paths::world())};
    Orvik::start(window);
    while (!findOnScreen("login_UI")) Loop::instance().step(0.1);

    Loop::instance().layout.add([this] { Renderer::stale &= frames % 8 == 0; });  // drawing would take most of the time
    for (auto& [id, said] : gatherSeeds(servers.game)) seeds.push_back(std::move(said));
    for (const ServerMessage& feature : Data::serverMessages()) socket.registerDataCallBack(feature);
    setErrorHandler([](const std::string& title, const std::string& text) {
        static std::set<std::string> known;
        narrate("error in " + title + ": " + text);
        if (known.size() < 1000 && known.insert(title + text).second) fmt::print("{}: {:.200}\n", title, text);
        std::fflush(stdout);
    });
}

// One input. It stands between the client and the server, in place of their sockets.
class Round : Session {
public:
    Round(Stand& stand, std::span<const uint8_t> input);
    ~Round() override;
    void play();

private:
    void send(MessageType id, const Bytes& body) override { answers_.push_back({id, body}); }
    void hand(const Message& message);
    void deliver();
    void frame(double ms = 100);
    void logIn();
    void goHome();

    void move();
    void say(Message message);
    void touch();
    void follow();
    void wait();
    template <class List> auto& oneOf(List& list) { return list[in_.u8() % std::size(list)]; }

    struct Trouble {
        int passed;  // the answers that get through before it
        std::function<void(Message&)> handle;
    };

    Stand& stand_;
    Reader in_;
    DevServer server_{World(paths::world())};
    std::deque<Message> requests_, answers_, recent_;
    std::deque<Trouble> troubles_;
    std::span<const std::string> road_;  // what is left of it
    script::Run run_;
};

Round::Round(Stand& stand, std::span<const uint8_t> input) : stand_(stand), in_(input)
{
    Data::standIn = [this](MessageType id, auto body) { requests_.push_back({id, {body.begin(), body.end()}}); };
    run_.tellServer = [this](const std::string& line) { return server_.command(line); };
}

Round::~Round()
{
    View::exitGame();
    LocalStore::clear();
    Data::standIn = nullptr;
    Session::play(nullptr);
}

void Round::hand(const Message& message)
{
    narrate(std::string("hears ") + messageName(message.id));
    const auto length = uint16_t(4 + message.body.size());
    stand_.socket.socketDataHandler(Writer().u16(length).s16(int16_t(message.id)).raw(message.body).bytes());
}

void Round::deliver()
{
    for (const Message& request : std::exchange(requests_, {})) {
        Reader body(request.body);
        server_.hear(*this, request.id, body);
    }
    for (Message& answer : std::exchange(answers_, {})) {
        if (answer.id == MessageType::GC_PING) continue;  // when it comes is a matter of the clock
        recent_.push_front(answer);
        recent_.resize(std::min<size_t>(recent_.size(), 8));
        if (troubles_.empty() || troubles_.front().passed-- > 0) {
            hand(answer);
            continue;
        }
        troubles_.front().handle(answer);
        troubles_.pop_front();
    }
}

void Round::frame(double ms)
{
    deliver();
    ++stand_.frames;
    stand_.clock.advance(ms);
    Loop::instance().step(ms / 1000);
    if (Data::state() != Data::State::inPlay) logIn();
}

void Round::logIn()
{
    const auto troubles = std::exchange(troubles_, {});
    Data::send(MessageType::CG_PLAYER_LOGIN, "ann", "secret", 0, 0);
    while (!requests_.empty()) deliver();
    troubles_ = troubles;
}

// As it is, or in several bent forms: to get a screen open costs more than to fill it.
void Round::say(Message message)
{
    const int forms = in_.u8() % 12;
    if (forms == 0) return hand(message);
    std::mt19937 dice(in_.u16());
    for (int form = 0; form < forms; ++form) {
        Message bent = message;
        for (size_t bends = 1 + dice() % 4; bends > 0; --bends) bend(bent, {dice(), dice(), dice() % 256});
        hand(bent);
        Loop::instance().layout.guarded("layout");
    }
}

void Round::touch()
{
    const std::vector<Touchable> targets = touchables();
    if (targets.empty()) return;
    const Touchable& target = oneOf(targets);
    narrate("touch " + labelOf(*target.object));
    Stage::instance().touch(TouchPhase::began, middleOf(target.box));
    frame();
    Stage::instance().touch(TouchPhase::ended, middleOf(target.box));
}

// A step that does not succeed soon is left out.
void Round::follow()
{
    if (road_.empty()) road_ = oneOf(stand_.roads);
    for (int steps = 1 + in_.u8() % 8; steps > 0 && !road_.empty(); --steps, road_ = road_.subspan(1)) {
        narrate(road_.front());
        const script::Action action = script::step(run_, road_.front());
        bool isDone = false;
        for (int patience = 8; patience > 0 && !isDone; frame(200)) {
            try {
                isDone = action();
            } catch (const std::runtime_error&) {
                --patience;
            }
        }
    }
}

// Now and then to the end of a fight, which goes by frames.
void Round::wait()
{
    const int length = in_.u8();
    for (int frames = length >= 232 && BattleScreen::current() ? 800 : length % 16; frames > 0; --frames) frame(250);
}

void Round::move()
{
    switch (in_.u8() % 16) {
    case 0:
    case 1:
    case 2: return say(oneOf(oneOf(stand_.seeds)));
    case 3:
    case 4: return say(oneOf(recent_));
    case 5:
    case 6:
    case 7:
        return troubles_.push_back({in_.u8() % 3, [this, one = Bend{in_.u8(), in_.u16(), in_.u8()}](Message& answer) {
                                        bend(answer, one);
                                        hand(answer);
                                    }});
    case 8:
        return troubles_.push_back(
            {in_.u8() % 3, [](Message& answer) { narrate(std::string("lost ") + messageName(answer.id)); }});
    case 9: {
        const char* getter = oneOf(getters);
        narrate(std::string("open ") + getter);
        guard(getter, [getter] { View::find(getter)->show(); });
        return frame(400);
    }
    case 10:
    case 11: return touch();
    case 12: return wait();
    default: return follow();
    }
}

void Round::goHome()
{
    troubles_.clear();
    for (const char* beforePlay : {"accountInput", "login"}) View::find(beforePlay)->close();  // only a move can have opened them
    const script::Action wayHome = script::step(run_, "monkey 0");
    for (const BattleReportView& replay = View::battleReportPlayView(); !wayHome(); frame(500)) {
        // A replay has no way out before its end, which takes too long: it gets the menu that a lost connection brings.
        if (replay.battle && !replay.battle->clock.isStill()) notify(NotificationConst::BACK_CONNECT_LOGIN);
    }
}

void Round::play()
{
    logIn();
    frame(500);
    for (int moves = 0; moves < mostMoves && in_.left() > 0; ++moves) {
        move();
        frame();
    }
    try {
        goHome();
    } catch (const std::exception& why) {
        fmt::print("{}\n{}On screen:\n{}", why.what(), run_.story, describeScreen());
        std::fflush(stdout);
        std::abort();
    }
}

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    static Stand& stand = *new Stand;
    Clock::date(noon);
    seedRandom(1);
    stand.frames = 0;
    Round(stand, {data, size}).play();
    return 0;
}
