/*
 * Sends item messages as the server would and checks what the bag's controller then gives as its
 * list, its lookups and its counts. The fixture empties the controller before and after a test,
 * because the same one serves them all. Stacks go in through `arrive` and are read back through
 * `told`, so an expected string fixes contents and order at once.
 */
#include <gtest/gtest.h>

#include "core/mvc/registry.h"
#include "features/bag/ItemController.h"
#include "hearing.h"
#include "model/CurrencyConst.h"
#include "model/ItemConst.h"

namespace {

struct BagStore : testing::Test {
    BagStore() { bag.destory(); }
    ~BagStore() override { bag.destory(); }

    static void arrive(const std::vector<ItemInfoData>& stacks)
    {
        serverSays(MessageType::GC_ITEM_DATA_LIST, with(stacks, itemLayout));
    }
    static ItemInfoData stack(const char* uuid, int32_t id, int32_t count, int32_t type = ItemConst::EQUIP, int32_t quality = 0)
    {
        return {.id = id, .uuid = uuid, .ownCnt = count, .itemType = type, .quality = quality};
    }
    // Joins uuid and count without a separator: "a2b0c4" is a with 2, b with 0, then c with 4.
    static std::string told(const std::vector<Value>& stacks)
    {
        std::string text;
        for (const Value& one : stacks) text += one.as<ItemInfoData>().uuid + std::to_string(one.as<ItemInfoData>().ownCnt);
        return text;
    }
    ItemController& bag = Controller::item();
};

}  // namespace

TEST_F(BagStore, StacksKeepTheirPlacesUntilTheyAreRemoved)
{
    Overheard changes(NotificationConst::OPEN_BAG_PANEL);
    serverSays(MessageType::GC_ITEM_REMOVE, "a");
    EXPECT_FALSE(bag.isHaveItemData());

    arrive({stack("a", 17, 3), stack("b", 5, 1)});
    // `shown` has to follow later messages, while `before` must keep its 3: an arriving stack
    // replaces the old one and does not change it in place.
    const Value shown = bag.bagList(), before = bag.getItemInfoDataById(17);
    arrive({stack("c", 17, 9), stack("a", 17, 2), stack("b", 5, 0), stack("c", 17, 4)});
    EXPECT_EQ(told(shown.items()), "a2b0c4");
    EXPECT_EQ(told({before, bag.getItemInfoDataById(17)}), "a3a2");
    // Two stacks share id 17: 2 of a and 4 of c. The 9 that came first for c is overwritten, not
    // added.
    EXPECT_EQ(bag.getItemNumByID(17), 6);
    EXPECT_EQ(bag.getItemNumByUUid("c"), 4);

    serverSays(MessageType::GC_ITEM_REMOVE, "a");
    arrive({stack("a", 17, 1)});
    // A removed stack gives up its place, so a comes back last and the lookup by id now finds c
    // first.
    EXPECT_EQ(told(shown.items()), "b0c4a1");
    EXPECT_EQ(told({bag.getItemInfoDataById(17)}), "c4");
    EXPECT_EQ(changes.args.size(), 5u);

    Core::clear();
    EXPECT_TRUE(bag.bagList().isNone());
    EXPECT_TRUE(bag.getItemInfoDataById(17).isNone());
    EXPECT_EQ(bag.getItemListByType(ItemConst::EQUIP).size(), 0u);
}

TEST_F(BagStore, OnlyWhatALoginDoesNotTellAgainIsTakenAway)
{
    const auto secretariesCome = [] { serverSays(MessageType::GC_SECR_DATA_LIST, Long(), std::vector<int32_t>()); };
    arrive({stack("a", 1, 1), stack("b", 2, 1), stack("c", 3, 1)});
    notify(NotificationConst::LOGIN_COMPELETE);
    secretariesCome();  // before the bag
    arrive({stack("c", 3, 2)});
    arrive({stack("a", 1, 2), stack("d", 4, 1)});
    EXPECT_EQ(told(bag.bagList().items()), "a2b1c2d1");
    // The two bag messages named a, c and d since the login, so b goes now. The same message
    // before them had to take nothing.
    secretariesCome();
    EXPECT_EQ(told(bag.bagList().items()), "a2c2d1");
}

TEST_F(BagStore, OnlyWhatIsUsableStandsByQualityAndAChangedStackMoves)
{
    using namespace ItemConst;
    arrive({stack("a", 1, 1, USE_ITEM, 3), stack("b", 2, 1, USE_ITEM, 1), stack("c", 3, 1, USE_ITEM, 2),
            stack("d", 4, 1, EQUIP, 3), stack("e", 5, 1, EQUIP, 1)});
    EXPECT_EQ(told(bag.getItemListByType(USE_ITEM).items()), "b1c1a1");
    arrive({stack("b", 2, 2, USE_ITEM, 4), stack("c", 4, 2, EQUIP, 5)});
    EXPECT_EQ(told(bag.getItemListByType(USE_ITEM).items()), "a1b2");
    // Stack c changed its type and leads here because it stands before d and e in the bag; by
    // rising quality it would come last.
    EXPECT_EQ(told(bag.getItemListByType(EQUIP).items()), "c2d1e1");
    EXPECT_EQ(bag.getItemNumByID(3), 0);
}

TEST_F(BagStore, ShopsBuyJunkForGoldOrGivenDiamonds)
{
    auto priced = [](const char* uuid, int32_t type, int32_t currency) {
        return ItemInfoData{.uuid = uuid, .itemType = type, .sellPriceType = currency};
    };
    arrive({priced("a", ItemConst::MONEY_ITEM, CurrencyConst::COIN), priced("b", ItemConst::MONEY_ITEM, CurrencyConst::YUANBAO),
            priced("c", ItemConst::EQUIP, CurrencyConst::COIN),
            priced("d", ItemConst::MONEY_ITEM, CurrencyConst::PRIZE_YUANBAO)});
    // The currency rules out b and the type rules out c.
    EXPECT_EQ(told(bag.getCanSalesList()), "a0d0");
}
