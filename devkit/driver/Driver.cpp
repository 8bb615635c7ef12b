#include "devkit/driver/Driver.h"

#include <fmt/format.h>

#include <ctime>

#include "devkit/driver/components.h"
#include "devkit/driver/steps.h"
#include "engine/base/Clock.h"
#include "engine/base/Loop.h"
#include "engine/base/mistakes.h"
#include "engine/base/trace.h"
#include "engine/system/device.h"

using namespace engine;

namespace {

constexpr double REAL_PATIENCE = 10000, GAME_PATIENCE = 30000;  // ms
constexpr int LAST_FRAMES = 5;                                  // in which the last step may still go wrong

double msOn(clockid_t clock)
{
    timespec time;
    clock_gettime(clock, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

}  // namespace

struct Driver::Player : Object {
    struct Line {
        int number;
        std::string text;
        script::Action action;
        double slowestFrame = 0;
        bool prepares() const { return text.starts_with("server ") || text.starts_with("config ") || text.starts_with("allow "); }
    };

    Player(Driver& driver, Setting setting) : driver(driver), run{std::move(setting)} {}
    void read(const std::string& text);
    void turn();
    void timeFrame();
    void play();
    void notice(const std::string& mistake);
    void end(const std::string& why);

    static inline Player* listening = nullptr;
    Driver& driver;
    script::Run run;
    std::vector<Line> lines;
    size_t next = 0, played = 0;  // what goes wrong in a frame belongs to the line that was played in it
    int framesAfter = 0;
    double cpuAt = 0, realAt = 0, gameAt = 0;  // when the frame began
    double realWait = 0, gameWait = 0;         // since the script last got on

    std::string mistakes, failure;
    bool over = false;
};

Driver::Driver(const std::string& script, Setting setting) : player_(make<Player>(*this, std::move(setting)))
{
    Player& player = *player_;
    Player::listening = &player;
    onMistake = [](const std::string& mistake) { Player::listening->notice(mistake); };
    player.read(script);
    while (!player.over && player.next < player.lines.size() && player.lines[player.next].prepares()) player.play();
    Loop::instance().input.add({player_, &Player::turn});
}

Driver::~Driver() { onMistake = nullptr; }
bool Driver::over() const { return player_->over; }
const std::string& Driver::failure() const { return player_->failure; }

std::string Driver::costs() const
{
    std::vector<std::pair<double, int>> frames;
    for (const auto& line : player_->lines) frames.emplace_back(line.slowestFrame, line.number);
    std::ranges::sort(frames, std::greater());
    frames.resize(std::min<size_t>(frames.size(), 3));  // the start would hide all others
    std::string text = "slowest frames:";
    for (auto [ms, line] : frames) text += fmt::format(" {:.1f} ms at line {},", ms, line);
    return text + fmt::format(" resident memory: {:.0f} MB", device::usedMemory());
}

void Driver::Player::read(const std::string& text)
{
    std::istringstream in(text);
    std::string line;
    for (int number = 1; std::getline(in, line); ++number) {
        const size_t first = line.find_first_not_of(" \t");
        if (first == line.npos || line[first] == '#') continue;
        lines.push_back({number, line.substr(first)});
        try {
            lines.back().action = script::step(run, line);
        } catch (const std::exception& why) {
            played = lines.size() - 1;
            return end(why.what());
        }
    }
    if (lines.empty()) end("");
}

// At most one step a frame, so that each sees what the one before has done.
void Driver::Player::turn()
{
    if (over) return;
    timeFrame();
    if (!mistakes.empty()) return end(mistakes);
    std::erase_if(run.unseen, isKnownPath);
    if (next < lines.size()) return play();
    if (++framesAfter == LAST_FRAMES) end("");
}

void Driver::Player::timeFrame()
{
    const double cpu = msOn(CLOCK_THREAD_CPUTIME_ID), real = msOn(CLOCK_MONOTONIC), game = Clock::now();
    if (cpuAt > 0) {
        if (run.isTimed) lines[played].slowestFrame = std::max(lines[played].slowestFrame, cpu - cpuAt);
        realWait += std::min(real - realAt, 50.0);  // a machine that cannot keep up has its time
        gameWait += std::min(game - gameAt, 50.0);
    }
    run.isTimed = true;
    cpuAt = cpu;
    realAt = real;
    gameAt = game;
}

void Driver::Player::play()
{
    played = next;
    try {
        if (lines[played].action()) ++next;
        realWait = gameWait = 0;
    } catch (const script::NotYet& why) {
        if (realWait >= REAL_PATIENCE || gameWait >= GAME_PATIENCE) end(why.what());
    } catch (const std::exception& why) {
        end(why.what());
    }
}

void Driver::Player::notice(const std::string& mistake)
{
    if (run.allows(mistake) || mistakes.find(mistake) != mistakes.npos) return;
    mistakes += (mistakes.empty() ? "" : "\n") + mistake + stackTrace();
}

void Driver::Player::end(const std::string& why)
{
    over = true;
    if (!why.empty()) {
        failure = fmt::format("line {}: {}\n{}\n{}On screen instead:\n{}", lines[played].number, lines[played].text, why,
                              run.story, describeScreen());
    }
    driver.onEnd();
}
