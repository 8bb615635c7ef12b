/*
 * Calls named functions once a second from one shared timer, and measures named spans for the log.
 * The timer runs only while there are names: registerTick() starts it, and unregister() or a tick
 * that finds no names left stops it.
 */
#include "core/utils/TimeManager.h"

#include "core/log/Log.h"
#include "engine/base/Clock.h"
#include "engine/base/Timer.h"

namespace {

std::map<std::string, Callback<void(int32_t)>> ticks;
std::map<std::string, double> begun;
engine::Timer timer;

void tick()
{
    int32_t seconds = toInt(engine::Clock::now() / 1000);
    std::erase_if(ticks, [](const auto& entry) { return !entry.second; });  // whose object has ended
    for (const auto& entry : std::map(ticks)) {                             // a copy: who is called may add and remove
        // An earlier callback of this pass may have removed or replaced this one, so it must still
        // be registered unchanged.
        auto found = ticks.find(entry.first);
        if (found != ticks.end() && found->second == entry.second) guard("tick", [&] { entry.second(seconds); });
    }
    if (ticks.empty()) timer.stop();
}

}  // namespace

void TimeManager::registerTick(const std::string& name, Callback<void(int32_t)> tick)
{
    auto& registered = ticks[name];
    // An entry is empty when it is new or its object has ended; only then does the new function
    // move in.
    if (!registered) registered = std::move(tick);
    // A running timer is left alone, so a further name does not shift the beat of the others.
    if (!timer.running()) timer.every(1000, ::tick);
}

void TimeManager::unregister(const std::string& name)
{
    ticks.erase(name);
    if (ticks.empty()) timer.stop();
}

// Beginning a name again starts its measurement afresh.
void TimeManager::begin(const std::string& name) { begun[name] = engine::Clock::now(); }

void TimeManager::end(const std::string& name, const std::string& label)
{
    auto start = begun.find(name);
    if (start == begun.end()) return;
    Log::info(label + "用时:" + toText(toInt(engine::Clock::now() - start->second) / 1000.0) + " s");
    begun.erase(start);
}
