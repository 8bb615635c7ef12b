/*
 * Steps timed behaviour frame by frame and checks its exact progress: the fill of a ProcessBar,
 * the repeats of a SpeedUp while it is held, and the steps of a MoveTween. Since frames() moves
 * the clock on by 33 ms a frame, the numbers expected here depend on that length. Callbacks write
 * into locals, from which the tests tell when something fired or ended.
 */
#include "core/ui/controls/widgets.h"
#include "UiTest.h"
#include "core/ui/controls/ProcessBar.h"
#include "core/utils/MoveTween.h"

TEST_F(UiTest, ABarGlidesToItsNewValue)
{
    layouts(R"(<ProcessBar name="bar" width="277" height="70" processWidth="260" processHeight="50" isEffect="true"/>)");
    auto bar = make<ProcessBar>();
    bar->styleName("bar");
    int ends = 0;
    bar->tweenCompleteCallback = [&] { ++ends; };
    engine::Stage::instance().add(bar);
    // Child 1 is the fill, so its width is the progress on show.
    const auto fill = [&] { return bar->child(size_t(1))->width(); };
    frames(1);
    EXPECT_EQ(fill(), 5);
    frames(20);
    // The first glide may have reported its end already, so counting starts afresh here.
    ends = 0;

    bar->num(0.5);
    frames(8);
    EXPECT_TRUE(fill() > 30 && fill() < 100) << fill();
    bar->num(3);  // in the middle of it
    frames(20);
    // A value of 3 is held to the full 260, and the glide to 0.5 that it interrupted reports no
    // end of its own.
    EXPECT_EQ(fill(), 260);
    EXPECT_EQ(ends, 1);
    // The bar is full, so nothing glides and the callback runs within the call.
    bar->num(1);  // which it holds already
    EXPECT_EQ(ends, 2);

    // New art starts the fill again from the art's own width, and the glide back to 260 counts as
    // another end.
    bar->bar("item_base");  // 80 wide
    frames(1);
    EXPECT_EQ(fill(), 80);
    frames(20);
    EXPECT_EQ(fill(), 260);
    EXPECT_EQ(ends, 3);
    bar->isEffect = false;
    // Without the effect the width jumps, and NaN shows as an empty bar.
    bar->num(NaN);
    frames(1);
    EXPECT_EQ(fill(), 0);
    bar->isEffect = true;
    bar->num(1);
    frames(2);
    bar->destroy();
    frames(20);
    // Neither the jump nor the glide cut short by destroy() has run the callback.
    EXPECT_EQ(ends, 3);
}

TEST_F(UiTest, ABarMayBeDroppedWhileItGlides)
{
    auto bar = make<ProcessBar>();
    bar->isEffect = true;
    bar->processSize(100, 10);
    bar->tweenCompleteCallback = [] { ADD_FAILURE(); };
    frames(2);
    // This drops the test's reference in the middle of the glide; the frames after it would fail
    // the test if the callback still ran.
    bar = nullptr;
    frames(20);
}

TEST_F(UiTest, AHoldThatStopsItselfDoesNotDelayTheNext)
{
    auto speed = make<SpeedUp>();
    std::vector<int> framesAt;
    int frame = 0;
    speed->callBackFun = [&] {
        framesAt.push_back(frame);
        speed->stopSpeedUp();
    };
    for (int press = 0; press < 2; ++press) {
        speed->startSpeedUp();
        for (frame = 1; frame < 40; ++frame) frames(1);
    }
    // 30 frames are 990 ms and 31 are 1023 ms, so frame 31 is the first past a second. The second
    // press must wait just as long.
    EXPECT_EQ(framesAt, (std::vector{31, 31}));
}

TEST_F(UiTest, HoldingRepeatsFasterAndFaster)
{
    auto speed = make<SpeedUp>();
    std::vector<int> framesAt;
    int frame = 0;
    speed->callBackFun = [&](int) { framesAt.push_back(frame); };
    // The second press has to begin slowly again, with none of the speed gained in the first.
    for (int press = 0; press < 2; ++press) {
        framesAt.clear();
        speed->startSpeedUp();
        for (frame = 1; frame < 140; ++frame) frames(1);
        EXPECT_TRUE(speed->isContinuous());
        ASSERT_GT(framesAt.size(), 23u);
        EXPECT_EQ(framesAt[0], 31);  // the first after a second
        // Each pair is a repeat and the frames since the one before, taken at the edges where the
        // gap shrinks: 5 up to the fifth, 4 up to the tenth, 3 up to the twentieth, then 2.
        for (auto [repeat, gap] : {std::pair{1, 5}, {5, 5}, {6, 4}, {10, 4}, {11, 3}, {20, 3}, {21, 2}, {22, 2}})
            EXPECT_EQ(framesAt[size_t(repeat)] - framesAt[size_t(repeat) - 1], gap) << repeat;
        speed->stopSpeedUp();
        EXPECT_FALSE(speed->isContinuous());
    }
}

TEST_F(UiTest, MoversTakeEqualStepsOnBothAxes)
{
    auto mover = make<MoveTween>();
    auto layer = make<engine::Container>();
    layer->name("layer");
    mover->start();
    mover->add(layer.get(), 5, 20, 10);
    frames(1);
    // The aim is 5, 20 with a step of 10: x is less than a step away and lands on 5, while y goes
    // the full 10.
    EXPECT_EQ(layer->x(), 5);
    EXPECT_EQ(layer->y(), 10);
    mover->add(layer.get(), 100, 20, 6, 4);  // another aim, and faster each time
    // The step starts at 6 and grows by 4: 5 + 6 = 11, then + 10, + 14 and + 18 make 53.
    for (double x : {11, 21, 35, 53}) {
        frames(1);
        EXPECT_EQ(layer->x(), x);
    }
    mover->clear();
    frames(5);
    EXPECT_EQ(layer->x(), 53);
}
