/*
 * Drives head, item, list, tip and page-dot widgets with records and touches, then checks what
 * they show. A shared fixture feeds one secretary and one item to the controllers and lays a
 * ground on the screen's ui layer. The usual path is to build a named layout on the ground, wrap a
 * widget round it, give it a record, send touches phase by phase, and read the tip that came up on
 * the prompt layer. Stage, prompt layer and controllers are reached through global accessors, so a
 * touch left down or a tip left up carries over into the next step.
 */
#include "core/mvc/registry.h"
#include "core/sys/Global.h"
#include "core/ui/panels/Screen.h"
#include "features/bag/ItemController.h"
#include "features/pve/PveStageInfoData.h"
#include "features/secr/SecrController.h"
#include "features/tips/TipsNormalCharView.h"
#include "features/tips/TipsSkyBoxView.h"
#include "model/CurrencyConst.h"
#include "model/stageBattle.h"
#include "ui/UiTest.h"
#include "widgets/Gesture.h"
#include "widgets/PageBottom.h"
#include "widgets/Tips.h"
#include "widgets/cells.h"
#include "widgets/prices.h"
#include "widgets/tipPanels.h"

// With GALLERY=folder, pictures are written there.

namespace {

using enum engine::TouchPhase;

// Two lookups depend on these numbers: stored() finds the record by id 1, while a reward of type
// SECRETARY finds it by val 11, the tmpId. With exp 30 of 100 needed, the level bar comes to rest
// at 0.3.
const SecrInfoData lan{.id = Long(1),
                       .tmpId = 11,
                       .name = "苏岚",
                       .icon = "face_lan",
                       .quality = 8,
                       .star = 4,
                       .level = 32,
                       .exp = 30,
                       .levelNeedExp = 100,
                       .desc = "从不算错一分钱的财务总监，据说连做梦都在对账。"};
const PveCharterInfoData drake{.name = "德雷克", .level = 40, .icon = "face_drake", .quality = 10, .star = 5, .type = 1};
// This is the item the bag holds from the start. A reward of type ITEM with val 7 matches its id
// and borrows its icon and quality; 24 is the count a popped tip must report.
const ItemInfoData coffee{.id = 7,
                          .uuid = "c",
                          .name = "特调咖啡",
                          .icon = "item_coffee_3",
                          .ownCnt = 24,
                          .unlockLevel = 35,
                          .desc = "加班夜里的一杯温暖，奶油堆得比报表还高。使用后，一位秘书获得1500点经验。",
                          .sellPriceType = CurrencyConst::COIN,
                          .sellPrice = 1200,
                          .quality = 3};
const CompanyInfoData dawn{.name = "晨光贸易总公司", .icon = "elena", .border = "border_2", .level = 35};

// GoogleTest builds a new instance for each test, so the tests start with a fresh ground and the
// same two records loaded.
struct Widgets : UiTest {
    Widgets()
    {
        View::screen().ui->add(ground);
        ground->add(make<engine::Quad>(757, 1136, 0xF7EBD7));
        Controller::secr().gc_secr_data_list({}, {lan});
        Controller::item().gc_item_data_list({coffee});
    }
    ~Widgets() override
    {
        // Popped tips hang on the prompt layer, not under ground, so destroying ground would leave
        // them for the next test's tip() to find. They are hidden separately.
        ground->destroy();
        Tips::hideAll();
        Core::clear();
    }

    // Builds a group from a named layout, places it on the ground and runs one frame before
    // handing it back. Ground keeps it as a child, so callers may ignore the result. The default
    // place goes with touch(): a touch at 320, 520 lands 20 pixels inside the group's top left
    // corner.
    Ref<Group> put(const std::string& layout, double x = 300, double y = 500)
    {
        auto group = make<Group>();
        group->styleName(layout);
        group->move(x, y);
        ground->add(group);
        frames(1);
        return group;
    }
    // Sends a single phase, so a test can hold, stray or cancel in between. A began must be
    // followed by ended or cancelled before the next independent check.
    static void touch(engine::TouchPhase phase, Point at = {320, 520}) { engine::Stage::instance().touch(phase, at); }
    // Returns the last child of the prompt layer, the tip added most recently. The result is null
    // when the layer is empty or when that child is not a Tip, so naming a panel type checks the
    // kind of tip as well as its presence.
    template <class Tip = Group> static Tip* tip()
    {
        const auto& layer = View::screen().prompt;
        return dynamic_cast<Tip*>(layer->child(layer->childCount() - 1));
    }
    void shot(const std::string& name)
    {
        const char* folder = std::getenv("GALLERY");
        if (!folder) return;
        runFrames(1);
        // The inner parentheses matter: "/" + name makes a std::string first, whereas folder + "/"
        // would add two char pointers and not compile.
        testWindow().save(folder + ("/" + name));
    }
    static Value stored() { return Controller::secr().getSecrInfoDataBySecrId(lan.id); }

    // Initialised before the constructor body runs, which already adds it to the screen.
    Ref<engine::Container> ground = make<engine::Container>();
};

}  // namespace

TEST_F(Widgets, AGestureEndsWhatItHasBegunHoweverTheTouchEnds)
{
    // b began, e ended, c cancelled, m strays, n comes back, w waits past the first repeat, x ends the hold, o switches off
    const std::pair<std::string, std::string> rows[] = {
        {"be", "press release tap "},      {"bc", "press release "},
        {"bmnwe", "press release "},       {"bwe", "press 1 end release "},
        {"bwc", "press 1 end release "},   {"bwmwe", "press 1 end release "},
        {"bwxwe", "press 1 end release "}, {"bwebwe", "press 1 end release press 1 end release "},
        {"bowebe", "press release "},
    };
    // Each row records the callbacks in the order they fire and compares the whole text, so an
    // extra or missing call shows up as well as a wrong order. For "bwe" the hold reports repeat
    // 1, then its end, then the release, and no tap, since a hold that has repeated is not a tap.
    for (const auto& [steps, expected] : rows) {
        std::string heard;
        engine::Stage::instance().cancelTouchOn(&engine::Stage::instance());  // no press follows one of the row before
        auto group = put("bc_item");
        auto gesture = Gesture::on(*group);
        gesture->onPress = [&] { heard += "press "; };
        gesture->onRelease = [&] { heard += "release "; };
        gesture->onTap = [&] { heard += "tap "; };
        gesture->onRepeat = [&](int count) { heard += std::to_string(count) + " "; };
        gesture->onHoldEnd = [&] { heard += "end "; };
        for (char step : steps) {
            switch (step) {
            case 'b': touch(began); break;
            case 'e': touch(ended); break;
            case 'c': touch(cancelled); break;
            // Moves 31 pixels to the right of where the press began, enough to release it. In
            // "bmnwe" coming back, waiting and lifting then add nothing.
            case 'm': touch(moved, {351, 520}); break;
            case 'n': touch(moved); break;
            // Long enough for repeat 1 but not for repeat 2. The count starts again with a new
            // press, as "bwebwe" expects 1 twice.
            case 'w': frames(33); break;
            case 'x': gesture->endHold(); break;
            // Switching off during a press releases it at once, and the later presses of "bowebe"
            // stay silent.
            case 'o': gesture->enabled(false); break;
            }
        }
        EXPECT_EQ(heard, expected) << steps;
        group->destroy();
    }
}

TEST_F(Widgets, AHeadShowsEachKindOfRecordAndNothingOfTheOneBefore)
{
    auto head = make<SecretaryHeadProxy>(put("secr_head_140"));
    const std::pair<Value, std::string> rows[] = {
        {stored(), "face_base_3 face_lan face_Q_8 char_type_0 unit_stars_4 32"},
        {Value::of(dawn), "face_base_3 face_elena border_2   35"},
        {Value::of(drake), "face_base_4 face_drake face_Q_10 char_type_1 unit_stars_5 40"},
        {Value::map({{"icon", "finn"}, {"border", "border_1"}}), "face_base_4 face_finn border_1   "},
        {Value::of(lan), "face_base_3 face_lan face_Q_8 char_type_0 unit_stars_4 32"},
        {{}, "face_base_3     "},
    };
    // One head takes all the records in turn, so a picture left from the row before would break
    // the match. Each of the five pictures adds its name and a space, even when empty: the company
    // has neither type nor stars, hence three spaces between border_2 and 35.
    for (const auto& [record, expected] : rows) {
        head->setData(record);
        std::string shown;
        for (const auto& image : {head->faceBase, head->faceImage, head->faceQuality, head->faceType, head->faceStars})
            shown += image->bg() + " ";
        EXPECT_EQ(shown + head->faceLv->text(), expected);
        EXPECT_EQ(head->faceQuality->width(), 140);
    }
    make<SecretaryHeadProxy>(put("price"))->setData(lan);  // a layout without any of its parts
}

TEST_F(Widgets, AHeldHeadShowsItsTipAndATapIsToldAfterwards)
{
    auto head = make<SecretaryHeadProxy>(put("secr_head", 0, 500));
    int taps = 0;
    // Counts a tap only if no tip is up at that moment, so taps reaching 1 proves the tip was
    // taken away before the callback ran.
    head->callBack = [&] { taps += !tip(); };
    head->isShowTips(true);
    touch(began, {50, 550});
    EXPECT_FALSE(tip());  // of nobody

    head->setData(stored(), true);
    touch(began, {50, 550});
    ASSERT_TRUE(tip<TipsCharPanel>());
    EXPECT_EQ(tip<TipsCharPanel>()->charName->text(), "苏岚+2");
    // The head stands at y 500, so a bottom edge at 480 puts the tip 20 pixels above it, flush
    // with the left side.
    EXPECT_EQ(std::pair(tip()->x(), tip()->y() + tip()->height()), std::pair(0.0, 480.0));
    shot("character_tip.png");
    touch(ended, {50, 550});
    EXPECT_EQ(taps, 1);

    head->setData(PveCharterInfoData{.normalDesc = "nameless"});
    touch(began, {50, 550});
    EXPECT_TRUE(tip<TipsCharPanel>());
    touch(ended, {50, 550});

    // The head is destroyed while still held, so no ended phase arrives to close the tip;
    // destruction itself has to do it.
    touch(began, {50, 550});
    head->targetGroup->destroy();
    EXPECT_FALSE(tip());
}

TEST_F(Widgets, EachLevelGainedFillsTheBarOnce)
{
    for (int32_t levels : {0, 2}) {
        auto head = make<SecretaryHead>(put("secr_head_exp"));
        head->setLevelData({.id = Long(9), .exp = 50});  // unknown
        // The bar must be full for about 16 frames per level gained: exactly 0 frames for no
        // level, 30 to 34 for two. The tolerance equals the number of levels, so a single full
        // frame fails the first case. It then rests at 30 / 100 = 0.3.
        head->setLevelData({.id = lan.id, .preExp = 10, .exp = 30, .petLevelReward = levels});
        int framesFull = 0;
        for (int frame = 0; frame < 70; ++frame, frames(1)) framesFull += head->exp_bar->num() == 1;
        EXPECT_NEAR(framesFull, levels * 16, levels);
        EXPECT_EQ(head->exp_bar->num(), 0.3);
    }
}

TEST_F(Widgets, ASquareShowsCountsAboveOneAndTipsOfWhatIsKnown)
{
    using namespace CurrencyConst;
    using Reward = RewardSimpleInfoData;
    auto square = make<ItemProxy>(put("item_slot"));
    square->tip(true);
    // The expected text is icon, quality, count and tip style. A count of 1 stays blank, and for
    // the tie dropCnt 1 decides, not ownCnt 5. Reward val 7 is in the bag, so icon and quality
    // come from there but the count 2 from the reward. Val 8 is not, so it shows its own icon,
    // takes quality 2 from vipLevel and gets no tip.
    const std::pair<Value, std::string> rows[] = {
        {Value::of(coffee), "item_coffee_3 item_Q_3 24 tips_item"},
        {{}, " item_Q_0  "},
        {Value::of(PveItemInfoData{.icon = "item_tie", .quality = 1, .ownCnt = 5, .dropCnt = 1}), "item_tie item_Q_1  tips_item"},
        {Value::of(Reward{.type = ITEM, .val = 7, .cnt = 2}), "item_coffee_3 item_Q_3 2 tips_item"},
        {Value::of(Reward{.type = ITEM, .val = 8, .icon = "item_vase", .cnt = 3, .vipLevel = 2}), "item_vase item_Q_2 3 "},
        {Value::of(Reward{.type = COIN, .cnt = 500}), "common_money_l.png item_Q_0 500 tips_border"},
        {Value::of(Reward{.type = SECRETARY, .val = 11, .cnt = 1}), "face_lan face_Q_8  tips_char"},
    };
    for (const auto& [record, expected] : rows) {
        square->setData(record);
        frames(1);
        touch(began);
        EXPECT_EQ(square->itemImage->bg() + " " + square->itemQuality->bg() + " " + square->itemNum->text() + " " +
                      (tip() ? tip()->styleName() : ""),
                  expected);
        touch(cancelled);
        EXPECT_FALSE(tip());
    }

    Value tapped;
    // The square still holds the secretary reward, which raised a tip a moment ago. With a
    // callback set the press raises none, and the tap hands over the record instead.
    square->callBackFun = [&](const Value& record) { tapped = record; };
    touch(began);
    EXPECT_FALSE(tip());
    touch(ended);
    EXPECT_EQ(tapped, square->data());
}

TEST_F(Widgets, AListShowsTheBagItselfAndScrollingTakesATipAway)
{
    layouts(R"(<List name="squares" x="300" y="500" width="80" height="200"/>)");
    auto* list = ground->add(make<List>());
    list->styleName("squares");
    list->setCellRender<ItemBaseCellTip>();
    // The bag is handed over before the three ties arrive, and only refresh() follows. Finding a
    // tie under the finger shows that the list reads the live bag and not a copy taken here.
    list->dataProvider(Controller::item().bagList());
    for (const char* uuid : {"a", "b", "d"}) Controller::item().gc_item_data_list({{.uuid = uuid, .icon = "item_tie"}});
    list->refresh();
    frames(2);
    touch(began, {320, 620});
    ASSERT_TRUE(tip<TipsItemPanel>());
    EXPECT_EQ(tip<TipsItemPanel>()->bcItem_itemImage->bg(), "item_tie");
    // Dragging 60 pixels up turns the hold into a scroll, which must drop the tip before the
    // finger lifts.
    touch(moved, {320, 560});
    EXPECT_FALSE(tip());
    touch(ended, {320, 560});
}

TEST_F(Widgets, APoppedTipCountsWhatTheBagHoldsAndGoesWithATap)
{
    ItemInfoData offered = coffee;
    offered.ownCnt = 0;
    Tips::popItemTips(Value::of(offered));
    // Measured before the second pop, because tip() then returns the newer panel.
    const double plain = tip()->height();
    Tips::popItemTips(Value::of(offered), 4);
    // The record passed in says 0, so 24 can only come from the bag. The extra argument 4 counts
    // from zero and reads as the 5th in the text, and that line makes the panel more than 20
    // pixels taller.
    EXPECT_EQ(tip<TipsItemPanel>()->itemOwn->text(), "拥有：24");
    EXPECT_NE(tip<TipsItemPanel>()->itemGetway->text().find("本月第5次签到时获得"), std::string::npos);
    EXPECT_GT(tip()->height(), plain + 20);
    shot("item_tip.png");
    finger({{378, 568}});
    EXPECT_EQ(View::screen().prompt->childCount(), 0u);
}

TEST_F(Widgets, ABorderedTipWrapsStaysInTheWindowAndOutlivesItsScreen)
{
    auto screen = put("item_slot", 100, 100);
    Tips::showBorderTips(*screen, 600, 0, "短");
    // This tip hangs under screen, where tip() does not look, and its bounds must be read before
    // screen is destroyed. The next call then has to work although the earlier tip went with its
    // parent.
    const Rect small = screen->child(screen->childCount() - 1)->boundsIn(nullptr);
    screen->destroy();
    Tips::showBorderTips(*View::screen().prompt, 600, 300, coffee.desc + "<br>第二段");
    // Asked for x 600, the long text is shifted so that its right edge stays 20 pixels inside the
    // window. Its width is capped at 524, so it wraps to more than 4 * 24 = 96 pixels in height.
    EXPECT_EQ(tip()->x() + tip()->width(), Global::WIN_WIDTH - 20);
    EXPECT_LT(small.x, Global::WIN_WIDTH - 240);
    EXPECT_LE(tip()->width(), 524);
    EXPECT_GT(tip()->height(), 4 * 24);
    shot("border_tip.png");
}

TEST_F(Widgets, PageDotsAreHiddenShownAndTapped)
{
    auto* dots = ground->add(make<PageBottom>());
    std::vector<int32_t> tapped;
    dots->touchPoint = [&](int32_t index) { tapped.push_back(index); };
    // The last count wins: after INT32_MAX the row must still come down to five dots.
    for (int32_t pages : {8, INT32_MAX, 5}) dots->totalPage(pages);
    dots->updateCurPage(2);
    // The first tap falls just inside the right end and reports index 4, the fifth page counted
    // from zero. The second, 15 pixels beyond the end, must report nothing.
    for (double x : {dots->bottomWidth() - 1, dots->bottomWidth() + 15}) finger({{x, 12}});
    EXPECT_EQ(tapped, std::vector{4});
    // The samples lie 29 pixels apart. Only the middle one differs, so updateCurPage(2) marks the
    // second dot, counting from one.
    EXPECT_NE(pixelAt(12, 12), pixelAt(41, 12));
    EXPECT_EQ(pixelAt(12, 12), pixelAt(70, 12));
}

// Lays the widgets out in rows for a picture; the checks at the end concern only which of the two
// tip views is open.
TEST_F(Widgets, AllStandSideBySide)
{
    double x = 20;
    for (const char* layout : {"secr_head_140", "secr_head", "secr_head_84", "secr_head_74", "secr_head_exp"}) {
        auto head = make<SecretaryHead>(put(layout, x, 20));
        head->setData(stored());
        x += head->targetGroup->width() + 16;
    }
    make<SecretaryBattleHeadProxy>(put("secr_head_84", x, 20));
    put("no_char_stageparty", 20, 180);
    auto* row = ground->add(make<CharSelectBaseCell>());
    row->move(520, 180);
    row->data(Value::of(drake));
    x = 60;
    for (const char* layout : {"company_head", "company_head_level", "company_head_74"})
        make<SecretaryHeadProxy>(put(layout, x += 116, 180))->setData(dawn);
    ground->add(Tools::getItem(coffee))->move(20, 340);
    x = 20;
    for (int32_t type : {0, 4, 6, 9, 10})
        make<ItemProxy>(put("item_slot", x += 90, 340))
            ->setData(RewardSimpleInfoData{.type = type, .val = 11, .cnt = type == 6 ? 128400 : 10 - type});
    for (bool isShort : {false, true}) {
        showPrice(put("price", 20 + isShort * 150, 440), CurrencyConst::COIN, 128400, isShort);
        showPrice(put("price_pill", 320 + isShort * 150, 440), CurrencyConst::YUANBAO, 128400, isShort);
    }
    shot("widgets.png");

    View::tipsNormalCharView().show();
    View::tipsNormalCharView().setData(dawn);
    frames(20);
    shot("company_tip.png");
    View::tipsSkyBoxView().show();
    View::tipsSkyBoxView().setData({.moneyCnt = 3600});
    frames(20);
    shot("chest_tip.png");
    // Nothing closed the company tip explicitly; showing the chest tip did. A tap near the
    // window's corner then closes the chest tip, with 20 frames allowed before it is checked.
    EXPECT_FALSE(View::tipsNormalCharView().isOpen());
    finger({{5, 5}});
    frames(20);
    EXPECT_FALSE(View::tipsSkyBoxView().isOpen());
}
