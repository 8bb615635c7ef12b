/*
 * A line of a script becomes an Action here. `step` looks up its first word among the steps of all
 * subjects and lets the function found there read the other words, so missing or surplus words
 * fail while the line is read, not when its action runs. `inOrder`, `once` and `pause` are the
 * pieces such functions build with. An action keeps its progress in itself, so it is good for one
 * run.
 */
#include "devkit/driver/steps.h"

#include <optional>

#include "core/ui/panels/EffectManager.h"
#include "engine/base/Clock.h"

namespace script {

std::string Words::word()
{
    std::string word;
    if (!(in_ >> word)) throw std::runtime_error("It needs a word more.");
    return word;
}

double Words::number()
{
    double number;
    if (!(in_ >> number)) throw std::runtime_error("It needs a number more.");
    return number;
}

std::string Words::rest()
{
    std::string text;
    std::getline(in_ >> std::ws, text);
    return text;
}

bool Run::allows(const std::string& mistake) const
{
    return std::ranges::any_of(allowed, [&](const std::string& text) { return text == "*" || mistake.find(text) != text.npos; });
}

Action step(Run& run, const std::string& line)
{
    static const Steps known = [] {
        Steps all;
        // `merge` leaves alone what is there already: of two steps with one name, that of the
        // earlier subject wins.
        for (auto subject : {lookSteps, touchSteps, gameSteps, phoneSteps, monkeySteps}) all.merge(subject());
        return all;
    }();
    Words words(line);
    const auto kind = known.find(words.word());
    if (kind == known.end()) throw std::runtime_error("There is no such step.");
    Action action = kind->second(run, words);
    if (!words.empty()) throw std::runtime_error("It does not take \"" + words.rest() + "\".");
    return action;
}

Action inOrder(std::vector<Action> actions)
{
    // One call runs one action, and the next has to wait for the next call. When an action throws,
    // `next` stays, so a retry goes on with the same one. The list must not be empty.
    return [actions = std::move(actions), next = size_t(0)]() mutable { return actions[next]() && ++next == actions.size(); };
}

Action once(std::function<void()> work)
{
    return [work = std::move(work)] {
        work();
        return true;
    };
}

Action pause(double ms)
{
    return [ms, began = std::optional<double>()]() mutable {
        // The time runs from the first call, not from the reading of the script.
        if (!began) began = engine::Clock::now();
        return engine::Clock::now() - *began >= ms;
    };
}

void awaitTransitions()
{
    if (EffectManager::instance().isPlayingPanelEffect()) throw NotYet("A panel is still opening or closing.");
}

}  // namespace script
