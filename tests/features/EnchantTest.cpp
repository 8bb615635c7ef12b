/*
 * Drives the enchant screen with a price table, a secretary and a bag of the test's own, and
 * checks what it shows and sends. The constructor sets the table; pickHer fills the bag before her
 * record and opens the screen with her picked. From there a test picks a slot first and pieces
 * after it, for the pieces are chosen for a slot. figures() joins the progress and the cost, so
 * one comparison covers both.
 */
#include "FeatureTest.h"
#include "features/enchant/EnchantConst.h"
#include "features/login/LoginController.h"
#include "features/secr/SecrController.h"
#include "features/secr/SecrMessage.h"

namespace {

struct Enchant : FeatureTest {
    Enchant()
    {
        // Quality 3 has three levels, a price of 10 a point and thresholds of 100, 200 and 300.
        // Quality 4 claims nine levels, but only five count.
        Controller::login().enchantBuys = {
            {3, 3, 10, 100, 200, 300}, {3, 1, 1, 1}, {4, 9, 2'000'000'000, 1, 1, 1, 1, 1}, {5, 0, 1, 50}};
    }

    // Sixty materials of 50 points, two pieces each; she wears qualities 3, 4 and 0, and lacks the fourth.
    void pickHer()
    {
        // Junk has no enhancement value and takes no row, so material(0) is m0.
        std::vector<ItemInfoData> bag = {{.uuid = "junk", .ownCnt = 9}};
        for (int i = 0; i < 60; ++i) bag.push_back({.uuid = "m" + toText(i), .ownCnt = 2, .enhValuePer = 50});
        serverSays(GC_ITEM_DATA_LIST, with(bag, itemLayout));
        // 450 pays 100 and 200, which leaves 150 of the last 300.
        const SecrInfoData her{.id = Long(1),
                               .jobStatus = SecrConst::HAVE_SECR,
                               .items = {{.quality = 3, .enhProgress = 450}, {.quality = 4}, {}, {.quality = 3, .sctype = 2}}};
        serverSays(GC_SECR_DATA_LIST, Long(), with(std::vector{her}, secretaryLayout));
        View::Any::enchantBaseView().show();
        settle();
        tap(main + "btn_select");
        tap("enchant_select.char_list[0]");
    }
    std::string material(int index) const { return main + "enchant_list[" + toText(index) + "]"; }
    std::string figures() const { return reads(main + "power_text") + " " + reads(main + "money_text"); }
    void scrollTo(double position)
    {
        dynamic_cast<List&>(*findOnScreen(main + "enchant_list")).updateListPositionByPosition(position);
        frames(1);
    }

    const std::string main = "enchant_base.enchant_main.", slot = main + "char_spirits.item";
};

}  // namespace

TEST_F(Enchant, ProgressMakesLevels)
{
    const struct {
        int32_t quality, progress, level, within;
        const char* why;
    } rows[] = {{3, 99, 0, 99, "just short"},
                {3, 100, 1, 0, "a threshold is passed by reaching it, and the first row counts"},
                {3, 599, 2, 299, "thresholds add up"},
                {3, 1000, 3, 300, "the last level stays full"},
                {4, 99, 5, 1, "there are five levels at most"},
                {5, 99, 0, 0, "no levels"},
                {6, 99, 0, 0, "no row"}};
    for (const auto& row : rows) {
        EXPECT_EQ(EnchantConst::getEnchantLevelByEnhProgress(row.quality, row.progress), row.level) << row.why;
        EXPECT_EQ(EnchantConst::getCurProgressByEnhProgress(row.quality, row.progress), row.within) << row.why;
    }
}

TEST_F(Enchant, PiecesAreChosenUpToTheLastLevelAndOutliveScrolling)
{
    pickHer();
    for (const char* refused : {"2", "3"}) tap(slot + refused);
    EXPECT_FALSE(shows(main + "btn_Enchant"));
    tap(slot + "0");
    // Nothing is chosen yet, so this tap must send nothing: sent() at the end allows for one
    // message only.
    tap(main + "btn_Enchant");
    for (int index : {0, 0, 0}) tap(material(index));
    // The third tap finds no piece left: 150 + 2 * 50 = 250, and 100 points at 10 cost 1000.
    EXPECT_EQ(figures(), "250/300 1000");
    for (int index : {1, 1, 2}) tap(material(index));
    // One piece of m1 fills the 300, and the next two taps add nothing to the 1500.
    EXPECT_EQ(figures(), "已满级 1500");

    scrollTo(9999);
    EXPECT_EQ(reads(material(54) + ".count"), "2");
    scrollTo(0);
    tap(slot + "0");
    EXPECT_EQ(reads(material(0) + ".count"), "2/2");
    tap(material(1) + ".btn_remove");
    tap(material(2));
    tap(main + "btn_Enchant");
    const std::vector<EnchantMaterial> given = {{"m0", 2}, {"m2", 1}};
    EXPECT_EQ(sent(), message(CG_SECR_ENCHANT, Long(1), 0, with(given, enchantMaterialLayout)));
}

TEST_F(Enchant, OnlyThePickedSlotsAnswerRefillsTheScreen)
{
    pickHer();
    tap(slot + "0");
    tap(material(1));
    tap(slot + "1");
    tap(material(0));
    serverSays(GC_SECR_ENCHANT, Long(1), 0, 500, "better");
    settle();
    // The piece chosen for slot 0 is gone. 50 points at 2'000'000'000 need more than 32 bits.
    EXPECT_EQ(figures(), "已满级 100000000000");
    serverSays(GC_SECR_ENCHANT, Long(1), 1, 2, "better");
    settle();
    // Progress 2 passes two thresholds of 1. The choice is emptied, so the cost is 0 again.
    EXPECT_EQ(figures() + reads(main + "main_gs") + reads(material(0) + ".count"), "0/1 0中级强化2");
}
