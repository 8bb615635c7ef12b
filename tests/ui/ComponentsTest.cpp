/*
 * Drives single components: a test builds one in code or from a small layout, lets frames pass,
 * touches it and compares callbacks, states or pixels. Many changes take effect when a frame draws
 * the component, so frames(1) often stands between a change and the look at its result; some tests
 * are about what has to hold sooner. The stage, the error handler and the edit mode are shared, so
 * a test puts them back when it is done.
 */
#include "UiTest.h"
#include "app/KeyboardUtils.h"
#include "core/mvc/Core.h"
#include "core/res/Resource.h"
#include "core/ui/controls/Input.h"
#include "core/ui/controls/List.h"
#include "core/ui/controls/TabBar.h"
#include "core/ui/controls/choices.h"

namespace {

using engine::Texture;
using engine::TouchPhase;

// The buttons below cover 100 to 200 across and 100 to 150 down: the first point lies on them, the
// second off them.
const Point inside{110, 110}, outside{300, 300};

}  // namespace

TEST_F(UiTest, AButtonIsClickedByAPressThatStaysOnIt)
{
    enum Kind { plain, toggle, disabled, off };
    struct {
        const char* why;
        Kind kind;
        std::vector<Point> way;
        TouchPhase end;
        const char* heard;  // the event, then the callback
        bool selected;
    } rows[] = {
        {"pressed and lifted", plain, {inside}, TouchPhase::ended, "ec", false},
        {"lifted on its edge", plain, {inside, {200, 150}}, TouchPhase::ended, "ec", false},
        {"left, and came back", plain, {inside, outside, inside}, TouchPhase::ended, "", false},
        {"cancelled", plain, {inside}, TouchPhase::cancelled, "", false},
        {"a toggle flips", toggle, {inside}, TouchPhase::ended, "ec", true},
        {"a toggle that was left does not", toggle, {inside, outside}, TouchPhase::ended, "", false},
        {"disabled, it reports every release", disabled, {inside, outside}, TouchPhase::ended, "ec", false},
        {"but no cancelled one", disabled, {inside}, TouchPhase::cancelled, "", false},
        {"not enabled", off, {inside}, TouchPhase::ended, "", false},
    };
    for (const auto& row : rows) {
        auto button = make<ImageButton>();
        button->skin(BaseButton::Look::up, Texture::ofColour(100, 50, 0xFFFFFF));
        button->move(100, 100);
        button->toggle = row.kind == toggle;
        // Two different states: a disabled button still reports a release, even one elsewhere,
        // while one that is not enabled stays silent.
        button->disabled(row.kind == disabled);
        button->enabled(row.kind != off);
        std::string heard;
        // The letters record order as well as number: "ec" means that the event came once and
        // before the callback.
        button->on(ComponentEvent::TRIGGERED, [&] { heard += 'e'; });
        button->onClick = [&] { heard += 'c'; };
        engine::Stage::instance().add(button);
        frames(1);
        finger(row.way, row.end);
        EXPECT_EQ(heard, row.heard) << row.why;
        EXPECT_EQ(button->selected(), row.selected) << row.why;
        button->destroy();
    }
}

TEST_F(UiTest, ACountdownOnAPressedButtonLeavesItPressed)
{
    auto button = make<Button>();
    const auto up = Texture::ofColour(100, 50, 0xFFFFFF), down = Texture::ofColour(100, 50, 0x808080);
    button->skin(BaseButton::Look::up, up);
    button->skin(BaseButton::Look::down, down);
    button->move(100, 100);
    engine::Stage::instance().add(button);
    frames(1);
    const auto shown = [&] { return static_cast<engine::NineSlice*>(button->child(size_t(0)))->texture(); };
    engine::Stage::instance().touch(TouchPhase::began, inside);
    // The new label makes the button draw itself again in the middle of the press, and that
    // drawing has to pick the pressed skin.
    button->label("3");
    frames(1);
    EXPECT_EQ(shown(), down);
    engine::Stage::instance().touch(TouchPhase::ended, inside);
    EXPECT_EQ(shown(), up);
    button->destroy();
}

TEST_F(UiTest, AClickMayTakeItsButtonAway)
{
    auto button = make<ImageButton>();
    button->skin(BaseButton::Look::up, Texture::ofColour(100, 50, 0xFFFFFF));
    button->move(100, 100);
    engine::Stage::instance().add(button);
    frames(1);
    engine::WeakRef<ImageButton> watched = button;
    button->onClick = [](BaseButton& self) { self.destroy(); };
    // From here on the test does not keep the button alive. The handler destroys it while its own
    // click is being delivered, and nothing may hold on to it afterwards.
    button = nullptr;
    finger({inside});
    EXPECT_FALSE(watched);
}

TEST_F(UiTest, OneRadioButtonOfAGroupIsOn)
{
    layouts(R"(<Group name="choices" width="300" height="50">
        <RadioButton name="a" group="kind" width="50" height="50"/>
        <RadioButton name="b" group="kind" x="100" width="50" height="50"/>
        <RadioButton name="c" group="kind" x="200" width="50" height="50" selected="true"/>
        <CheckBox name="d" group="more" x="300" width="50" height="50"/>
    </Group>)");
    auto group = make<Group>();
    group->styleName("choices");
    engine::Stage::instance().add(group);
    frames(1);
    // Called from within onClick, this shows the group at the moment of the callback and not after
    // it.
    auto state = [&] {
        std::string on;
        for (const char* name : {"a", "b", "c", "d"})
            if (group->getComponent<ChoiceButton>(std::string("choices.") + name)->selected()) on += name;
        return on;
    };
    std::string told;
    for (const char* name : {"b", "d"})
        group->getComponent<ChoiceButton>(std::string("choices.") + name)->onClick = [&] { told += state() + " "; };
    finger({{110, 10}});
    finger({{110, 10}});
    EXPECT_EQ(told, "bc ");  // those behind it are cleared afterwards, and a second tap is none
    // The finger slides off and d is switched on all the same, unlike the toggle in the first
    // test. Its group is another one, so b stays on.
    finger({{310, 10}, outside});
    EXPECT_EQ(told, "bc bd ");
    EXPECT_EQ(state(), "bd");
    group->destroy();
}

TEST_F(UiTest, ATabIsChosenAsSoonAsItsTextIsThere)
{
    layouts(R"(<TabBar name="tabs"/>)");
    auto tabs = make<TabBar>();
    tabs->styleName("tabs");
    int told = 0;
    tabs->onClick = [&] { ++told; };
    tabs->texts({"a", "b", "c"});
    // select() is silent, while selectedIndex() calls onClick. No frame has passed yet, so the
    // tabs have to exist as soon as texts() returns.
    tabs->select(1);
    EXPECT_TRUE(tabs->tab(1)->selected());
    EXPECT_EQ(told, 0);
    // There is no tab 5: the choice stays as it was and onClick is not called.
    tabs->selectedIndex(5);
    EXPECT_EQ(tabs->selectedIndex(), 1);
    tabs->selectedIndex(2);
    EXPECT_EQ(told, 1);
    EXPECT_FALSE(tabs->tab(1)->selected());
    tabs->removeTab(1);
    // The place stays empty; the tab behind it does not move up.
    EXPECT_EQ(tabs->tab(1), nullptr);
}

TEST_F(UiTest, AComponentThatCannotBeDrawnDoesNotHoldUpTheOthers)
{
    struct Lamp : Component {
        void draw() override
        {
            ++draws;
            if (broken) throw std::runtime_error("broken lamp");
            if (next) next->invalidate(Stale::skin);
        }
        int draws = 0;
        bool broken = false;
        Ref<Lamp> next;
    };
    auto broken = make<Lamp>(), first = make<Lamp>(), second = make<Lamp>();
    broken->broken = true;
    first->next = second;
    engine::setErrorHandler([](const std::string&, const std::string&) {});
    for (int i = 0; i < 2; ++i) {
        broken->width(10 + i);
        first->width(10 + i);
        frames(1);
    }
    engine::setErrorHandler(nullptr);
    // One attempt in each round: a component that threw is not tried again within the same frame.
    EXPECT_EQ(broken->draws, 2);
    EXPECT_EQ(first->draws, 2);
    EXPECT_EQ(second->draws, 2);  // what is invalidated while others are drawn is drawn in the same frame
}

TEST_F(UiTest, InEditModeALayoutShowsWhereThingsStand)
{
    layouts(R"(<Group name="edited" width="300" height="400">
                   <Button name="button" upSkin="btn_gold_n" x="20" y="100" width="200" height="80"/>
                   <Group name="inner" x="20" y="200" width="100" height="50"/>
                   <Group name="hidden" x="20" y="300" width="100" height="50" border="0"/>
               </Group>
               <List name="edited_list" x="400" width="300" height="400" cellStyle="edited_row" editDataCnt="3"/>
               <BaseCell name="edited_row" width="300" height="50"><Text name="text"/></BaseCell>)");
    Resource::settings.isEditMode = true;
    auto group = make<Group>();
    group->styleName("edited");
    auto list = make<List>();
    list->styleName("edited_list");
    for (const Ref<Group>& each : {group, Ref<Group>(list)}) engine::Stage::instance().add(each);

    // This point lies on the bare group, above its children.
    const uint32_t frame = 0x999999, sheet = pixelAt(150, 50);
    // Lower left corners are looked at for the group and the two groups in it; border="0" leaves
    // the last without a frame. In the list, three rows of 50 with 5 between them end at 3 * 50 +
    // 2 * 5 - 1 = 159. A fourth would end at 214, where no frame may be.
    const std::tuple<int, int, uint32_t> rows[] = {
        {0, 399, frame}, {120, 140, sheet}, {20, 249, frame}, {20, 349, sheet}, {650, 159, frame}, {650, 214, sheet},
    };
    for (const auto& [x, y, colour] : rows) EXPECT_EQ(pixelAt(x, y), colour) << x << " " << y;
    bool isClicked = false;
    group->getComponent<Button>("edited.button")->onClick = [&] { isClicked = true; };
    finger({{120, 140}});
    EXPECT_TRUE(isClicked);  // a screen works as ever

    ASSERT_TRUE(list->getRenderByIndex(2));
    EXPECT_TRUE(list->getRenderByIndex(2)->getComponent("edited_row.text"));
    list->setCellRender([] { return Ref<BaseCell>(); });
    frames(1);
    EXPECT_EQ(list->dataProvider().size(), 0u);  // the samples would be no data for these cells
    Resource::settings.isEditMode = false;
    group->destroy();
    list->destroy();
}

TEST_F(UiTest, WhatTakesTouchesIsBothTouchableAndEnabled)
{
    layouts(R"(<Group name="touched">
        <SkinImage name="a" bg="btn_gold_n"/><ScaleImage name="b" bg="btn_gold_n"/>
        <Button name="c" upSkin="btn_gold_n"/><ImageButton name="d" upSkin="btn_gold_n"/>
    </Group>)");
    auto group = make<Group>();
    group->styleName("touched");
    for (size_t i = 0; i < 4; ++i) group->child(i)->touchable(false);
    for (size_t i = 0; i < 4; ++i) {
        auto& control = static_cast<Component&>(*group->child(i));
        // Each pair is set over the one before, so a setter that overrides what the other one
        // stored gives itself away.
        for (auto [touchable, enabled] : {std::pair{false, true}, {true, false}, {false, true}, {true, true}}) {
            control.touchable(touchable);
            control.enabled(enabled);
            frames(1);
            EXPECT_EQ(control.hitTest({10, 10}) != nullptr, touchable && enabled) << control.styleName();
        }
    }
}

TEST_F(UiTest, AnInputShowsTheTextThatWasSetLast)
{
    auto input = make<Input>();
    input->text("old");
    frames(1);
    input->text("new");
    EXPECT_EQ(input->text(), "new");
    // Goes back to the text that was drawn last, before a frame has seen the other one. The editor
    // has to end up with it, although nothing differs from the last drawing.
    input->text("old");
    frames(1);
    EXPECT_EQ(input->editor()->text(), "old");
}

TEST_F(UiTest, ShortcutsRestWhileSomebodyTypes)
{
    KeyboardUtils::init();
    engine::Stage& stage = engine::Stage::instance();
    auto input = make<Input>();
    input->width(100);
    stage.add(input);
    frames(1);
    for (bool isTyping : {true, false}) {
        isTyping ? input->setFocus() : input->clearFocus();
        stage.onKey({.code = 37, .shift = true});
        // The same key is ignored while the input has the focus and shows the statistics once the
        // focus is gone.
        EXPECT_NE(stage.showsStatistics(), isTyping);
    }
    stage.showStatistics(false);
    input->destroy();
}

TEST_F(UiTest, AComponentMayMeasureItselfWhileItDraws)
{
    struct Lamp : Component {
        void draw() override
        {
            ++draws;
            // Asks for its own drawing from inside it. This has to return without starting
            // another, or the calls would never end.
            validate();
        }
        int draws = 0;
    };
    auto lamp = make<Lamp>();
    lamp->validate();
    EXPECT_EQ(lamp->draws, 1);
}

TEST_F(UiTest, AControllerMayAskForItselfWhileItIsMade)
{
    struct Curious : IController {
        // Asks for itself before createObject() has returned. The object being made has to be
        // found by then, as making another would run init() again, and so on without end.
        void init() override { found = &Core::createObject<Curious>(); }
        Curious* found = nullptr;
    };
    EXPECT_EQ(Core::createObject<Curious>().found, &Core::createObject<Curious>());
}

TEST_F(UiTest, PartsHoldWhatCodeMakes)
{
    struct Party : GroupProxy {
        using Parts::part;
    };
    auto party = make<Party>();
    Ref<Group> card;
    std::vector<Ref<GroupProxy>> heads;
    // Parts are tied to the variables and not to what these hold now: both are empty here and
    // filled later, and the names then give the new contents.
    party->part("card", card);
    party->part("heads", heads);
    party->part("getHead", [&](const Value& index) { return party->part("heads")[index.integer()]; });
    EXPECT_TRUE(party->part("card").isNone() && party->hasPart("card"));
    card = make<Group>();
    heads = {make<GroupProxy>(), make<GroupProxy>(card)};
    EXPECT_EQ(party->part("card").is<Group>(), card.get());
    EXPECT_EQ(Parts::of(party->part("getHead", Value(1)))->part("targetGroup").is<Group>(), card.get());
    // card still refers to the group, but a destroyed one counts as none, while the name of the
    // part stays known.
    card->destroy();
    EXPECT_TRUE(party->part("card").isNone() && party->hasPart("card"));
    EXPECT_FALSE(party->hasPart("other"));
}
