/*
 * Plays a small skeleton described in JSON and checks its pose through localBounds and its signals
 * through the text they leave. read joins a description with the atlas, and each Figure gets a
 * fresh skeleton whose handlers append to told. A test chooses animations with set or add and then
 * lets time pass in small steps, so signals come in the order in which a running game would hear
 * them.
 */
#include "engine/display/Skeleton.h"

#include <gtest/gtest.h>

#include "engine/base/Loop.h"

using namespace engine;

namespace {

const char* atlas = "box 0 0 10 10\n";

// A box on an arm on a body. "go" moves it in one second, "once" tells something half-way and at its end.
const char* description = R"({
    "bones": [{"name": "body", "x": 100}, {"name": "arm", "parent": "body", "y": 20}],
    "slots": [{"name": "hand", "bone": "arm", "shows": "box"}, {"name": "flag", "bone": "body"}],
    "attachments": [{"slot": "flag", "name": "flag", "region": "box", "points": [[0, 0, 0, 0], [80, 0, 1, 0], [0, -40, 0, 1]],
                     "triangles": [0, 1, 2]},
                    {"slot": "hand", "name": "box", "region": "box"}, {"slot": "hand", "name": "hat", "region": "not there"}],
    "animations": [
        {"name": "go", "bones": {
            "body": {"move": [[0, 0, 0], [1, 100, 0]]},
            "arm": {"move": [[0, 0, 0, "step"], [0.5, 0, 50], [1, 0, 50]], "scale": [[0, 1, 1, [0.5, 0, 0.5, 1]], [1, 3, 1]]}}},
        {"name": "wave", "slots": {"flag": {"shows": [[0, "flag"]]}}, "bones": {"arm": {"move": [[0, 0, 5]]}}},
        {"name": "once", "events": [[0.5, "half"], [1, "e_stop"]]},
        {"name": "hidden", "slots": {"hand": {"shows": [[0, null], [0.5, "box"]]}}}
    ]})";

// Nothing is painted here, so an empty texture reference is enough.
Ref<SkeletonData> read(std::string_view text) { return SkeletonData::read(text, atlas, Ref<Texture>()); }

struct Figure {
    Figure()
    {
        skeleton->onStart = [this] { told += "start "; };
        skeleton->onEnd = [this] { told += "end "; };
        skeleton->onComplete = [this](int, int loops) { told += std::to_string(loops) + " "; };
        skeleton->onEvent = [this](const std::string& name) { told += name + " "; };
    }
    void pass(double seconds)
    {
        // Counting whole steps avoids adding up rounding errors in a time: 2.2 seconds are 44
        // steps of 0.05.
        for (int i = 0; i < std::lround(seconds * 20); ++i) skeleton->advance(0.05);
    }
    // The hat names a region that the atlas lacks, and the description must be accepted all the
    // same.
    Ref<Skeleton> skeleton = make<Skeleton>(read(description));
    std::string told;
};

}  // namespace

TEST(Skeleton, BonesMoveWithTheirParentsFromKeyToKey)
{
    // Keys are added to a bone's place at rest. At 0.25 the body has made a quarter of its 100, so
    // x is 125, while the arm's step key holds y at 20; at 0.5 the arm's next key adds 50. The
    // scale goes from 1 to 3 along a curve whose middle gives 2, hence a width of 20.
    struct {
        const char* animation;
        double time;
        Rect box;
    } rows[] = {
        {"", 0, {100, 20, 10, 10}},     {"go", 0, {100, 20, 10, 10}},        {"go", 0.25, {125, 20, 0, 10}},
        {"go", 0.5, {150, 70, 20, 10}}, {"go", 1, {200, 70, 30, 10}},        {"go", 5, {200, 70, 30, 10}},
        {"hidden", 0.25, {}},           {"hidden", 0.75, {100, 20, 10, 10}},
    };
    for (const auto& row : rows) {
        Figure figure;
        figure.skeleton->set(row.animation, false);
        figure.pass(row.time);
        const Rect box = figure.skeleton->localBounds();
        EXPECT_NEAR(box.x, row.box.x, 0.01) << row.animation << row.time;
        EXPECT_NEAR(box.y, row.box.y, 0.01) << row.animation << row.time;
        // A width of 0 in a row means that it is not checked, as at 0.25, where it depends on the
        // curve, and for the hidden box.
        if (row.box.width > 0) {
            EXPECT_NEAR(box.width, row.box.width, 0.3) << row.animation << row.time;
        }
    }
}

TEST(Skeleton, AHigherTrackChangesOnlyWhatItHasKeysFor)
{
    Figure figure;
    figure.skeleton->set("go", false);
    figure.skeleton->set("wave", false, 1);
    figure.pass(2);
    // The body stays at 200 as go left it, but the arm's move key in wave replaces the 50 of go
    // with 5. The box then spans 20 + 5 = 25 to 35, and the flag begins at -40, which makes a
    // height of 75.
    EXPECT_EQ(figure.skeleton->localBounds(), (Rect{200, -40, 80, 75}));  // from the flag's tip to the box's bottom
}

TEST(Skeleton, TellsWhatHappens)
{
    Figure figure;
    figure.skeleton->set("once", false);
    figure.pass(2);
    // The exchange empties the text, so the next check sees only newer signals.
    EXPECT_EQ(std::exchange(figure.told, ""), "start half e_stop 1 end ");

    figure.skeleton->set("once", true);
    figure.pass(2.2);
    EXPECT_EQ(std::exchange(figure.told, ""), "start half e_stop 1 half e_stop 2 ");
    // The third round ends at 3 s and the delay puts the change at 3.7. So the fourth round still
    // tells its half at 3.5, but its e_stop at 4 is not reached.
    figure.skeleton->add("go", false, 0.7);  // after this round
    figure.skeleton->add("hidden", true);
    figure.pass(1.4);
    EXPECT_EQ(std::exchange(figure.told, ""), "half e_stop 3 half ");
    figure.pass(1);
    EXPECT_EQ(std::exchange(figure.told, ""), "start end ");
    // go began at 3.7 and completes at 4.7, within this stretch. The next animation then tells its
    // start before the old one tells its end.
    figure.pass(0.5);
    EXPECT_EQ(figure.told, "1 start end ");
}

TEST(Skeleton, AHandlerMayDoAnything)
{
    // On every signal: another animation, now or next, or no figure any more.
    for (const char* deed : {"set", "add", "destroy"}) {
        for (int signal = 0; signal < 4; ++signal) {
            Figure figure;
            bool isDone = false;
            const auto act = [&] {
                // Only the first signal acts, because set and add can raise the same signal again
                // and would otherwise repeat the deed.
                if (std::exchange(isDone, true)) return;
                const std::string what = deed;
                if (what == "set") figure.skeleton->set("go", true);
                if (what == "add") figure.skeleton->add("go", true);
                // The figure lets go of its reference before destroy runs, so it no longer holds a
                // destroyed skeleton.
                if (what == "destroy") std::exchange(figure.skeleton, nullptr)->destroy();
            };
            if (signal == 0) figure.skeleton->onStart = act;
            if (signal == 1) figure.skeleton->onEnd = act;
            if (signal == 2) figure.skeleton->onComplete = act;
            if (signal == 3) figure.skeleton->onEvent = act;
            // This second reference keeps the object alive when a handler drops the figure's own.
            // Advancing a destroyed skeleton must then simply do nothing.
            Ref<Skeleton> skeleton = figure.skeleton;
            skeleton->set("once", false);
            for (int i = 0; i < 60; ++i) skeleton->advance(0.05);
            EXPECT_TRUE(isDone) << deed << signal;
            bool isMoving = false;
            // go repeats and passes x = 100 at the start of each round, so one look could miss the
            // movement; five looks over half a second do not.
            for (int i = 0; i < 5; ++i) {
                skeleton->advance(0.1);
                isMoving |= skeleton->localBounds().x > 100;
            }
            EXPECT_EQ(isMoving, std::string(deed) != "destroy") << deed << signal;
        }
    }
}

TEST(Skeleton, AnAnimationBeginsInItsOwnFirstPose)
{
    Figure figure;
    figure.skeleton->set("go", false);
    figure.pass(1);
    EXPECT_EQ(figure.skeleton->localBounds().x, 200);
    // once has no keys for bones and no time passes before the next check, so set itself must
    // bring the body back from 200 to its rest at 100.
    figure.skeleton->set("once", false);
    EXPECT_EQ(figure.skeleton->localBounds().x, 100);
}

TEST(Skeleton, DamagedOnesAreRefused)
{
    // After the two texts that are no description at all, each row breaks one rule: an unknown
    // parent or bone, a malformed colour, a triangle with a point that does not exist, a key with
    // too few numbers, keys that go back in time, and a drawing order with an unknown or a
    // repeated slot.
    const char* rows[] = {
        "",
        "[]",
        R"({"bones": [{"name": "a", "parent": "b"}], "slots": []})",
        R"({"bones": [{"name": "a"}], "slots": [{"name": "s", "bone": "b"}]})",
        R"({"bones": [{"name": "a"}], "slots": [{"name": "s", "bone": "a", "colour": "red"}]})",
        R"({"bones": [{"name": "a"}], "slots": [{"name": "s", "bone": "a"}],
            "attachments": [{"slot": "s", "name": "m", "region": "box", "points": [[0, 0, 0, 0]], "triangles": [0, 0, 1]}]})",
        R"({"bones": [{"name": "a"}], "slots": [], "animations": [{"name": "x", "bones": {"a": {"move": [[0, 1]]}}}]})",
        R"({"bones": [{"name": "a"}], "slots": [], "animations": [{"name": "x", "bones": {"a": {"rotate": [[1, 0], [0, 9]]}}}]})",
        R"({"bones": [{"name": "a"}], "slots": [], "animations": [{"name": "x", "order": [[0, ["s"]]]}]})",
        R"({"bones": [{"name": "a"}], "slots": [{"name": "s", "bone": "a"}], "animations": [{"name": "x", "order": [[0, ["s", "s"]]]}]})",
    };
    // A refusal shows as an empty reference, not as an exception.
    for (const char* text : rows) EXPECT_FALSE(read(text)) << text;
}
