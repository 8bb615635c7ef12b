#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "engine/base/Loop.h"
#include "engine/display/Stage.h"
#include "engine/display/shapes.h"

using namespace engine;

namespace {

// A list with a row with a button; what each hears is written down as letter and phase.
struct Touches : testing::Test {
    Touches()
    {
        row->add(button);
        list->add(row);
        stage.add(list);
        hear(button, "b");
        hear(row, "r");
        hear(list, "l");
    }
    ~Touches() override
    {
        stage.touch(TouchPhase::cancelled, {});
        stage.removeAll(true);
    }

    void hear(DisplayObject* object, std::string name)
    {
        object->onTouch().add([this, name](TouchEvent& event) { heard += name + "+~-x"[int(event.phase)] + " "; });
    }
    void hear(const Ref<Quad>& object, std::string name) { hear(object.get(), name); }
    void hear(const Ref<Container>& object, std::string name) { hear(object.get(), name); }
    std::string touch(TouchPhase phase, double x = 50, double y = 50)
    {
        heard.clear();
        stage.touch(phase, {x, y});
        return heard;
    }

    Stage& stage = Stage::instance();
    Ref<Container> list = make<Container>(), row = make<Container>();
    Ref<Quad> button = make<Quad>(100, 100, 0);
    std::string heard;
};

constexpr auto began = TouchPhase::began, moved = TouchPhase::moved, ended = TouchPhase::ended, cancelled = TouchPhase::cancelled;

}  // namespace

TEST_F(Touches, GoUpFromWhatWasPressedWhereverTheFingerIs)
{
    button->alpha(0);  // still there for the finger
    EXPECT_EQ(touch(began), "b+ r+ l+ ");
    EXPECT_EQ(touch(moved, 500, 500), "b~ r~ l~ ");
    EXPECT_EQ(touch(ended, 500, 500), "b- r- l- ");
    EXPECT_EQ(touch(moved), "");
    EXPECT_EQ(touch(ended), "");

    touch(began);
    EXPECT_EQ(touch(began), "bx rx lx b+ r+ l+ ");  // an end was lost
    heard.clear();
    Loop::instance().activate(false);  // minimised with the finger down
    Loop::instance().activate(true);
    EXPECT_EQ(heard, "bx rx lx ");
    EXPECT_EQ(touch(ended), "");

    button->onTouch().add([this](TouchEvent& event) {
        if (event.phase == began) stage.touch(cancelled, {});
    });
    EXPECT_EQ(touch(began), "b+ bx ");  // what did not hear it begin does not hear it end
}

TEST_F(Touches, FallThroughWhatIsUntouchableOrHidden)
{
    auto above = make<Quad>(100, 100, 0);
    stage.add(above);
    EXPECT_EQ(stage.hitTest({50, 50}), above.get());
    above->touchable(false);
    EXPECT_EQ(stage.hitTest({50, 50}), button.get());
    row->visible(false);
    EXPECT_EQ(stage.hitTest({50, 50}), &stage);
    stage.overlay().add(above);
    above->touchable(true);
    stage.index(list.get(), 99);
    EXPECT_EQ(stage.hitTest({50, 50}), above.get());
    above->destroy();
}

TEST_F(Touches, LeavingTheStageCancelsAndTheParentsKeepTheFinger)
{
    touch(began);
    heard.clear();
    row->removeFromParent();
    EXPECT_EQ(heard, "bx rx ");
    list->add(row);  // recycled
    EXPECT_EQ(touch(moved), "l~ ");
    EXPECT_EQ(touch(ended), "l- ");

    touch(began);
    heard.clear();
    list->index(row.get(), 0);
    stage.add(row);  // another parent
    EXPECT_EQ(heard, "");
    EXPECT_EQ(touch(moved), "b~ r~ l~ ");  // the line is the one that was pressed
    row->destroy();
    EXPECT_EQ(heard, "b~ r~ l~ bx rx ");
}

TEST_F(Touches, MayChangeTheTreeWhileTheyAreDelivered)
{
    button->onTouch().add([this](TouchEvent& event) {
        if (event.phase == ended) list->removeFromParent();  // the panel closes
        if (event.phase == moved) throw std::runtime_error("ends nothing but this listener");
    });
    touch(began);
    EXPECT_EQ(touch(moved), "b~ r~ l~ ");
    EXPECT_EQ(touch(ended), "b- r- l- ");
    stage.add(list);
    button->onTouch().add([this](TouchEvent& event) {
        if (event.phase == began) button->removeFromParent();
    });
    EXPECT_EQ(touch(began), "b+ r+ l+ bx ");
}

TEST_F(Touches, TheSecondTapOfADoubleTapSparesWhatTheFirstHasUncovered)
{
    Clock::Manual clock(-1e6);  // long before the other tests
    const auto tap = [this](double x) {
        const std::string down = touch(began, x);
        return down + touch(ended, x);
    };
    stage.dropSecondTap();
    EXPECT_EQ(tap(50), "b+ r+ l+ b- r- l- ") << "no tap did that";
    button->onTouch().add([this](TouchEvent& event) {
        if (event.phase == ended && event.stage.x == 50) stage.dropSecondTap();
    });
    tap(50);
    EXPECT_EQ(tap(60), "");
    for (int time : {1, 2}) EXPECT_EQ(tap(95), "b+ r+ l+ b- r- l- ") << "another place, " << time;
    clock.advance(400);
    EXPECT_EQ(tap(60), "b+ r+ l+ b- r- l- ");
}

TEST_F(Touches, CanBeTakenOverByAParent)
{
    touch(began);
    heard.clear();
    stage.claimTouch(list.get());
    EXPECT_EQ(heard, "bx rx ");
    EXPECT_EQ(touch(ended), "l- ");
}

TEST_F(Touches, KnowTheirPlaces)
{
    list->place(10, 20);
    list->scale(2);
    std::vector<Point> places;
    button->onTouch().add([&](TouchEvent& event) {
        places = {event.stage, event.previous, event.in(button.get())};
        EXPECT_EQ(event.target, button.get());
    });
    touch(began, 50, 60);
    touch(moved, 30, 40);
    EXPECT_EQ(places, (std::vector<Point>{{30, 40}, {50, 60}, {10, 10}}));
    touch(ended);
}

TEST_F(Touches, EventsGoToOneObjectAndEndWithIt)
{
    int sum = 0;
    Callback<void(const Event&)> listener = [&](const Event& event) {
        sum += event.data.integer();
        button->destroy();
    };
    button->on("count", listener);
    row->on("count", listener);
    button->dispatch("count", 5);
    button->dispatch("count", 5);
    EXPECT_EQ(sum, 5);
    row->off("count", listener);
    row->dispatch("count", 1);
    EXPECT_EQ(sum, 5);
}
