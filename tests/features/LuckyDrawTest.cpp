/*
 * Tests the draw screen and its results by sending pool lists and draw results, running frames and
 * reading what has appeared. The pools test follows a list from the server through the controller
 * to the screen, and the countdown test watches the free draw as time passes. The result tests
 * check where prizes land and that the sequence stops at a secretary until her presentation is
 * closed. Frame counts matter here, because prizes and countdowns advance with time.
 */
#include "FeatureTest.h"
#include "core/net/Stamp.h"
#include "core/ui/controls/List.h"
#include "features/luckydraw/BonusController.h"
#include "features/luckydraw/LuckydrawBaseView.h"
#include "features/luckydraw/LuckydrawResultView.h"
#include "features/secr/CharGetNewView.h"

namespace {

struct LuckyDraw : FeatureTest {
    using Pools = std::vector<BonusInfoData>;

    // Ids 1 to 5 get the groups 1, 1, 2, 2, 3: two pairs of a single and a tenfold draw, and one
    // pool alone. Prices run from 100 to 500. Pools 1 and 3 become free after wait seconds, but
    // only pool 1 has a limited number of free draws.
    static Pools pools(int32_t freeLeft = 2, double wait = 0)
    {
        Pools all;
        for (int32_t id = 1; id <= 5; ++id)
            all.push_back(
                {.id = id, .gid = (id + 1) / 2, .name = "pool" + std::to_string(id), .moneyType = 6, .moneyCnt = id * 100});
        all[0].freeRemailCnt = freeLeft;
        all[0].freeMaxCnt = 3;
        all[0].remainTime = all[2].remainTime = Long::numberToLong((Stamp::getServerNowSec() + wait) * 1000);
        return all;
    }
    // Two frames draw the list while hardly any time passes, which the countdown checks rely on.
    void tell(const Pools& list)
    {
        serverSays(GC_BONUS_DATA_LIST, with(list, poolLayout));
        frames(2);
    }
    static std::string offer(const std::string& part) { return "luckydraw_base.base_main.base_list[0]." + part; }
    // Joins the state text with either "free" or the price, so one comparison also proves which of
    // the two is visible.
    static std::string single(const std::string& name)
    {
        return reads(offer(name + ".state")) + " " +
               (shows(offer(name + ".price_free")) ? "free" : reads(offer(name + ".price_one.price_num")));
    }

    // Out of two secretaries and two items.
    void win(std::vector<int32_t> order, std::vector<int32_t> fragments = {})
    {
        const SecrInfoData secretary{.name = "her", .star = 1, .card = "A0001", .initStar = 1};
        // In the order, n above 0 names the nth secretary and -n the nth item: -2 is the item with
        // id 8. With two of each, 3, -3 and 0 name nothing.
        const DrawResult result{{secretary, secretary}, {{.id = 7, .useGetNum = 1}, {.id = 8, .useGetNum = 5}}, order, fragments};
        serverSays(GC_BONUS_BUY_LIST, with(result, drawResultLayout));
    }
    // Lists the positions of the prizes on screen in the order of their numbers. Those that have
    // not landed are left out, so the text grows as the sequence goes on.
    static std::string landed()
    {
        std::string places;
        for (int i = 0; i < 12; ++i)
            if (auto cell = findOnScreen("prize" + std::to_string(i)))
                places += toText(cell->x()) + "," + toText(cell->y()) + " ";
        return places;
    }
    // The frames after the close give the prizes that were held back time to land.
    void dismissNewcomer()
    {
        View::charGetNewView().close();
        frames(60);
    }
};

TEST_F(LuckyDraw, PoolsAreAskedForOnceAndLaterListsOnlyChangeThem)
{
    View::luckydrawBaseView().show();
    Pools first = pools();
    // Without pool 5 the third offer has nothing to show and stays hidden.
    first.pop_back();
    tell(first);
    settle();
    EXPECT_FALSE(shows(offer("base_vipbuy")));
    tap("luckydraw_base.btn_close");

    // An update counts only if both id and group match a pool already held. Pool 5 is unknown and
    // is not added, pool 1 comes with group 9 and keeps its free draws, and pool 2 takes the new
    // price of 77.
    tell({{.id = 5, .gid = 3}, {.id = 1, .gid = 9}, {.id = 2, .gid = 1, .moneyType = 6, .moneyCnt = 77}});
    EXPECT_FALSE(View::luckydrawBaseView().isActive());
    View::luckydrawBaseView().show();
    settle();
    EXPECT_EQ(Controller::bonus().rewardList().size(), 4u);
    EXPECT_EQ(single("base_goldbuy"), "免费次数：2/3 free");
    EXPECT_EQ(reads(offer("base_goldbuy.price_ten.price_num")), "77");
    tap(offer("base_diamondbuy.btn_ten"));
    // The screen was opened twice but asked for the pools once. Logging out forgets them, so the
    // opening after it asks again.
    EXPECT_EQ(sent(), message(CG_BONUS_ENTER) + message(CG_BONUS_BUY, 4));
    win({});

    logOut();
    View::luckydrawBaseView().show();
    EXPECT_EQ(sent(), message(CG_BONUS_ENTER));
}

TEST_F(LuckyDraw, TheSingleDrawCountsDownToBeingFree)
{
    View::luckydrawBaseView().show();
    // 3725 seconds are 1 hour, 2 minutes and 5 seconds.
    tell(pools(2, 3725));
    EXPECT_EQ(single("base_goldbuy"), "01:02:05后免费 100");

    // With no free draws left the time no longer matters, though it still lies ahead. The 70
    // frames give the earlier countdown a chance to overwrite the text.
    tell(pools(0, 3725));
    frames(70);
    EXPECT_EQ(single("base_goldbuy"), "今日免费次数已用完 100") << "the countdown that was running has ended";

    // Seconds are cut, not rounded: 1.6 shows as 00:01, and the last second as 00:00 while the
    // draw still costs 100. The loop notes a text only when it changes.
    tell(pools(1, 1.6));
    std::vector<std::string> seen;
    for (int frame = 0; frame < 150; ++frame, frames(1))
        if (seen.empty() || seen.back() != single("base_goldbuy")) seen.push_back(single("base_goldbuy"));
    EXPECT_EQ(seen, (std::vector<std::string>{"00:01后免费 100", "00:00后免费 100", "免费次数：1/3 free"}));
    // Pool 3 was given no number of free draws, so its text names none.
    EXPECT_EQ(single("base_diamondbuy"), "本次可免费抽取 free");
}

TEST_F(LuckyDraw, TheTutorialFindsEveryDraw)
{
    View::luckydrawBaseView().show();
    tell(pools());
    // The tutorial uses its own names for the controls, and each has to lead to the control at the
    // path beside it. The spelling is uneven, as in baseGoldBuyProxy and baseDiamondbuyProxy, and
    // has to be kept.
    const std::string row = "luckydrawBaseView.baseMain_baseList[0].", place = "luckydraw_base.base_main.base_list[0].";
    EXPECT_TRUE(leads(row + "baseGoldBuyProxy.baseGoldbuy_btnGoldbuy1", place + "base_goldbuy.btn_one"));
    EXPECT_TRUE(leads(row + "baseGoldBuyProxy.baseGoldbuy_btnGoldbuy10", place + "base_goldbuy.btn_ten"));
    EXPECT_TRUE(leads(row + "baseDiamondbuyProxy.baseDiamondbuy_btnDiamondbuy1", place + "base_diamondbuy.btn_one"));
    EXPECT_TRUE(leads(row + "baseDiamondbuyProxy.baseDiamondbuy_btnDiamondbuy10", place + "base_diamondbuy.btn_ten"));
    EXPECT_TRUE(leads(row + "baseVipbuy_btnVipbuy", place + "base_vipbuy.btn_vipbuy"));
}

TEST_F(LuckyDraw, PrizesLandInTheirGridAndTheButtonsAlwaysCome)
{
    // Up to five prizes use four columns 152 apart, so the fifth starts a second row, while six
    // use three columns 180 apart. An entry that names nothing still takes its place: -1 in fourth
    // position lands at 12 + 3 * 152 = 468.
    const struct {
        std::vector<int32_t> order, fragments;
        const char *places, *why;
    } rows[] = {
        {{}, {}, "", "nothing"},
        {{-1}, {}, "240,165 ", "one is centred"},
        {{-1, -2, -1, -2, -1}, {}, "12,0 164,0 316,0 468,0 12,160 ", "four columns"},
        {{-1, -1, -1, -1, -1, -1}, {}, "70,0 250,0 430,0 70,210 250,210 430,210 ", "six have three"},
        {{0, 3, -3, -1, INT32_MIN}, {}, "468,0 ", "what names nothing is passed over"},
        {{-2, -1}, {-2}, "12,0 164,0 ", "nobody's fragments are an item"},
    };
    for (const auto& row : rows) {
        win(row.order, row.fragments);
        // Right after the result arrives, the button may be there only if there is nothing to
        // land.
        EXPECT_EQ(View::luckydrawResultView().isOpen() && shows("luckydraw_result.btn_ok"), row.order.empty()) << row.why;
        frames(90);
        EXPECT_EQ(landed(), row.places) << row.why;
        EXPECT_TRUE(shows("luckydraw_result.btn_ok")) << row.why;
    }
}

TEST_F(LuckyDraw, ASecretaryWaitsForHerOwnPresentation)
{
    // The item lands, then the first secretary holds up everything behind her. Closing her
    // presentation lands her alone, since the second then waits for her own.
    win({-1, 1, 2});
    frames(90);
    EXPECT_EQ(landed(), "12,0 ");
    // A refresh in the middle of the sequence must not bring the button early.
    PanelView::refreshAll();
    EXPECT_FALSE(shows("luckydraw_result.btn_ok"));
    dismissNewcomer();
    EXPECT_EQ(landed(), "12,0 164,0 ");

    // No frames run between this close and the next result, so the close may still be taking
    // effect when the new sequence starts.
    View::charGetNewView().close();
    win({2, -1});
    frames(90);
    EXPECT_EQ(landed(), "") << "the end of the old presentation is not the end of hers";
    dismissNewcomer();
    EXPECT_EQ(landed(), "12,0 164,0 ");

    View::charGetNewView().show();
    dismissNewcomer();
    EXPECT_EQ(landed(), "12,0 164,0 ") << "somebody else's presentation";

    win({1, -1});
    frames(60);
    win({-1});
    frames(60);
    EXPECT_FALSE(View::charGetNewView().isActive());
    EXPECT_EQ(landed(), "240,165 ") << "a new result ends the old one";
}

TEST_F(LuckyDraw, ADoubleTapDrawsAgainOnce)
{
    View::luckydrawBaseView().show();
    tell(pools());
    settle();
    sent();
    tap(offer("base_goldbuy.btn_ten"));
    // The first pass checks the request from the tap above, the second the one from the double
    // tap. Two requests for that double tap would fail the comparison.
    for (int draw = 0; draw < 2; ++draw) {
        win({});
        settle();
        EXPECT_EQ(sent(), message(CG_BONUS_BUY, 2));
        // The position is taken before the first tap, because that tap may remove the button. The
        // second one then falls on the same spot.
        const auto again = middleOf(findOnScreen("luckydraw_result.btn_morebuy")->boundsIn(nullptr));
        finger({again});
        finger({again});
    }
}

TEST_F(LuckyDraw, AClosedResultPresentsNobody)
{
    win({-1, -1, -1, 1});
    frames(15);
    View::luckydrawResultView().close();
    // These frames would give a sequence that went on after the close time to reach the secretary
    // in fourth place.
    frames(90);
    EXPECT_FALSE(View::charGetNewView().isActive());
}

}  // namespace
