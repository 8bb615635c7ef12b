/*
 * Timers are driven by hand, with no real waiting: TimeUints gets its milliseconds through
 * advance(), and TimeManager follows the loop, which frame() steps together with a manual clock.
 * Callbacks append letters to one string, so its text shows what ran and in which order.
 */
#include <gtest/gtest.h>

#include "core/log/Log.h"
#include "core/mvc/Core.h"
#include "core/utils/TimeManager.h"
#include "core/utils/TimeUints.h"
#include "engine/base/Loop.h"

using namespace engine;

namespace {

// Some callbacks throw on purpose, so a silent error handler is set for the length of a test and
// taken back afterwards.
struct Timers : testing::Test {
    Timers()
    {
        setErrorHandler([](const std::string&, const std::string&) {});
    }
    ~Timers() override { setErrorHandler(nullptr); }

    // The clock counts milliseconds and the loop seconds; both have to move by the same time.
    void frame(double ms)
    {
        clock.advance(ms);
        Loop::instance().step(ms / 1000);
    }
    auto note(const char* word)
    {
        return [this, word] { ran += word; };
    }
    Clock::Manual clock;
    std::string ran;
};

}  // namespace

TEST_F(Timers, TimeoutsRunInTheOrderInWhichTheyWereSet)
{
    TimeUints timeouts;
    // Filled in further down, after the callback that clears it has been set; the capture by
    // reference lets that callback see the final number.
    int32_t late = -1;
    EXPECT_EQ(timeouts.set(100, note("a")), 0);
    timeouts.set(50, [] { throw std::runtime_error("is over all the same"); });
    timeouts.set(100, [&] {
        ran += "b";
        timeouts.clear(late);
        timeouts.set(300, note("n"));  // counts this step already
    });
    late = timeouts.set(100, note("l"));
    int32_t last = timeouts.set(351, note("c"));
    timeouts.advance(350);
    EXPECT_EQ(ran, "abn");
    timeouts.advance(1);
    EXPECT_EQ(ran, "abnc");
    EXPECT_FALSE(timeouts.clear(last));
    EXPECT_EQ(timeouts.size(), 0u);
}

TEST_F(Timers, AnIntervalRunsOnceInAStepUntilItIsCleared)
{
    TimeUints timeouts;
    // The lambda refers to the variable it initialises, which holds because it first runs in
    // advance(), after the number has been assigned.
    const int32_t interval = timeouts.setInterval(100, [&] {
        ran += "i";
        if (ran == "iii") timeouts.clear(interval);
    });
    timeouts.advance(350);
    timeouts.advance(99);  // what was over is not made up for
    EXPECT_EQ(ran, "i");
    // 99 + 1 reaches 100 for the second run, the next 100 brings the third, which clears the
    // interval, and the last two find nothing to run.
    for (double ms : {1, 100, 100, 100}) timeouts.advance(ms);
    EXPECT_EQ(ran, "iii");
    EXPECT_EQ(timeouts.size(), 0u);
}

TEST_F(Timers, NamesTickOnceASecond)
{
    std::vector<int32_t> seconds;
    TimeManager::registerTick("shop", [&](int32_t now) {
        seconds.push_back(now);
        TimeManager::unregister("tower");
        if (now == 3) TimeManager::unregister("shop");
    });
    TimeManager::registerTick("shop", note("the first stays"));
    TimeManager::registerTick("tower", note("removed in the same tick"));
    TimeManager::registerTick("arena", [] { throw std::runtime_error("and the others tick"); });
    // 50 frames of 100 ms are five seconds, yet "shop" stops at its third tick, having removed
    // itself while being called.
    for (int i = 0; i < 50; ++i) frame(100);
    EXPECT_EQ(seconds, (std::vector<int32_t>{1, 2, 3}));
    EXPECT_EQ(ran, "");
    TimeManager::unregister("arena");
}
