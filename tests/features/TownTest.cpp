/*
 * Builds a small town from data put straight into the controllers, then scrolls it, touches it and
 * sends it notices. The fixture changes global state, the window's width and the shown scene, and
 * takes both back in its destructor. Several tests walk through a table of rows on one and the
 * same town, so what a row leaves behind is there for the next one, and the notices test counts on
 * that.
 */
#include "FeatureTest.h"
#include "core/res/Resource.h"
#include "core/sys/Global.h"
#include "core/ui/panels/Screen.h"
#include "features/login/LoginController.h"
#include "features/player/CommonController.h"
#include "features/player/HumanController.h"
#include "features/town/FunctionList.h"
#include "features/town/MainSceneView.h"
#include "features/town/MainView.h"

namespace {

// A company of level 9 in a window of 640, before a street of 2000.
struct Town : FeatureTest {
    Town()
    {
        Global::WIN_WIDTH = 640;
        Controller::human().saveHumanDataDic({.icon = "lan", .border = "border_1", .level = 9, .levelNeedExp = 1, .maxPhy = 1},
                                             "");
        Controller::login().buildDataList = {house(1, 1000), house(4, 100), house(13, 1800)};
        View::mainScene().show();
        frames(1);
    }
    ~Town() override
    {
        // The views go first, while the width that they were built for still holds.
        leave();
        Global::WIN_WIDTH = width;
    }

    static LoginFunctionInfoData house(int32_t id, int32_t x)
    {
        return {.id = id, .icon = "build_shop", .right = 1, .visable = 1, .x = x, .y = 500, .openLevel = 1};
    }
    static void leave()
    {
        View::screen().setCurrentBackGround(nullptr, false);
        View::mainView().destroy();
        View::mainScene().destroy();
    }
    static MainScene& town() { return *View::mainScene().content(); }

    // Keeps the width from before the test. Members are initialized before the constructor's body
    // runs, so this is read before the body sets 640.
    const int32_t width = Global::WIN_WIDTH;
};

TEST_F(Town, ScrollsToABuildingWithinTheStreet)
{
    // A building is brought to the middle, at 320: the one at 1000 needs -680. The one at 100
    // would need 220 and stops at 0, the one at 1800 would need -1480 and stops at 640 - 2000 =
    // -1360. Nothing has the id 99, so the street stays where it was and no arrival is told.
    for (auto [id, x] : {std::pair(1, -680), {4, 0}, {13, -1360}, {99, -1360}}) {
        int arrivals = 0;
        town().moveMainScene(id, true, [&] { ++arrivals; });
        frames(20);
        EXPECT_EQ(town().x(), x) << id;
        EXPECT_EQ(arrivals, id != 99) << id;
    }
}

TEST_F(Town, TheLevelOpensABuildingAndNotItsLock)
{
    struct {
        int32_t right, visable, openLevel;
        bool lock, plate, opens;
    } rows[] = {{1, 1, 9, false, true, true},
                {0, 1, 9, true, true, true},
                {1, 1, 10, false, true, false},
                {1, 2, 1, false, false, true},
                {0, 0, 1, false, false, false}};
    // Brings the street to 0, so that the touch at 200, 600 lands on building 4, which is placed
    // at 100, 500.
    town().moveMainScene(4, false);
    for (const auto& row : rows) {
        SCOPED_TRACE(&row - rows);
        LoginFunctionInfoData post = house(4, 100);
        post.right = row.right;
        post.visable = row.visable;
        post.openLevel = row.openLevel;
        Controller::login().gc_login_update(post);
        // Set back in each row, or the 4 of an earlier row would pass for an opening in this one.
        FunctionList::functionID = 0;
        finger({{200, 600}});
        EXPECT_EQ(FunctionList::functionID, row.opens ? 4 : 0);
        // An opened panel is closed before the marks on the building are looked at and before the
        // next row's touch.
        PanelView::closeAll();
        EXPECT_EQ(shows("build4.lock"), row.lock);
        EXPECT_EQ(shows("build4.dot"), false);
        EXPECT_EQ(town().getBuildByID(4)->child(size_t(2))->visible(), row.plate);
    }
}

TEST_F(Town, NoticesLightTheirDots)
{
    // The order of the rows matters. The second names just notice 2, and mail, lit by the first
    // row, stays lit, while sign and activity go out. In the last row 10 comes with a 2 instead of
    // a 1, and mail goes out.
    struct {
        std::vector<LoginCommonInfoData> notices;
        std::string lit;
    } rows[] = {
        {{{10, 1}, {3, 1}, {1, 1}, {7, 1}}, "mail sign activity "},  // there is no lucky draw in this town
        {{{2, 1}}, "mail daily "},                                   // the middle bar forgets what a list does not name
        {{{4, 1}, {6, 0}, {3, 1}, {3, 0}}, "mail daily "},           // the last word holds
        {{{5, 1}, {10, 2}, {2, 0}}, "guild "},
    };
    const std::pair<std::string, std::string> dots[] = {{"mail", "build4.dot"},
                                                        {"guild", "build13.dot"},
                                                        {"sign", "main_middle.btn_small0_dot"},
                                                        {"activity", "main_middle.btn_small2_dot"},
                                                        {"daily", "main_down.everyday_dot"}};
    for (const auto& row : rows) {
        Controller::common().gc_notice_list(row.notices);
        std::string lit;
        // The names are joined in the order of dots, each with a blank after it, and the expected
        // texts are written the same way.
        for (const auto& [name, path] : dots)
            if (shows(path)) lit += name + " ";
        EXPECT_EQ(lit, row.lit);
    }
}

TEST_F(Town, WithoutChargingTheActivitiesMoveUp)
{
    const double second = View::mainView().mainMiddlePanel().btnSmall1->x();
    leave();
    // The scene is built while the setting is 0, and the old value returns right after, so that no
    // other test runs without charging.
    const int32_t before = std::exchange(Resource::settings.OPENCHARGE, 0);
    View::mainScene().show();
    Resource::settings.OPENCHARGE = before;
    frames(1);
    EXPECT_FALSE(shows("main_top.diamond_plus"));
    // The touch goes to the place that the second button had in the town with charging. The
    // activities, otherwise at the third button, now answer there.
    finger({{second + 38, 160}});
    EXPECT_EQ(sent(), message(CG_ACTIVITY_LIST));
}

TEST_F(Town, OnlyANumberThatChangesPulses)
{
    // Lets any pulse from the building of the town die down, so that the one measured below comes
    // from the update. Diamonds are sent with the value that they already have.
    frames(20);
    Controller::human().updateHumanData<KeyValuePairData>({{HumanConst::GOLD, 150}, {HumanConst::DIAMOND, 0}});
    frames(4);
    EXPECT_GT(findOnScreen("main_top.money_text")->scaleX(), 1.1);
    EXPECT_EQ(findOnScreen("main_top.diamond_text")->scaleX(), 1);
    frames(20);
    EXPECT_EQ(findOnScreen("main_top.money_text")->scaleX(), 1);
}

}  // namespace
