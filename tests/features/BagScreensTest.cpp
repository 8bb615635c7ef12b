/*
 * Plays the screens of the bag against messages written by the tests: choosing and selling stacks,
 * using pieces on secretaries, and crafting from a tree of recipes. BagScreens fills the bag and
 * reads what is chosen, Feed adds two secretaries and a stack to spend on them, and Crafting
 * answers for the recipes. The screens count ahead of the server, so many tests check how its
 * counts, refusals and silence are set against what was already used. Touches and taps go through
 * the shared stage, so a finger that is left down has to be lifted or cancelled.
 */
#include "FeatureTest.h"
#include "core/figure/SkeletonSprite.h"
#include "core/res/lang.h"
#include "core/ui/controls/images.h"
#include "features/bag/CompoundView.h"
#include "features/bag/ItemController.h"
#include "features/player/CommonController.h"
#include "features/player/HumanController.h"
#include "features/secr/SecrController.h"
#include "model/CommonConst.h"
#include "model/CurrencyConst.h"
#include "model/HumanConst.h"
#include "model/ItemConst.h"

namespace {

struct BagScreens : FeatureTest {
    // All stacks share the id 7, so only the uuid tells them apart.
    static ItemInfoData stack(const char* uuid, int32_t count, int32_t type = ItemConst::EQUIP)
    {
        return {.id = 7, .uuid = uuid, .name = uuid, .ownCnt = count, .itemType = type, .sellPriceType = 6, .canSell = 1};
    }
    // Stacks are merged by uuid: one that is not in the message keeps its place, and a count of 0
    // takes a stack away.
    void arrive(const std::vector<ItemInfoData>& stacks)
    {
        serverSays(GC_ITEM_DATA_LIST, with(stacks, itemLayout));
        settle();
    }
    void open(const char* screen)
    {
        View::find(screen)->show();
        settle();
    }
    // The name in the details and the marked cells among the first four, such as "c@2". A second
    // mark would add a second "@".
    static std::string chosen(const std::string& page)
    {
        std::string text = reads(page + ".select_item.select_name");
        for (int i = 0; i < 4; ++i)
            if (shows(page + ".Item_list[" + toText(i) + "].item_select")) text += "@" + toText(i);
        return text;
    }
};

struct Feed : BagScreens {
    // Her number is her power, so the highest stands first.
    static SecrInfoData her(int32_t number, int32_t power)
    {
        return {.id = Long(number), .tmpId = number, .battlePower = power, .level = 1, .levelNeedExp = 100, .jobStatus = 3};
    }
    // Each piece is worth 60 experience, which is where the levels and bars expected below come
    // from.
    static ItemInfoData manuals(int32_t count)
    {
        return {.uuid = "m", .ownCnt = count, .itemType = ItemConst::USE_ITEM, .useGetType = 3, .useGetNum = 60};
    }
    // Level 1 needs 100 experience and level 2 needs 200. Secretaries and stack have to be known
    // before the dialog opens over the bag.
    void begin(int32_t count)
    {
        serverSays(GC_PROPERTY_INT, Long(), with(std::vector<KeyValuePairData>{{HumanConst::MAX_LEVEL, 9}}, keyValueLayout));
        Controller::secr().saveSecrLevelUpNeedExp({{1, 100}, {2, 200}});
        serverSays(GC_SECR_DATA_LIST, Long(), with(std::vector{her(1, 20), her(2, 10)}, secretaryLayout));
        arrive({manuals(count)});
        open("bagView");
        tap("bag.select_item.btn_use");
    }
    // The row is looked up for each touch, as it may have moved since the last one.
    void touch(engine::TouchPhase phase)
    {
        engine::Stage::instance().touch(phase, middleOf(findOnScreen(row)->boundsIn(&engine::Stage::instance())));
    }
    // Leaves the finger down. It gives up after 100 frames without failing by itself, so the
    // expectation that follows has to notice.
    void holdUntil(const std::string& count)
    {
        touch(engine::TouchPhase::began);
        for (int i = 0; i < 100 && reads(row + ".use_num") != count; ++i) frames(1);
    }
    const std::string row = "item_use.use_box.char_list_useitem[0]", second = "item_use.use_box.char_list_useitem[1]";
};

struct Crafting : BagScreens {
    static ItemInfoData part(int32_t id, int32_t held = 1, int32_t needed = 1)
    {
        return {.id = id, .name = toText(id), .ownCnt = held, .reqCnt = needed};
    }
    // The server's answer: the item to be made and then its parts.
    void recipe(int32_t id, const std::vector<ItemInfoData>& parts)
    {
        serverSays(GC_ITEM_COMBINE_LIST, 10, with(std::vector{part(id)}, itemLayout), with(parts, itemLayout));
        settle();
    }
    void begin(const std::vector<ItemInfoData>& parts)
    {
        // The view asks for the recipe of its id when it opens, so the id has to be set first.
        View::compoundView().id = 1;
        open("compoundView");
        recipe(1, parts);
        EXPECT_EQ(sent(), message(CG_ITEM_COMBINE_LIST, 1));
    }
    void crafted()
    {
        serverSays(GC_REF_MESSAGE, CommonConst::ITEM_COMBINE_RESULT, 1, 1, Long());
        settle();
    }
    const std::string box = "compound.select_compound.", button = box + "btn_equip";
    // Which tree is shown depends on the number of parts being odd or even. A single part sits in
    // slot 2 of the odd one, two parts in slots 2 and 3 of the even one.
    const std::string odd = box + "compound_tree.compound_tree135.G_item_compound",
                      even = box + "compound_tree.compound_tree24.G_item_compound";
};

}  // namespace

TEST_F(BagScreens, TheBagWaitsForItsStacksAndFollowsTheChosenOneOfTwoOfAKind)
{
    open("bagView");
    EXPECT_EQ(sent(), message(CG_ITEM_ENTER));
    EXPECT_FALSE(shows("bag"));
    arrive({stack("a", 1), stack("b", 2), stack("c", 5)});
    tap("bag.Item_list[2]");
    arrive({stack("c", 4)});
    // The choice follows the uuid. Both the place and the id would be wrong guides, since the list
    // moves up and all ids are equal.
    EXPECT_EQ(chosen("bag"), "c@2");
    EXPECT_EQ(reads("bag.select_item.select_num"), "拥有：4");
    serverSays(GC_ITEM_REMOVE, "a");
    settle();
    EXPECT_EQ(chosen("bag"), "c@1");
    arrive({stack("c", 0)});
    // The chosen stack is used up, so the choice falls to the one that remains.
    EXPECT_EQ(chosen("bag"), "b@0");
    tap("bag.tab_itemlist[2]");
    EXPECT_TRUE(shows("bag.empty") && !shows("bag.select_item"));
    arrive({stack("s", 1, ItemConst::SCROLL_ITEM)});
    EXPECT_EQ(chosen("bag"), "s@0");
}

TEST_F(BagScreens, ASaleCountsWithinTheStackAndBeyond32Bits)
{
    ItemInfoData dear = stack("a", 12);
    dear.sellPrice = 2'000'000'000;
    dear.sellPriceType = CurrencyConst::PRIZE_YUANBAO;
    arrive({dear});
    open("bagView");
    tap("bag.select_item.btn_sale");
    const std::string box = "item_sales.select_item.";
    // The count starts at 1 and stops at both ends: the second minus stays at 0, and plus stays at
    // 12.
    for (const auto& [button, count] :
         {std::pair("btn_minus", "0/12"), {"btn_minus", "0/12"}, {"btn_max", "12/12"}, {"btn_plus", "12/12"}}) {
        tap(box + button);
        EXPECT_EQ(reads(box + "sales_num_text"), count);
    }
    // 12 * 2'000'000'000, far more than 32 bits can hold.
    EXPECT_EQ(reads(box + "get_money_text"), "24000000000");
    EXPECT_EQ(dynamic_cast<SkinImage&>(*findOnScreen(box + "get_moneyicon")).bg(), "common_diamond_l.png");
    tap(box + "btn_sales");
    EXPECT_EQ(sent(), message(CG_ITEM_SELL, "a", 12));

    tap("bag.select_item.btn_sale");
    EXPECT_EQ(reads(box + "sales_num_text"), "1/12");
    // The removal of any stack closes the sale, even if it is not the one for sale.
    serverSays(GC_ITEM_REMOVE, "another");
    settle();
    EXPECT_FALSE(shows("item_sales"));
}

TEST_F(BagScreens, AnItemsSectionsNeverShareARow)
{
    ItemInfoData item = stack("a", 1);
    // Three sources at two to a row leave half a row empty. The next section starts below it with
    // its own header instead of filling the gap.
    item.stageSis.assign(3, {.icon = "stage_cafe", .name = "cafe"});
    item.secrSis = {{.icon = "face_lan", .name = "lan", .qualityOrType = 5}};
    arrive({item});
    open("bagView");
    tap("bag.select_item.btn_information");
    std::string rows;
    for (int i = 0; i < 5; ++i)
        for (const char* part : {"].header.divider_tips", "].slot0.nametext", "].slot1.nametext"})
            if (const std::string path = "Item_info.select_spirit.info_list[" + toText(i) + part; shows(path))
                rows += toText(i) + reads(path) + " ";
    EXPECT_EQ(rows, "0获取途径 1cafe 1cafe 2cafe 3可穿戴的秘书 4" + SecrConst::getSecrName("lan", 5) + " ");
}

TEST_F(BagScreens, ARenewedBagMayComeInSeveralMessages)
{
    arrive({stack("a", 1), stack("b", 2), stack("c", 5)});
    open("bagView");
    tap("bag.Item_list[2]");
    notify(NotificationConst::LOGIN_COMPELETE);
    // The first message of a renewed bag does not list b and c, but more may follow, so nothing is
    // thrown away yet.
    arrive({stack("a", 1)});
    arrive({stack("c", 5)});
    EXPECT_EQ(chosen("bag"), "c@2");
    // The list of secretaries comes after the bag and so marks its end. Only now is b, which no
    // message has named again, taken out.
    serverSays(GC_SECR_DATA_LIST, Long(), with(std::vector<SecrInfoData>(), secretaryLayout));
    settle();
    EXPECT_EQ(chosen("bag"), "c@1") << "the end of b was lost with the connection";
}

TEST_F(Feed, AHoldSendsOnceAndStopsWithTheStack)
{
    begin(4);
    tap(second);
    EXPECT_EQ(sent(), message(CG_ITEM_USE, "m", 1, Long(2)));
    // One of the four pieces went to the second row, so three are left for this hold. They are
    // counted on the screen but not yet sent.
    holdUntil("3");
    EXPECT_EQ(sent(), "");
    frames(10);
    // The stack is empty, which ends the hold while the finger is still down. Three pieces give
    // 180 experience: 100 for the level and 80 towards the next.
    EXPECT_EQ(sent(), message(CG_ITEM_USE, "m", 3, Long(1)));
    EXPECT_EQ(reads(row + ".face_lv") + " " + reads(row + ".bar_piece"), "Lv.2 80/200");
    touch(engine::TouchPhase::ended);
    tap(second);
    EXPECT_EQ(sent(), "");

    // This answers the single piece. The second message with the same count answers the hold, so
    // its three pieces are free again.
    arrive({manuals(3)});
    arrive({manuals(3)});  // the hold was refused
    tap(second);
    EXPECT_EQ(sent(), message(CG_ITEM_USE, "m", 1, Long(2)));
}

TEST_F(Feed, WhoDragsAwayAfterTheLastPieceIsToldNothingMore)
{
    begin(1);
    // The finger goes up once where it lies and once 40 to the side. In place, the release counts
    // as a tap and is told something more.
    for (const double away : {0, 40}) {
        touch(engine::TouchPhase::began);
        for (int i = 0; i < 100 && !shows("toast"); ++i) frames(1);
        EXPECT_EQ(reads("toast"), getLang("lang_76"));
        // Lets the first message fade, so that what shows after the release can only come from the
        // release.
        frames(150);
        EXPECT_FALSE(shows("toast"));
        const engine::Point end = middleOf(findOnScreen(row)->boundsIn(&engine::Stage::instance())) + engine::Point{away, 0};
        engine::Stage::instance().touch(engine::TouchPhase::moved, end);
        engine::Stage::instance().touch(engine::TouchPhase::ended, end);
        frames(2);
        EXPECT_EQ(reads("toast"), away > 0 ? "(hidden)" : getLang("lang_107"));
        frames(150);
    }
}

TEST_F(Feed, ALevelRisesWithAnEffectOnceTheServerHasToldOfOne)
{
    begin(30);
    // Feeds until the count is reached and looks for the effect among the children of the row.
    const auto rises = [this](const std::string& count) {
        holdUntil(count);
        touch(engine::TouchPhase::ended);
        const auto& cell = dynamic_cast<engine::Container&>(*findOnScreen(row));
        bool hasEffect = false;
        for (size_t i = 0; i < cell.childCount(); ++i) hasEffect |= dynamic_cast<SkeletonSprite*>(cell.child(i)) != nullptr;
        return reads(row + ".face_lv") + (hasEffect ? " with an effect" : "");
    };
    // 3 * 60 = 180 is past the 100 that are needed, but the server has not confirmed any rise yet,
    // so there is no effect.
    EXPECT_EQ(rises("3"), "Lv.2");
    SecrInfoData grown = her(1, 20);
    grown.level = 2;
    grown.exp = 20;
    grown.levelNeedExp = 200;
    serverSays(GC_SECR_DATA_LIST, Long(), with(std::vector{grown}, secretaryLayout));
    settle();
    // 20 + 4 * 60 = 260 is past the 200 that level 2 needs.
    EXPECT_EQ(rises("4"), "Lv.3 with an effect");
}

TEST_F(Feed, WhatIsUnansweredStaysTakenOffTheServersCount)
{
    begin(9);
    const auto left = [] { return reads("item_use.use_box.item_left"); };
    const auto feed = [this](int pieces) {
        while (pieces-- > 0) tap(second);
    };
    const auto told = [&](int32_t count) {
        arrive({manuals(count)});
        return left();
    };
    feed(4);
    EXPECT_EQ(left(), "拥有：5");
    // The server has counted one of the four uses, so three are still taken off: 8 - 3 = 5.
    EXPECT_EQ(told(8), "拥有：5");
    // A broadcast answers no request, so nothing is given back. The refusal below answers one: 8 -
    // 2 = 6.
    serverSays(GC_DIALOG_MESSAGE, CommonController::ALERT_BROADCOST, "news for everybody", 0, "");
    EXPECT_EQ(left(), "拥有：5");
    serverSays(GC_DIALOG_MESSAGE, CommonController::ALERT_TEXT, "refused", 0, "");
    settle();
    EXPECT_EQ(left(), "拥有：6");
    EXPECT_EQ(told(6), "拥有：6") << "one message answers two";

    holdUntil("2");
    serverSays(GC_ITEM_DATA_LIST, with(std::vector{manuals(6)}, itemLayout));
    // Two pieces of the running hold are not sent yet and still come off the 6.
    EXPECT_EQ(left(), "拥有：4") << "while the finger is down";
    View::Any::itemUseView().close();
    engine::Stage::instance().touch(engine::TouchPhase::cancelled, {});
    settle();
    tap("bag.select_item.btn_use");
    // Closing the dialog has sent the hold, and its two pieces stay taken off when the dialog is
    // opened anew.
    EXPECT_EQ(left(), "拥有：4");
    notify(NotificationConst::LOGIN_COMPELETE);
    EXPECT_EQ(told(6), "拥有：6") << "what went with the connection was not heard";
}

TEST_F(BagScreens, TheTapThatFollowsTheLastPieceUsesNothingElse)
{
    const auto pieces = [](const std::string& uuid, int32_t count) {
        return ItemInfoData{.uuid = uuid, .ownCnt = count, .itemType = ItemConst::USE_ITEM};
    };
    arrive({pieces("a", 2), pieces("b", 5)});
    open("bagView");
    const engine::Point use = middleOf(findOnScreen("bag.select_item.btn_use")->boundsIn(&engine::Stage::instance()));
    // Three taps at one place. The first leaves one piece, the second removes the stack, and the
    // third lands on the button that now belongs to b.
    for (int left = 1; left >= -1; --left) {
        engine::Stage::instance().touch(engine::TouchPhase::began, use);
        engine::Stage::instance().touch(engine::TouchPhase::ended, use);
        if (left > 0) serverSays(GC_ITEM_DATA_LIST, with(std::vector{pieces("a", left)}, itemLayout));
        if (left == 0) serverSays(GC_ITEM_REMOVE, "a");
        // One frame only, so the third tap follows at once. After a longer pause it could be meant
        // for b.
        frames(1);
    }
    EXPECT_EQ(sent(), message(CG_ITEM_USE, "a", 1, Long()) + message(CG_ITEM_USE, "a", 1, Long()));
}

TEST_F(Feed, AHoldEndsForWhomItBeganWhenHerRowMovesOrTheDialogCloses)
{
    begin(30);
    holdUntil("2");
    // Her new power lifts the second secretary into the row under the finger.
    serverSays(GC_SECR_DATA_LIST, Long(), with(std::vector{her(2, 99)}, secretaryLayout));
    frames(20);
    // The hold has ended by itself, and its two pieces go to the one who stood there when it
    // began.
    EXPECT_EQ(sent(), message(CG_ITEM_USE, "m", 2, Long(1)));
    touch(engine::TouchPhase::ended);
    settle();  // a press at once would be meant for her who stood there

    holdUntil("3");
    View::Any::itemUseView().close();
    settle();
    EXPECT_EQ(sent(), message(CG_ITEM_USE, "m", 3, Long(2)));
    // 30 - 2 - 3, although the server has answered neither use.
    EXPECT_EQ(Controller::item().getItemNumByUUid("m"), 25);
    // The dialog closed under a finger that is still down on the shared stage.
    engine::Stage::instance().touch(engine::TouchPhase::cancelled, {});
}

TEST_F(Crafting, TwoSlotsOfOneItemShareWhatIsHeld)
{
    begin({part(2, 5, 3), part(2, 5, 3)});
    // The first slot sees all 5 and takes 3, which leaves 2 of 3 for the second. Each alone would
    // have enough, but both together do not, so the button sends nothing.
    EXPECT_EQ(reads(even + "2.item_num") + " " + reads(even + "3.item_num"), "5/3 2/3");
    tap(button);
    EXPECT_EQ(sent(), "");

    recipe(1, {part(2, 5, 3), part(3), part(2, 5, 3), part(4)});
    // Slot 2 shows the rest of item 2, although item 3 stands between the two in the recipe.
    EXPECT_EQ(reads(even + "1.item_num") + " " + reads(even + "2.item_num"), "5/3 2/3");
    tap(even + "4");
    EXPECT_EQ(sent(), message(CG_ITEM_COMBINE_LIST, 4));
}

TEST_F(Crafting, TheChainSurvivesDoubleTapsAndRefusals)
{
    begin({part(2)});
    // Each step is tapped and answered twice but must lengthen the chain only once, from 1 to 6.
    for (int32_t id = 2; id <= 6; ++id) {
        tap(odd + "2");
        tap(odd + "2");
        recipe(id, {part(id + 1)});
        recipe(id, {part(id + 1)});
    }
    sent();
    tap(box + "item_list2");  // the one shown
    tap(box + "item_icon_list");
    // Tapping the item already shown asks for nothing, so this is the only message.
    EXPECT_EQ(sent(), message(CG_ITEM_COMBINE_LIST, 3));
    recipe(3, {part(4)});

    tap(button);  // refused: no result comes
    tap(button);
    crafted();
    // The first try is never answered and must not block the second. Once 3 is made, the chain
    // goes back a step to what needs it, 2.
    EXPECT_EQ(sent(), message(CG_ITEM_COMBINE, 3) + message(CG_ITEM_COMBINE, 3) + message(CG_ITEM_COMBINE_LIST, 2));
    recipe(2, {});
    // Without parts there is nothing to make, so the button leads a step back instead.
    tap(button);
    EXPECT_EQ(sent(), message(CG_ITEM_COMBINE_LIST, 1));
    recipe(1, {part(2)});
    // The chain is back at its first item, and there is no way back left to show.
    EXPECT_FALSE(shows(box + "item_list0"));
}

TEST_F(Crafting, AResultThatNobodyWaitsForOpensNothing)
{
    crafted();
    EXPECT_FALSE(shows("spirit_equip"));
    EXPECT_EQ(sent(), "");
}

TEST_F(Crafting, ATreeOfTheFragmentsNeverLeadsToASlot)
{
    ItemInfoData piece = stack("p", 3, ItemConst::EQUIP_FRAGMENT);
    piece.reqCnt = 3;
    piece.combineId = 1;
    arrive({piece});
    open("pieceCompoundView");
    tap("piece_compound.select_item.btn_compound");
    recipe(1, {});
    // In a tree opened from the fragments, the button of an item without parts just closes it.
    tap(button);
    EXPECT_FALSE(shows("compound") || shows("spirit_equip"));

    tap("piece_compound.select_item.btn_compound");
    recipe(1, {part(7)});
    sent();
    tap(button);
    // The result arrives after the player has left, so it must bring no screen back and ask for
    // nothing.
    tap("piece_compound.btn_close");
    crafted();
    EXPECT_EQ(sent(), message(CG_ITEM_COMBINE, 1));
    EXPECT_FALSE(shows("compound") || shows("spirit_equip"));
}
