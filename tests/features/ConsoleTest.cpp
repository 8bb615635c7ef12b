/*
 * Drives the developer console by typed lines and over a real connection, and with it a battle
 * harness, a cut-in and the reader of the design tables. A deployment line becomes a battle in the
 * battle view, which the tests then step frame by frame and question by further commands. Battles,
 * scenes and the card maker outlive a test, so the fixture clears them away.
 */
#include "FeatureTest.h"
#include "Peer.h"
#include "core/alert/Alert.h"
#include "core/res/Resource.h"
#include "core/timeline/TimerLineManager.h"
#include "core/ui/panels/Screen.h"
#include "features/battle/BattleView.h"
#include "features/chat/ChatController.h"
#include "features/console/AnalysisTxt.h"
#include "features/console/BattleTest.h"
#include "features/console/TestMain.h"
#include "widgets/Card.h"

namespace {

struct Console : FeatureTest {
    ~Console() override
    {
        Alert::close();
        View::battle().close();
        View::screen().setCurrentBackGround(nullptr);
        View::Any::mainView().destroy();
        View::Any::mainScene().destroy();
        // The cut-in test puts in a function that refers to its own local variable, so it must not
        // stay behind.
        TimerLineManager::makeCard = nullptr;
    }
    // Gives up after 900 frames. The condition is asked once more at the end, so it must give the
    // same answer when repeated.
    bool until(const std::function<bool()>& happened)
    {
        for (int frame = 0; frame < 900 && !happened(); ++frame) frames(1);
        return happened();
    }
    void remote(const std::string& line) { TestMain::Instance().receive(line); }
    bool fights(const std::string& deployment)
    {
        remote("battle startGame " + deployment);
        return until([&] { return battle && battle->curframes > 0; });
    }

    // A reference to the view's own member, so it follows each new battle; the null check in
    // `fights` is needed until the first one exists.
    const Ref<Battle>& battle = View::battle().battle;
};

}  // namespace

TEST_F(Console, OnlyWhatHasThePrefixIsACommand)
{
    // Case and further words do not matter, but a line break after the command or a space after
    // the slashes spoils it.
    const struct {
        const char* line;
        bool flips;
    } rows[] = {{"///debug", true},    {"///DEBUG now", true}, {"debug", false},
                {"///debug\n", false}, {"/// debug", false},   {"///", false},
                {"", false},           {"battle", false},      {"battle pause", false}};
    for (const auto& row : rows) {
        remote(row.line);
        // Reads the flag and resets it in one step, so each row starts from false.
        EXPECT_EQ(std::exchange(Resource::settings.DEBUG, false), row.flips) << row.line;
    }
    Controller::chat().sendMsg(2, "///Debug", Long());
    EXPECT_TRUE(std::exchange(Resource::settings.DEBUG, false));
    EXPECT_EQ(sent(), "");
    // Without the prefix the whole line, exclamation mark included, goes out as chat on channel 1.
    remote("!Hi all");
    EXPECT_EQ(sent(), message(CG_CHAT_MESSAGE, 1, std::string("!Hi all"), Long()));
}

TEST_F(Console, TheRemoteLogIsAnsweredAlsoAfterTheReturnToLogin)
{
    Peer peer;
    // Text can arrive in pieces, so it is gathered until it equals the expected answer; anything
    // extra fails too.
    const auto hears = [&](const std::string& text) {
        std::string heard;
        return turnUntil([&] { return (heard += peer.heard()) == text; });
    };
    const Xml config = std::exchange(Resource::config, Xml::parse("<root><debug>1</debug></root>"));
    remote("///logconn");
    remote("///logconn 127.0.0.1 " + toText(peer.port));
    EXPECT_TRUE(hears("say Hello!"));
    logOut();
    // The answer is the first word alone, in lower case.
    peer.answer("///send One two");
    EXPECT_TRUE(hears("one"));
    // The first six places are the own side and the rest the other, so the 7 at index 10 stands on
    // side 2 at place 4, which is the one asked about next. An empty place and one out of range
    // both answer "Null".
    EXPECT_TRUE(fights("3,0,0,0,0,0,0,0,0,0,7"));
    for (const auto& [question, answer] : {std::pair("2 4 skill", "skill:[not listed]\r\n"), {"1 4", "Null"}, {"1 99", "Null"}}) {
        peer.answer(std::string("battle ls ") + question);
        EXPECT_TRUE(hears(answer)) << question;
    }
    Resource::config = config;
}

TEST_F(Console, TheHarnessFightsOneBattleAtATimeFromTheTables)
{
    remote("battle startGame 3,0,0,0,0,0,99");  // an empty side
    settle();
    EXPECT_FALSE(battle);

    // Hero 1 is named at places 2 and 3 and stands only at the later one; the "x" does not stop
    // the rest from being read.
    ASSERT_TRUE(fights("3,x,1,1,,-2,7"));
    EXPECT_TRUE(battle->fighters[0] && !battle->fighters[2] && battle->fighters[3] && battle->monsters[0]);
    EXPECT_TRUE(BattleTest::toFighterString(battle->fighters[0]).starts_with("BaseData:[4020:1000000 , 4021:140 , "));

    // Holding the first battle keeps its address from being used again, so the later comparison
    // can be relied on.
    const Ref<Battle> first = battle;
    remote("battle pause");
    // While a battle is under way this starts no other; after the end, further down, the same
    // command does, and takes the result panel away.
    remote("battle reloadtable");
    const int32_t tick = battle->curframes;
    settle();
    EXPECT_TRUE(battle == first && battle->curframes == tick);

    remote("battle start");
    ASSERT_TRUE(until([&] { return shows("stage_lose"); }));
    EXPECT_EQ(battle->victoryCampPart, BattleConst::DRAW);
    remote("battle reloadtable");
    EXPECT_TRUE(until([&] { return battle != first && battle->curframes > 0; }));
    EXPECT_FALSE(shows("stage_lose"));
}

TEST_F(Console, AnOwnCutInComesFromTheLeftAndEndsUnderThePauseMenu)
{
    // Weak, so that watching the card does not keep it alive.
    WeakRef<engine::DisplayObject> card;
    TimerLineManager::makeCard = [&](const std::string& res, Callback<void()> loaded) {
        const auto made = BodyCard::forTimeline(res, loaded);
        card = made;
        return made;
    };
    ASSERT_TRUE(fights("3,0,0,0,0,0,7"));
    battle->clock.playCutIn({"A0003", "cutin_1", true, {}});
    frames(2);
    ASSERT_TRUE(card.get());
    EXPECT_LT(card.get()->x(), 0);
    frames(8);
    EXPECT_EQ(card.get()->x(), 116);
    EXPECT_TRUE(shows("cutIn"));
    tap("main_battle.MB_Top.pause");
    EXPECT_TRUE(shows("mainbattle_menu") && !shows("cutIn") && battle->clock.isStill());
}

TEST(DesignTables, AreReadByTheirStructureFiles)
{
    const auto tables = make<AnalysisTxt>();
    // Pads a skill row to its full width; the row "too short" goes without it and gives no skill.
    const std::string filler = "\t\t\t\t\t\r\n";
    // The first table of each pair names the columns of the second. Lines without both a type and
    // a usable name count for no column: Ann's six cells fall on id, name, str, sta, hp and cdrd,
    // which puts 7 under cdrd.
    tables->analysisData({
        {"charter", "int id;the key\r\n;\r\nlonely\r\nint null\r\nstring name\r\nint str;a b\r\nint sta\r\nint hp\r\nint cdrd"},
        {"charter2", "heading\r\n3\t\"Ann\"\t10\t5\tmany\t7\r\n4\r\n\tend\r\n5\r\n"},
        {"buff", "int id\r\nint type1\r\nint stack"},
        {"buff2", "heading\r\n1\t4\t1\r\n2\r\n"},
        {"skill", "int heroId\r\nstring hitsInterval\r\nint buff1Id\r\nint buff2Id\r\nint buff2Base"},
        {"skill2",
         "a\r\nb\r\n3\t\t\t\t" + filler + "3\t\"0.3,0.2_0.5\"\t2\t1\t9" + filler + "3\ttoo short\r\n8\t\t\t\t" + filler},
    });
    ASSERT_EQ(tables->FighterDict.size(), 2u);
    const FighterData& ann = tables->FighterDict[3];
    EXPECT_EQ(ann.name, "Ann");
    EXPECT_EQ(ann.HPInitial(), 110);
    EXPECT_DOUBLE_EQ(ann.dict[PlayerConst::DEF], 1.2);
    EXPECT_EQ(ann.dict[PlayerConst::CDRD], 7);
    ASSERT_EQ(ann.skills.size(), 1u);
    EXPECT_EQ(ann.skills[0].hitGapRates, (std::vector{1.0, 0.5}));
    // The skill names buffs 2 and 1, but the row of buff 2 has nothing except its id and is left
    // out. Buff 1 brings type 4, and its 9 comes from the skill's buff2Base cell.
    ASSERT_EQ(ann.skills[0].buffs.size(), 1u);
    const BuffData& buff = ann.skills[0].buffs[0];
    EXPECT_TRUE(buff.type == 4 && buff.isCover && buff.propNum == 9);
}
