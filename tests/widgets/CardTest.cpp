/*
 * Checks how a Card loads its layers, moves them by drag and tilt, and answers when a card cannot
 * be shown. The Cards fixture swaps Resource::CARDXML for a small description, puts a card on the
 * stage and counts its load callbacks; its destructor puts the shared state back for later tests.
 * A test calls show(), which runs frames until the card answers and then registers its events,
 * moves the card, and compares the text from layers().
 */
#include <fmt/format.h>

#include "core/figure/CardManager.h"
#include "core/res/Resource.h"
#include "core/res/textures.h"
#include "ui/UiTest.h"
#include "widgets/Card.h"

namespace {

struct Cards : UiTest {
    Cards()
    {
        // The art of the sample cards under a description of the test's own.
        Resource::CARDXML = Xml::parse(R"(<cards>
            <A0001><x2><border res="card_l_Q_"/><layout id="7" rh="90" rv="60" sx="10" sy="10"/>
                       <layout id="2"/><layout id="5" rh="40" rv="30" sx="0"/></x2></A0001>
            <A0002><x2><layout id="4"/></x2><x1><layout id="1"/><layout id="7"/><layout id="5"/></x1></A0002>
            <A0003><x2><layout id="6"/></x2></A0003>
            <lost><x2><layout id="7"/></x2></lost>
            <A0004.><x2><layout id="7"/></x2></A0004.></cards>)");
        engine::Stage::instance().add(card);
        card->onLoadCompleteCallback = [this] { ++answers; };
    }
    ~Cards() override
    {
        card->destroy();
        CardManager::keepsArt = nullptr;
        Resource::CARDXML = described;
    }

    void show(const std::string& res, bool isBig = true)
    {
        // Read before initRes, so that an answer given during that call counts too. The wait ends
        // after 300 frames at the latest.
        const int before = answers;
        card->initRes(res, isBig);
        for (int i = 0; i < 300 && answers == before; ++i) frames(1);
        ASSERT_EQ(answers, before + 1);
        card->registerEvent();
    }
    static void collect(engine::DisplayObject* object, std::vector<engine::DisplayObject*>& found)
    {
        // The layers' names begin with "laout", spelt so. Going through the children in order
        // lists them from back to front.
        if (object->name().starts_with("laout")) found.push_back(object);
        if (auto* parent = dynamic_cast<engine::Container*>(object))
            for (size_t i = 0; i < parent->childCount(); ++i) collect(parent->child(i), found);
    }
    std::string layers() const  // from back to front, each with its place
    {
        std::vector<engine::DisplayObject*> found;
        collect(card.get(), found);
        std::string text;
        // The last character of the name stands for the layer, so ids of one digit are what this
        // text can tell apart.
        for (auto* layer : found) text += fmt::format("{}({:g},{:g})", layer->name().back(), layer->x(), layer->y());
        return text;
    }

    // Members are initialised before the constructor's body replaces CARDXML, so this holds the
    // description that the destructor puts back.
    const Xml described = Resource::CARDXML;
    Ref<Card> card = make<Card>();
    int answers = 0;
};

}  // namespace

TEST_F(Cards, ADragMovesEachLayerByItsFactorWithinItsRange)
{
    const struct {
        std::vector<Point> moves;  // from where the finger pressed
        std::string background;
        const char* why;
    } rows[] = {{{{4, 9}}, "7(-50,-50)", "below both thresholds"},
                {{{-12, 0}}, "7(-53.6,-50)", "left"},
                {{{8, 12}}, "7(-50,-46.4)", "the longer axis"},
                {{{12, 12}}, "7(-46.4,-50)", "a tie"},
                {{{70, -12}}, "7(-29,-53.6)", "both axes"},
                {{{10, 0}, {12, 0}}, "7(-46.4,-50)", "slowly on in the last direction"},
                {{{-310, 0}, {-300, 0}}, "7(-137,-50)", "to its end, and back at once"}};
    // Layer 7 rests at -50,-50 and moves by 0.3 of the finger's way: -12 gives -3.6, hence -53.6,
    // and 70 gives 21, hence -29. In the last row -310 would give -93, but rh="90" stops it at
    // -140; the 10 back then count at once as 3, hence -137. Each row shows the card anew, so it
    // starts from rest.
    for (const auto& row : rows) {
        show("A0001");
        std::vector<Point> way = {{320, 500}};
        for (Point move : row.moves) way.push_back({320 + move.x, 500 + move.y});
        finger(way);
        frames(3);
        // Layer 5 has sx="0" and stays at rest in every row.
        EXPECT_EQ(layers(), row.background + "5(-50,-50)") << row.why;
    }
}

TEST_F(Cards, TiltMovesALiveCardThatNoFingerHolds)
{
    show("A0001");
    const auto tilt = [this](double x) {
        engine::device::tilt({x, 0, 0});
        frames(10);
        return layers();
    };
    // Layers move against the change in tilt, scaled by their rh: 0.5 * 90 = 45 takes layer 7 from
    // -50 to -95, and 0.5 * 40 = 20 takes layer 5 to -70.
    EXPECT_EQ(tilt(0.5), "7(-95,-50)5(-70,-50)");
    // The change is -1.5 but counts as -1, so layer 7 goes 90 to -5 and layer 5 goes 40 to -30.
    EXPECT_EQ(tilt(-1), "7(-5,-50)5(-30,-50)");  // by one range at most

    engine::Stage::instance().touch(engine::TouchPhase::began, {320, 500});
    EXPECT_EQ(tilt(1), "7(-5,-50)5(-30,-50)");
    engine::Stage::instance().touch(engine::TouchPhase::cancelled, {320, 500});
    // The reading of 1 was noted while the finger held the card, so going to 0 is a change of -1.
    // Layer 7 would go 90 on from -5, but stops at the end of its range, -50 + 90 = 40.
    EXPECT_EQ(tilt(0), "7(40,-50)5(-10,-50)");

    card->visible(false);
    card->visible(true);
    // Hiding the card ends its answer to tilt, and showing it again does not bring that back.
    EXPECT_EQ(tilt(1), "7(40,-50)5(-10,-50)");
}

TEST_F(Cards, AMissingCardAnswersAndKeepsItsWayOut)
{
    for (const char* res : {"unknown", "lost", "A0004.", ""}) {
        // A good card goes first, so that the empty text below also proves its layers were
        // removed.
        show("A0001");
        show(res);
        EXPECT_EQ(layers(), "") << res;
        int code = 0;
        card->funCallback = [&](int asked) { code = asked; };
        frames(1);
        finger({{620, 30}});
        EXPECT_EQ(code, CardConst::CLOSE_CARD) << res;
    }
}

TEST_F(Cards, OnlyTheLastRequestCountsAndArtGoesWhenItIsNotKept)
{
    CardManager::keepsArt = [] { return false; };
    card->initRes("A0003", true);
    // This overtakes the request for A0003 before a frame has run. The ten frames after it leave
    // time for a late answer, which would make the count 2.
    show("A0002");
    frames(10);
    EXPECT_EQ(answers, 1);
    EXPECT_EQ(layers(), "4(-50,-50)");
    card->destroy();
    EXPECT_FALSE(CardManager::existCard("A0002", true) || Resource::existAtf("A0002_card_l_4"));
}

TEST_F(Cards, ABodyCardIsThePersonAlone)
{
    card->destroy();
    card = make<BodyCard>();
    // The fixture's callback went with the old card, and show() waits for this count.
    card->onLoadCompleteCallback = [this] { ++answers; };
    show("A0002", false);
    card->scale(2);
    // With isBig false the layouts come from x1 instead of x2. Of its 1, 7 and 5 the background 7
    // is left out, and 5 lies behind 1.
    EXPECT_EQ(layers(), "5(0,0)1(0,0)");
    EXPECT_EQ(card->width(), 424);
}
