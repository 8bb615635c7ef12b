// A whole client, logged in as ann, against a server that is not to be trusted. An input is an outing of 32 bytes: the player
// opens a screen or follows a stretch of tests/scripts, and touches what is there; the development server answers, but its
// messages are bent, lost, repeated or unasked. Afterwards it is honest again, and touches must lead back to the town. An error
// that the loop's guard reports is no finding, and is printed once.
//
// A login costs as much as many outings, so they share one, and a finding may need those before it. They are all in the file
// "outings" that a finding leaves in the temporary folder. Such a longer input begins with a new server, an empty store and the
// same dice; FRAMES_STORY=1 prints its moves. From the project's folder, built with -DFUZZ=GAME:
//     GALLIUM_NOOP=1 ASAN_OPTIONS=detect_leaks=0:malloc_context_size=0:quarantine_size_mb=32 build/fuzz/fuzz/fuzz_frames
//         -close_fd_mask=2 -detect_leaks=0 -entropic=0 -use_counters=0 -max_len=32 -timeout=60 EMPTY_FOLDER
#include <fmt/format.h>
#include <unistd.h>

#include <deque>
#include <filesystem>
#include <fstream>
#include <optional>

#include "app/Orvik.h"
#include "core/figure/SkeletonManager.h"
#include "core/mvc/registry.h"
#include "core/net/BaseSocket.h"
#include "core/net/Data.h"
#include "core/sys/LocalStore.h"
#include "core/ui/panels/EffectManager.h"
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
#include "features/battle/BattleView.h"
#include "fuzz/frames/Message.h"

namespace fs = std::filesystem;
using namespace engine;

namespace {

constexpr double noon = 1750219200e3;  // the scripts' date
constexpr size_t outingSize = 32, outingsOfRound = 48;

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

    static inline const fs::path storage = fs::temp_directory_path() / ("frames" + std::to_string(getpid()));
    Clock::Manual clock{0, noon};
    BaseSocket socket;
    std::vector<std::vector<Message>> seeds;
    const std::vector<Road> roads = readRoads();
    bool draws = false;  // seldom, or it would take most of the time
};

Stand::Stand()
{
    fs::create_directories(storage);
    std::atexit([] { fs::remove_all(storage); });
    files::setRoots(paths::content(), storage);
    seedRandom(1);
    SkeletonManager::keepsAll = true;
    static const Window& window = *new Window({"frames", 640, 960, true});  // graphics drivers leak when they are unloaded
    OwnServers servers{World(paths::world())};
    Orvik::start(window);
    while (!findOnScreen("login_UI")) Loop::instance().step(0.1);

    Loop::instance().layout.add([this] { Renderer::stale = draws; });
    for (auto& [id, said] : gatherSeeds(servers.game)) seeds.push_back(std::move(said));
    for (const ServerMessage& feature : Data::serverMessages()) socket.registerDataCallBack(feature);
    setErrorHandler([](const std::string& title, const std::string& text) {
        static std::set<std::string> known;
        narrate("error in " + title + ": " + text);
        if (known.size() < 1000 && known.insert(title + text).second) fmt::print("{}: {:.200}\n", title, text);
        std::fflush(stdout);
    });
}

// From a login to the logout. It stands between the client and the server, in place of their sockets.
class Round : Session {
public:
    explicit Round(Stand& stand);
    ~Round() override;
    void play(Bytes outing);
    bool isOver() const { return outings_ >= outingsOfRound; }

private:
    void send(MessageType id, const Bytes& body) override { answers_.push_back({id, body}); }
    void hand(const Message& message);
    void deliver();
    void frame(double ms = 600);  // in which a panel opens or closes
    bool isBusy() const { return !requests_.empty() || EffectManager::instance().isPlayingPanelEffect(); }
    void logIn();
    void goHome();

    void move();
    void open();
    void say(Message message);
    void touch();
    void follow();
    void wait();
    template <class List> auto& oneOf(List& list) { return list[in_.u8() % std::size(list)]; }

    struct Trouble {
        int passed;  // the answers that get through before it
        std::function<void(Message&)> handle;
    };

    Trouble bending(size_t seed);

    Stand& stand_;
    Reader in_{std::span<const uint8_t>()};
    size_t outings_ = 0;
    std::ofstream journal_{Stand::storage / "outings", std::ios::binary};
    DevServer server_{World(paths::world())};
    std::vector<Message> requests_, answers_;
    std::vector<Message> recent_;  // the answers of this outing, which its screens are likely to hear
    std::deque<Trouble> troubles_;
    std::span<const std::string> road_;  // what is left of it
    script::Run run_;
};

Round::Round(Stand& stand) : stand_(stand)
{
    Data::standIn = [this](MessageType id, auto body) { requests_.push_back({id, {body.begin(), body.end()}}); };
    run_.tellServer = [this](const std::string& line) { return server_.command(line); };
    server_.isLazy = true;  // else it takes as much time as the client
    frame();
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
        if (request.id == MessageType::CG_PING) continue;  // when it comes is a matter of the clock
        Reader body(request.body);
        server_.hear(*this, request.id, body);
    }
    for (Message& answer : std::exchange(answers_, {})) {
        recent_.push_back(answer);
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
    const int forms = in_.u8() % 16;
    if (forms == 0) return hand(message);
    std::mt19937 dice(in_.u16());
    for (int form = 0; form < forms; ++form) {
        hand(bent(message, dice));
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
    for (int held = in_.u8() - 224; held > 0; held -= 4) frame(300);
    Stage::instance().touch(TouchPhase::ended, middleOf(target.box));
}

void Round::open()
{
    const char* getter = oneOf(getters);
    narrate(std::string("open ") + getter);
    guard(getter, [getter] { View::find(getter)->show(); });
    frame();
}

// From anywhere in a script, after a run-up that may open its screen. A step that does not succeed soon is left out.
void Round::follow()
{
    int steps = 1 + in_.u8() % 6;
    if (road_.empty()) {
        road_ = oneOf(stand_.roads);
        size_t first = in_.u8() % road_.size();
        for (int runUp = in_.u8() % 24; runUp > 0 && first > 0 && !road_[first].starts_with("open "); --runUp, --first) ++steps;
        road_ = road_.subspan(first);
    }
    for (; steps > 0 && !road_.empty(); road_ = road_.subspan(1)) {
        const script::Action action = script::step(run_, road_.front());
        for (int patience = 8; patience > 0; --patience, frame()) {
            try {
                if (!action()) continue;
                narrate(road_.front());
                --steps;
                frame();
                break;
            } catch (const std::runtime_error&) {
                if (!isBusy()) break;
            }
        }
    }
}

// Now and then to the end of a fight, which goes by frames.
void Round::wait()
{
    const int length = in_.u8();
    for (int frames = length >= 232 && BattleScreen::current() ? 800 : length % 8; frames > 0; --frames) frame(250);
}

Round::Trouble Round::bending(size_t seed)
{
    return {int(seed % 2), [this, dice = std::mt19937(seed)](Message& answer) mutable { hand(bent(answer, dice)); }};
}

void Round::move()
{
    switch (in_.u8() % 16) {
    case 0:
    case 1: return say(oneOf(oneOf(stand_.seeds)));
    case 2:
    case 3:
    case 4: return say(oneOf(recent_.empty() ? oneOf(stand_.seeds) : recent_));
    case 5:
    case 6: return troubles_.push_back(bending(in_.u16()));
    case 7:
        return troubles_.push_back(
            {in_.u8() % 3, [](Message& answer) { narrate(std::string("lost ") + messageName(answer.id)); }});
    case 8: return open();
    case 9:
    case 10:
    case 11:
    case 12:
    case 13: return touch();
    case 14: return wait();
    default: return follow();
    }
}

void Round::goHome()
{
    troubles_.clear();
    road_ = {};
    for (const char* beforePlay : {"accountInput", "login"}) View::find(beforePlay)->close();  // only a move can have opened them
    const script::Action wayHome = script::step(run_, "monkey 0");
    for (; !wayHome(); frame(1000)) {
        // A battle without a pause button has no way out before its end, which takes too many frames: while it runs, it gets
        // the menu that a lost connection brings.
        const auto runs = [](const auto& battle) { return battle && !battle->clock.isStill(); };
        if (runs(View::battleReportPlayView().battle) ||
            (runs(View::battle().battle) && !findOnScreen("main_battle.MB_Top.pause")))
            notify(NotificationConst::BACK_CONNECT_LOGIN);
    }
}

void Round::play(Bytes outing)
{
    outing.resize(outingSize);
    journal_ << asText(outing) << std::flush;
    ++outings_;
    in_ = Reader(outing);
    recent_.clear();
    const int way = in_.u8();
    std::mt19937 dice(in_.u8());
    for (int lies = way % 4 * 4; lies > 0; --lies) troubles_.push_back(bending(dice()));
    if (way / 4 % 3 > 0)
        open();
    else
        follow();
    while (in_.left() > 0) {
        move();
        frame();
    }
    stand_.draws = way >= 224;
    frame();
    stand_.draws = false;
    try {
        goHome();
    } catch (const std::exception& why) {
        fmt::print("{}\n{}On screen:\n{}", why.what(), run_.story, describeScreen());
        std::fflush(stdout);
        std::abort();
    }
}

}  // namespace

// What a byte means depends on those before it, so an outing that led somewhere keeps its beginning and goes on anew.
extern "C" size_t LLVMFuzzerCustomMutator(uint8_t* data, size_t size, size_t room, unsigned seed)
{
    std::mt19937 dice(seed);
    const size_t length = std::min(room, outingSize), kept = dice() % 3 == 0 ? 0 : dice() % length;
    std::generate(data + std::min(kept, size), data + length, [&] { return uint8_t(dice()); });
    return length;
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    static Stand& stand = *new Stand;
    static std::optional<Round>& round = *new std::optional<Round>;
    if (!round || round->isOver() || size > outingSize) {
        round.reset();
        Clock::date(noon);
        seedRandom(1);
        round.emplace(stand);
    }
    for (size_t at = 0; at < size; at += outingSize) round->play({data + at, data + std::min(size, at + outingSize)});
    return 0;
}
