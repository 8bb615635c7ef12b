#include "devkit/driver/Driver.h"

#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "engine/base/Loop.h"
#include "engine/display/Stage.h"
#include "engine/display/shapes.h"
#include "engine/text/TextInput.h"

using namespace engine;

namespace {

// A panel with a button that a touch of 300 ms turns off, a field to type into, and a thing to drag.
struct DriverTest : testing::Test {
    DriverTest()
    {
        panel->name("panel");
        Stage::instance().add(panel);
        button->name("button");
        button->place(100, 100);
        panel->add(button);
        label->name("label");
        button->add(label);
        input->name("name");
        input->place(100, 300);
        input->text("Ann");
        panel->add(input);
        thing->name("thing");
        panel->add(thing);

        button->onTouch().add([this](TouchEvent& touch) {
            if (touch.phase == TouchPhase::began) pressedAt = Clock::now();
            if (touch.phase == TouchPhase::ended) label->text(Clock::now() - pressedAt >= 300 ? "off" : "on");
        });
        thing->onTouch().add([this](TouchEvent& touch) {
            thing->place(thing->x() + touch.stage.x - touch.previous.x, thing->y() + touch.stage.y - touch.previous.y);
        });
        Stage::instance().onKey.add({panel.get(), [this](const KeyEvent& key) {
                                         if (key.code == 49 && key.ctrl && !key.shift) thing->visible(false);
                                     }});
    }
    ~DriverTest() override { panel->destroy(); }

    // What is told of the step that failed; empty when all held.
    std::string play(const std::string& script)
    {
        Clock::Manual clock;
        Driver driver(script);
        driver.patienceMs = 0;
        int ends = 0;
        driver.onEnd = [&] { ++ends; };
        for (int i = 0; i < 1000 && !driver.over(); ++i) {
            clock.advance(33);
            Loop::instance().step(0.033);
        }
        EXPECT_EQ(ends, 1);
        return driver.failure();
    }

    Ref<Container> panel = make<Container>(), button = make<Container>();
    Ref<TextField> label = make<TextField>(200, 60, "press");
    Ref<TextInput> input = make<TextInput>(200, 60);
    Ref<Quad> thing = make<Quad>(50, 50, 0xFFFFFF);
    double pressedAt = 0;
};

}  // namespace

TEST_F(DriverTest, StepsGoThroughRealTouchesAndKeys)
{
    EXPECT_EQ(play(R"(
# comment
expect panel.label press
tap panel.button
expect panel.button on
hold panel.button 300
expect panel.button.label off
type name 张三 x
expect name 张三 x
drag thing 30 -10
wait thing
key 49 ctrl
gone thing
sleep 500
)"),
              "");
    EXPECT_EQ(thing->x(), 30);
    EXPECT_EQ(thing->y(), -10);
}

TEST_F(DriverTest, AStepThatDoesNotHoldSaysWhatWasThereInstead)
{
    struct {
        const char *step, *why;
    } rows[] = {
        {"wait panel.nothing", "It is not there."},
        {"gone panel.label", "It is still there."},
        {"expect panel.label pressed", "It shows \"press\"."},
        {"tap label.panel", "It is not there."},
        {"drag thing 5", "It needs two numbers more."},
        {"sleep long", "It needs a number more."},
        {"jump panel", "There is no such step."},
    };
    for (auto& row : rows) {
        const std::string told = play(std::string("wait panel\n\n") + row.step);
        EXPECT_EQ(told.find(std::string("line 3: ") + row.step + "\n" + row.why + "\n"), 0u) << told;
        EXPECT_NE(told.find("label \"press\"\n"), told.npos) << told;
    }
}
