/*
 * Drives the loop turn by turn under a manual clock and compares the words its callbacks write
 * down with the expected order. turn forgets what was heard, advances the clock and steps the loop
 * once, so its result holds only what ran in that turn. The loop is one instance for all tests, so
 * listeners and settings must be taken back before a test ends.
 */
#include <gtest/gtest.h>

#include <optional>

#include "engine/base/Clock.h"
#include "engine/base/Loop.h"
#include "engine/base/Timer.h"

using namespace engine;

namespace {

// Writes down what runs, and throws on demand.
struct LoopTest : testing::Test {
    Clock::Manual clock;
    Loop& loop = Loop::instance();
    std::string heard;

    auto note(const char* word)
    {
        return [this, word] { heard += word; };
    }
    std::string turn(double ms = 0)
    {
        heard.clear();
        clock.advance(ms);
        // The clock counts in milliseconds, the step in seconds.
        loop.step(ms / 1000);
        return heard;
    }
};

struct Listening {
    Listening(auto& signal, auto function) : signal(signal), callback(function) { signal.add(callback); }
    ~Listening() { signal.remove(callback); }
    std::remove_reference_t<decltype(Loop::instance().input)>& signal;
    // Kept as a member because removal needs the same callback that was added.
    Callback<void()> callback;
};

}  // namespace

TEST_F(LoopTest, AFrameRunsInOrderAndABrokenCalleeEndsOnlyItself)
{
    Callback<void(double)> animation = note("animation "), frame = note("frame ");
    loop.animate.add(animation);
    loop.frame.add(frame);
    Listening broken(loop.input, [] { throw std::runtime_error("broken"); });
    // These are added in another order than they run in, so the order heard is the loop's own. The
    // note on input comes after the broken listener and is heard all the same.
    Listening listeners[] = {
        {loop.draw, note("draw ")}, {loop.layout, note("layout ")}, {loop.poll, note("sockets ")}, {loop.input, note("input ")}};
    Timer timer;
    timer.every(10, note("timer "));
    std::string errors;
    setErrorHandler([&](const std::string&, const std::string& text) { errors += text; });

    later(note("later "));
    EXPECT_EQ(turn(10), "input timer later sockets frame animation layout draw ");
    EXPECT_EQ(errors, "broken");

    // An inactive loop still serves input, timers and sockets but leaves out frame, animation,
    // layout and drawing.
    loop.activate(false);
    EXPECT_EQ(turn(10), "input timer sockets ");
    loop.activate(true);
    EXPECT_EQ(turn(), "input sockets frame animation layout draw ");

    setErrorHandler(nullptr);
    loop.animate.remove(animation);
    loop.frame.remove(frame);
}

TEST_F(LoopTest, TimersRunInTheOrderInWhichTheyFellDue)
{
    Timer late, early, stopped, repeating;
    late.once(20, note("late "));
    early.once(10, [&] {
        heard += "early ";
        stopped.stop();
        early.once(0, note("again "));  // not in this turn
    });
    stopped.once(15, note("stopped "));
    EXPECT_EQ(turn(9), "");
    // At 29 ms all three are due. The one for 10 runs first and stops the one for 15 before its
    // turn comes, and the one for 20 follows although it was started first.
    EXPECT_EQ(turn(20), "early late ");
    EXPECT_FALSE(late.running());
    EXPECT_EQ(turn(), "again ");

    repeating.every(100, note("tick "));
    // It fell due at 100, 200 and 300 but runs once. The next time counts from this run, so it is
    // 450 and not 400.
    EXPECT_EQ(turn(350), "tick ");  // the ones it missed are not made up
    EXPECT_EQ(turn(99), "");
    EXPECT_EQ(turn(1), "tick ");
}

TEST_F(LoopTest, ATimerMayEndInItsOwnCallback)
{
    auto timer = std::make_unique<Timer>();
    timer->every(10, [&] {
        // This destroys the timer whose callback is running, and the next line still uses the
        // captures, so the callback has to outlive its timer until it returns.
        timer.reset();
        heard += "once ";
    });
    EXPECT_EQ(turn(10), "once ");
    EXPECT_EQ(turn(10), "");
}

TEST_F(LoopTest, FastFramesCountTheirTimeAndWaitForWhatIsUnderWay)
{
    // As long as this object lives, a fast turn keeps polling before it goes on to its frame.
    std::optional<Loop::UnderWay> transfer{std::in_place};
    int looks = 0;
    Listening news(loop.poll, [&] {
        ++looks;
        transfer.reset();
    });
    loop.fast(true);
    const double before = Clock::now();
    loop.turn();
    EXPECT_EQ(looks, 2);  // until it was done, and once in the frame
    loop.turn();
    EXPECT_EQ(looks, 3);
    // Each fast turn moves the clock by a thirtieth of a second, however long it really took.
    EXPECT_NEAR(Clock::now() - before, 2000.0 / 30, 1e-9);
    loop.fast(false);
}
