#include "UiTest.h"
#include "core/alert/Alert.h"
#include "core/alert/dialogs.h"
#include "core/mvc/registry.h"
#include "core/ui/panels/EffectManager.h"
#include "core/ui/panels/PanelView.h"
#include "core/ui/panels/Screen.h"

namespace {

// Panels without components; what happens to them is told.
struct Panel : BasePanel {
    Panel(const char* name, PanelType type, PanelEffect effect) : BasePanel("test_panel", uint32_t(*name))
    {
        panelType(type);
        panelEffectType = effect;
    }
};

struct PanelsTest : UiTest {
    PanelsTest()
    {
        layouts(R"(<Group name="test_panel" width="200" height="200"/>)");
        Core::subscribeNotification(NotificationConst::NOTIFY_OPEN_PANEL_EFFECT_COMPLETE, opened);
        Core::subscribeNotification(NotificationConst::NOTIFY_HIDE_PANEL_EFFECT_COMPLETE, closed);
    }
    ~PanelsTest() override
    {
        View::screen().panel->closeAll();
        frames(200);
        Core::unsubscribeNotification(NotificationConst::NOTIFY_OPEN_PANEL_EFFECT_COMPLETE, opened);
        Core::unsubscribeNotification(NotificationConst::NOTIFY_HIDE_PANEL_EFFECT_COMPLETE, closed);
    }

    // The open panels from back to front, "|" where the mask stands.
    static std::string stack()
    {
        std::string names;
        const PanelLayer& layer = *View::screen().panel;
        for (size_t i = 0; i < layer.childCount(); ++i) {
            auto* panel = dynamic_cast<BasePanel*>(layer.child(i));
            names += panel ? char(panel->UID) : '|';
        }
        return names;
    }

    std::string told;
    Core::Observer opened = [this](const Notification& note) { told += '+', told += char(note.body.as<BasePanel>().UID); };
    Core::Observer closed = [this](const Notification& note) { told += '-', told += char(note.body.as<BasePanel>().UID); };
};

}  // namespace

TEST_F(PanelsTest, TheLastRequestWins)
{
    // A show, then all orders of four steps: show, hide, a moment in which a transition is under way, a long one.
    const auto pass = [](int steps) {
        while (steps-- > 0) engine::Loop::instance().step(0.15);
    };
    for (int order = 0; order < 4 * 4 * 4 * 4; ++order) {
        auto panel = make<Panel>("a", PanelType::dialog, PanelEffect::zoom);
        auto other = make<Panel>("b", PanelType::notice, PanelEffect::slide);
        std::string steps;
        bool isWanted = true;
        panel->show();
        for (int rest = order, step = 0; step < 4; ++step, rest /= 4) {
            steps += "shml"[rest % 4];
            if (rest % 4 == 0) panel->show(), isWanted = true;
            if (rest % 4 == 1) panel->hide(), isWanted = false;
            if (rest % 4 == 2) other->show(), pass(1);
            if (rest % 4 == 3) pass(4);
        }
        pass(16);
        ASSERT_EQ(panel->isShown(), isWanted) << steps;
        ASSERT_EQ(View::screen().panel->hasShow('a'), isWanted) << steps;
        if (isWanted) {
            ASSERT_TRUE(panel->alpha() == 1 && panel->scaleX() == 1 && panel->touchable()) << steps;
        }
        panel->destroy();
        other->destroy();
        ASSERT_EQ(stack(), "");
        ASSERT_FALSE(EffectManager::instance().isPlayingPanelEffect());
    }
}

TEST_F(PanelsTest, StandByTheirTypeAboveOneMask)
{
    auto page = make<Panel>("1", PanelType::page, PanelEffect::none),
         dialog = make<Panel>("2", PanelType::dialog, PanelEffect::none);
    auto prompt = make<Panel>("3", PanelType::prompt, PanelEffect::none),
         notice = make<Panel>("4", PanelType::notice, PanelEffect::none);
    auto another = make<Panel>("x", PanelType::dialog, PanelEffect::none);
    struct {
        Ref<Panel> shown;
        const char* stack;
    } rows[] = {{prompt, "|3"}, {notice, "3|4"}, {dialog, "23|4"}, {another, "x3|4"}, {page, "|1"}, {dialog, "1|2"}};
    for (auto& row : rows) {
        row.shown->show();
        EXPECT_EQ(stack(), row.stack);
    }
    EXPECT_TRUE(View::screen().panel->getIsTopPanelByType(PanelType::dialog));
    finger({{5, 5}});  // on the mask
    EXPECT_EQ(stack(), "|1");
    finger({{5, 5}});  // pages stay
    EXPECT_EQ(stack(), "|1");
    EXPECT_EQ(told, "-2-x-3-4-2");
}

TEST_F(PanelsTest, WaitForTheTransitionThatPlays)
{
    auto a = make<Panel>("a", PanelType::dialog, PanelEffect::slide), b = make<Panel>("b", PanelType::prompt, PanelEffect::none),
         c = make<Panel>("c", PanelType::notice, PanelEffect::zoom);
    a->show();
    b->show();
    c->show();
    a->hide();
    EXPECT_EQ(stack(), "|a");
    EXPECT_TRUE(EffectManager::instance().isMoveing('a'));
    EXPECT_TRUE(EffectManager::instance().isMoveing('c'));
    frames(18);  // the slide is over: closings go first
    EXPECT_EQ(told, "+a");
    frames(17);
    EXPECT_EQ(told, "+a-a");
    EXPECT_EQ(stack(), "b|c");
    frames(15);
    EXPECT_EQ(told, "+a-a+c");
    View::screen().panel->closeAll();
    frames(30);
    EXPECT_EQ(told, "+a-a+c-b-c");
}

// A screen that asks the server first.
TEST_F(PanelsTest, WhatAScreenHearsAndTimesEndsWithIt)
{
    struct ScreenPanel : BasePanel {
        ScreenPanel() : BasePanel("test_panel", 's') {}
        void configUI() override { panelEffectType = PanelEffect::zoom; }
    };
    struct Mail : PanelScreen<ScreenPanel> {
        void request() override { hear(NotificationConst::OPEN_MAIL, {this, &Mail::open}); }
        void opened() override
        {
            log += "opened ";
            hear(NotificationConst::OPEN_SHOP, [this] { log += "heard "; });
            every(100, [this] { log += "tick "; });
        }
        void settled() override { log += "settled "; }
        void closing() override { log += "closing "; }
        void closed() override { log += "closed "; }
        std::string log;
    };
    auto mail = make<Mail>();
    mail->show();
    frames(5);
    EXPECT_EQ(stack(), "");
    mail->close();  // before the answer
    notify(NotificationConst::OPEN_MAIL);
    EXPECT_EQ(stack(), "");
    EXPECT_EQ(std::exchange(mail->log, ""), "closing ");

    mail->show();
    notify(NotificationConst::OPEN_MAIL);
    EXPECT_EQ(stack(), "|s");
    notify(NotificationConst::OPEN_SHOP);
    clock.advance(100);
    frames(1);
    PanelView::closeAll();  // in the middle of its opening
    notify(NotificationConst::OPEN_SHOP);
    frames(50);
    EXPECT_EQ(mail->log, "opened heard tick closing closed ");
    mail->destroy();
}

TEST_F(PanelsTest, DialogsInARowKeepTheirOwnButtons)
{
    std::string answers;
    Alert::messageBox("one", "text", {"no", "yes"}, [&](int button) {
        answers += "one" + toText(button) + " ";
        Alert::messageBox("two", "text", {"ok"}, [&](int button) { answers += "two" + toText(button) + " "; });
    });
    Alert::showBuyOkBaseUI("pay", {"a", "b", "c"}, [&](int button) { answers += "pay" + toText(button) + " "; });
    frames(60);
    MessageBoxPanel& box = View::messageBoxView().panel();
    BuyOKBasePanel& buy = View::buyOKBaseView().panel();
    EXPECT_TRUE(buy.btns(2));
    EXPECT_FALSE(box.btns(2));
    auto tap = [&](const Ref<Button>& button) {
        const Rect place = button->boundsIn(nullptr);
        finger({{place.x + 20, place.y + 20}});
    };
    tap(buy.btns(2));  // closes them all
    frames(60);
    EXPECT_EQ(stack(), "");

    Alert::messageBox("one", "text", {"no", "yes"}, [&](int button) {
        answers += "one" + toText(button) + " ";
        Alert::messageBox("two", "text", {"ok"}, [&](int button) { answers += "two" + toText(button) + " "; });
    });
    frames(60);
    tap(box.btns(1));
    EXPECT_EQ(box.textTitle->text(), "one");  // while it closes
    frames(60);
    EXPECT_EQ(box.textTitle->text(), "two");
    EXPECT_FALSE(box.btns(1));
    tap(box.btns(0));
    frames(60);
    EXPECT_EQ(answers, "pay2 one1 two0 ");

    Alert::messageBox("three", "text");  // nothing to press: the mask closes it
    frames(60);
    EXPECT_FALSE(box.btns(0));
    finger({{5, 5}});
    frames(60);
    EXPECT_EQ(stack(), "");
    EXPECT_EQ(answers, "pay2 one1 two0 ");
}

TEST_F(PanelsTest, AServersDialogIsAnsweredByItsButtons)
{
    std::string answers;
    auto before =
        std::exchange(Alert::answerDialog, [&](int option, const std::string& tag) { answers += tag + toText(option) + " "; });
    struct {
        int options, button;
        const char* answer;
    } rows[] = {{3, 0, "t2 "}, {3, 1, "t1 "}, {1, 0, ""}, {4, 0, ""}, {5, 0, ""}, {5, 1, "t1 "}, {7, 2, ""}};
    for (auto& row : rows) {
        answers.clear();
        Alert::showCostConfirm("pay?", row.options, "t");
        frames(30);
        Ref<Button> button = View::buyOKBaseView().panel().btns(row.button);
        button->onClick(*button);
        frames(30);
        EXPECT_EQ(answers, row.answer) << row.options << " " << row.button;
    }
    Alert::answerDialog = before;
}

TEST_F(PanelsTest, AFloodOfToastsIsOverInHalfAMinute)
{
    Alert::showTexts(std::vector<std::string>(5000, "news"));
    frames(30);
    EXPECT_FALSE(View::screen().prompt->boundsIn(nullptr).empty());
    frames(870);
    EXPECT_TRUE(View::screen().prompt->boundsIn(nullptr).empty());
}

TEST_F(PanelsTest, WaitingEndsByItself)
{
    auto isWaiting = [] { return View::screen().prompt->childCount() > 0 && !View::screen().prompt->boundsIn(nullptr).empty(); };
    Alert::delayWait(1);
    frames(20);
    Alert::close();
    frames(40);
    EXPECT_FALSE(isWaiting());
    Alert::wait("", 0.2, 2);
    frames(30);
    EXPECT_TRUE(isWaiting());
    Alert::wait("", 0.2, 2);  // from now on
    frames(50);
    EXPECT_TRUE(isWaiting());
    frames(20);
    EXPECT_FALSE(isWaiting());
}
