/*
 * Drives the screens for secretaries, which are the list, the reveal of a new one and the picker
 * for a party, through server lists and taps. Records arrive in the shared controller, the open
 * screen follows, and the tests read back positions, texts, messages and notices. Status 3 stands
 * for one who works for the player, 2 for one who can be recruited and 1 for one who still lacks
 * fragments. The reveal tests count two notices, one for the card that has come to rest and one
 * for the end of the whole show.
 */
#include "FeatureTest.h"
#include "features/party/StagePartyView.h"
#include "features/pve/BattleSecrData.h"
#include "features/secr/CharGetNewView.h"
#include "features/secr/CharListPanel.h"
#include "features/secr/CharListView.h"
#include "features/secr/CharSelectView.h"
#include "features/secr/SecrController.h"

namespace {

struct SecrScreens : FeatureTest {
    // Her number is also her power and her fragments; odd and even are the two types.
    static SecrInfoData her(int32_t number, int32_t status)
    {
        return {.id = Long(number),
                .tmpId = number,
                .battlePower = number,
                .secrType = number % 2,
                .name = "no" + toText(number),
                .star = 5,
                .card = "A0001",
                .jobStatus = status,
                .jobNeedFrags = 30,
                .ownFrags = number,
                .initStar = 3};
    }
    void arrive(const std::vector<SecrInfoData>& all)
    {
        // An empty id replaces nobody, so the records are merged into those already held.
        serverSays(GC_SECR_DATA_LIST, Long(), with(all, secretaryLayout));
        settle();
    }
    void openList()
    {
        arrive({her(1, 2), her(2, 3), her(4, 3), her(5, 1), her(7, 1)});
        View::charListView().show();
        settle();
    }
    static std::string places()
    {
        std::string text;
        // Gives the list index of 1, 2, 4, 5 and 7 in that order, with -1 for one whom the filter
        // hides.
        for (int32_t number : {1, 2, 4, 5, 7})
            text += toText(dynamic_cast<CharListPanel&>(*View::charListView().content()).getSecrIndexByTempId(number)) + " ";
        return text;
    }
    void awaitCard()
    {
        // Stops at the first frame with the card in it, while it may still spin; the limit of 300
        // keeps a missing card from hanging the test.
        for (int i = 0; i < 300 && !shows("card_funBtn"); ++i) frames(1);
    }

    CharGetNewView& reveal = View::charGetNewView();
    // The listeners are made before the reveal is used, so no notice can slip past them.
    Ref<Overheard> settled = make<Overheard>(NotificationConst::GUIDE_VIEW_COMPLETE);
    Ref<Overheard> over = make<Overheard>(NotificationConst::NOTIFY_GO_ON_SHOW_GIVE_SECR_EFFECT);
};

}  // namespace

TEST_F(SecrScreens, TheListGroupsByJobAndFiltersByType)
{
    openList();
    // Two entries share a row. Number 1 can be recruited and leads at 0; 4 and 2 follow by power
    // at 1 and 2. Index 3 stays blank, a whole row is skipped, and 7 and 5 take 6 and 7, which
    // makes 5 the right half of row 3.
    EXPECT_EQ(places(), "0 2 1 7 6 ");
    EXPECT_EQ(reads("char_list.list_main[3].right.got.bar_piece"), "5/30");
    // Tab 1 keeps the even numbers and tab 2 the odd ones. In tab 2, number 1 fills index 0, and
    // after the blank and the skipped row 7 and 5 stand at 4 and 5. Tab 6 matches nobody.
    const std::pair<int, std::string> tabs[] = {{1, "-1 1 0 -1 -1 "}, {2, "0 -1 -1 5 4 "}, {6, "-1 -1 -1 -1 -1 "}};
    for (const auto& [tab, expected] : tabs) {
        tap("char_list.type_choose[" + toText(tab) + "]");
        EXPECT_EQ(places(), expected) << tab;
    }
    // An empty list removes nobody. After the tab without entries everyone is shown again, while
    // tab 2 below outlives both a refresh and an arrival.
    arrive({});
    EXPECT_EQ(places(), "0 2 1 7 6 ");
    tap("char_list.type_choose[2]");
    PanelView::refreshAll();
    arrive({});
    EXPECT_EQ(places(), "0 -1 -1 5 4 ") << "the tab that the player has chosen";
}

TEST_F(SecrScreens, TheTutorialFindsOneEntryOfARow)
{
    openList();
    // The first string is how the tutorial names a control, the second where it is on screen;
    // index 0 in a row is the left half, 1 the right.
    const std::string row = "charListView.listMain[0].", place = "char_list.list_main[0].";
    EXPECT_TRUE(leads(row + "getCharByIndex(1).targetGroup", place + "right"));
    EXPECT_TRUE(leads(row + "getCharByIndex(0).dot", place + "left")) << "through which touches pass";
    EXPECT_TRUE(leads("charListView.listMain.getRenderByIndex(0).proxyList[1].nameBg", place + "right.name_text"));
}

TEST_F(SecrScreens, OnlyOneWhoWasRecruitedIsRevealed)
{
    openList();
    tap("char_list.list_main[0].left");
    tap("buyOK_base.btn0");
    EXPECT_EQ(sent(), "");
    // She comes again with her status unchanged, which is no recruitment.
    arrive({her(1, 2)});
    EXPECT_FALSE(reveal.isActive());

    tap("char_list.list_main[0].left");
    tap("buyOK_base.btn1");
    EXPECT_EQ(sent(), message(CG_SECR_JOB, Long(1)));
    // The step from 2 to 3 opens the reveal over the list. When the same record comes once more
    // there is no step, and nothing opens.
    arrive({her(1, 3)});
    EXPECT_TRUE(reveal.isOpen());
    EXPECT_FALSE(shows("char_list"));
    reveal.close();
    arrive({her(1, 3)});
    EXPECT_FALSE(reveal.isActive());
    EXPECT_TRUE(shows("char_list"));
}

TEST_F(SecrScreens, TheRevealShowsTheLastAndTellsOfItsOwnEnd)
{
    arrive({her(2, 3)});
    reveal.show();
    reveal.setData(her(1, 3));
    // Replaces the first before her card appears, so only number 2 may be seen and only one card
    // may settle.
    reveal.setData(Controller::secr().getSecrInfoDataByTempId(2), true, 10);
    awaitCard();
    settle();
    EXPECT_EQ(settled->args.size(), 1u);
    tap("card_funBtn");
    // The title takes the 3 from initStar, not the 5 from star, and the 10 from the call above.
    EXPECT_EQ(reads("char_getNew.new_name") + reads("char_getNew.new_title"), "no2您获得了一个已有的3星秘书，转换为10个碎片");

    reveal.close();
    // Any panel can send this notice, so the reveal must not take it for its own end.
    notify(NotificationConst::NOTIFY_HIDE_PANEL_EFFECT_COMPLETE);  // of another panel
    EXPECT_EQ(over->args.size(), 0u);
    settle();
    EXPECT_EQ(over->args.size(), 1u);
}

TEST_F(SecrScreens, ARevealThatClosesDuringTheSpinTakesItsCardAlong)
{
    reveal.show();
    reveal.setData(her(1, 3));
    awaitCard();
    // Five frames on, the card is still spinning. Closing now must remove it and skip the settled
    // notice, yet still tell of the end once, or whoever waits for it would stay waiting.
    frames(5);
    reveal.close();
    settle();
    EXPECT_FALSE(shows("card_funBtn"));
    EXPECT_EQ(settled->args.size(), 0u);
    EXPECT_EQ(over->args.size(), 1u);
}

TEST_F(SecrScreens, ThePickerAnswersWithTheEntryAndCloses)
{
    arrive({her(1, 2), her(2, 3), her(3, 3), her(4, 3)});
    const auto chosen = make<Overheard>(NotificationConst::NOTIFY_UPDATE_STAGE_PARTY);
    // Index 0 is the empty choice "kong" in each tab tried, so the people start at 1, strongest
    // first: 4 at index 1 of tab 0, and 2 at index 2 of tab 1, behind 4.
    const struct {
        int tab, index;
        Value entry;
    } rows[] = {{0, 0, "kong"},
                {0, 1, Controller::secr().getSecrInfoDataByTempId(4)},
                {1, 2, Controller::secr().getSecrInfoDataByTempId(2)},
                {6, 0, "kong"}};
    for (const auto& row : rows) {
        View::charSelect().show();
        settle();
        tap("char_selectsky.type_choose[" + toText(row.tab) + "]");
        tap("char_selectsky.char_list[" + toText(row.index) + "]");
        ASSERT_EQ(chosen->args.size(), 1u);
        // Takes the notice out while checking it, so the next round counts from zero again.
        EXPECT_EQ(std::exchange(chosen->args, {})[0].items(), std::vector<Value>({row.entry, row.index, false}));
        EXPECT_FALSE(View::charSelect().isOpen());
    }
}

TEST_F(SecrScreens, ThePickerMarksAndRefusesTheMembersOfThePartyThatIsBeingSetUp)
{
    constexpr int32_t CAMPAIGN = 1, DEFENCE = 22;
    arrive({her(2, 3), her(4, 3)});
    // Each party has one member: 4 for the campaign and 2 for the defence. By power, 4 stands at
    // index 1 of the picker and 2 at index 2, so the roles swap between the rounds.
    Controller::secr().battleSecrData(CAMPAIGN).addBattleSecrPos(Long(4), 0);
    Controller::secr().battleSecrData(DEFENCE).addBattleSecrPos(Long(2), 5);
    const auto chosen = make<Overheard>(NotificationConst::NOTIFY_UPDATE_STAGE_PARTY);
    const struct {
        int32_t deployType;
        std::string member, other;
    } rows[] = {{CAMPAIGN, "char_selectsky.char_list[1]", "char_selectsky.char_list[2]"},
                {DEFENCE, "char_selectsky.char_list[2]", "char_selectsky.char_list[1]"}};
    for (const auto& row : rows) {
        // Must be set before the picker opens, as it decides whose members are marked.
        View::stageparty().deployDataType = row.deployType;
        View::charSelect().show();
        settle();
        // Cuts the "[1]" or "[2]" from the screen path to build the tutorial's name for the same
        // entry.
        EXPECT_TRUE(leads("charSelect.charList" + row.member.substr(row.member.find('[')) + ".faceCharState",
                          row.member + ".face_group.char_state"));
        EXPECT_FALSE(shows(row.other + ".face_group.char_state"));
        // A member sends no notice and leaves the picker open, which is why the other can be
        // tapped right after.
        tap(row.member);
        EXPECT_TRUE(chosen->args.empty());
        tap(row.other);
        EXPECT_EQ(std::exchange(chosen->args, {}).size(), 1u);
    }
}

TEST_F(SecrScreens, ARedDotMarksWhoCanBeImproved)
{
    // She has five stars and needs 30 fragments for the next, so 29 is too few, and 30 helps only
    // while maxStar is above 5. Of the slot states, 1 and 3 light the dot.
    const struct {
        int32_t status, fragments, maxStar, slotState;
        bool hasDot;
        const char* why;
    } rows[] = {{3, 29, 6, 0, false, "a fragment short of a star"}, {3, 30, 6, 0, true, "a star is due"},
                {3, 30, 5, 0, false, "she has all her stars"},      {3, 0, 6, 1, true, "an item can go in"},
                {3, 0, 6, 2, false, "the item is missing"},         {3, 0, 6, 3, true, "the item can be crafted"},
                {3, 0, 6, 4, false, "its ingredients are missing"}, {2, 0, 5, 0, true, "she can be recruited"}};
    View::charListView().show();
    for (const auto& row : rows) {
        SecrInfoData one = her(1, row.status);
        one.ownFrags = row.fragments;
        one.maxStar = row.maxStar;
        one.items.emplace_back().sctype = row.slotState;
        // The same id comes each round, so her record is updated under the open list and she stays
        // in the first place.
        arrive({one});
        EXPECT_EQ(shows("char_list.list_main[0].left.dot_0"), row.hasDot) << row.why;
    }
}
