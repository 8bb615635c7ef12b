#include "engine/base/Timer.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "engine/base/Clock.h"
#include "engine/base/guard.h"

namespace engine {
namespace {

struct Running {
    double due, interval;
    int id;
    Timer* timer;
    Callback<void()> callback;
    bool repeats;
};

std::vector<Running>& timers()
{
    static auto& list = *new std::vector<Running>;  // never destroyed: timers may outlive main()
    return list;
}

std::vector<Callback<void()>>& asked()
{
    static auto& list = *new std::vector<Callback<void()>>;
    return list;
}

auto find(int id)
{
    return std::find_if(timers().begin(), timers().end(), [id](const Running& one) { return one.id == id; });
}

}  // namespace

void Timer::once(double ms, Callback<void()> callback) { start(ms, false, std::move(callback)); }
void Timer::every(double ms, Callback<void()> callback) { start(ms, true, std::move(callback)); }

void Timer::start(double ms, bool repeats, Callback<void()> callback)
{
    static int last = 0;
    stop();
    ms = ms > 0 ? ms : 0;
    id_ = ++last;
    timers().push_back({Clock::now() + ms, ms, id_, this, std::move(callback), repeats});
}

void Timer::stop()
{
    if (!id_) return;
    // The callback may hold who owns this timer: it ends after the list is whole again.
    auto found = find(std::exchange(id_, 0));
    Callback<void()> ends = std::move(found->callback);
    timers().erase(found);
}

void Timer::runDue()
{
    const double now = Clock::now();
    std::vector<std::pair<double, int>> due;
    for (const Running& one : timers())
        if (one.due <= now) due.emplace_back(one.due, one.id);
    std::sort(due.begin(), due.end());

    for (auto [when, id] : due) {
        auto one = find(id);
        if (one == timers().end()) continue;  // stopped by an earlier one
        Callback<void()> callback = one->callback;
        if (one->repeats)
            one->due = one->due + one->interval > now ? one->due + one->interval : now + one->interval;
        else
            one->timer->stop();
        guard("timer", callback);
    }

    for (const auto& callback : std::exchange(asked(), {})) guard("later", callback);
}

void later(Callback<void()> callback) { asked().push_back(std::move(callback)); }

}  // namespace engine
