/*
 * Checks which panels stand on the screen, in what order, and what their screens are told, while
 * transitions, server answers and dialogs cross each other. A test shows or closes panels, steps
 * frames so that transitions run, then compares short texts: stack() for what is open, told for
 * finished transitions, and a screen's log for its hooks. Panels without a transition change at
 * once, so tests about order alone need no frames. The layer, the effect manager and the dialogs
 * are shared, so the fixture closes everything and lets it finish before it stops listening.
 */
#include <set>

#include "UiTest.h"
#include "core/alert/Alert.h"
#include "core/alert/dialogs.h"
#include "core/mvc/registry.h"
#include "core/ui/panels/EffectManager.h"
#include "core/ui/panels/PanelView.h"
#include "core/ui/panels/Screen.h"
#include "devkit/driver/components.h"

namespace {

// Panels without components; what happens to them is told.
struct Panel : BasePanel {
    // The first letter of the name becomes the UID, which stack() and the observers turn back into
    // a character. Panels that are open together need different first letters.
    Panel(const char* name, PanelType type, PanelEffect effect) : BasePanel("test_panel", uint32_t(*name))
    {
        panelType(type);
        panelEffectType = effect;
    }
};

// A screen that tells its hooks, and runs a deed once in one of them.
struct Teller : PanelView {
    explicit Teller(const char* name = "s", PanelEffect effect = PanelEffect::zoom) : name(name), effect(effect) {}
    // The type is no constructor argument: a subclass sets it in its own constructor, as Page does
    // below, before the panel is made.
    Ref<BasePanel> makePanel() override { return make<Panel>(name, type, effect); }
    void opened() override { tell("opened"); }
    void settled() override { tell("settled"); }
    void closing() override { tell("closing"); }
    void closed() override { tell("closed"); }
    void tell(const std::string& hook)
    {
        // The log is written before the deed runs, so hooks that the deed sets off appear after
        // this one. The deed is taken out first: if it leads to the same hook again, that one is
        // logged but does not repeat the deed.
        log += hook + " ";
        if (hook == when) std::exchange(deed, nullptr)(*this);
    }

    const char* name;
    PanelEffect effect;
    PanelType type = PanelType::dialog;
    std::string log, when;
    Callback<void(Teller&)> deed;
};

struct PanelsTest : UiTest {
    PanelsTest()
    {
        // Must be registered before a panel with this style is made. A panel of 200 by 200 leaves
        // the corner at (5, 5) to the mask.
        layouts(R"(<Group name="test_panel" width="200" height="200"/>)");
        Core::subscribeNotification(NotificationConst::NOTIFY_OPEN_PANEL_EFFECT_COMPLETE, opened);
        Core::subscribeNotification(NotificationConst::NOTIFY_HIDE_PANEL_EFFECT_COMPLETE, closed);
    }
    ~PanelsTest() override
    {
        // Observers still listen while the last transitions end. They refer to this fixture, so
        // they have to be unsubscribed before it goes.
        View::screen().panel->closeAll();
        frames(200);
        Core::unsubscribeNotification(NotificationConst::NOTIFY_OPEN_PANEL_EFFECT_COMPLETE, opened);
        Core::unsubscribeNotification(NotificationConst::NOTIFY_HIDE_PANEL_EFFECT_COMPLETE, closed);
    }

    // The open panels from back to front, "|" where the mask stands.
    static std::string stack()
    {
        std::string names;
        // A later child stands in front. A child that is no BasePanel is taken for the mask, so
        // "3|4" is panel 3, the mask, then panel 4.
        const PanelLayer& layer = *View::screen().panel;
        for (size_t i = 0; i < layer.childCount(); ++i) {
            auto* panel = dynamic_cast<BasePanel*>(layer.child(i));
            names += panel ? char(panel->UID) : '|';
        }
        return names;
    }

    std::string told;
    // Adds two characters, a plus for a finished opening and the panel's letter; the other
    // observer does the same with a minus for closings.
    Core::Observer opened = [this](const Notification& note) { told += {'+', char(note.body.as<BasePanel>().UID)}; };
    Core::Observer closed = [this](const Notification& note) { told += {'-', char(note.body.as<BasePanel>().UID)}; };
};

}  // namespace

TEST_F(PanelsTest, TheLastRequestWins)
{
    // A show, then all orders of four steps: show, hide, a moment in which a transition is under way, a long one.
    const auto pass = [](int steps) {
        while (steps-- > 0) engine::Loop::instance().step(0.15);
    };
    // The number is read as four digits to base 4, lowest first, each picking a letter of "shml".
    // 6 has the digits 2, 1, 0, 0 and gives "mhss": a moment, hide, show, show.
    for (int order = 0; order < 4 * 4 * 4 * 4; ++order) {
        auto panel = make<Panel>("a", PanelType::dialog, PanelEffect::zoom);
        auto other = make<Panel>("b", PanelType::notice, PanelEffect::slide);
        std::string steps;
        bool isWanted = true;
        panel->show();
        for (int rest = order, step = 0; step < 4; ++step, rest /= 4) {
            steps += "shml"[rest % 4];
            if (rest % 4 == 0) panel->show();
            if (rest % 4 == 1) panel->hide();
            // Another panel asks for the screen as well, so that requests have to wait for a
            // transition which is not their own.
            if (rest % 4 == 2) other->show();
            // Only a show or a hide changes what is wanted; the other two let 0.15 or 0.6 seconds
            // pass.
            if (rest % 4 < 2)
                isWanted = rest % 4 == 0;
            else
                pass(rest % 4 == 2 ? 1 : 4);
        }
        // 2.4 seconds, for all that still waits to play out.
        pass(16);
        ASSERT_EQ(panel->isShown(), isWanted) << steps;
        ASSERT_EQ(View::screen().panel->hasShow('a'), isWanted) << steps;
        if (isWanted) {
            // A transition that was cut short must not leave the panel faint, small or deaf to
            // touches.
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
    // Dialogs stand behind prompts and prompts behind notices, whatever the order of showing, and
    // the mask is right below the front panel. A second dialog takes the place of the first, and a
    // page closes everything that was open.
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
    // Without a transition no opening is told, but closings are: 2 gave way to x, then the page
    // closed 4, 3 and x, and the mask closed 2 again.
    EXPECT_EQ(told, "-2-4-3-x-2");
}

TEST_F(PanelsTest, AMovingPageShowsNothingOfWhatTheWindowHidesAtRest)
{
    struct Page : BasePanel {
        Page() : BasePanel("test_page", 'p') { panelEffectType = PanelEffect::slide; }
    };
    // The map reaches from -130 to 770, more than the page's 640. While the page slides, the parts
    // outside would be seen beside it.
    layouts(R"(<Group name="test_page" width="640" height="1136">
                   <SkinImage name="base_image" bg="page_night"/>
                   <SkinImage name="map" bg="page_night" x="-130" width="900" height="1136"/>
               </Group>)");
    const auto page = make<Page>();
    const auto bounds = [&] { return std::pair(page->localBounds().x, page->localBounds().width); };
    page->show();
    frames(8);
    // In the middle of the slide the bounds are cut to the page. After 20 frames it is at rest and
    // the map has its full width again, until the hiding starts.
    EXPECT_EQ(bounds(), std::pair(0.0, 640.0));
    frames(12);
    EXPECT_EQ(bounds(), std::pair(-130.0, 900.0)) << "at rest nothing is cut, which would take time";
    page->hide();
    frames(8);
    EXPECT_EQ(bounds(), std::pair(0.0, 640.0));
}

TEST_F(PanelsTest, WaitForTheTransitionThatPlays)
{
    auto a = make<Panel>("a", PanelType::dialog, PanelEffect::slide), b = make<Panel>("b", PanelType::prompt, PanelEffect::none),
         c = make<Panel>("c", PanelType::notice, PanelEffect::zoom);
    a->show();
    b->show();
    c->show();
    a->hide();
    // While a slides in, the other two wait and its own hide() is put off too. A panel that waits
    // already counts as moving.
    EXPECT_EQ(stack(), "|a");
    EXPECT_TRUE(EffectManager::instance().isMoveing('a'));
    EXPECT_TRUE(EffectManager::instance().isMoveing('c'));
    frames(18);  // the slide is over: closings go first
    EXPECT_EQ(told, "+a");
    frames(17);
    EXPECT_EQ(told, "+a-a");
    // Once a has gone, b appears at once, having no transition, and c begins to open in the same
    // go. So b stands without ever being told as opened.
    EXPECT_EQ(stack(), "b|c");
    frames(15);
    EXPECT_EQ(told, "+a-a+c");
    View::screen().panel->closeAll();
    frames(30);
    // Closing goes from the front to the back.
    EXPECT_EQ(told, "+a-a+c-c-b");
}

// A screen that asks the server first.
TEST_F(PanelsTest, WhatAScreenHearsAndTimesEndsWithIt)
{
    struct ScreenPanel : BasePanel {
        ScreenPanel() : BasePanel("test_panel", 's') {}
        // PanelScreen makes the panel itself, so the effect is set here and not handed to a
        // constructor.
        void configUI() override { panelEffectType = PanelEffect::zoom; }
    };
    struct Mail : PanelScreen<ScreenPanel> {
        // Showing the screen only starts to listen; the panel opens when the notification arrives.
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
    // Closing ended the listening, so the late answer opens nothing. The hooks for closing run
    // even though the panel was never there.
    notify(NotificationConst::OPEN_MAIL);
    EXPECT_EQ(stack(), "");
    EXPECT_EQ(std::exchange(mail->log, ""), "closing closed ");

    mail->show();
    notify(NotificationConst::OPEN_MAIL);
    EXPECT_EQ(stack(), "|s");
    notify(NotificationConst::OPEN_SHOP);
    // The clock has to reach the interval and a frame has to pass for the timer to run.
    clock.advance(100);
    frames(1);
    PanelView::closeAll();  // in the middle of its opening
    notify(NotificationConst::OPEN_SHOP);
    frames(50);
    // There is no "settled", because the opening was cut short. The second OPEN_SHOP and the 50
    // frames after it add nothing: listening and timers ended with the screen.
    EXPECT_EQ(mail->log, "opened heard tick closing closed ");
    mail->destroy();
}

TEST_F(PanelsTest, AScreenThatGotNoAnswerAsksAgain)
{
    struct Shop : Teller {
        void request() override
        {
            // Listens before the failure below, so the first attempt leaves a listener behind.
            // Asking again must replace it, or one notification would be answered several times.
            hear(NotificationConst::OPEN_SHOP, [this] {
                log += "answer ";
                open();
            });
            if (++requests == 1) throw std::runtime_error("no connection");
        }
        int requests = 0;
    };
    auto shop = make<Shop>();
    EXPECT_THROW(shop->show(), std::runtime_error);
    shop->show();
    // The screen is still not open, so toggle() asks once more and does not close it.
    shop->toggle();
    notify(NotificationConst::OPEN_SHOP);
    shop->show();  // now it is there
    // Two calls of show() and the toggle asked; the show() of an open screen does not. One answer
    // for three requests shows that the older listeners are gone.
    EXPECT_EQ(shop->requests, 3);
    EXPECT_EQ(shop->log, "answer opened ");
    shop->destroy();
}

TEST_F(PanelsTest, OverABattleNoPageOpensButItsOwn)
{
    struct Page : Teller {
        Page() : Teller("s", PanelEffect::none) { type = PanelType::page; }
        void request() override
        {
            hear(NotificationConst::OPEN_MAIL, [this] {
                log += "answer ";
                open();
            });
        }
    };
    // Puts a battle in the background, which is what decides whether a page may open.
    const auto fight = [] {
        auto battle = make<BaseScene>();
        battle->sceneId = SceneId::battle;
        View::screen().setCurrentBackGround(battle);
    };
    auto page = make<Page>();
    auto dialog = make<Panel>("d", PanelType::dialog, PanelEffect::slide),
         menu = make<Panel>("m", PanelType::page, PanelEffect::none);
    menu->isOfBattle = true;

    // In the first round the battle is there when the answer comes. In the second the answer is
    // first: the page then waits behind the dialog's slide and has to be refused when its turn
    // comes.
    for (bool isQueuedBefore : {false, true}) {
        page->show();
        dialog->show();
        if (!isQueuedBefore) fight();
        notify(NotificationConst::OPEN_MAIL);
        if (isQueuedBefore) fight();
        frames(30);
        // Another answer must find nobody listening, hence a single "answer" in the log.
        notify(NotificationConst::OPEN_MAIL);
        EXPECT_EQ(std::exchange(page->log, ""), "answer closing closed ");
        EXPECT_EQ(stack(), "|d");
        // A page that is marked as belonging to the battle may open there, and closes the dialog
        // as any page does.
        menu->show();
        EXPECT_EQ(stack(), "|m");
        menu->hide();
        View::screen().setCurrentBackGround(nullptr);
    }
    // With the battle gone, the same page opens as usual, so the refusal has left nothing behind.
    page->show();
    notify(NotificationConst::OPEN_MAIL);
    EXPECT_EQ(stack(), "|s");
    page->destroy();
}

TEST_F(PanelsTest, AScreenMayDoAnythingInItsHooks)
{
    using Deed = void (*)(Teller&);
    const Deed show = [](Teller&it) { it.show(); }, close = [](Teller&it) { it.close(); },
               destroy = [](Teller&it) { it.destroy(); };
    // The log holds the hooks in order and the stack what is open at the end. In the first row the
    // show() asked for during the closing survives the destroy(); in the second the close() of the
    // hook is the later wish and cancels it.
    struct {
        const char* when;
        Deed deed;
        bool isAskedAgain;  // while it closes
        const char *log, *stack;
    } rows[] = {
        {"closed", destroy, true, "opened settled closing closed opened settled ", "|s"},
        {"closed", close, true, "opened settled closing closed closing closed ", ""},
        {"closed", show, false, "opened settled closing closed opened settled ", "|s"},
        {"closing", show, false, "opened settled closing closed opened settled ", "|s"},
        {"closing", destroy, false, "opened settled closing closed ", ""},
        {"opened", destroy, false, "opened closing closed ", ""},
        {"opened", close, false, "opened closing closed ", ""},
        {"settled", destroy, false, "opened settled closing closed ", ""},
    };
    for (const auto& row : rows) {
        for (PanelEffect effect : {PanelEffect::zoom, PanelEffect::none}) {
            // Without a transition the closing is over when close() returns, so there is no time
            // in between to ask again.
            if (row.isAskedAgain && effect == PanelEffect::none) continue;
            SCOPED_TRACE(testing::Message() << "row " << &row - rows << ", effect " << int(effect));
            auto screen = make<Teller>("s", effect);
            screen->when = row.when;
            screen->deed = row.deed;
            screen->show();
            frames(30);
            // In some rows the deed has already closed the screen. This must then add no second
            // "closing closed" to the log.
            screen->close();
            if (row.isAskedAgain) screen->show();
            frames(30);
            EXPECT_EQ(screen->log, row.log);
            EXPECT_EQ(stack(), row.stack);
            // The screen's own idea of being active has to agree with what the layer shows.
            EXPECT_EQ(screen->isActive(), !stack().empty());
            screen->destroy();
            EXPECT_EQ(stack(), "");
            EXPECT_FALSE(EffectManager::instance().isPlayingPanelEffect());
        }
    }
}

TEST_F(PanelsTest, AnAnswerOpensItsScreenUnlessThatWasJustLeft)
{
    struct Asker : Teller {
        using Teller::Teller;
        // Makes the refreshing of screens call sent(). The table expects that call to count for
        // less than one made directly: after refreshAll an answer does not reopen the screen,
        // after sent() it does.
        void refresh() override { PanelView::sent(); }
    };
    const struct {
        const char* meanwhile;
        std::function<void()> deed;
        bool opens;
    } rows[] = {
        {"nothing", [] {}, false},
        {"another screen has filled itself", PanelView::refreshAll, false},
        {"something was asked for", PanelView::sent, true},
        {"more time than an answer takes", [this] { clock.advance(10000); }, true},
    };
    const auto other = make<Asker>("o", PanelEffect::none);
    other->show();
    for (const auto& row : rows) {
        // A new screen for each case, without a transition, so that it has been left the moment
        // close() returns.
        const auto screen = make<Teller>("s", PanelEffect::none);
        screen->show();
        screen->close();
        row.deed();
        EXPECT_EQ(screen->openAnyway(), row.opens) << row.meanwhile;
        EXPECT_EQ(screen->isOpen(), row.opens) << row.meanwhile;
        screen->destroy();
    }
    other->destroy();
}

TEST_F(PanelsTest, NothingOfAPlayerIsLeftOnTheWayBackToLogin)
{
    struct Letter : Teller {
        void clear() override { tell("clear"); }
    };
    // Core makes and keeps this one, so that Core::clear() reaches it; the other screens here
    // belong to their tests.
    Letter& letter = Core::createObject<Letter>();
    auto list = make<Teller>("l");
    letter.when = "closing";
    // Asks for another screen in the middle of closing everything. It must not be there
    // afterwards.
    letter.deed = [&] { list->show(); };
    letter.show();
    // Holds the panel so that destroyed() can be read after the screen has let go of it.
    const Ref<engine::DisplayObject> panel = letter.content();
    PanelView::closeAll();
    Core::clear();
    EXPECT_EQ(letter.log, "opened closing closed clear ");
    EXPECT_TRUE(panel->destroyed());
    frames(30);
    EXPECT_EQ(stack(), "");
}

TEST_F(PanelsTest, AnyPanelMayCountAsTheTopmost)
{
    PanelLayer& layer = *View::screen().panel;
    // The Ref ends with this statement, so from here on the layer keeps the panel alive.
    make<Panel>("1", PanelType::page, PanelEffect::none)->show();
    make<Panel>("3", PanelType::prompt, PanelEffect::none)->show();
    layer.addTop('1');
    // addTop() changes which panel counts as the top, not where it stands: the prompt is still in
    // front.
    EXPECT_TRUE(layer.getIsTopPanelByType(PanelType::page));
    EXPECT_EQ(stack(), "1|3");
    make<Panel>("2", PanelType::dialog, PanelEffect::none)->show();
    // Another panel has opened, and the prompt, which stands in front, counts as the top again.
    EXPECT_TRUE(layer.getIsTopPanelByType(PanelType::prompt));
    EXPECT_EQ(stack(), "12|3");
}

TEST_F(PanelsTest, AGroupZoomsWhereItStands)
{
    auto group = make<Group>();
    group->styleName("test_panel");
    group->add(make<engine::Quad>(200, 200, 0));
    group->move(30, 40);
    // The second round shows that hiding leaves the group fit to be added and shown again.
    for (int time = 0; time < 2; ++time) {
        View::screen().prompt->add(group);
        EffectManager::showGroupEffect(*group);
        // It starts at a fifth of its size about its middle at (130, 140): 40 wide and high, from
        // 130 - 20 and 140 - 20.
        EXPECT_EQ(group->boundsIn(nullptr), (Rect{110, 120, 40, 40}));
        // This plays on its own and does not make panels wait.
        EXPECT_FALSE(EffectManager::instance().isPlayingPanelEffect());
        frames(14);
        EXPECT_EQ(group->boundsIn(nullptr), (Rect{30, 40, 200, 200}));
        EffectManager::hideGroupEffect(*group);
        frames(14);
        EXPECT_TRUE(!group->parent() && !group->destroyed());
    }
}

TEST_F(PanelsTest, WhoIsReplacedMayDestroyTheNewcomer)
{
    auto old = make<Teller>(), newcomer = make<Teller>("n");
    old->when = "closing";
    // Destroys the panel, not the screen. It happens while the old screen makes room, before the
    // newcomer has been opened.
    old->deed = [&] { newcomer->content()->destroy(); };
    old->show();
    frames(30);
    newcomer->show();
    frames(30);
    EXPECT_EQ(stack(), "");
    EXPECT_EQ(old->log, "opened settled closing closed ");
    // The screen has to make itself another panel in place of the destroyed one.
    newcomer->show();
    EXPECT_EQ(stack(), "|n");
    newcomer->destroy();
}

TEST_F(PanelsTest, APanelAskedForWhileItClosesKeepsItsTurn)
{
    auto first = make<Teller>("1"), second = make<Teller>("2");
    first->show();
    frames(30);
    first->close();
    first->show();
    second->show();
    frames(60);
    // The first screen comes back when its closing is over, and the second, asked for later, then
    // takes its place. Had the first lost its turn, it would be the one left.
    EXPECT_EQ(stack(), "|2");
    second->destroy();
}

TEST_F(PanelsTest, AnObserverThatFailsHoldsNobodyUp)
{
    const Core::Observer broken = [] { throw std::runtime_error("broken observer"); };
    Core::subscribeNotification(NotificationConst::NOTIFY_HIDE_PANEL_EFFECT_COMPLETE, broken);
    // Receives the exception's text, so that the failure can be checked here. It refers to this
    // test and is reset below before anything else runs.
    engine::setErrorHandler([&](const std::string&, const std::string& text) { told += text; });
    auto screen = make<Teller>("s", PanelEffect::none);
    screen->show();
    screen->close();
    engine::setErrorHandler(nullptr);
    // Has to go before the fixture's destructor closes the last panels, which would tell this
    // observer again.
    Core::unsubscribeNotification(NotificationConst::NOTIFY_HIDE_PANEL_EFFECT_COMPLETE, broken);
    EXPECT_EQ(told, "broken observer");
    screen->show();
    // The screen that was closing when the observer failed can still be opened.
    EXPECT_EQ(stack(), "|s");
    screen->destroy();
}

TEST_F(PanelsTest, ADialogThatClosesAnswersNoMore)
{
    std::string answers;
    // Each answer writes its own question, so the log tells which dialog took the tap. The text is
    // copied into the callback, which runs after ask() has returned.
    const auto ask = [&](const std::string& text) {
        Alert::close();
        Alert::showBuyOkBaseUI(text, {"ok"}, [&answers, text] { answers += text + " "; });
    };
    ask("one");
    frames(30);
    const Rect button = View::buyOKBaseView().panel().btns(0)->boundsIn(nullptr);
    const Point ok{button.x + 20, button.y + 20};
    engine::Stage::instance().touch(engine::TouchPhase::began, ok);
    // The dialog is replaced between press and lift at the same place. Neither may take this as a
    // click.
    ask("two");
    engine::Stage::instance().touch(engine::TouchPhase::ended, ok);
    frames(60);
    EXPECT_EQ(answers, "");
    ASSERT_TRUE(View::buyOKBaseView().isOpen());

    // A double tap, while a panel below keeps the dialog from moving.
    auto below = make<Panel>("b", PanelType::dialog, PanelEffect::slide);
    below->show();
    finger({ok});
    ask("three");
    // The slide of the panel below is still playing, so the third dialog cannot have come yet. The
    // second tap must neither answer "two" again nor count for "three".
    finger({ok});
    frames(60);
    EXPECT_EQ(answers, "two ");
    EXPECT_TRUE(View::buyOKBaseView().isOpen());
}

TEST_F(PanelsTest, DialogsInARowKeepTheirOwnButtons)
{
    std::string answers;
    Alert::messageBox("one", "text", {"no", "yes"}, [&](int button) {
        answers += "one" + toText(button) + " ";
        // Asks for the next dialog from inside the answer, while the same panel still shows the
        // first one.
        Alert::messageBox("two", "text", {"ok"}, [&](int button) { answers += "two" + toText(button) + " "; });
    });
    Alert::showBuyOkBaseUI("pay", {"a", "b", "c"}, [&](int button) { answers += "pay" + toText(button) + " "; });
    frames(60);
    MessageBoxPanel& box = View::messageBoxView().panel();
    BuyOKBasePanel& buy = View::buyOKBaseView().panel();
    EXPECT_TRUE(buy.btns(2));
    // Both dialogs are open with 2 and 3 buttons. A button that a dialog was not given is null and
    // not just hidden.
    EXPECT_FALSE(box.btns(2));
    // Measures the button when it is tapped, since its place depends on the dialog that is
    // showing.
    auto tap = [&](const Ref<Button>& button) {
        const Rect place = button->boundsIn(nullptr);
        finger({{place.x + 20, place.y + 20}});
    };
    // Writes "pay2 ". The message box goes as well, without an answer.
    tap(buy.btns(2));  // closes them all
    frames(60);
    EXPECT_EQ(stack(), "");

    Alert::messageBox("one", "text", {"no", "yes"}, [&](int button) {
        answers += "one" + toText(button) + " ";
        Alert::messageBox("two", "text", {"ok"}, [&](int button) { answers += "two" + toText(button) + " "; });
    });
    frames(60);
    tap(box.btns(1));
    // The panel must not take over the next text before it has gone from the screen; the change
    // comes with the next opening.
    EXPECT_EQ(box.textTitle->text(), "one");  // while it closes
    frames(60);
    EXPECT_EQ(box.textTitle->text(), "two");
    EXPECT_FALSE(box.btns(1));
    tap(box.btns(0));
    frames(60);
    EXPECT_EQ(answers, "pay2 one1 two0 ");

    Alert::messageBox("three", "text");  // nothing to press: the mask closes it
    frames(60);
    // A dialog without buttons can still be left by tapping the mask, and that calls nobody.
    EXPECT_FALSE(box.btns(0));
    finger({{5, 5}});
    frames(60);
    EXPECT_EQ(stack(), "");
    EXPECT_EQ(answers, "pay2 one1 two0 ");
}

TEST_F(PanelsTest, AServersDialogIsAnsweredByItsButtons)
{
    std::string answers;
    // The hook is static, so the earlier one is kept and put back at the end.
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
        // Calls the handler directly, so neither the place of the button nor a touch plays a part.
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
    // 900 frames of 33 ms are just under 30 seconds. That is more than five texts a frame, so they
    // cannot all take their turn one after another.
    frames(870);
    EXPECT_TRUE(View::screen().prompt->boundsIn(nullptr).empty());
}

TEST_F(PanelsTest, ToastsThatCameWhileTheWindowWasHiddenCanAllBeRead)
{
    engine::Loop::instance().activate(false);
    for (const char* text : {"one", "two", "three"}) Alert::showText(text);
    // Time goes on while the window is hidden. The toasts must not use up theirs before anybody
    // can see them.
    frames(60);
    engine::Loop::instance().activate(true);
    constexpr double sheetHeight = 56;
    // A toast is met in many frames; the set counts each text once.
    std::set<std::string> read;
    for (int frame = 0; frame < 100; ++frame, frames(1)) {
        if (!findOnScreen("toast")) continue;
        const auto& toasts = static_cast<const engine::Container&>(*findOnScreen("toast")->parent());
        for (size_t i = 0; i < toasts.childCount(); ++i) {
            read.insert(textOf(*toasts.child(i)));
            // Checked in each frame, so toasts may not overlap while they move either. The first
            // has no neighbour above, and the test of i keeps i - 1 from wrapping round.
            EXPECT_TRUE(i == 0 || toasts.child(i)->y() - toasts.child(i - 1)->y() >= sheetHeight);
        }
    }
    EXPECT_EQ(read.size(), 3u);
}

TEST_F(PanelsTest, WaitingEndsByItself)
{
    // A child alone is not enough: the layer may hold something that draws nothing.
    auto isWaiting = [] { return View::screen().prompt->childCount() > 0 && !View::screen().prompt->boundsIn(nullptr).empty(); };
    // At 33 ms a frame, 20 frames are 0.66 seconds, less than the delay of 1. Closing then must
    // cancel it, so nothing has appeared 40 frames later.
    Alert::delayWait(1);
    frames(20);
    Alert::close();
    frames(40);
    EXPECT_FALSE(isWaiting());
    Alert::wait("", 0.2, 2);
    frames(30);
    EXPECT_TRUE(isWaiting());
    // The limit of 2 seconds starts anew. After 50 more frames 2.6 seconds have passed since the
    // first call but 1.65 since this one, so it still waits; 20 more make 2.3 and it is over.
    Alert::wait("", 0.2, 2);  // from now on
    frames(50);
    EXPECT_TRUE(isWaiting());
    frames(20);
    EXPECT_FALSE(isWaiting());
}
