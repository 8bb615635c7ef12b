/*
 * Plays small stories written as XML inside the tests and watches, frame by frame, when they end
 * and what they leave on the screen. A story goes through the controller to the view, and the
 * callback handed over with it is counted, so that an end that comes twice or not at all shows as
 * a wrong number. The frame counts rest on 30 frames to a second. Further down, a speech bubble
 * and the guide view are also worked directly, without a story.
 */
#include "FeatureTest.h"
#include "core/ui/panels/Screen.h"
#include "features/guide/GuideManager.h"
#include "features/guide/GuideUI.h"
#include "features/story/ChatMsg.h"
#include "features/story/StoryController.h"

struct StoryTest : FeatureTest {
    // The callback of play() writes into this fixture, so the story is cleared while ends and view
    // still exist: members are destroyed after this body.
    ~StoryTest() override { story->clear(); }

    // The story has one image, under uid 1, so dll='1' finds art and dll='9' finds none. The
    // callback adds to ends, and a test that plays several stories sets it back itself.
    void play(const std::string& actions)
    {
        story->play(Xml::parse("<story><dll><image uid='1' res='star_on'/></dll><movie>" + actions + "</movie></story>"),
                    [this] { ++ends; });
    }
    static bool isCovered() { return View::screen().guide->childCount() > 0; }

    // Has to stand before story, whose initializer takes it: members are built in the order of
    // their declaration.
    Ref<GuideUI> view = make<GuideUI>();
    Ref<StoryController> story = make<StoryController>(view);
    int ends = 0;
};

TEST_F(StoryTest, EveryActionEndsOnceAndInItsTime)
{
    const struct {
        std::string actions;
        int frames;  // it is still playing 5 before, and over 5 after
        const char* why;
    } rows[] = {
        {"<a target='1' dll='1' dur='0.5' prop='x=9' condition='both:1'/>", 45, "the wait follows the motion"},
        {"<a target='1' dll='1' condition='time'/>", 30, "a second without a number"},
        {"<a target='2' dll='9' condition='click'/><a target='1' dll='1' dur='0.5'/>", 15, "no element, no wait"},
        {"<a><action target='2'/><action target='1' dll='1' dur='1'/></a>", 30, "a missing element ends no group"},
        {"<a><action target='1' dll='1' dur='1' prop='x=9'/><action target='1' dur='0.1' autoclear='true'/></a>", 30,
         "removed in mid-tween"},
    };
    // In the first row 15 frames of motion and 30 of waiting make 45, so the looks fall after 40
    // and 50. In the last row the target goes after 3 frames, yet the longer motion keeps its 30.
    for (const auto& row : rows) {
        ends = 0;
        play(row.actions);
        frames(row.frames - 5);
        EXPECT_EQ(ends, 0) << row.why;
        frames(10);
        EXPECT_EQ(ends, 1) << row.why;
        EXPECT_FALSE(isCovered()) << row.why;
    }
}

TEST_F(StoryTest, ATapCutsOneActionShort)
{
    play("<a target='1' dll='1' dur='9' prop='x=640:540'/><a target='2' dll='1' condition='both:1' ec='true'/>"
         "<a target='1' condition='click'/>");
    EXPECT_EQ(view->getTarget(1)->x(), 640);
    finger({{300, 500}});
    EXPECT_EQ(view->getTarget(1)->x(), 540);
    EXPECT_TRUE(view->getTarget(2));
    finger({{300, 500}});
    EXPECT_FALSE(view->getTarget(2));
    // Uncut, the motion would take 270 frames, so a timer left over from it would run out within
    // these 400.
    frames(400);  // neither the cut motion nor the cut wait ends the last action
    EXPECT_EQ(ends, 0);
    finger({{300, 500}});
    EXPECT_EQ(ends, 1);
}

TEST_F(StoryTest, AGrowingBubbleTypesIntoItsFinalBox)
{
    story->play(Xml::parse("<story><ui><chatmsg id='1' bg='talkbox3_L' s9='x=55,y=30,w=192,h=2'/></ui><movie>"
                           "<a target='1' dur='1' prop='w=150:360,h=50:140,dur=0.3' msg='一二三四五六七八九'/></movie></story>"),
                {});
    frames(4);
    const auto bubble = cast<ChatMsg>(view->getTarget(1));
    EXPECT_LT(bubble->width(), 200);
    EXPECT_EQ(bubble->textField()->text(), "一二三四");
    // The box is still growing, but the text field already has its place and size for the end, 258
    // being the final 360 less 102. So the text need not be laid out again on the way.
    EXPECT_EQ(bubble->textField()->x(), 55);
    EXPECT_EQ(bubble->textField()->width(), 258);
    EXPECT_EQ(bubble->textField()->height(), 140);
}

TEST_F(StoryTest, ManyActionsAtOnceNeedNoStack)
{
    std::string actions;
    for (int i = 0; i < 50000; ++i) actions += "<a/>";
    // No frame is run: all the actions end inside this call. If each one started the next by a
    // nested call, the depth would grow with their number.
    play(actions);
    EXPECT_EQ(ends, 1);
}

TEST_F(StoryTest, AGroupRemovesWhatItNamesAtAnyDepth)
{
    std::string opening, closing;
    for (int i = 0; i < 100000; ++i) {
        opening += "<action>";
        closing += "</action>";
    }
    // Target 1 is named at the very bottom of the nest and goes with the outer group's ec. The
    // closing click keeps the story playing, so its end cannot be what removed the target.
    play("<a target='1' dll='1'/><a target='2' dll='1'/><a ec='true'>" + opening + "<action target='1'/>" + closing +
         "</a><a target='2' condition='click'/>");
    EXPECT_FALSE(view->getTarget(1));
    EXPECT_TRUE(view->getTarget(2));
}

TEST_F(StoryTest, NothingLeavesThePlayerBehindAStory)
{
    for (const char* id : {"C_none", "../story/C_00_login_1", ""}) {
        ends = 0;
        GuideManager::readyStory(id, [this] { ++ends; });
        settle();
        EXPECT_EQ(ends, 1) << id;
        EXPECT_FALSE(isCovered()) << id;
    }
    std::string told;
    GuideManager::readyStory("C_00_login_1", [&] { told += "first"; });
    GuideManager::readyStory("C_00_login_2", [&] { told += "second"; });
    settle();
    EXPECT_TRUE(shows("story"));
    logOut();
    EXPECT_FALSE(isCovered());
    EXPECT_EQ(told, "first");
}

TEST_F(StoryTest, ArtThatFailsToLoadIsPlayedWithout)
{
    story->play(Xml::parse("<story><ui><card id='1' res='Z9' zoom='2'/><eff id='2' res='none|none'/></ui>"
                           "<movie><a target='1' dur='0.1' prop='x=9'/><a target='2' dur='0.1' prop='x=9'/></movie></story>"),
                [this] { ++ends; });
    frames(90);
    EXPECT_EQ(ends, 1);
}

TEST_F(StoryTest, ABareBubbleTypesWholeCharacters)
{
    auto bubble = make<ChatMsg>();
    bubble->dur = 10;  // the slowest pace: one in ten frames
    bubble->text("早😀好");
    bubble->validate();
    // With a character every ten frames, the looks after 5, 15, 25 and 35 fall in the middle of
    // each step. The second character has four bytes in UTF-8, which a count by bytes would tear
    // apart.
    for (const char* typed : {"", "早", "早😀", "早😀好"}) {
        frames(5);
        EXPECT_EQ(bubble->textField()->text(), typed);
        frames(5);
    }
}

TEST_F(StoryTest, AStepLetsTouchesThroughItsHoleOnly)
{
    auto target = make<engine::Quad>(100, 40, 0);
    target->place(200, 300);
    View::screen().prompt->add(target);
    int skips = 0;
    view->onSkip = [&] { ++skips; };
    const auto isOpen = [&](Point point) { return !view->hitTest(point); };

    for (const auto& [shape, bottom] : {std::pair<std::string, double>{"rect", 345}, {"circle", 399}}) {
        const auto arrows = view->updateGuideUI(
            {TutorUIData(Xml::parse("<shape type='" + shape + "' w='5' h='5' autolayout='true'/>")),
             TutorUIData(Xml::parse("<arrow res='UI_Effect2|UI_click' dir='right' parent='target' offsetY='3'/>"))},
            target.get());
        // The target covers 200 to 300 across and 300 to 340 down. The 5 on each side make a
        // rectangular hole from 195 to 305 and from 295 to 345, and the points lie one off its
        // edges.
        EXPECT_TRUE(isOpen({196, 296}) && isOpen({250, bottom - 1})) << shape;
        EXPECT_FALSE(isOpen({194, 320}) || isOpen({250, 294}) || isOpen({306, 320}) || isOpen({250, bottom + 1})) << shape;
        EXPECT_EQ(arrows.at(0)->x(), 300);
        // Half way down the target is 320, and offsetY adds 3.
        EXPECT_EQ(arrows.at(0)->y(), 323);
        settle();
        tap("guide_skip.btn_skip");
        GuideUI::clearArrows(arrows);
        view->removeGuide();
    }
    EXPECT_EQ(skips, 2);
    target->destroy();

    view->clear();
    view->showWait();
    frames(45);
    view->showWait();
    EXPECT_TRUE(isCovered());
    // 45 and 20 frames make 65, past the 60 of the first showing. Had the second showing started
    // the time again, the cover would stay until frame 105.
    frames(20);  // two seconds after the first showing
    EXPECT_FALSE(isCovered());
}
