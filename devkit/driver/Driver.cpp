#include "devkit/driver/Driver.h"

#include <fmt/format.h>

#include <array>
#include <chrono>
#include <csignal>
#include <filesystem>
#include <optional>
#include <sstream>

#include "devkit/driver/components.h"
#include "engine/base/Clock.h"
#include "engine/base/Loop.h"
#include "engine/base/numbers.h"
#include "engine/base/text16.h"
#include "engine/display/Stage.h"

using namespace engine;

namespace {

struct Step {
    int line;
    std::string text;  // the whole line
    std::string command, path, rest;
};

// Why a step cannot be done now: it is tried again. Other errors end the script at once.
struct NotYet : std::runtime_error {
    using runtime_error::runtime_error;
};

double realNow()
{
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

template <size_t count> std::array<double, count> numbers(const std::string& text)
{
    std::array<double, count> found;
    std::istringstream words(text);
    for (double& number : found)
        if (!(words >> number))
            throw std::runtime_error(fmt::format("It needs {} more.", count > 1 ? "two numbers" : "a number"));
    return found;
}

Point distance(const std::string& text)
{
    const auto [x, y] = numbers<2>(text);
    return {x, y};
}

}  // namespace

struct Driver::Player : Object {
    explicit Player(Driver& driver) : driver(driver) {}
    void read(const std::string& script);
    void turn();
    void end(const std::string& why);

    bool run();  // the current step; false while it is under way
    bool isForServer() const { return !over && current < steps.size() && steps[current].command == "server"; }
    bool touch(double moveMs, double restMs, Point way, Point aside = {});
    bool type();
    bool gone();
    bool expect();
    bool shot();
    bool key();
    bool tellServer();

    DisplayObject& component();

    Driver& driver;
    std::vector<Step> steps;
    size_t current = 0;
    double began = -1;              // the current step, on the Clock
    double looked = 0, waited = 0;  // in real time: when it was last tried, and for how long by now
    Point middle;                   // of the component that is to be touched, a frame ago
    std::optional<double> pressedAt;

    bool over = false;
    std::string failure;
};

Driver::Driver(const std::string& script, Server server) : server_(std::move(server)), player_(make<Player>(*this))
{
    player_->read(script);
    while (player_->isForServer()) player_->turn();
    Loop::instance().input.add({player_, &Player::turn});
}

Driver::~Driver() = default;
bool Driver::over() const { return player_->over; }
const std::string& Driver::failure() const { return player_->failure; }

void Driver::Player::read(const std::string& script)
{
    std::istringstream lines(script);
    std::string text;
    for (int line = 1; std::getline(lines, text); ++line) {
        Step step{line, text, "", "", ""};
        std::istringstream words(text);
        if (!(words >> step.command) || step.command[0] == '#') continue;
        words >> step.path >> std::ws;
        std::getline(words, step.rest);
        steps.push_back(step);
    }
}

// At most one step a frame, so that each sees what the one before has done.
void Driver::Player::turn()
{
    if (over) return;
    if (current == steps.size()) return end("");
    const double now = realNow(), passed = now - std::exchange(looked, now);
    if (began < 0)
        began = Clock::now(), waited = 0;
    else
        waited += std::min(passed, 50.0);  // a machine that cannot keep up has its time
    try {
        if (!run()) return;
        ++current;
        began = -1;
    } catch (const NotYet& why) {
        if (waited >= driver.patienceMs) end(why.what());
    } catch (const std::exception& why) {
        end(why.what());
    }
}

void Driver::Player::end(const std::string& why)
{
    over = true;
    if (!why.empty()) {
        failure = fmt::format("line {}: {}\n{}\nOn screen instead:\n{}", steps[current].line, steps[current].text, why,
                              describeScreen());
    }
    driver.onEnd();
}

bool Driver::Player::run()
{
    const auto& [line, text, command, path, rest] = steps[current];
    if (command == "wait") return component(), true;
    if (command == "gone") return gone();
    if (command == "tap") return touch(0, 0, {}, rest.empty() ? Point() : distance(rest));
    if (command == "hold") return touch(0, numbers<1>(rest)[0], {});
    if (command == "drag") return touch(200, 100, distance(rest));  // rests at its end: no fling
    if (command == "type") return type();
    if (command == "expect") return expect();
    if (command == "key") return key();
    if (command == "sleep") return Clock::now() - began >= numbers<1>(path)[0];
    if (command == "shot") return shot();
    if (command == "server") return tellServer();
    if (command == "kill") std::raise(SIGKILL);
    throw std::runtime_error("There is no such step.");
}

DisplayObject& Driver::Player::component()
{
    if (DisplayObject* found = findOnScreen(steps[current].path)) return *found;
    throw NotYet("It is not there.");
}

bool Driver::Player::gone()
{
    if (findOnScreen(steps[current].path)) throw NotYet("It is still there.");
    return true;
}

bool Driver::Player::touch(double moveMs, double restMs, Point way, Point aside)
{
    Stage& stage = Stage::instance();
    if (!pressedAt) {
        const Rect box = component().boundsIn(&stage);
        const Point now{box.x + box.width / 2 + aside.x, box.y + box.height / 2 + aside.y};
        if (!Rect{0, 0, stage.stageWidth(), stage.stageHeight()}.contains(now)) throw NotYet("That is off the screen.");
        // What slides in is touched when it has arrived; what never rests, after a second.
        if (std::exchange(middle, now) != now && Clock::now() - began < 1000) return false;
        pressedAt = Clock::now();
        stage.touch(TouchPhase::began, middle);
        return false;
    }
    const double passed = Clock::now() - *pressedAt, part = passed < moveMs ? passed / moveMs : 1;
    const Point at{middle.x + way.x * part, middle.y + way.y * part};
    if (at != middle) stage.touch(TouchPhase::moved, at);
    if (passed < moveMs + restMs) return false;
    pressedAt.reset();
    stage.touch(TouchPhase::ended, at);
    return true;
}

bool Driver::Player::type()
{
    if (!touch(0, 0, {})) return false;
    Stage& stage = Stage::instance();
    const size_t old = text16::length(textOf(component()));
    stage.onKey.guarded("key", {.code = 35});
    for (size_t i = 0; i < old; ++i) stage.onKey.guarded("key", {.code = 8});
    stage.onText.guarded("typing", steps[current].rest);
    return true;
}

bool Driver::Player::expect()
{
    const std::string shown = textOf(component());
    if (shown != steps[current].rest) throw NotYet("It shows \"" + shown + "\".");
    return true;
}

bool Driver::Player::key()
{
    const auto& step = steps[current];
    const auto holds = [&](const char* key) { return step.rest.find(key) != std::string::npos; };
    Stage::instance().onKey.guarded("key",
                                    {.code = toInt(numbers<1>(step.path)[0]), .ctrl = holds("ctrl"), .shift = holds("shift")});
    return true;
}

bool Driver::Player::tellServer()
{
    if (!driver.server_) throw std::runtime_error("The client has no server of its own.");
    const std::string wrong = driver.server_(steps[current].path + " " + steps[current].rest);
    if (!wrong.empty()) throw std::runtime_error(wrong);
    return true;
}

bool Driver::Player::shot()
{
    const std::string& file = steps[current].path;
    std::error_code ignored;
    std::filesystem::create_directories(std::filesystem::path(file).parent_path(), ignored);
    if (!driver.savePicture || !driver.savePicture(file)) throw std::runtime_error("The picture could not be written.");
    return true;
}
