/*
 * Runs the shop window against scripted answers: which goods are sold out, when the buy dialog
 * gives way, how paging, countdown and closing behave, and what the offer to sell junk adds up to.
 * A test enters a shop, which sends one request and gets its goods, and then sends further goods
 * to stand for paging or a refresh. The function id set on entry goes out with the requests and is
 * what closing has to restore or change.
 */
#include "FeatureTest.h"
#include "features/shop/ShopBasePanel.h"
#include "features/shop/ShopBaseView.h"
#include "features/shop/ShopController.h"
#include "features/town/FunctionList.h"
#include "model/CurrencyConst.h"
#include "model/ItemConst.h"

namespace {

struct Shop : FeatureTest {
    const std::string window = "shop_base.shop_main.";

    // Only the first of the goods has its parameters.
    void goods(int32_t id, int32_t remainTime = 0, size_t count = 2, int32_t price = 10)
    {
        const std::vector<ItemInfoData> items(count,
                                              {.name = "笔", .icon = "item_pen_1", .buypricetype = 6, .buybaseprice = price});
        serverSays(GC_SHOP_DATA, id, 6, 100, "", "店", Long(), remainTime, with(items, itemLayout),
                   with(std::vector<ShopParamInfoData>{{.canBuyCnt = 3}}, shopParamLayout));
    }
    void enter(int32_t id)
    {
        FunctionList::functionID = 3;
        View::shopBaseView().shopId = id;
        View::shopBaseView().show();
        // Also empties the record of sent messages, so the tests see only what comes after
        // entering.
        EXPECT_EQ(sent(), message(CG_SHOP_DATA, 3, id));
        goods(id);
        settle();
    }
    bool isSoldOut(int index) { return shows(window + "goods_list[" + std::to_string(index) + "].soldout_icon"); }
};

TEST_F(Shop, OnlyItsOwnSoldNoticeMarksASlot)
{
    enter(1);
    // The second of the goods has no parameters, hence nothing left to buy.
    EXPECT_TRUE(isSoldOut(1));
    // None of these may mark anything: shop 2 is not on display, and -1 and 2 lie outside the two
    // goods.
    for (auto [shop, index] : {std::pair{2, 0}, {1, -1}, {1, 2}}) serverSays(GC_SHOP_ITEM_SELLD, shop, index);
    serverSays(GC_SHOP_ITEM_SELLD, 2, 0);
    settle();
    EXPECT_FALSE(isSoldOut(0));

    tap(window + "goods_list[0]");
    tap("shop_buy.select_item.btn_buy");
    // The request names function 3, shop 1 and slot 0. The slot is marked by the server's notice
    // that follows.
    EXPECT_EQ(sent(), message(CG_SHOP_ITEM_BUY, 3, 1, 0));
    serverSays(GC_SHOP_ITEM_SELLD, 1, 0);
    settle();
    EXPECT_TRUE(isSoldOut(0));
}

TEST_F(Shop, TheBuyDialogStaysOnlyWhileItsOfferStands)
{
    enter(1);
    // The dialog stays when the same goods come again. A price of 20 instead of 10, an empty list
    // or another shop ends the offer it was opened for.
    const struct {
        int32_t shop, price;
        size_t count;
        bool stays;
    } rows[] = {{1, 10, 2, true}, {1, 20, 2, false}, {1, 10, 0, false}, {2, 10, 2, false}};
    for (const auto& row : rows) {
        // Puts back the original offer, which the round before may have changed.
        goods(1);
        tap(window + "goods_list[0]");
        ASSERT_TRUE(shows("shop_buy"));
        goods(row.shop, 0, row.count, row.price);
        settle();
        EXPECT_EQ(shows("shop_buy"), row.stays) << &row - rows;
        EXPECT_TRUE(shows("shop_base"));
        View::Any::shopBuyView().close();
        settle();
    }
}

TEST_F(Shop, OnlyAnotherShopIsShownFromItsTop)
{
    enter(1);
    List& list = *View::shopBaseView().panel().shopMain_goodsList;
    // Twenty goods make the list long enough to be scrolled to 200.
    goods(1, 0, 20);
    list.updateListPositionByPosition(200);
    // The same shop keeps its 200, so a refresh does not pull the list away from the player; shop
    // 2 starts at 0.
    for (auto [shop, position] : {std::pair{1, 200}, {2, 0}}) {
        goods(shop, 0, 20);
        settle();
        EXPECT_EQ(list.scrollPosition(), position) << shop;
    }
}

TEST_F(Shop, PagingGoesRound)
{
    enter(1);
    EXPECT_FALSE(shows(window + "btn_next"));
    serverSays(GC_SHOP_LIST, std::vector<int32_t>{1, 3, 5});
    // With 1, 3 and 5 listed, going back from 1 leads to 5 and on from 5 to 1. Shop 2 is not among
    // them, so it goes to the last or the first.
    const struct {
        int32_t shown, previous, next;
    } rows[] = {{1, 5, 3}, {5, 3, 1}, {2, 5, 1} /* not listed */};
    for (const auto& row : rows) {
        goods(row.shown);
        // Neither request is answered here, so both taps start from the shop that is shown.
        tap(window + "btn_previous");
        tap(window + "btn_next");
        EXPECT_EQ(sent(), message(CG_SHOP_DATA, 3, row.previous) + message(CG_SHOP_DATA, 3, row.next));
    }
}

TEST_F(Shop, ATemporaryOneCountsDownAndCloses)
{
    enter(1);
    goods(3, 2000);
    // The countdown of shop 3 must end when another shop takes its place, and the 999 sent with
    // this one must not start a new one.
    goods(1, 999);  // permanent
    frames(120);
    ASSERT_TRUE(View::shopBaseView().isOpen());

    goods(3, 3000);
    std::vector<std::string> seen;
    // Ends when the window closes; the limit of 200 frames stops a countdown that never does.
    for (int frame = 0; frame < 200 && View::shopBaseView().isOpen(); ++frame) {
        frames(1);
        const std::string text = reads(window + "select_num");
        // Only the last five characters are the time, and a value is noted only when it differs
        // from the one before. That leaves one entry for each second, and "00:00" is never shown.
        if (seen.empty() || !text.ends_with(seen.back())) seen.push_back(text.substr(text.size() - 5));
    }
    EXPECT_EQ(seen, (std::vector<std::string>{"00:03", "00:02", "00:01"}));
    EXPECT_FALSE(View::shopBaseView().isOpen());
}

TEST_F(Shop, ClosingLeadsBackWhereItWasEntered)
{
    // The shop that was entered decides, not the one paged to: 4 leads to function 7 and 5 to
    // function 8, while entering 1 and paging to 4 still ends at 3.
    const struct {
        int32_t entered, paged, function;
    } rows[] = {{4, 1, 7}, {5, 5, 8}, {1, 4, 3}};
    for (const auto& row : rows) {
        enter(row.entered);
        goods(row.paged);
        tap(window + "btn_close");
        EXPECT_EQ(FunctionList::functionID, row.function);
        logOut();
        sent();
    }
    for (int32_t id : {4, 5}) {
        enter(id);
        logOut();
        EXPECT_EQ(sent(), "") << "the way back to login asks for neither tower nor arena";
    }
}

TEST_F(Shop, JunkIsSummedBeyond32Bits)
{
    // The uuid keeps the two stacks apart, so that both enter the sum.
    const auto junk = [](const char* uuid) {
        return ItemInfoData{.uuid = uuid,
                            .icon = "item_vase",
                            .ownCnt = 1000,
                            .itemType = ItemConst::MONEY_ITEM,
                            .sellPriceType = CurrencyConst::COIN,
                            .sellPrice = 3'000'000};
    };
    // The items must be there before the shop is entered, because that is when the offer is made.
    serverSays(GC_ITEM_DATA_LIST, with(std::vector{junk("a"), junk("b")}, itemLayout));
    enter(1);
    // Two stacks of 1000 at 3,000,000 each give 6,000,000,000, and even one stack is beyond a
    // signed 32-bit number.
    EXPECT_EQ(reads("shop_sales.sales_item.sales_gold"), "6000000000");
    EXPECT_FALSE(shows("shop_sales.sales_item.diamond_icon"));

    tap("shop_sales.btn_close");
    goods(2);
    settle();
    EXPECT_FALSE(shows("shop_sales")) << "paging makes no new offer";
}

}  // namespace
