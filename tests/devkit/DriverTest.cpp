/*
 * Plays small scripts against a panel in the test window and checks what the Driver tells of the
 * step that failed. The fixture builds the panel `drv` from layout text, and show() replaces it
 * when a test needs other elements. play() gives a script and the shared `setting` to a Driver,
 * runs frames until it is over and returns the failure, which is empty on success. expectFailure()
 * puts a single step into a longer script and checks both the line and the reason. Tests assign
 * `clicked` to decide what a tap on the button sets off.
 */
#include "devkit/driver/Driver.h"

#include <thread>

#include "core/alert/Alert.h"
#include "core/net/BaseSocket.h"
#include "core/res/lang.h"
#include "core/ui/controls/List.h"
#include "core/ui/controls/Text.h"
#include "core/ui/controls/buttons.h"
#include "core/ui/controls/images.h"
#include "devkit/server/DevServer.h"
#include "engine/system/device.h"
#include "ui/UiTest.h"

using namespace engine;

namespace {

struct NumberCell : BaseCell {
    NumberCell() : BaseCell("drv_cell") {}
    void fill(const Value& row) override { getComponent<Text>("drv_cell.number")->text(row.text()); }
};

// The button is 200 by 60, and the places in the tests are reckoned from that: one at 100, 200
// reaches to 300, 260 and has its middle at 200, 230. `more` goes in as it stands, so it must hold
// whole attributes.
std::string buttonAt(const std::string& name, int x, int y, const std::string& more = "")
{
    return "<Button name='" + name + "' upSkin='btn_gold_n' width='200' height='60' x='" + toText(x) + "' y='" + toText(y) +
           "' " + more + "/>";
}

struct DriverTest : UiTest {
    DriverTest()
    {
        layouts(R"(<BaseCell name="drv_cell" width="200" height="70"><Text name="number" width="200" height="70"/></BaseCell>)");
        show("");
    }
    ~DriverTest() override { panel->destroy(); }

    // A panel with a button that calls `clicked`, a label, and these.
    void show(const std::string& elements)
    {
        // Null only on the first call, the one from the constructor. Later the old panel goes
        // before its layout is replaced.
        if (panel) panel->destroy();
        layouts("<Group name='drv'>" + buttonAt("button", 100, 200) + "<Text name='label' x='100' y='300' width='200'/>" +
                elements + "</Group>");
        Stage::instance().add(panel = make<Group>());
        panel->styleName("drv");
        // Reads `clicked` at the moment of the click, so a test may assign it after show().
        part<Button>("button")->onClick = [this] { clicked(); };
        part<Text>("label")->text("press");
        // Null when `elements` has no list. The rows hold 0 to 49, so row 40 shows 40 and there is
        // no row 50.
        if (auto list = part<List>("list")) {
            std::vector<Value> rows;
            for (int i = 0; i < 50; ++i) rows.emplace_back(i);
            list->setCellRender<NumberCell>();
            list->dataProvider(rows);
        }
    }
    template <class Kind> Ref<Kind> part(const std::string& name) { return panel->getComponent<Kind>("drv." + name); }

    // What is told of the step that failed; empty when all held.
    std::string play(const std::string& script)
    {
        Driver driver(script, setting);
        // The limit turns a script that never ends into a failed expectation instead of a test
        // that hangs.
        for (int i = 0; i < 20000 && !driver.over(); ++i) frames(1);
        EXPECT_TRUE(driver.over());
        return driver.failure();
    }

    void expectFailure(const std::string& step, const std::string& why)
    {
        const std::string told = play("wait drv\n\n" + step + "\nsleep 200");
        EXPECT_TRUE(told.starts_with("line 3: " + step + "\n")) << why << "\n" << told;
        EXPECT_NE(told.find(why), told.npos) << why << "\n" << told;
    }

    Ref<Group> panel;
    std::function<void()> clicked = [] {};
    Driver::Setting setting;
};

// Calls through an empty Ref. Kept out of line so that it has a stack frame of its own, whose name
// the test can look for.
[[gnu::noinline]] void touchAnEmptyReference() { Ref<Text>()->text("never"); }

}  // namespace

TEST_F(DriverTest, StepsGoThroughRealTouchesAndKeys)
{
    show(R"(<Input name="name" x="100" y="400" width="200" height="60"/>
            <List name="list" x="400" y="200" width="200" height="300"/>)");
    const auto label = part<Text>("label");
    int clicks = 0;
    // Counts over the whole script: the tap makes 1, the double tap 3, and the tap at 110, 210,
    // which lies inside the button, 4. `4*ck*` then matches "4 clicks".
    clicked = [&] { label->text(toText(++clicks) + " clicks"); };

    const auto thing = make<Quad>(50, 50, 0xFFFFFF);
    thing->name("thing");
    panel->add(thing);
    double pressedAt = 0;
    // Moves by the difference to the previous touch, so the quad, which starts at 0, 0, must end
    // at 30, 12 after `drag thing 30 12`. A release counts as long from 900 after the press on,
    // which tells `hold` from `press` with `release`.
    thing->onTouch().add([&](TouchEvent& touch) {
        thing->place(thing->x() + touch.stage.x - touch.previous.x, thing->y() + touch.stage.y - touch.previous.y);
        if (touch.phase == TouchPhase::began) pressedAt = Clock::now();
        label->text(touch.phase != TouchPhase::ended ? "down" : Clock::now() - pressedAt >= 900 ? "long" : "short");
    });
    // Only ctrl without shift hides the quad, so `gone thing` at the end holds only if `key 49
    // ctrl` passed on the right modifiers.
    Stage::instance().onKey.add({panel.get(), [&](const KeyEvent& key) {
                                     if (key.code == 49 && key.ctrl && !key.shift) thing->visible(false);
                                 }});
    device::listenToTilt({panel.get(), [&](const device::Tilt& tilt) { label->text(toText(tilt.y)); }});
    std::string pictures;
    // Notes the name and reports success: the string cannot be empty once a name and a space were
    // added.
    setting.savePicture = [&](const std::string& file) { return !(pictures += file + " ").empty(); };

    // The second `type` must replace "Ann", not add to it. Row 40 lies far below the 300 pixels
    // the list shows, and the step must reach it all the same.
    EXPECT_EQ(play(R"(
# comment
tap drv.button
expect drv.label 1 clicks
doubletap drv.button
tap 110,210
expect drv.label 4*ck*
hold drv.thing 900
expect drv.label long
press thing
expect drv.label down
release
expect drv.label short
type drv.name Ann
type drv.name 张三 x
expect drv.name 张三 x
drag thing 30 12
tilt 0 -0.5 1
expect drv.label -0.5
expect drv.list[40].number 40
tap drv.list[7]
gone drv.list[50]
key 49 ctrl
gone thing
shot a.png
shots b.png 2 100
)"),
              "");
    EXPECT_EQ(thing->x(), 30);
    EXPECT_EQ(thing->y(), 12);
    // `shots b.png 2 100` numbers its pictures from 01, before the extension.
    EXPECT_EQ(pictures, "a.png b-01.png b-02.png ");
}

TEST_F(DriverTest, AStepThatDoesNotHoldSaysWhy)
{
    // The cover starts at x 170 and so lies over the middle of the button, at 200, 530, where a
    // tap goes.
    show(buttonAt("below", 100, 500) + "<SkinImage name='cover' bg='btn_gold_n' x='170' y='500'/>");
    // Two rows guard against a step that holds by accident: `pres` must not match as the beginning
    // of "press", and a misspelt path must fail under `gone` instead of passing as absent.
    const std::pair<const char*, const char*> rows[] = {
        {"wait drv.nothing", "It is not there.\nOn screen instead:"},
        {"gone drv.label", "It is still there."},
        {"gone drv.lable", "No layout has that path"},
        {"expect drv.label pres", "It shows \"press\"."},
        {"expect drv.label *x*", "It shows \"press\"."},
        {"tap drv.below", "The touch goes to drv.cover."},
        {"drag drv.button 5", "It needs a number more."},
        {"wait drv.button now", "It does not take \"now\"."},
        {"open nothing", "No screen has that getter."},
        {"jump drv", "There is no such step."},
    };
    for (const auto& [step, why] : rows) expectFailure(step, why);
}

TEST_F(DriverTest, AMistakeFailsTheLineThatMadeItUnlessItIsAllowed)
{
    DevServer server(World("devkit/server/world"));
    BaseSocket socket;
    socket.connect("127.0.0.1", toText(server.port()));
    // The connection is made while the loop is stepped, so the wait has to drive the loop itself.
    // It gives up after 10000 turns, and the assertion below then ends the test.
    for (int i = 0; i < 10000 && !socket.connected(); ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        Loop::instance().step(0);
    }
    ASSERT_TRUE(socket.connected());

    const std::pair<std::function<void()>, std::string> rows[] = {
        {[] { throw std::runtime_error("boom"); }, "An error in touch: boom"},
        {[] { make<SkinImage>()->bg("btn_glod_n"); }, "There is no texture: btn_glod_n"},
        {[] { getLang("mail_titel"); }, "No language file has the key: mail_titel"},
        {[] { make<Text>()->styleName("drv.nowhere"); }, "No layout has: drv.nowhere"},
        {[&] { socket.socketDataHandler(Writer().u16(4).s16(20078).bytes()); }, "Nobody hears the message: 20078 GC_BUY_DATA"},
        {[&] { socket.socketDataHandler(Writer().u16(4).s16(10105).bytes()); }, "below 20000: 10105 CG_BUY_DATA"},
        {[&] { socket.send(MessageType(19999), {}); }, "does not know the request 19999"},
        {[] { Alert::wait("", 0.2, 0); }, "the waiting mask ended by itself"},
    };
    // Each mistake is played four times: without leave, with leave for something else, with leave
    // for its own sentence, and with leave for everything. The first two must fail, the last two
    // must pass.
    for (const auto& [mistake, sentence] : rows) {
        clicked = mistake;
        const std::string told = play("wait drv\ntap drv.button");
        EXPECT_TRUE(told.starts_with("line 2: tap drv.button\n")) << told;
        EXPECT_NE(told.find(sentence), told.npos) << told;
        EXPECT_NE(play("allow something else\ntap drv.button"), "");
        EXPECT_EQ(play("allow " + sentence + "\ntap drv.button"), "");
        EXPECT_EQ(play("allow *\ntap drv.button"), "");
    }

    setting.tellServer = [&](const std::string& command) { return server.command(command); };
    // Counts over the whole life of the server, which both plays of `buy` share.
    setting.timesHeard = [&](MessageType id) { return int(std::ranges::count(server.heard, id)); };
    clicked = [&] { socket.send(MessageType::CG_BUY_DATA, {}); };
    const std::string buy = "allow *\nunsent CG_BUY_DATA\ntap drv.button\nsent CG_BUY_DATA\nsent CG_BUY_DATA";
    EXPECT_TRUE(play(buy).starts_with("line 5: sent CG_BUY_DATA\nThe server has not heard it."));
    EXPECT_TRUE(play(buy).starts_with("line 2: unsent"));
}

TEST_F(DriverTest, AnErrorNamesWhereItWasThrown)
{
    clicked = touchAnEmptyReference;
#ifdef __SANITIZE_ADDRESS__
    expectFailure("tap drv.button", "touchAnEmptyReference");
#endif
    // The exception comes from inside the standard library, yet the report must still have lines
    // of the call stack.
    clicked = [] { std::ignore = std::vector<int>().at(1); };
    expectFailure("tap drv.button", "\n    at ");
}

TEST_F(DriverTest, AShotChecksWhatIsInFront)
{
    const std::string text = "<Text name='text' text='closeLink' x='100' y='500' ";
    const std::string bar = "<Group name='bar' y='1010' width='757' height='126'>" + buttonAt("home", 400, 20) + "</Group>";
    const std::string list = "<List name='list' x='400' y='900' width='200' height='100'/>";
    const std::string mask = "<ScaleImage name='mask' bg='panel_dialog' width='757' height='1136'/>";
    // The numbers sit close to the limits. Buttons at 100 and 250 share 50 by 40 pixels, while one
    // at 296 shares only 4 in width and passes. The far button would end at 800 on a stage 757
    // wide, and the low one reaches 30 pixels below the top of the bar at 1010. Order counts too:
    // a mask in front hides an overlap, and a button that comes after the bar is not under it.
    const struct {
        std::string elements, fault;  // none: it is as it should be
    } rows[] = {
        {text + "width='80' height='40' valign='center'/>", "A text ends in …: drv.text \"连接"},
        {text + "width='80' height='40'/>", "A text ends in …: drv.text"},
        {"<Text name='text' text='1234567890' width='80' height='40'/>", "A text is too small to read: drv.text"},
        {text + "width='400' height='12'/>", "A text does not fit its box: drv.text"},
        {text + "width='80' height='40' cuts='true'/>", ""},
        {text + "width='400' height='26'/>", ""},
        {"<ScrollText name='text' text='closeLink' y='1090' width='60' height='40'/>", ""},
        {buttonAt("long", 100, 500, "label='closeLink'"), "A text ends in …: drv.long"},
        {buttonAt("other", 250, 220), "Controls overlap: drv.button and drv.other"},
        {buttonAt("other", 296, 200), ""},
        {buttonAt("other", 250, 220, "overlaps='true'"), ""},
        {buttonAt("other", 250, 220) + mask, ""},
        {buttonAt("far", 600, 500), "Off the stage: drv.far"},
        {"<Group name='map' cuts='true'>" + buttonAt("far", 600, 500) + "</Group>", ""},
        {buttonAt("low", 100, 980) + bar, "Under main_down: drv.low"},
        {bar + buttonAt("low", 100, 980), ""},
        {list + bar, ""},  // its second row is cut by the list, not hidden by the bar
    };
    for (const auto& [elements, fault] : rows) {
        show(elements);
        // The check knows the bar by the name `main_down`, while the layout calls it `bar`, so it
        // is renamed after it was found by its path.
        if (auto bottom = part<Group>("bar")) bottom->name("main_down");
        if (fault.empty())
            EXPECT_EQ(play("shot a.png"), "") << elements;
        else
            expectFailure("shot a.png", fault);
    }
}

TEST_F(DriverTest, TheMonkeyRepeatsItselfAndTellsItsLastSteps)
{
    // Starts the click count anew with each call, so two runs with one seed meet the same fifth
    // click and can be compared.
    const auto romp = [this](uint64_t seed) {
        clicked = [clicks = 0]() mutable {
            if (++clicks == 5) throw std::runtime_error("the fifth click");
        };
        setting.seed = seed;
        const std::string told = play("monkey 500");
        EXPECT_NE(told.find("the fifth click"), told.npos) << told;
        EXPECT_NE(told.find("# drv.button\n"), told.npos) << told;
        // Keeps the list of steps at the end of the report. If the mark is missing, find() gives
        // npos, which substr() would answer with an exception; the smaller value, the size, gives
        // an empty string.
        return told.substr(std::min(told.find(":\n  "), told.size()));
    };
    EXPECT_EQ(romp(7), romp(7));
    EXPECT_NE(romp(7), romp(8));

    clicked = [] {};
    // With clicks that do nothing, the monkey has to fail for want of a way back, and must say so.
    EXPECT_NE(play("monkey 3").find("No touches lead back to the town."), std::string::npos);
}
