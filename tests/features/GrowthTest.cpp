/*
 * Tests the screens on which a secretary grows: her state page, equipment, skills, crafting,
 * promotion and the use of experience books. The fixture gives the company a level cap, gold and
 * an experience table, then three secretaries; enter() opens one of them and waits until the
 * screen takes touches. Tests then mix taps with answers that come late, in an unexpected order or
 * not at all, because equipment and skill lists do not say whose they are. What the client sends
 * is compared as a whole, so a message too many fails as well.
 */
#include "FeatureTest.h"
#include "core/alert/Alert.h"
#include "core/ui/controls/List.h"
#include "features/bag/ItemController.h"
#include "features/growth/CharBaseView.h"
#include "features/growth/CharRankupResultView.h"
#include "features/growth/SpiritEquipView.h"
#include "features/growth/feeding.h"
#include "features/player/CommonController.h"
#include "features/secr/SecrController.h"
#include "model/CommonConst.h"
#include "model/HumanConst.h"

namespace {

struct Growth : FeatureTest {
    Growth()
    {
        // The cap of 12 and the 500 gold are the limits that the tests below run into. The
        // experience table goes one level past the cap and ends with 13, which needs 0.
        const std::vector<KeyValuePairData> company = {{HumanConst::MAX_LEVEL, 12}, {HumanConst::GOLD, 500}};
        serverSays(GC_PROPERTY_INT, Long(), with(company, keyValueLayout));
        Controller::secr().saveSecrLevelUpNeedExp({{10, 100}, {11, 200}, {12, 300}, {13, 0}});
        arrive({her(1), her(2), her(3)});
    }

    // The lower her number, the earlier she stands.
    static SecrInfoData her(int32_t number)
    {
        return {.id = Long(number),
                .tmpId = number,
                .battlePower = 100 - number,
                .name = "no" + toText(number),
                .star = 1,
                .level = 10,
                .card = "A0001",
                .levelNeedExp = 100,
                .jobStatus = SecrConst::HAVE_SECR,
                .items = std::vector(6, ItemInfoData{.id = 7}),
                .maxStar = 5,
                .maxQuality = 10};
    }
    void arrive(const std::vector<SecrInfoData>& all) { serverSays(GC_SECR_DATA_LIST, Long(), with(all, secretaryLayout)); }
    void enter(int32_t number)
    {
        // The tab is kept in the controller, not in the screen, so it is set before show().
        Controller::secr().charPanelType = SecrController::PANEL_STATE;
        detail.show();
        detail.setStateData(Long(number));
        awaitTouches();
    }
    void awaitTouches()
    {
        settle();
        // The content stays disabled while the screen comes in, and a tap in that time would be
        // lost. The limit of 600 frames keeps a screen that never wakes from hanging the test.
        for (int i = 0; i < 600 && !static_cast<Component*>(detail.content())->enabled(); ++i) frames(1);
    }
    void equipmentArrives(const std::vector<SecrItemInfoData>& all)
    {
        // Nothing here says whose pieces these are. A list of two or more stands for the answer to
        // a request, a single piece for the result of an upgrade, so the number of entries matters
        // in the tests below.
        serverSays(GC_EQUIP_DATA_LIST, with(all, equipmentLayout));
        frames(10);
    }
    void skillsArrive(int32_t points, const std::vector<SecrSkillInfoData>& all = {{.id = 1}})
    {
        serverSays(GC_SKILLS_DATA_LIST, points, 10, 3000, 60000, with(all, secretarySkillLayout));
        frames(10);
    }
    static ItemInfoData book(const std::string& uuid, int32_t count, int32_t quality = 1)
    {
        // The id follows the quality, so books of different quality are different items. One book
        // gives 60 points.
        return {.id = quality, .uuid = uuid, .ownCnt = count, .quality = quality, .useGetType = 3, .useGetNum = 60};
    }
    void bagArrives(const std::vector<ItemInfoData>& items) { serverSays(GC_ITEM_DATA_LIST, with(items, itemLayout)); }
    void touchFirstBook(engine::TouchPhase phase)
    {
        engine::Stage& stage = engine::Stage::instance();
        // The place is looked up only when the touch begins. By its end the dialog may be closed,
        // and there would be no row to find.
        if (phase == engine::TouchPhase::began)
            book_ = middleOf(findOnScreen("char_state_useexp.select_exp.select_list[0]")->boundsIn(&stage));
        stage.touch(phase, book_);
    }

    CharBaseView& detail = View::charBaseView();
    Point book_;
};

}  // namespace

TEST_F(Growth, ALateListLeavesTheClosedScreenClosed)
{
    enter(1);
    // Two lists are asked for, and the screen closes before either has come.
    tap("char_base.btn_equipment");
    tap("char_base.bnt_skill");
    tap("char_base.btn_close");
    settle();
    equipmentArrives({{.id = 1}, {.id = 2}});
    skillsArrive(3);
    settle();
    EXPECT_FALSE(detail.isActive());
    EXPECT_TRUE(shows("char_list"));
}

TEST_F(Growth, OpenedBehindTheListsSlideItGetsItsCardAndTakesTouches)
{
    View::Any::charListView().show();
    // Two frames leave the list in the middle of its slide when the second screen opens.
    frames(2);
    enter(9);  // nobody: the first is shown
    EXPECT_TRUE(shows("laout7"));
    // From the first secretary the step back goes round to the last, from 1 to 3.
    tap("char_base.btn_previous");
    EXPECT_EQ(reads("char_state.name_text"), "no3");
    EXPECT_EQ(Controller::secr().curSelectSecrId, Long(3));
}

TEST_F(Growth, WithoutAnOwnedSecretaryOrAKnownOneNothingOpens)
{
    logOut();
    // After the logout there is neither a secretary to show nor a record for the star result to
    // refer to.
    detail.show();
    serverSays(GC_SECR_STAR_UP_RESULT, Long(1), 1, 2, with(std::vector<SecrResultInfoData>(), growthLayout));
    settle();
    EXPECT_FALSE(shows("char_base") || shows("char_starup_result"));
}

TEST_F(Growth, ListsSlideWhenTheirAnswerComesAndThoseOfAnotherTabAreDropped)
{
    enter(3);
    tap("char_base.btn_equipment");
    // A second tap while the answer is under way must not ask again.
    tap("char_base.btn_equipment");
    EXPECT_EQ(sent(), message(CG_SECR_EQUIP, Long(3)));
    skillsArrive(3);
    EXPECT_FALSE(shows("char_skill"));
    equipmentArrives({{.id = 1}, {.id = 2}});

    // She is the last, so the next one is 1. The page keeps showing 3 until the list for 1 has
    // come.
    tap("char_base.btn_next");
    EXPECT_EQ(sent(), message(CG_SECR_EQUIP, Long(1)));
    EXPECT_EQ(reads("char_equipment.char_name"), "no3");
    equipmentArrives({{.id = 1}, {.id = 2}});
    EXPECT_EQ(reads("char_equipment.char_name"), "no1");
}

TEST_F(Growth, APageActsForHerWhomItShows)
{
    const auto level = [this] {
        return reads("char_equipment.char_name") + reads("char_equipment.equipment_list[0].upgrade_level");
    };
    enter(1);
    // From here two things differ: the secretary the player has gone on to, and the one whose page
    // is still shown. Requests follow the first, buttons on the page the second.
    tap("char_base.btn_equipment");
    equipmentArrives({{.id = 1, .level = 1}, {.id = 2}});
    sent();

    tap("char_base.btn_next");
    // The page still shows 1 while the list for 2 is under way, so the upgrade must name 1.
    tap("char_equipment.equipment_list[0].btn_upgrade");
    tap("char_base.btn_next");
    EXPECT_EQ(sent(),
              message(CG_SECR_EQUIP, Long(2)) + message(CG_SECR_EQUIP_UP, Long(1), 1, 0) + message(CG_SECR_EQUIP, Long(3)));
    // This answers the request for 2, the older of the two that are open.
    equipmentArrives({{.id = 1, .level = 5}, {.id = 2}});
    EXPECT_EQ(level(), "no1Lv.1") << "no page is hers, for the player has gone on";
    // A single piece answers the upgrade, which was made for 1, and her page is still up.
    equipmentArrives({{.id = 1, .level = 2}});
    EXPECT_EQ(level(), "no1Lv.2");
    // This second upgrade is for 1 too, but its result comes only after the page has changed to 3.
    tap("char_equipment.equipment_list[0].btn_upgrade");
    equipmentArrives({{.id = 1, .level = 7}, {.id = 2}});
    EXPECT_EQ(level(), "no3Lv.7");
    equipmentArrives({{.id = 1, .level = 3}});
    EXPECT_EQ(level(), "no3Lv.7") << "the upgrade was another's";

    // A list that was refused, for the page stays with her, and one that was lost with the connection.
    tap("char_base.btn_next");
    // The refusal takes the player back to 3. The next tap therefore asks for 1 once more and does
    // not go on to 2.
    serverSays(GC_DIALOG_MESSAGE, CommonController::ALERT_TEXT, "busy", 0, "");
    tap("char_base.btn_next");
    equipmentArrives({{.id = 1, .level = 4}, {.id = 2}});
    EXPECT_EQ(level(), "no1Lv.4");
    tap("char_base.btn_next");
    sent();
    // The request for 2 was lost with the connection. The new login has to forget it, and the
    // refresh has to ask again, once.
    notify(NotificationConst::LOGIN_COMPELETE);
    PanelView::refreshAll();
    EXPECT_EQ(sent(), message(CG_SECR_EQUIP, Long(2)));
    equipmentArrives({{.id = 1, .level = 8}, {.id = 2}});
    EXPECT_EQ(level(), "no2Lv.8");
}

TEST_F(Growth, AnAnswerLeavesThePressOnItsRow)
{
    enter(1);
    tap("char_base.btn_equipment");
    equipmentArrives({{.id = 1}, {.id = 2}});
    const Point button =
        middleOf(findOnScreen("char_equipment.equipment_list[0].btn_upgrade")->boundsIn(&engine::Stage::instance()));
    // The finger goes down, a list arrives, and the finger goes up at the same place. The upgrade
    // may be sent only if the row under it still holds the same piece of the same secretary.
    const auto pressWhile = [&](const std::vector<SecrItemInfoData>& arrives) {
        sent();
        engine::Stage::instance().touch(engine::TouchPhase::began, button);
        equipmentArrives(arrives);
        engine::Stage::instance().touch(engine::TouchPhase::ended, button);
        return sent();
    };
    EXPECT_EQ(pressWhile({{.id = 1, .level = 1}}), message(CG_SECR_EQUIP_UP, Long(1), 1, 0));
    // The two pieces change places, so the finger now rests on piece 2, which was not the one
    // pressed.
    EXPECT_EQ(pressWhile({{.id = 2}, {.id = 1}}), "");
    tap("char_base.btn_next");
    tap("char_base.bnt_skill");
    tap("char_base.btn_equipment");
    EXPECT_EQ(pressWhile({{.id = 2}, {.id = 1}}), "") << "the same pieces are another secretary's";

    const std::vector<SecrItemInfoData> pieces = {{.id = 2}, {.id = 1}};
    equipmentArrives(pieces);
    // The button is remembered before the page changes, for afterwards its path could lead to the
    // button of the new page.
    const auto* leaving = findOnScreen("char_equipment.equipment_list[0].btn_upgrade");
    tap("char_base.btn_next");
    sent();
    // The list is sent directly because equipmentArrives() would run ten frames. After two the old
    // page is still on its way out and can be touched.
    serverSays(GC_EQUIP_DATA_LIST, with(pieces, equipmentLayout));
    frames(2);
    finger({middleOf(leaving->boundsIn(&engine::Stage::instance()))});
    EXPECT_EQ(sent(), "") << "her page slides away";
}

TEST_F(Growth, TheFirstStarsGrowthIsPrintedAsItWasMeant)
{
    // 1.1 and 1.2 have no exact binary form. The texts must show the short decimals and no digits
    // left over from rounding.
    const std::vector<SecrResultInfoData> growth = {{4020, 1.1, 1.2}, {4021, 15.75, 1e-7}};
    serverSays(GC_SECR_STAR_UP_RESULT, Long(1), 0, 1, with(growth, growthLayout));
    settle();
    EXPECT_TRUE(reads("char_starup_result.starup_main.starup_str_before").ends_with("：1.1"));
    EXPECT_TRUE(reads("char_starup_result.starup_main.starup_str_after").starts_with("1.2（"));
    EXPECT_TRUE(reads("char_starup_result.starup_main.starup_str_after").ends_with("+1）"));
    EXPECT_TRUE(reads("char_starup_result.starup_main.starup_inte_before").ends_with("：15.75"));
    const auto* stars = findOnScreen("char_starup_result.starup_main.face_group_before.face_stars");
    EXPECT_EQ(dynamic_cast<const SkinImage&>(*stars).bg(), "") << "she had none";
}

TEST_F(Growth, ADataListRenewsTheWholePageAndTheDialogOverIt)
{
    enter(1);
    // The effect stands as long as no slot has anything open. The record below changes one slot,
    // and the effect must go.
    EXPECT_TRUE(shows("qualityUpEffect"));
    EXPECT_EQ(reads("char_state.piece_bar"), "已满星");
    tap("char_state.btn_showrank");
    serverSays(GC_SECR_NEXT_QUALITY_ITEMS, Long(1), with(std::vector<ItemInfoData>(), itemLayout));
    settle();
    SecrInfoData grown = her(1);
    grown.level = 11;
    grown.exp = 7;
    // 150 lies far above the 99 she had, so an old figure left on the page would show.
    grown.battlePower = 150;
    grown.star = 5;
    // items counts from 0 and the slots on the page from 1, so items[4] is item5.
    grown.items[4].sctype = SecrConst::SCTYPE_4;
    grown.items[0].ownCnt = 4;
    arrive({grown});
    frames(1);
    EXPECT_EQ(reads("char_state.char_level") + reads("char_state.char_gs") + reads("char_state.char_exp"),
              "等级：11战力：150经验：7");
    EXPECT_EQ(reads("char_state.char_spirits.item5.item_state"), "可合成");
    EXPECT_FALSE(shows("qualityUpEffect") || shows("char_state.btn_evo"));
    // The dialog was open before the record came. It must take its count of 4 from the new record
    // without being opened again.
    EXPECT_EQ(reads("char_state_upitem.thisrank_item.rank_item1.item_num"), "4");
}

TEST_F(Growth, AfterCraftingTheSlotDialogShowsTheSlotsNewState)
{
    SecrInfoData one = her(1);
    one.items[1].sctype = SecrConst::SCTYPE_3;
    arrive({one});
    enter(1);
    tap("char_state.char_spirits.item2");
    EXPECT_EQ(reads("spirit_equip.select_spirit.btn_equip"), "合成");

    // This stands for the return from crafting. The bag's news and the message come first, her own
    // record last, and until then the slot's state is out of date.
    View::spiritEquipView().comeBack(true);
    bagArrives({book("contract", 1)});
    serverSays(GC_DIALOG_MESSAGE, 0, "made", 4, "");
    tap("spirit_equip.select_spirit.btn_equip");
    EXPECT_EQ(sent(), "") << "no second one is made before its news has come";
    one.items[1].sctype = SecrConst::SCTYPE_1;
    arrive({one});
    tap("spirit_equip.select_spirit.btn_equip");
    // The same button equips now that her record has come. The slot is sent counting from 0, so
    // item2 is 1.
    EXPECT_EQ(sent(), message(CG_SECR_EQUIP_ITEM, Long(1), 1));
    // The answer to her own request closes the dialog, unlike the states in the next test, which
    // nobody asked for.
    serverSays(GC_SECR_EQUIP_ITEM, with(std::vector<SecrEquipItemInfoData>{{Long(1), 1, 0}}, slotStateLayout));
    EXPECT_FALSE(View::spiritEquipView().isOpen());
}

TEST_F(Growth, UnaskedSlotStatesLeaveAQuestionOpen)
{
    Alert::showBuyOkBaseUI("sure?", {"no", "yes"});
    settle();
    // The state concerns another secretary and answers no request, so it must not close a window
    // that happens to be open.
    serverSays(GC_SECR_EQUIP_ITEM, with(std::vector<SecrEquipItemInfoData>{{Long(2), 1, 1}}, slotStateLayout));
    settle();
    EXPECT_TRUE(shows("buyOK_base"));
}

TEST_F(Growth, EquipmentNeedsLevelGoldAndMaterial)
{
    bagArrives({book("contract", 2)});
    enter(1);
    tap("char_base.btn_equipment");
    sent();
    // She is at level 10, owns 500 gold and has two contracts in the bag. Each case moves one of
    // these to its limit or one past it.
    const struct {
        SecrItemInfoData piece;
        bool acts;
        const char* why;
    } cases[] = {
        {{.level = 9, .upgradeConsume = 500}, true, "all her gold"},
        {{.level = 9, .upgradeConsume = 501}, false, "too dear"},
        {{.level = 10}, false, "at her level"},
        {{.level = 10, .rankUp = 1}, false, "nor does it evolve there"},
        {{.level = 9, .reqItems = {book("contract", 3)}, .rankUp = 1}, false, "one piece short"},
        {{.level = 9, .reqItems = {book("contract", 2)}, .rankUp = 1}, true, "just enough"},
    };
    for (const auto& [piece, acts, why] : cases) {
        // The second piece makes this a full list, which replaces the page's rows.
        equipmentArrives({piece, {.id = 2}});
        tap(piece.rankUp ? "char_equipment.equipment_list[0].btn_evolution" : "char_equipment.equipment_list[0].btn_upgrade");
        // An evolution is confirmed in a dialog, which does not open when something is lacking.
        // The tap is therefore made only if it is there.
        if (shows("char_equipment_up")) tap("char_equipment_up.btn_up");
        EXPECT_EQ(sent(), acts ? message(CG_SECR_EQUIP_UP, Long(1), 0, piece.rankUp) : "") << why;
    }
    EXPECT_EQ(reads("char_equipment.equipment_list[0].need_item_num"), "2/2");

    // Only the bag changes here. The row must count anew without a new equipment list.
    bagArrives({book("contract", 1)});
    frames(1);
    EXPECT_EQ(reads("char_equipment.equipment_list[0].need_item_num"), "1/2") << "another piece has taken one";
    tap("char_equipment.equipment_list[0].btn_evolution");
    EXPECT_FALSE(shows("char_equipment_up"));
}

TEST_F(Growth, TheUpgradeEffectStandsOnItsRowInAScrolledList)
{
    enter(1);
    tap("char_base.btn_equipment");
    equipmentArrives({{.id = 1}, {.id = 2}, {.id = 3}, {.id = 4}, {.id = 5}, {.id = 6}});
    // At the end of the list the sixth row stands higher on the screen than its place in the
    // content, so an effect placed without regard to scrolling would miss it.
    static_cast<List*>(findOnScreen("char_equipment.equipment_list"))->updateListPositionByPosition(9999);
    frames(2);
    tap("char_equipment.equipment_list[5].btn_upgrade");
    serverSays(GC_EQUIP_DATA_LIST, with(std::vector<SecrItemInfoData>{{.id = 6, .level = 1}}, equipmentLayout));
    frames(1);
    ASSERT_TRUE(shows("upgradeEffect"));
    // The effect's own y is compared with a point of the icon in stage coordinates, with one pixel
    // of tolerance.
    EXPECT_NEAR(findOnScreen("upgradeEffect")->y(), findOnScreen("char_equipment.equipment_list[5].bc_item")->toStage({40, 40}).y,
                1);
}

TEST_F(Growth, TheTutorialWaitsForAListThatIsUnderWay)
{
    enter(1);
    engine::Timer answer;
    tap("char_base.btn_equipment");
    // leads() runs the frames in which this timer fires, so the lookup starts before its list
    // exists and has to wait for it.
    answer.once(1500, [] { serverSays(GC_EQUIP_DATA_LIST, with(std::vector<SecrItemInfoData>{{.id = 1}}, equipmentLayout)); });
    EXPECT_TRUE(leads("charBaseView.charEquipmentPage.curShowRenderer.equipmentList", "char_equipment.equipment_list"));

    tap("char_base.bnt_skill");
    const std::vector<SecrSkillInfoData> skills = {{.id = 1}};
    // The skills are held by reference and must live until the timer has fired, which happens
    // within the next leads().
    answer.once(1500, [&] { serverSays(GC_SKILLS_DATA_LIST, 3, 10, 3000, 60000, with(skills, secretarySkillLayout)); });
    EXPECT_TRUE(leads("charBaseView.curShowCharSkillPanel.equipmentList", "char_skill.equipment_list"));
    EXPECT_TRUE(
        leads("charBaseView.charSkillPage.pageRendererList[0].equipmentList[0].bcItem", "char_skill.equipment_list[0].bc_item"));
}

TEST_F(Growth, OnlyTheirOwnCountersSetTheSkillPoints)
{
    serverSays(GC_REF_MESSAGE, CommonConst::SKILL_UP_SKILLDOT, 2, 10, Long(3000));
    enter(1);
    tap("char_base.bnt_skill");
    skillsArrive(2);
    // In these frames exactly one point comes back, from 2 to 3.
    frames(110);
    EXPECT_EQ(Controller::secr().skillDotRemain, 3) << "one has come back";
    // This counter shares the message type but is not about skills. Its zeros must not reach the
    // points.
    serverSays(GC_REF_MESSAGE, CommonConst::ARENA_CD, 0, 0, Long());
    EXPECT_EQ(Controller::secr().skillDotRemain, 3);
    // A purchase fills the points to their maximum of 10, although the message itself carries 0.
    serverSays(GC_REF_MESSAGE, CommonConst::SKILL_DOT_BUY_RESULT, 0, 0, Long());
    frames(1);
    EXPECT_EQ(reads("char_skill.skill_point"), "剩余技能点：10（已满）");
    serverSays(GC_REF_MESSAGE, CommonConst::SKILL_UP_SKILLDOT, 9, 10, Long(3000));
    EXPECT_EQ(Controller::secr().skillDotRemain, 9);
}

TEST_F(Growth, ASecondResultDuringTheFirstOnesClosingIsShownAndFollowsHerRecord)
{
    const auto result = [](int32_t health) {
        serverSays(GC_SECR_QUALITY_UPGRADE, Long(1), 1, health, 1, 2,
                   with(std::vector<SecrSkillInfoData>(), secretarySkillLayout));
    };
    result(20);
    settle();
    View::charRankupResultView().close();
    // Two frames after close() the window is still going out, and the second result must not be
    // lost with it.
    frames(2);
    result(30);
    settle();
    EXPECT_EQ(reads("char_rankup_result.rankup_hp"), "生命：1 → 30");
    EXPECT_FALSE(shows("char_rankup_result.rankup_newskill"));

    SecrInfoData promoted = her(1);
    // The dialog has to read her slots from the record that comes after the result.
    promoted.items[0].ownCnt = 4;
    arrive({promoted});
    frames(1);
    EXPECT_EQ(reads("char_rankup_result.new_items.rank_item1.item_num"), "4") << "of her new rank";
}

TEST_F(Growth, TheForecastClimbsByTheTable)
{
    // A gain of 310 from level 10 pays 100 and 200 and leaves 10 of 300. A gain of 700 pays 600
    // and ends at 13 with 100 left, past the cap of 12; only one who starts at the cap gains
    // nothing.
    const struct {
        int32_t level, gain;
        const char *expected, *why;
    } cases[] = {
        {10, 99, "10 99/100", "short of a level"},
        {10, 310, "12 10/300", "two at once"},
        {10, 700, "13 100/0", "past the cap, to the table's end"},
        {12, 50, "12 0/300", "at the cap she keeps none"},
    };
    for (const auto& [level, gain, expected, why] : cases) {
        ExpForecast forecast{.level = level};
        forecast.gain(gain);
        EXPECT_EQ(toText(forecast.level) + " " + forecast.text(), expected) << why;
    }
}

TEST_F(Growth, AHoldSendsWhatItUsedOnceHoweverItEnds)
{
    IView& dialog = View::Any::charStateUseexpView();
    const struct {
        // Five books of 60 points are 300, just the 100 and 200 that lead from level 10 to the cap
        // of 12. That is why a stack of nine stops at five.
        int32_t owned;
        std::function<void()> afterTwo;
        int32_t used;
        const char* why;
    } cases[] = {
        {3, [] {}, 3, "the stack runs out"},
        {9, [] {}, 5, "she reaches the cap"},
        {3, [this] { bagArrives({book("b", 3)}); }, 3, "the bag's news gives it no pieces back"},
        {9, [&] { dialog.close(); }, 2, "the dialog closes"},
        {9, [this] { bagArrives({book("a", 9, 0)}); }, 2, "its row gets another item"},
    };
    // The dialog is opened without her page, so the test itself says for whom the books are.
    Controller::secr().curSelectSecrId = Long(1);
    for (const auto& [owned, afterTwo, used, why] : cases) {
        bagArrives({book("b", owned)});
        dialog.show();
        settle();
        touchFirstBook(engine::TouchPhase::began);
        // The hold runs until two books are counted, the point at which each case interferes. The
        // limit ends the wait if the count never gets there.
        for (int i = 0; i < 60 && reads("char_state_useexp.select_exp.use_num") != "2"; ++i) frames(1);
        // While the finger is down books are only counted; nothing is sent yet.
        EXPECT_EQ(sent(), "") << why;
        afterTwo();
        frames(60);
        touchFirstBook(engine::TouchPhase::ended);
        // One message carries the whole count. Where the hold had ended before, lifting the finger
        // must not send a second one.
        EXPECT_EQ(sent(), message(CG_ITEM_USE, std::string("b"), used, Long(1))) << why;
        dialog.close();
        settle();
    }
}
