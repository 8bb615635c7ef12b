/*
 * Sets the cost of the notification system against the least that telling ten listeners can cost.
 * Both sides add to one shared counter, so the work done by a listener is the same and the
 * difference lies in the delivery.
 */
#include "bench.h"
#include "core/mvc/Core.h"

// A notification to ten observers, and ten calls through function pointers.

namespace {

int64_t heard = 0;

struct Observer : engine::Object {
    void hear(Notification&) { ++heard; }
};

void hear(Notification&) { ++heard; }

void client(benchmark::State& state)
{
    std::vector<Ref<Observer>> observers;
    for (int i = 0; i < 10; ++i) {
        observers.push_back(make<Observer>());
        Core::subscribeNotification(NotificationConst::OPEN_MAIL, {observers.back(), &Observer::hear});
    }
    for (auto _ : state) notify(NotificationConst::OPEN_MAIL);
    // heard is not set back between runs, so it can be above ten for each iteration but not below.
    mustHold(heard >= 10 * state.iterations(), "observers hear");
}
BENCHMARK(client)->Name("notify/client")->Unit(benchmark::kNanosecond);

void floor(benchmark::State& state)
{
    std::vector<void (*)(Notification&)> observers(10, hear);
    Notification note;
    for (auto _ : state) {
        // Makes the compiler take the pointers as unknown in each iteration, or it could inline
        // the ten calls into one addition.
        benchmark::DoNotOptimize(observers.data());
        benchmark::ClobberMemory();
        for (auto observer : observers) observer(note);
    }
}
BENCHMARK(floor)->Name("notify/floor")->Unit(benchmark::kNanosecond);

}  // namespace
