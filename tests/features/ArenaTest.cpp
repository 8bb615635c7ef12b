/*
 * Plays the arena and leaderboard screens against a server whose messages the tests write
 * themselves. A test opens a screen, feeds it with serverSays() or a helper built on it, lets it
 * settle, taps, and compares what is shown and what was sent. sent() hands out the messages since
 * its last call, so the helpers call it to drop the traffic of opening. Many cases turn on timing:
 * an answer that comes late, twice or not at all, or after the player has left the screen.
 */
#include "FeatureTest.h"
#include "core/net/Stamp.h"
#include "core/res/lang.h"
#include "features/arena/ArenaBaseView.h"
#include "features/arena/ArenaController.h"
#include "features/arena/ArenaReplayMenuView.h"
#include "features/arena/ArenaReplayView.h"
#include "features/arena/ArenaRuleView.h"
#include "features/fight/BattleConst.h"
#include "features/player/HumanController.h"
#include "features/pve/BattleSecrData.h"
#include "features/rank/RankController.h"
#include "features/secr/SecrController.h"
#include "model/CurrencyConst.h"
#include "model/NewEventConst.h"

namespace {

TEST(ArenaRecord, TheIdsAreCountedFromTheEndOfTheName)
{
    // A company's name may hold commas itself, so the ids are taken from the end. A single id is
    // the attacker's, and an empty or malformed one counts as 0. 9007199254740993 is 2^53 + 1,
    // which would lose its last digit on a way through double.
    const struct {
        const char *name, *company;
        uint64_t attacker;
    } rows[] = {{"Acme,7,8", "Acme", 7}, {"Acme,8,Ltd,7,8", "Acme,8,Ltd", 7},
                {"Acme,7", "Acme", 7},   {",9007199254740993,8", "", 9007199254740993},
                {"Acme", "Acme", 0},     {"Acme,,8", "Acme", 0},
                {"Acme,7x,8", "Acme", 0}};
    for (const auto& row : rows) {
        const auto names = ArenaRecordInfoData{.name = row.name}.names();
        EXPECT_EQ(names.company, row.company) << row.name;
        EXPECT_EQ(names.attacker, Long(row.attacker)) << row.name;
    }
}

struct ArenaScreens : FeatureTest {
    const std::string body = "arena_base.base_main.", record = "arena_replay.replay_main.replay_list[0].";
    const Long me{7};

    // Screens compare the ids in records with the player's own, so the player has to be known
    // before any of them opens.
    ArenaScreens() { Controller::human().saveHumanDataDic({.id = me, .icon = "lan", .border = "border_1"}, ""); }

    // A moment on the server's clock in milliseconds, that many seconds from now. It lies in the
    // past if they are negative.
    static Long inSeconds(int32_t seconds) { return Long::numberToLong((Stamp::getServerNowSec() + seconds) * 1000.0); }

    // The state of the arena with a single rival. The list of ids is empty, which stands for a
    // defence without anybody in it.
    static void answer(int32_t triesUsed, int32_t wait, Long rival)
    {
        const std::vector<CompanyInfoData> rivals = {{.id = rival, .icon = "lan", .border = "border_1"}};
        serverSays(GC_ARENA_DATA_LIST, 18, 9, triesUsed, 5, inSeconds(wait), std::vector<Long>(), with(rivals, opponentLayout));
    }
    // The state has to arrive before the screen can settle. The messages sent on the way are
    // dropped, so a test sees only its own.
    void enter(int32_t triesUsed = 0, int32_t wait = 0)
    {
        View::arenaView().show();
        answer(triesUsed, wait, Long(8));
        settle();
        sent();
    }

    // Lists one record with the id 3, which is age seconds old. A positive score is a win for the
    // attacker and a negative one for the defender.
    void listRecord(const std::string& name, int32_t score, int32_t age = 0)
    {
        View::arenaReplay().show();
        const std::vector<ArenaRecordInfoData> records = {{Long(3), 0, score, name, "lan", "border_1", 1, inSeconds(-age)}};
        serverSays(GC_ARENA_REPORT_LIST, with(records, arenaRecordLayout));
        settle();
        sent();
    }
};

TEST_F(ArenaScreens, TheWaitIsToldBeforeTheTriesAndRunsOut)
{
    // No tries are left and five seconds of waiting remain, so both reasons to refuse hold at once
    // and the order of the checks shows.
    enter(5, 5);
    EXPECT_TRUE(leads("arenaView.enemyList[0].baseEnemy0_btnChallenge", body + "base_enemy0.btn_challenge"));
    tap(body + "base_enemy0.btn_challenge");
    EXPECT_EQ(reads("toast"), getLang("arenaCD"));
    EXPECT_TRUE(shows(body + "main_lasttime"));
    // Enough frames for the five seconds to run out, after which the missing tries are what is
    // told.
    frames(200);
    EXPECT_FALSE(shows(body + "main_lasttime") || shows(body + "btn_"));
    tap(body + "base_enemy0.btn_challenge");
    EXPECT_EQ(reads("toast"), getLang("noAreanCnt"));
    // Neither tap got through, so no rival has been chosen.
    EXPECT_FALSE(View::arenaView().curChanageCompanyData);
}

TEST_F(ArenaScreens, AChallengeThatIsPressedGoesToNobodyElse)
{
    enter();
    // Presses the button, lets a new state arrive and then releases. It tells whether a challenge
    // came of it.
    const auto challenged = [this](uint64_t meanwhile) {  // that company comes while the finger is down
        const Point button = middleOf(findOnScreen(body + "base_enemy0.btn_challenge")->boundsIn(nullptr));
        engine::Stage::instance().touch(engine::TouchPhase::began, button);
        answer(0, 0, Long(meanwhile));
        engine::Stage::instance().touch(engine::TouchPhase::ended, button);
        return View::arenaView().curChanageCompanyData.has_value();
    };
    // The press was meant for company 8, and 9 has taken its place before the release.
    EXPECT_FALSE(challenged(9));
    settle();  // a press at once would be meant for the one who stood there
    // A new state with the same company does not spoil the press.
    EXPECT_TRUE(challenged(9));
}

TEST_F(ArenaScreens, WhoIsAttackedMeanwhileSeesItAndAsksForTheRankOnce)
{
    enter();
    const std::vector<LoginCommonInfoData> notices = {{.key = NewEventConst::ARENA_BATTLE_REPORT, .value = 1}};
    EXPECT_FALSE(shows(body + "event_dot"));
    // The first notice asks for the new state. The second finds that request still unanswered and
    // sends nothing, but the dot shows both times.
    for (const std::string& asked : {message(CG_ARENA_ENTER), std::string()}) {
        serverSays(GC_NOTICE_LIST, with(notices, noticeLayout));
        EXPECT_TRUE(shows(body + "event_dot"));
        EXPECT_EQ(sent(), asked);
    }
}

TEST_F(ArenaScreens, AStateThatNobodyAskedForOpensIt)
{
    answer(0, 0, Long(8));  // the server refuses a challenge, since the rank is outdated
    settle();
    EXPECT_TRUE(shows("arena_base"));
    tap(body + "btn_reroll");
    // The reroll was asked for from this screen, so closing it also gives up the claim to see the
    // answer.
    View::arenaView().close();
    serverSays(GC_DIALOG_MESSAGE, 0, "忙", 0, "");
    answer(0, 0, Long(8));
    settle();
    EXPECT_FALSE(shows("arena_base")) << "who has asked for this one has left";
}

TEST_F(ArenaScreens, ARefusedRequestMakesNoLaterStateOutdated)
{
    enter();
    tap(body + "btn_reroll");
    serverSays(GC_DIALOG_MESSAGE, 0, "忙", 0, "");
    Controller::arena().saveDefence();
    BattleSecrData& defence = Controller::secr().battleSecrData(BattleConst::TYPE_ARENA_DEFEND);
    // A local change that the next state has to overwrite. If the refused reroll still counted as
    // open, that state would be taken for its outdated answer and the 5 would stay.
    defence.addBattleSecrPos(Long(5), 0);
    answer(0, 0, Long(8));
    EXPECT_TRUE(defence.idsBySlot()[0].isZero());
}

TEST_F(ArenaScreens, AListThatDoesNotComeIsAskedForAgain)
{
    // Looks for the request among what was sent instead of comparing everything, as the tap may
    // come with other messages.
    const auto ask = [this] {
        tap(body + "btn_record");
        return sent().find(message(CG_ARENA_REPORT_LIST, me)) != std::string::npos;
    };
    enter();
    EXPECT_TRUE(ask());
    // The first request is still open, so a second tap does not repeat it.
    EXPECT_FALSE(ask());
    serverSays(GC_DIALOG_MESSAGE, 0, "忙", 0, "");
    EXPECT_TRUE(ask());
    // This time no refusal comes. Leaving the screen alone has to clear the open request, or the
    // list could not be asked for again.
    View::arenaView().close();
    settle();
    enter();
    EXPECT_TRUE(ask());
}

TEST_F(ArenaScreens, OnlyTheWinnerSeesThePlacesGained)
{
    // The player is 7. In "A,7,8,7" the company is "A,7" and the attacker 8, so a score of 3 is
    // the other side's gain and stays hidden. In "A,8,7" the score of -2 means that the attacker
    // lost, and the defender sees 2.
    const struct {
        const char* name;
        int32_t score;
        const char* gain;
    } rows[] = {
        {"A,B,7,8", 3, "3"}, {"A,7,8,7", 3, "(hidden)"}, {"A,8,7", -2, "2"}, {"A,7,8", -2, "(hidden)"}, {"A,8,7", 0, "(hidden)"}};
    for (const auto& row : rows) {
        listRecord(row.name, row.score);
        EXPECT_EQ(reads(record + "replay_rank"), row.gain) << row.name << " " << row.score;
    }
}

TEST_F(ArenaScreens, ARecentRecordIsAskedForAfterAMomentUnlessThePlayerHasLeft)
{
    // A replay is offered for less than 25 hours: at the full time the button is gone, a minute
    // earlier it is there.
    listRecord("A,7,8", 1, 25 * 3600);
    EXPECT_FALSE(shows(record + "btn_replay"));
    listRecord("A,7,8", 1, 25 * 3600 - 60);
    tap(record + "btn_replay");
    EXPECT_EQ(sent(), message(CG_ARENA_REPORT, Long(3)));

    listRecord("A,7,8", 1);
    notify(NotificationConst::NOTIFY_ARENA_LOOK_REPLAY, ArenaRecordInfoData{.rid = Long(3)});
    // The request waits for a moment, and logging out within it has to drop it.
    logOut();
    EXPECT_EQ(sent(), "");
}

TEST_F(ArenaScreens, AStateThatIsOnItsWayDoesNotOpenBeforeTheReplay)
{
    enter();
    listRecord("A,7,8", 1);
    const std::vector<LoginCommonInfoData> attack = {{.key = NewEventConst::ARENA_BATTLE_REPORT, .value = 1}};
    serverSays(GC_NOTICE_LIST, with(attack, noticeLayout));
    tap(record + "btn_replay");
    // The notice has asked for the arena's state and the tap for the replay, so two answers are on
    // their way.
    EXPECT_EQ(sent(), message(CG_ARENA_ENTER) + message(CG_ARENA_REPORT, Long(3)));
    answer(0, 0, Long(8));
    settle();
    // The state comes first. It would cover the replay that the player has chosen since.
    EXPECT_FALSE(shows("arena_base"));
}

TEST_F(ArenaScreens, ARecordWithoutAResultHasNoMarksAndNoComparison)
{
    const std::string menu = "arena_replayMenu.base_main.";
    BattleReportDataParse fight;
    fight.company1 = fight.company2 = {.icon = "lan", .border = "border_1"};
    View::arenaReplayMenu().show();
    // The same view is filled twice, so the marks have to appear when a result comes and not only
    // when the view is built.
    for (const bool hasResult : {false, true}) {
        if (hasResult) fight.resultInfo.emplace();
        View::arenaReplayMenu().setData(fight);
        settle();
        for (const char* part : {"atk_team.mark", "def_team.mark", "btn_datacompare"})
            EXPECT_EQ(shows(menu + part), hasResult) << part;
    }
    tap("arena_replayMenu.btn_close");
    EXPECT_EQ(sent(), message(CG_ARENA_ENTER));
}

TEST_F(ArenaScreens, RewardsThatAreNotDescribedAreHidden)
{
    const std::string own = "arena_Rule.base_window.bc_list[0].bonusList.bc_Bonus";
    const auto answer = [this](const std::vector<ActivityRewardInfoData>& tiers) {
        serverSays(GC_ARENA_RULE, 18, 9, 1, with(tiers, ruleRewardLayout));
        settle();
    };
    // Only rewards of the type ITEM use up a description from the list of items. Gold needs none.
    const RewardSimpleInfoData item{.type = CurrencyConst::ITEM, .cnt = 2}, gold{.type = CurrencyConst::COIN, .cnt = 500};
    ItemInfoData piece;
    piece.icon = "item_piece_2";
    View::arenaRule().show();
    answer({{.rewards = {item, item, gold}, .items = {piece, piece}}});
    EXPECT_TRUE(shows(own + "1"));
    answer({{.rewards = {item, item, gold}, .items = {piece}}});
    // One description for two items: the first takes it, the second is hidden, and the gold after
    // them still shows its 500.
    EXPECT_EQ(reads(own + "0.nametext") + reads(own + "1.nametext") + reads(own + "2.nametext"), "x2(hidden)x500");
    answer({});
    EXPECT_FALSE(shows(own + "0"));
}

struct Leaderboards : FeatureTest {
    const std::string area = "ranking_base.ranking_gList.";

    // By default the first type has three boards, the second one and the third none. What opening
    // sends is dropped before the types arrive, so sent() then holds only what their arrival asks
    // for.
    void open(int32_t subId, const std::vector<RankTypeInfoData>& types = {
                                 {1, "A", {{11, "a1"}, {12, "a2"}, {13, "a3"}}}, {2, "B", {{21, "b1"}}}, {3, "C"}})
    {
        Controller::rank().openRankPanel(subId);
        sent();
        serverSays(GC_RANK_TYPE_LIST, with(types, rankTypeLayout));
        settle();
    }

    // Twenty rows are enough to make the list scroll.
    void arrives(int32_t subId)
    {
        const RankBoard board{.subId = subId, .ranks = std::vector(20, CompanyInfoData{.icon = "lan", .border = "border_1"})};
        serverSays(GC_RANK_DATA_LIST, with(board, rankBoardLayout));
        settle();
    }

    // The page as one text, with < and > where there is a button to the previous or the next
    // board: "<a2>" is in the middle.
    std::string page() const
    {
        return (shows("ranking_base.btn_previous") ? "<" : "") + reads(area + "ranking_name") +
               (shows("ranking_base.btn_next") ? ">" : "");
    }
};

TEST_F(Leaderboards, TwoTapsLeadTwoBoardsOnAndThePageFollowsWithTheBoard)
{
    open(11);
    arrives(11);
    EXPECT_EQ(page(), "a1>");
    sent();
    tap("ranking_base.btn_next");
    tap("ranking_base.btn_next");
    // The second tap counts on from the board asked for, not from the one still shown, or 12 would
    // be asked for twice.
    EXPECT_EQ(sent(), message(CG_RANK_DATA_LIST, 12) + message(CG_RANK_DATA_LIST, 13));
    arrives(12);
    EXPECT_EQ(page(), "<a2>");

    List& rows = dynamic_cast<List&>(*findOnScreen(area + "rlist"));
    // Scrolled down, so the next board has to bring the list back to its top.
    rows.updateListPositionByPosition(500);
    arrives(13);
    EXPECT_EQ(page(), "<a3");
    EXPECT_EQ(rows.scrollPosition(), 0);
}

TEST_F(Leaderboards, OpenAtTheFirstTapAlsoWhenAnAnswerWasLost)
{
    // No board arrives after either opening, so the first request is still open when the panel is
    // opened again.
    open(11);
    PanelView::refreshAll();
    tap("ranking_base.btn_close");
    open(11);
    EXPECT_TRUE(shows("ranking_base"));
}

TEST_F(Leaderboards, TheChosenTypeComesIntoView)
{
    open(61, {{1, "A"}, {2, "B"}, {3, "C"}, {4, "D"}, {5, "E"}, {6, "F", {{61, "f1"}}}});
    const List& tabs = dynamic_cast<List&>(*findOnScreen(area + "bList"));
    EXPECT_EQ(tabs.scrollPosition(), 0);
    arrives(61);
    // Six tabs at steps of 154, without the gap of 4 after the last, are 920 long. The list can
    // scroll by that less its own width.
    EXPECT_EQ(tabs.scrollPosition(), 6 * 154 - 4 - tabs.width());  // the end
}

TEST_F(Leaderboards, TheOwnRowTakesItsRoomFromTheListAndTellsTheMovement)
{
    Controller::human().saveHumanDataDic({.icon = "lan", .border = "border_1"}, "");
    open(11);
    const auto& list = *findOnScreen(area + "rlist");
    const double top = list.y();
    // The movement is told without its sign, -3 as 3, and left empty for a rank of -1. The third
    // row hides the own rank and the fourth shows it again, so the list's shift of 100 must be
    // taken back and not add up.
    const struct {
        int32_t isDisplaySelf, curRank, score;
        const char* told;
    } rows[] = {{1, 5, -3, "5 3"}, {1, -1, 2, "未上榜 "}, {0, 5, 1, "(hidden) (hidden)"}, {1, 12, 0, "12 0"}};
    for (const auto& row : rows) {
        serverSays(GC_RANK_DATA_LIST, with(RankBoard{11, "", row.isDisplaySelf, row.curRank, row.score}, rankBoardLayout));
        settle();
        EXPECT_EQ(reads(area + "bc_rankingSelf.rank_num") + " " + reads(area + "bc_rankingSelf.drift_rank"), row.told);
        EXPECT_EQ(list.y() - top, row.isDisplaySelf * 100) << row.told;
    }
}

TEST_F(Leaderboards, WithoutAFirstBoardNothingIsAskedFor)
{
    open(-1, {});
    EXPECT_EQ(sent(), "");
    // With -1 the first board of the first type is chosen, here 11.
    open(-1);
    EXPECT_EQ(sent(), message(CG_RANK_DATA_LIST, 11));
    // The third type has no boards, so there is nothing to ask for.
    tap(area + "bList[2].btn_ranking");
    EXPECT_EQ(sent(), "");
}

}  // namespace
