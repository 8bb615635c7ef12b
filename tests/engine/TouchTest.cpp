/*
 * Presses, moves and lifts a finger on the shared stage and compares what the listeners heard, in
 * order. A press picks the object below it, and the event climbs from there through its parents;
 * this line is kept until the finger ends, is cancelled or is claimed. Objects that leave the
 * stage drop out of it with a cancel. Another part checks the guard after a tap: for a short while
 * a second press nearby is withheld from whatever has appeared or changed since the first.
 */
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
        stage.cancelTouchOn(&stage);  // no test's first press follows another's tap
        row->add(button);
        list->add(row);
        stage.add(list);
        hear(button, "b");
        hear(row, "r");
        hear(list, "l");
    }
    // The listeners write into this fixture and the stage outlives it, so the finger is let go and
    // the objects are taken off before the fixture is gone.
    ~Touches() override
    {
        stage.touch(TouchPhase::cancelled, {});
        stage.removeAll(true);
    }

    void hear(DisplayObject* object, std::string name)
    {
        // The phase is used as an index into the four signs: + began, ~ moved, - ended, x
        // cancelled. This relies on the order of the enum's values.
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
    // Activating does not go through touch, which empties the record, so it is emptied by hand.
    heard.clear();
    Loop::instance().activate(false);  // minimised with the finger down
    Loop::instance().activate(true);
    EXPECT_EQ(heard, "bx rx lx ");
    EXPECT_EQ(touch(ended), "");

    // This listener runs after the one that writes b+ and before the row's turn. Row and list have
    // not heard the press yet, so they must not get a cancel either.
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
    // Even when the list is raised within the stage, the overlay stays in front of it.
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
    // Being added again does not bring the row back into the running touch; the list, which never
    // left, goes on alone.
    EXPECT_EQ(touch(moved), "l~ ");
    EXPECT_EQ(touch(ended), "l- ");

    stage.cancelTouchOn(&stage);
    touch(began);
    heard.clear();
    list->index(row.get(), 0);
    // Moving straight to another parent is not leaving the stage, so nothing is cancelled.
    stage.add(row);  // another parent
    EXPECT_EQ(heard, "");
    EXPECT_EQ(touch(moved), "b~ r~ l~ ");  // the line is the one that was pressed
    row->destroy();
    EXPECT_EQ(heard, "b~ r~ l~ bx rx ");
}

TEST_F(Touches, MayChangeTheTreeWhileTheyAreDelivered)
{
    button->onTouch().add([this](TouchEvent& event) {
        // The whole line has left the stage by now, yet row and list must still hear the end that
        // is being delivered.
        if (event.phase == ended) list->removeFromParent();  // the panel closes
        if (event.phase == moved) throw std::runtime_error("ends nothing but this listener");
    });
    touch(began);
    EXPECT_EQ(touch(moved), "b~ r~ l~ ");
    EXPECT_EQ(touch(ended), "b- r- l- ");
    stage.add(list);
    stage.cancelTouchOn(&stage);
    button->onTouch().add([this](TouchEvent& event) {
        if (event.phase == began) button->removeFromParent();
    });
    // The button goes while the press is on its way. The press first reaches row and list, and the
    // cancel for the button comes after that.
    EXPECT_EQ(touch(began), "b+ r+ l+ bx ");
}

TEST_F(Touches, APressThatFollowsATapAtOnceCountsOnlyForWhatWasThere)
{
    Clock::Manual clock;
    auto panel = make<Quad>(100, 100, 0), ground = make<Quad>(100, 100, 0), neighbour = make<Quad>(100, 100, 0);
    neighbour->x(100);
    hear(panel, "p");
    hear(neighbour, "n");
    stage.add(neighbour);
    const std::string heardByButton = "b+ r+ l+ b- r- l- ", heardByPanel = "p+ p- ", heardByNeighbour = "n+ n- ";
    // Each row taps at x = first, lets the deed happen, waits and taps at x = second. The guard
    // still holds after 400 ms but not after 500, and over a distance of 25 but not of 40. Within
    // it an object hears nothing if it is new, has moved there, came back or was reset by
    // cancelTouchOn. Parents that stayed the same still hear the press.
    const struct {
        const char* why;
        std::function<void()> deed;  // of the first tap
        double first, second, later;
        std::string expected;
    } rows[] = {
        {"taps that are meant", [] {}, 50, 60, 100, heardByButton},
        {"a panel opens below the finger", [&] { stage.add(panel); }, 50, 60, 400, ""},
        {"beside it", [&] { stage.add(panel); }, 50, 90, 100, heardByPanel},
        {"later", [&] { stage.add(panel); }, 50, 60, 500, heardByPanel},
        {"the button is gone, the row was there",
         [&] {
             button->touchable(false);
             row->addAt(ground, 0);
         },
         50, 50, 100, "r+ l+ r- l- "},
        {"it stands for another record", [&] { stage.cancelTouchOn(row.get()); }, 50, 50, 100, ""},
        {"it left and came back",
         [&] {
             list->removeFromParent();
             stage.add(list);
         },
         50, 50, 100, ""},
        {"the neighbour was just missed", [] {}, 90, 115, 100, heardByNeighbour},
        {"it has moved below the finger",
         [&] {
             stage.add(neighbour);
             neighbour->x(0);
         },
         80, 80, 100, ""},
        {"it stands for another record now", [&] { stage.cancelTouchOn(neighbour.get()); }, 90, 115, 100, ""},
        {"it was not meant, for the button did something", [&] { stage.cancelTouchOn(button.get()); }, 90, 115, 100, ""},
        {"nor when it went", [&] { button->touchable(false); }, 90, 115, 100, ""},
    };
    std::function<void()> deed;
    button->onTouch().add([&](TouchEvent& event) {
        // The deed is taken out before it runs, so the end of the second tap does not repeat it.
        if (event.phase == ended && deed) std::exchange(deed, nullptr)();
    });
    const auto tap = [this](double x) {
        const std::string down = touch(began, x);
        return down + touch(ended, x);
    };
    const auto pass = [&](double ms) {
        clock.advance(ms);
        // The steps add up to the same time as the clock, in seconds: 1000 ms are three steps of a
        // third. Three of them matter too, as the case of the hung device below shows.
        for (int turn = 0; turn < 3; ++turn) Loop::instance().step(ms / 3000);
    };
    for (const auto& row : rows) {
        // A full second ends the guard left by the row before.
        pass(1000);
        deed = row.deed;
        tap(row.first);
        pass(row.later);
        EXPECT_EQ(tap(row.second), row.expected) << row.why;
        panel->removeFromParent();
        button->touchable(true);
        neighbour->x(100);
    }

    pass(1000);
    touch(began);
    // The reset comes between press and release, so the guard must compare with the moment of the
    // press.
    stage.cancelTouchOn(row.get());
    touch(ended);
    EXPECT_EQ(tap(50), "") << "it stands for another record since it was pressed";
    pass(1000);
    touch(began);
    // A claimed touch has become something like a drag, so its end sets up no guard and the panel
    // hears the next tap at once.
    stage.claimTouch(list.get());
    touch(ended);
    stage.add(panel);
    EXPECT_EQ(tap(50), heardByPanel) << "that was no tap";
    pass(1000);
    panel->x(300);
    panel->removeFromParent();
    // Nothing with a listener lies at 350 yet, but the tap still has to be remembered.
    tap(350);
    stage.add(panel);
    EXPECT_EQ(tap(350), "") << "a panel opens where nobody has heard of the tap";
    panel->x(0);
    panel->removeFromParent();

    pass(1000);
    deed = [&] { stage.add(panel); };
    tap(50);
    clock.advance(1000);
    // A single step follows the second that passed, so time alone must not end the guard.
    Loop::instance().step(1);
    EXPECT_EQ(tap(50), "") << "the device has hung, and nobody has seen the panel yet";
    panel->destroy();
}

TEST_F(Touches, CanBeTakenOverByAParent)
{
    touch(began);
    heard.clear();
    stage.claimTouch(list.get());
    // The objects below the claiming one are cancelled, while the list itself keeps the finger and
    // hears the end.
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
    // The list stands at (10, 20) with scale 2, so the point (30, 40) is ((30 - 10) / 2, (40 - 20)
    // / 2) = (10, 10) inside the button. The previous point is that of the press.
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
    // The row has the same listener but must not be called, or the sum would be 10. The button is
    // destroyed by its first event, so the second adds nothing.
    button->dispatch("count", 5);
    button->dispatch("count", 5);
    EXPECT_EQ(sum, 5);
    // The same callback object is passed as for on, which is how the listener to remove is found.
    row->off("count", listener);
    row->dispatch("count", 1);
    EXPECT_EQ(sum, 5);
}
