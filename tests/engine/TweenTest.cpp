/*
 * Checks the easing curves and the tweens by stepping the shared Loop by hand, so a frame lasts
 * exactly as long as a test says. A tween moves named properties of a quad from frame to frame,
 * and its handle tells whether it runs and can stop it. The Loop outlives a test, so a callback
 * that a test adds to it has to come off again.
 */
#include "engine/display/Tween.h"

#include <gtest/gtest.h>

#include "engine/base/Loop.h"
#include "engine/display/shapes.h"

using namespace engine;

namespace {

struct TweenTest : testing::Test {
    Ref<Quad> quad = make<Quad>(10, 10, 0);
    void frame(double seconds) { Loop::instance().step(seconds); }
};

}  // namespace

TEST(Ease, EveryCurveRunsFromZeroToOne)
{
    // An unknown name runs straight, like linear. easeIn is a cube, 0.25 * 0.25 * 0.25 = 0.015625,
    // and easeOutIn at a quarter is half of easeOut at a half, 0.875 / 2 = 0.4375.
    struct {
        const char* name;
        double quarter, threeQuarters;
    } rows[] = {
        {"linear", 0.25, 0.75},
        {"no such", 0.25, 0.75},
        {"easeIn", 0.015625, 0.421875},
        {"easeOut", 0.578125, 0.984375},
        {"easeInOut", 0.0625, 0.9375},
        {"easeOutIn", 0.4375, 0.5625},
        {"easeInBack", -0.064137, 0.182590},
        {"easeOutBack", 0.817410, 1.064137},
        {"easeInOutBack", -0.043849, 1.043849},
    };
    for (auto& row : rows) {
        EXPECT_NEAR(ease(row.name, 0), 0, 1e-12) << row.name;
        EXPECT_NEAR(ease(row.name, 0.25), row.quarter, 1e-6) << row.name;
        EXPECT_NEAR(ease(row.name, 0.75), row.threeQuarters, 1e-6) << row.name;
        EXPECT_NEAR(ease(row.name, 1), 1, 1e-12) << row.name;
    }
}

TEST_F(TweenTest, MovesFromWhatItFindsWhenItStarts)
{
    int updates = 0, ends = 0;
    Tween tween = Tween::run(quad.get(), 1, {{"x", 100}, {"alpha", 0}},
                             {.delay = 0.5,
                              .update = [&] { ++updates; },
                              .end =
                                  [&] {
                                      ++ends;
                                      EXPECT_FALSE(tween.running());
                                  }});
    frame(0.25);
    quad->x(20);
    EXPECT_EQ(updates, 0);
    // One second has passed, half of it delay. The start value is read after the delay, so x is
    // halfway from 20 to 100, not from 0.
    frame(0.75);
    EXPECT_EQ(quad->x(), 60);
    EXPECT_EQ(quad->alpha(), 0.5);
    frame(5);
    frame(5);
    EXPECT_EQ(quad->x(), 100);
    EXPECT_EQ(updates, 2);
    EXPECT_EQ(ends, 1);
}

TEST_F(TweenTest, ADurationOfZeroEndsOnTheNextFrame)
{
    bool started = false;
    // A tween that starts during a frame first moves in the next one, so x is still 0 after the
    // first frame.
    Callback<void(double)> start = [&] {
        if (!std::exchange(started, true)) Tween::run(quad.get(), 0, {{"x", 5}});
    };
    Loop::instance().frame.add(start);
    frame(0.03);
    EXPECT_EQ(quad->x(), 0);
    frame(0.03);
    EXPECT_EQ(quad->x(), 5);
    Loop::instance().frame.remove(start);
}

TEST_F(TweenTest, WhatIsStoppedOrDestroyedRunsNoCallback)
{
    int calls = 0;
    auto count = [&] { ++calls; };
    Tween stopped = Tween::run(quad.get(), 0, {{"x", 1}}, {.update = count, .end = count});
    auto other = make<Quad>(1, 1, 0);
    WeakRef<Quad> kept = other;
    Tween::run(other.get(), 1, {{"x", 1}}, {.update = count, .end = count});
    other = nullptr;
    EXPECT_TRUE(kept);  // while its tween runs
    stopped.stop();
    kept->destroy();
    // Long enough to finish both tweens, had stop() and destroy() not ended them.
    frame(1);
    EXPECT_EQ(calls, 0);
    EXPECT_EQ(quad->x(), 0);

    Tween later = Tween::run(quad.get(), 1, {{"x", 1}});
    stopped.stop();  // an old handle stops nobody else
    EXPECT_TRUE(later.running());
    Tween::stopAll(quad.get());
    EXPECT_FALSE(later.running());
}
