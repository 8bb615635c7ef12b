/*
 * Feeds chat lines and notices to the chat box, its floating button and the broadcast bar, and
 * checks what is shown, lit, moved or sent. The box needs a login before it opens, and its lines,
 * dots and target are followed through tab changes, reopenings and a logout. The button and the
 * bar are driven by raw touches, where distances and single frames decide the result.
 */
#include "FeatureTest.h"
#include "core/sys/Global.h"
#include "core/ui/controls/Input.h"
#include "core/ui/controls/List.h"
#include "core/ui/panels/Screen.h"
#include "engine/base/log.h"
#include "features/chat/BroadCastView.h"
#include "features/chat/ChatBoxIcon.h"
#include "features/chat/TalkBoxView.h"
#include "features/player/HumanController.h"
#include "model/login.h"

namespace {

struct ChatBox : FeatureTest {
    static constexpr Long me{0, 1}, other{0, 2};

    static void logIn(const std::string& guild = "") { Controller::human().saveHumanDataDic({.id = me, .guildName = guild}, ""); }
    // The sender is named Bob even when `from` is `me`, so only the id tells an own line from
    // another's.
    void hears(int32_t channel, const std::string& text, Long from = other)
    {
        serverSays(GC_CHAT_MESSAGE, channel, me, "Ann", from, "lan", "border_1", 7, "Bob", "", text, Long());
        frames(1);
    }
    // Showing the box while it is open closes it, so two calls in a row reopen it.
    void toggle()
    {
        View::talkBox().show();
        settle();
    }
    std::string says(const std::string& text)
    {
        // Empties the earlier messages first, so the result holds just what this tap sent. The
        // input must be empty afterwards, also when the text was not sent.
        sent();
        dynamic_cast<Input&>(*findOnScreen(box + "input_text")).text(text);
        tap(box + "btn_send");
        EXPECT_EQ(reads(box + "input_text"), "");
        return sent();
    }
    size_t lines() const { return dynamic_cast<List&>(*findOnScreen(box + "talk_list")).dataProvider().size(); }
    // Gives the numbers of the tabs with a lit dot, so "23" means the second and third.
    std::string dots() const
    {
        std::string lit;
        for (const char* tab : {"1", "2", "3"}) lit += shows(box + "dot_" + tab) ? tab : "";
        return lit;
    }

    // The newest line stands first, so `top` is the row of the line heard last.
    const std::string box = "talk_box.base_main.", top = box + "talk_list[0].";
};

TEST_F(ChatBox, KeepsFiftyLinesOfEachChannelAndForgetsThemWithThePlayer)
{
    toggle();
    toggle();
    EXPECT_EQ(sent(), "") << "before the login";
    logIn("Lighthouse");
    // These are 51 lines, 0 to 50, so "0" has to go and "50" stands on top.
    for (int line = 0; line <= 50; ++line) hears(1, std::to_string(line));
    // Channel 2 lights the dot of the third tab. The channels 0, 4 and -1 light none and add
    // nothing to the open list.
    for (int32_t channel : {2, 0, 4, -1}) hears(channel, "elsewhere");
    toggle();
    EXPECT_EQ(lines(), 50u);
    EXPECT_EQ(reads(top + "talk_text"), "50");
    EXPECT_EQ(dots(), "3");
    // Channel 3 belongs to the second tab, so its dot joins the third: "23". Choosing that tab
    // puts its own dot out and leaves "3".
    hears(3, "psst");
    hears(1, "51");
    EXPECT_EQ(reads(top + "talk_text"), "51");
    toggle();
    toggle();
    EXPECT_EQ(dots(), "23");
    tap(box + "type_choose[1]");
    EXPECT_EQ(dots(), "3");
    EXPECT_EQ(reads(top + "company_name"), "Bob对我说");
    // The box was opened twice since the login, yet the panel was asked for once.
    EXPECT_EQ(sent(), message(CG_CHAT_PANEL));

    tap(top + "face_group");
    EXPECT_EQ(reads("talk_charInfo.main_group.come_guild"), "所属公会：无");
    logOut();
    EXPECT_FALSE(shows("talk_charInfo"));
    logIn();
    // Without a guild a line of channel 2 lights no dot.
    hears(2, "of no guild");
    toggle();
    EXPECT_EQ(lines(), 0u);
    EXPECT_EQ(dots(), "");
    EXPECT_EQ(sent(), message(CG_CHAT_PANEL));
}

TEST_F(ChatBox, ANewLineMovesNobodyWhoReadsOlderOnes)
{
    logIn();
    for (int line = 0; line < 50; ++line) hears(1, std::to_string(line));
    toggle();
    auto& list = dynamic_cast<List&>(*findOnScreen(box + "talk_list"));
    // Scrolls away from the newest line, which is the state in which a new one must not move the
    // reader.
    list.updateListPositionByPosition(1000);
    const Point middle = middleOf(list.boundsIn(nullptr));
    // Finds the row under the middle of the list and gives its text. A row may have no cell at the
    // moment, hence the null check.
    const auto lineInTheMiddle = [&] {
        for (int row = 0; row < 50; ++row)
            if (const BaseCell* cell = list.getRenderByIndex(row); cell && cell->boundsIn(nullptr).contains(middle))
                return cell->data().as<ChatMsgData>().content;
        return std::string();
    };
    const std::string read = lineInTheMiddle();
    // The new line goes in at the top and the oldest of the 50 drops out, so each remaining row
    // moves by one index while the text under the middle must stay.
    hears(1, "new");
    EXPECT_EQ(lineInTheMiddle(), read);
    // An own line brings the list back to the top, and from there the next line of another player
    // shows at once.
    hears(1, "mine", me);
    EXPECT_EQ(list.scrollPosition(), 0);
    hears(1, "newer");
    EXPECT_EQ(reads(top + "talk_text"), "newer");
}

TEST_F(ChatBox, WhatIsSentAndToWhom)
{
    logIn();
    toggle();
    // Blank text, the prompt itself and anything that begins with three slashes after trimming are
    // not sent as chat.
    for (const char* text : {" \t", "请输入聊天内容", "  ///nothing x", "///"}) EXPECT_EQ(says(text), "") << text;
    // Tapping the own name chooses no target, so the message goes out with an empty id. Two
    // slashes make no command, and the spaces around the text are cut.
    hears(1, "mine", me);
    tap(top + "company_name");
    EXPECT_EQ(says(" //a "), message(CG_CHAT_MESSAGE, 1, "//a", Long()));
    hears(1, "his");
    tap(top + "company_name");
    EXPECT_EQ(says("b"), message(CG_CHAT_MESSAGE, 1, "b", other));
    // The chosen target survives the change of tab and a refresh, and is dropped when the box is
    // reopened.
    tap(box + "type_choose[1]");
    PanelView::refreshAll();
    EXPECT_EQ(says("c"), message(CG_CHAT_MESSAGE, 3, "c", other));
    toggle();
    toggle();
    EXPECT_EQ(says("d"), message(CG_CHAT_MESSAGE, 1, "d", Long()));

    View::talkBox().close();  // so that the next opening has to wait
    // The target is set before the box is up, so it has to be kept until the opening is done.
    View::talkBox().chatPrivateSponsor(ChatMsgData({.uuid = other, .name = "Cid"}));
    settle();
    EXPECT_EQ(reads(box + "talk_target"), "与Cid聊天");
    EXPECT_EQ(says("e"), message(CG_CHAT_MESSAGE, 3, "e", other));
}

TEST_F(ChatBox, TheButtonIsDraggedOrTappedAndStaysInReach)
{
    const double width = Global::WIN_WIDTH, height = Global::WIN_HEIGHT;
    const auto icon = make<ChatBoxIcon>();
    View::screen().ui->add(icon);
    // Each rectangle gives the least x and y and the room above them. The finger takes the icon 40
    // in from its corner: released at x 365 it leaves the icon at 325, a drag of 25. A move of 15
    // still counts as a tap and leaves it at 300.
    const std::pair<Point, Rect> drops[] = {
        {{365, 440}, {325, 400, 0, 0}},                 // the finger is still on it
        {{340, 100}, {300, 140, 0, 60}},                //
        {{width, 440}, {width - 160, 400, 80, 0}},      //
        {{0, height - 20}, {0, height - 200, 80, 60}},  //
        {{355, 440}, {300, 400, 0, 0}},                 // a tap
    };
    for (const auto& [to, within] : drops) {
        // Checked before each drop, so a drag that opened the box would fail in the next round;
        // only the last drop, the tap, may open it.
        EXPECT_FALSE(shows("talk_box"));
        icon->move(300, 400);
        frames(1);
        finger({{340, 440}, to});
        settle();
        EXPECT_NEAR(icon->x(), within.x + within.width / 2, within.width / 2) << to.x;
        EXPECT_NEAR(icon->y(), within.y + within.height / 2, within.height / 2) << to.x;
    }
    EXPECT_TRUE(shows("talk_box"));
    icon->destroy();
}

struct Broadcast : FeatureTest {
    ~Broadcast() override { bar->destroy(); }
    static double textX() { return findOnScreen(notice)->x(); }
    // Positive when the notice runs to the left.
    double movesBy()
    {
        const double before = textX();
        frames(1);
        return before - textX();
    }
    // Aims 30 to the right of where the text stands now, so the finger meets it while it moves.
    static void touch(engine::TouchPhase phase) { engine::Stage::instance().touch(phase, {textX() + 30, 28}); }

    static constexpr char notice[] = "broad_cast.notice";
    const Ref<BroadCastView> bar = make<BroadCastView>();
};

TEST_F(Broadcast, NoticesWaitForTheTownAndRunOneAfterTheOther)
{
    for (const char* text : {"一", "二"}) bar->showBoard(text);
    settle();
    EXPECT_FALSE(shows("broad_cast"));
    bar->show();
    std::string seen;
    for (int frame = 0; frame < 200; ++frame) {
        // A text is added when it differs from the end of `seen`, so "一二" means that both came, in
        // order.
        if (shows(notice) && !seen.ends_with(reads(notice))) seen += reads(notice);
        frames(1);
    }
    EXPECT_EQ(seen, "一二");
    EXPECT_FALSE(shows("broad_cast"));
    bar->showBoard("三<br>四\n五");
    settle();
    EXPECT_EQ(reads(notice), "三 四 五");
}

TEST_F(Broadcast, AFingerOrABattleHoldsANotice)
{
    using enum engine::TouchPhase;
    bar->show();
    bar->showBoard("很长很长的公告");
    settle();
    touch(began);
    EXPECT_EQ(movesBy(), 0);
    touch(cancelled);
    EXPECT_EQ(movesBy(), 10);

    const double stood = textX();
    touch(began);
    // Closing under the finger must not leave the notice held: the finger is lifted while the bar
    // slides away, and after the reopening the text runs on at 10 a frame.
    bar->close();
    touch(ended);
    frames(4);
    const double y = bar->content()->y();
    bar->show();  // in the middle of the slide
    EXPECT_EQ(textX(), stood);
    EXPECT_EQ(bar->content()->y(), y);
    settle();
    EXPECT_EQ(bar->content()->y(), 0);
    EXPECT_EQ(movesBy(), 10);
}

TEST_F(Broadcast, LinksLieWhereTheirLettersAre)
{
    // Static, because the log function captures nothing and can still reach it.
    static std::string logged;
    engine::setLog([](const std::string& line) { logged += line; });
    bar->show();
    bar->showBoard("iiii<A HREF='file:///etc/passwd'>点这里</A>");
    settle();
    const auto link = findOnScreen("broad_cast.link");
    EXPECT_GT(link->x(), 0);
    EXPECT_LT(link->x(), 60);  // four narrow letters, not four squares of 30
    EXPECT_NEAR(link->width(), 90, 2);
    tap("broad_cast.link");
    engine::setLog(nullptr);
    EXPECT_NE(logged.find("not opened: file:///etc/passwd"), logged.npos);
    bar->showBoard("<A HREF='http://a'>runs on");
    // Waits at most 300 frames for the former notice and its link to go. The next text has an
    // unclosed tag and is shown without a link.
    for (int i = 0; i < 300 && shows("broad_cast.link"); ++i) frames(1);
    EXPECT_EQ(reads(notice), "runs on");
    EXPECT_FALSE(shows("broad_cast.link"));
}

}  // namespace
