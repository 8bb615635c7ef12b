/*
 * Plays a script from within the client's own loop. The constructor turns each line into an
 * action, runs the preparing ones at the top and hooks turn() into the loop's input. Each turn
 * then charges the frame behind it to the line last played, ends on any mistake noted meanwhile,
 * and tries one action. An action that throws NotYet is tried again until patience runs out; other
 * exceptions end the script. Mistakes arrive through a static pointer to the newest Player, so one
 * Driver at a time can listen.
 */
#include "devkit/driver/Driver.h"

#include <fmt/format.h>

#include <chrono>
#include <span>

#include "devkit/clientTime.h"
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
constexpr int SLOWEST_TOLD = 5;

double realMs() { return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now().time_since_epoch()).count(); }

bool isLoading() { return findOnScreen("boot") || findOnScreen("curtain"); }

}  // namespace

struct Driver::Player : Object {
    struct Line {
        int number;
        std::string text;
        script::Action action;
        double slowestFrame = 0;
        // Only the unbroken run of such lines at the top is played before the loop; a later one
        // waits for its turn.
        bool prepares() const { return text.starts_with("server ") || text.starts_with("config ") || text.starts_with("allow "); }
    };

    Player(Driver& driver, Setting setting) : driver(driver), run{std::move(setting)} {}
    void read(const std::string& text);
    void turn();
    void timeFrame();
    void play();
    void endRound();
    void notice(const std::string& mistake);
    void end(const std::string& why);

    static inline Player* listening = nullptr;
    Driver& driver;
    script::Run run;
    std::vector<Line> lines;
    size_t next = 0, played = 0;  // what goes wrong in a frame belongs to the line that was played in it
    int framesAfter = 0;
    double cpuAt = 0, realAt = 0, gameAt = 0;  // when the frame began
    bool wasLoading = true;                    // likewise
    double realWait = 0, gameWait = 0;         // since the script last got on
    std::vector<double> memory;                // after each round

    std::string mistakes, failure;
    bool over = false;
};

Driver::Driver(const std::string& script, Setting setting) : player_(make<Player>(*this, std::move(setting)))
{
    Player& player = *player_;
    Player::listening = &player;
    // Set before reading, so that mistakes in the first steps are noted too; the first turn ends
    // on them.
    onMistake = [](const std::string& mistake) { Player::listening->notice(mistake); };
    player.read(script);
    while (!player.over && player.next < player.lines.size() && player.lines[player.next].prepares()) player.play();
    Loop::instance().input.add({player_, &Player::turn});
}

Driver::~Driver() { onMistake = nullptr; }
bool Driver::over() const { return player_->over; }
const std::string& Driver::failure() const { return player_->failure; }

std::vector<std::string> Driver::costs() const
{
    std::vector<Player::Line> lines = player_->lines;
    std::ranges::sort(lines, std::greater(), &Player::Line::slowestFrame);
    std::vector<std::string> costs;
    for (const auto& line : std::span(lines).first(std::min<size_t>(lines.size(), SLOWEST_TOLD)))
        costs.push_back(fmt::format("{:.1f} ms for a frame of line {}: {}", line.slowestFrame, line.number, line.text));
    for (size_t round = 0; round < player_->memory.size(); ++round)
        costs.push_back(fmt::format("{:.1f} MB resident after round {}", player_->memory[round], round + 1));
    return costs;
}

void Driver::Player::read(const std::string& text)
{
    std::istringstream in(text);
    std::string line;
    for (int number = 1; std::getline(in, line); ++number) {
        const size_t first = line.find_first_not_of(" \t");
        if (first == line.npos || line[first] == '#') continue;
        // Added before it is parsed, so that a line that cannot be parsed is the one the failure
        // names.
        lines.push_back({number, line.substr(first)});
        try {
            lines.back().action = script::step(run, line);
        } catch (const std::exception& why) {
            played = lines.size() - 1;
            return end(why.what());
        }
    }
    // Without lines end() would have no lines[played] to name, so the result is set here.
    if (!lines.empty()) return;
    over = true;
    failure = "It has no step.";
}

// At most one step a frame, so that each sees what the one before has done.
void Driver::Player::turn()
{
    if (over) return;
    const ClientTime counted(false);
    // Comes first, because play() is about to change which line `played` means.
    timeFrame();
    if (!mistakes.empty()) return end(mistakes);
    // Asked every turn, since a path that no layout has may be known only while it is on screen.
    std::erase_if(run.unseen, isKnownPath);
    // A new round sets `next` back, and its first line is played in this same turn.
    if (next == lines.size() && framesAfter == 0) endRound();
    if (next < lines.size()) return play();
    if (++framesAfter == LAST_FRAMES) end("");
}

void Driver::Player::timeFrame()
{
    const double cpu = ClientTime::now(), real = realMs(), game = Clock::now();
    // The exchange yields the state at the frame's start and stores the present one, so loading at
    // either end leaves the frame out.
    const bool hidden = std::exchange(wasLoading, isLoading()) || wasLoading;
    if (cpuAt > 0) {
        if (!hidden) lines[played].slowestFrame = std::max(lines[played].slowestFrame, cpu - cpuAt);
        // With at most 50 ms a frame, patience lasts at least 200 frames of real time and 600 of
        // the game's.
        realWait += std::min(real - realAt, 50.0);  // a machine that cannot keep up has its time
        gameWait += std::min(game - gameAt, 50.0);
    }
    cpuAt = cpu;
    realAt = real;
    gameAt = game;
}

void Driver::Player::play()
{
    played = next;
    try {
        // False means that the step got on but needs another turn: the line stays, with its
        // patience renewed.
        if (lines[played].action()) ++next;
        realWait = gameWait = 0;
    } catch (const script::NotYet& why) {
        if (realWait >= REAL_PATIENCE || gameWait >= GAME_PATIENCE) end(why.what());
    } catch (const std::exception& why) {
        end(why.what());
    }
}

void Driver::Player::endRound()
{
    const auto round = std::ranges::find(lines, "round", &Line::text);
    if (round == lines.end()) return;
    memory.push_back(device::usedMemory());
    // With 3 rounds, the first two measurements lead back to the `round` line and the third lets
    // the script end.
    if (int(memory.size()) >= run.rounds) return;
    next = size_t(round - lines.begin());
    // Actions are made anew from their text, while slowestFrame stays and so covers all rounds.
    for (Line& line : std::span(lines).subspan(next)) line.action = script::step(run, line.text);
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
    // Called last, when `over` and `failure` already hold the result.
    driver.onEnd();
}
