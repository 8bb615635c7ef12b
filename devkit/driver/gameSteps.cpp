/*
 * Builds the script steps that act on the client and on its test server. Each function reads its
 * words while the line is being turned into an Action, and leaves the effect to that Action, so a
 * bad word fails before anything is played. Longer steps are put together from script lines
 * through step() and inOrder(). The sent and unsent steps share run.counted, which holds how many
 * hearings of a message earlier steps have used up.
 */
#include <csignal>
#include <random>

#include "core/mvc/registry.h"
#include "devkit/clientTime.h"
#include "devkit/driver/steps.h"
#include "engine/base/Loop.h"

using namespace std::string_literals;

namespace script {
namespace {

void needServer(const Run& run)
{
    if (!run.tellServer) throw std::runtime_error("The client has no server of its own.");
}

// Includes the message list with MESSAGE defined as a comparison, so each entry becomes one if.
// The name must match exactly.
MessageType messageCalled(const std::string& wanted)
{
#define MESSAGE(name, id)                                                                                                        \
    if (wanted == #name) return MessageType::name;
#include "core/net/messages.def"
#undef MESSAGE
    throw std::runtime_error("There is no such message.");
}

Action loginStep(Run& run, Words& words)
{
    std::vector<Action> actions;
    if (!words.empty()) {
        const std::string account = words.word();
        actions.push_back(once([&run, account] { run.account = account; }));
        actions.push_back(step(run, "type accountInput.account_input " + account));
        actions.push_back(step(run, "type accountInput.password_input secret"));
    }
    // The lines run in this order even without an account; then the fields keep what they hold.
    for (const char* line : {"tap login_UI.Btn_login", "wait town", "gone waiting", "gone login_UI"})
        actions.push_back(step(run, line));
    return inOrder(std::move(actions));
}

Action openStep(Run&, Words& words)
{
    return once([getter = words.word()] {
        IView* screen = View::find(getter);
        if (!screen) throw std::runtime_error("No screen has that getter.");
        const ClientTime counted(true);
        guard("open screen", [&] { screen->show(); });
    });
}

Action serverStep(Run& run, Words& words)
{
    needServer(run);
    return once([&run, command = words.rest()] {
        if (const std::string wrong = run.tellServer(command); !wrong.empty()) throw std::runtime_error(wrong);
    });
}

Action loseStep(Run& run, Words& words)
{
    const std::string message = words.word(), path = words.rest();
    std::vector<Action> actions;
    // "sent" stands between the tap and the close, so the connection ends only after the server
    // has heard the message. The s suffixes give all elements one type, which the braced list
    // needs beside "tap " + path.
    for (const std::string& line : {"server delay 100000"s, "tap " + path, "sent " + message, "server close"s, "server delay 0"s,
                                    "expect waiting 连接中断*"s, "gone waiting"s, "sleep 500"s})
        actions.push_back(step(run, line));
    return inOrder(std::move(actions));
}

// Uses up one hearing: with 2 heard and 0 counted, two of these steps pass and a third waits for
// another message.
Action sentStep(Run& run, Words& words)
{
    needServer(run);
    return once([&run, message = messageCalled(words.word())] {
        if (run.timesHeard(message) <= run.counted[message]) throw NotYet("The server has not heard it.");
        ++run.counted[message];
    });
}

// Compares without counting, so a hearing that no sent step has used up makes it fail.
Action unsentStep(Run& run, Words& words)
{
    needServer(run);
    const Action check = once([&run, message = messageCalled(words.word())] {
        if (run.timesHeard(message) > run.counted[message]) throw std::runtime_error("The server has heard it.");
    });
    return inOrder({pause(200), check});  // it may be on its way
}

Action hangStep(Run& run, Words& words)
{
    const double ms = words.number();
    const auto hang = [ms] { engine::Loop::instance().hang(ms); };
    if (words.empty()) return once(hang);
    // With a second number of 20, about one in twenty calls of the loop's input hangs. The
    // generator starts from run.seed, so the same seed repeats the pattern, and the listener stays
    // after the step is done.
    return once([hang, chance = std::mt19937(uint32_t(run.seed)), frames = uint32_t(words.number())] {
        engine::Loop::instance().input.add([=]() mutable {
            if (chance() % frames == 0) hang();
        });
    });
}

Action allowStep(Run& run, Words& words)
{
    if (words.empty()) throw std::runtime_error("It needs a text, or \"*\".");
    return once([&run, text = words.rest()] { run.allowed.push_back(text); });
}

}  // namespace

Steps gameSteps()
{
    return {
        {"login", loginStep},
        {"open", openStep},
        {"server", serverStep},
        {"lose", loseStep},
        {"sent", sentStep},
        {"unsent", unsentStep},
        {"allow", allowStep},
        {"hang", hangStep},
        {"round", [](Run&, Words&) { return pause(0); }},
        {"kill", [](Run&, Words&) { return once([] { std::raise(SIGKILL); }); }},
    };
}

}  // namespace script
