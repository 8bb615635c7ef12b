#pragma once
#include <gtest/gtest.h>

#include "TestWindow.h"
#include "core/names.h"
#include "core/res/Style.h"
#include "devkit/driver/SampleContent.h"
#include "devkit/paths.h"
#include "engine/base/Clock.h"
#include "engine/base/Loop.h"

// A finger on the stage, and frames of 33 ms on a clock of their own.
struct UiTest : testing::Test {
    UiTest()
    {
        testWindow();
        static const bool once = (loadContent(paths::content()), true);
        EXPECT_TRUE(once);
        engine::Stage::instance().cancelTouchOn(&engine::Stage::instance());
    }

    static void layouts(const std::string& elements)
    {
        Resource::addlayoutRes(Xml::parse("<all><ui>" + elements + "</ui></all>"));
    }

    void frames(int count)
    {
        while (count-- > 0) {
            clock.advance(33);
            engine::Loop::instance().step(0.033);
        }
    }

    // Presses the first point, moves over the others, a frame for each, and lifts on the last. However soon it comes, it is
    // never the second tap of a double tap.
    void finger(std::vector<Point> way, engine::TouchPhase end = engine::TouchPhase::ended)
    {
        engine::Stage& stage = engine::Stage::instance();
        stage.cancelTouchOn(&stage);
        stage.touch(engine::TouchPhase::began, way[0]);
        for (size_t i = 1; i < way.size(); ++i) {
            frames(1);
            stage.touch(engine::TouchPhase::moved, way[i]);
        }
        stage.touch(end, way.back());
    }

    static inline double begin = 0;  // later in each test, for what all of them share remembers times
    engine::Clock::Manual clock{begin += 1e6};
};
