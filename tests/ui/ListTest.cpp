/*
 * Checks the scrolling list with cells that record what is done to them: how many exist, which
 * record was tapped, and hooks that act in the middle of a fill or a cancelled touch. The fixture
 * registers the layouts, and show() gives the list a style, the cell class and rows, then steps a
 * frame before a test looks at cells. Tests then scroll by position, wheel or finger and compare
 * the rows in view with sums of row heights. The counters and hooks are static, shared by all
 * cells; the fixture resets the counters and the log of taps, and a hook empties itself when it
 * runs.
 */
#include "core/ui/controls/List.h"
#include "UiTest.h"

namespace {

// Rows are as high as their number says; a tap is told.
struct Cell : BaseCell {
    Cell() : BaseCell("test_cell") {}
    void configUI() override
    {
        add(sheet);
        sheet->onTouch().add([this](engine::TouchEvent& touch) {
            // Takes the record that the cell holds when the finger lifts, so a cell that was given
            // another row during a press would show up in the log.
            if (touch.phase == engine::TouchPhase::ended) tapped += data().text() + " ";
            // The hook is taken out before it runs, because what it does to the list may cancel or
            // fill again and would otherwise run it a second time. Mostly it is empty, and calling
            // an empty Callback must do nothing.
            if (touch.phase == engine::TouchPhase::cancelled) std::exchange(onCancel, nullptr)();
        });
        // Counted up here and down in clear(), so the number is that of the cells now in use, and
        // 0 once a list has been destroyed.
        ++made;
    }
    void fill(const Value& row) override
    {
        ++fills;
        // A number is the row's height; any other record, such as those of the press test, gets
        // 50.
        length = row.kind() == Value::Kind::integer ? row.integer() : 50;
        sheet->size(200, length);
        // Runs last, when the cell already has its new height, since the hook may change or
        // destroy the list that is filling it.
        std::exchange(onFill, nullptr)();
    }
    void clear() override { --made; }
    // This would hide the other overloads of height(); the using declaration brings them back.
    double height() const override { return length; }
    using BaseCell::height;

    double length = 0;
    Ref<engine::Quad> sheet = make<engine::Quad>(200, 10, 0xFFFFFF);
    static inline int made = 0, fills = 0;
    static inline std::string tapped;
    static inline Callback<void()> onFill, onCancel;  // each runs once
};

// 200 wide and 300 high, at the stage's corner.
struct ListTest : UiTest {
    ListTest()
    {
        // The styles that show() is given by name. Cells are 200 wide throughout, and the gaps and
        // widths here are the source of the positions that the tests expect.
        layouts(R"(<BaseCell name="test_cell" width="200" height="50"/>
                   <List name="v" width="200" height="300" gap="0"/>
                   <List name="thumbed" width="204" height="300" scrollbarSkin="scroll_thumb" scrollbarScale3="8,8"/>
                   <List name="h" width="300" height="200" gap="10" layoutType="h"/>
                   <List name="t" width="430" height="300" layoutType="tiles" verticalGap="10" horizontalGap="20"/>)");
        Cell::made = Cell::fills = 0;
        Cell::tapped.clear();
    }
    // A test that destroys its list must put a new one in its place, as this uses whatever list
    // holds at the end.
    ~ListTest() override { list->destroy(); }

    // May be called again on the same list, which then gets new rows and a new cell class. The
    // frame at the end lets the list lay itself out before anything is measured.
    void show(const char* style, std::vector<int> rows)
    {
        list->styleName(style);
        list->setCellRender<Cell>();
        list->dataProvider(rows);
        engine::Stage::instance().add(list);
        frames(1);
    }
    // In stage coordinates, and for a row that has a cell: rows out of view may have none, and the
    // pointer is not checked here.
    double top(int row) const { return list->getRenderByIndex(row)->boundsIn(nullptr).y; }
    // The rows in view, from the first to the last.
    std::pair<int, int> inView() const
    {
        // The range stays {-1, -1} if nothing is seen. A row counts if some of it lies within the
        // window; one that begins at 300 does not, so rows of 50 give 0 to 5. The window is 430
        // wide to suit the widest style.
        std::pair<int, int> range{-1, -1};
        for (int i = 0; i < int(list->dataProvider().size()); ++i) {
            const BaseCell* cell = list->getRenderByIndex(i);
            if (!cell || cell->boundsIn(nullptr).within({0, 0, 430, 300}).empty()) continue;
            if (range.first < 0) range.first = i;
            range.second = i;
        }
        return range;
    }

    Ref<List> list = make<List>();
};

using Range = std::pair<int, int>;

}  // namespace

TEST_F(ListTest, TheWheelScrollsWhatIsUnderThePointer)
{
    show("v", std::vector<int>(20, 50));
    // The list is 200 wide, so a pointer at 300 is beside it and nothing moves.
    engine::Stage::instance().onWheel({300, 100}, 1);
    EXPECT_EQ(top(2), 100);
    engine::Stage::instance().onWheel({100, 100}, 1);
    // One notch scrolls by 96, which takes the row from 100 to 4. Five notches back would go far
    // beyond the beginning and stop there.
    EXPECT_EQ(top(2), 4);
    engine::Stage::instance().onWheel({100, 100}, -5);
    EXPECT_EQ(top(2), 100);
}

TEST_F(ListTest, OnlyRowsInViewHaveCells)
{
    show("v", std::vector<int>(10000, 50));
    EXPECT_EQ(inView(), Range(0, 5));
    // A position beyond the end is cut to the last one possible, 500000 - 300 = 499700, where six
    // rows of 50 fill the window. The cells are moved within the call, without a frame.
    list->updateListPositionByPosition(1e9);
    EXPECT_EQ(inView(), Range(9994, 9999));
    EXPECT_EQ(list->scrollPosition(), 10000 * 50 - 300);
    list->updateListPositionByPosition(1000);
    EXPECT_EQ(inView(), Range(20, 25));
    // Cells are used again for other rows, so their number follows the window and not the 10000
    // rows.
    EXPECT_LT(Cell::made, 10);
}

TEST_F(ListTest, ScrollingTakesThePressFromTheRow)
{
    show("v", std::vector<int>(100, 50));
    // A move of 25 is still a tap, and both points lie in the row from 100 to 150.
    finger({{100, 120}, {100, 145}});
    EXPECT_EQ(list->scrollPosition(), 0);
    EXPECT_EQ(Cell::tapped, "50 ");
    // A drag of 100 makes it a scroll, and the row that was pressed gets no tap.
    finger({{100, 220}, {100, 180}, {100, 120}, {100, 121}});
    EXPECT_EQ(Cell::tapped, "50 ");
    EXPECT_GT(list->scrollPosition(), 90);
    // Lets the glide of the last drag run out, so that the next position read is one at rest.
    frames(100);
    finger({{100, 120}, {160, 119}});  // across is no way to scroll
    const double rest = list->scrollPosition();
    finger({{100, 120}, {100, 190}, {100, 220}, {100, 290}});  // a fling glides on
    frames(5);
    // The finger went down by 170, so more than 200 can only be reached by gliding after it has
    // lifted.
    EXPECT_LT(list->scrollPosition(), rest - 200);
    Cell::tapped.clear();
    finger({{100, 120}});  // which this stops, and no more
    EXPECT_EQ(Cell::tapped, "");
}

TEST_F(ListTest, AFlingIsAsQuickAsTheFingerOnASlowDeviceToo)
{
    constexpr double speed = 1.2;  // points a millisecond
    // Pairs each length of frame with one move a frame and with a move every 8 ms, of which
    // several then arrive in the same frame. The speed has to be measured alike in both cases.
    for (const double frame : {33, 66, 125, 250})
        for (const double between : {frame, 8.0}) {  // the moves that the device tells
            show("v", std::vector<int>(1000, 50));
            // Far from both ends, so neither the drag nor the glide meets one.
            list->updateListPositionByPosition(20000);
            engine::Stage::instance().touch(engine::TouchPhase::began, {100, 290});
            double told = 0;
            // The step stands in the loop's increment, so each frame is queued first and then run.
            // time still has that frame's value when the queued moves read it.
            for (double time = 0; time < 500; engine::Loop::instance().step(frame / 1000)) {
                clock.advance(frame);
                time += frame;
                // Runs after this loop body has ended, so it refers only to variables that live
                // outside the body.
                engine::Callback<void()> queued = [&] {
                    // Tells the moves that are due by now. With frames of 125 ms and moves every 8
                    // ms the first frame tells 15 of them, up to 120 ms at y = 290 - 1.2 * 120 =
                    // 146, and the rest of 5 ms is left for the next.
                    while (told + between <= time) {
                        told += between;
                        engine::Stage::instance().touch(engine::TouchPhase::moved, {100, 290 - speed * told});
                    }
                    if (time >= 500) engine::Stage::instance().touch(engine::TouchPhase::ended, {100, 290 - speed * told});
                };
                later(queued);
            }
            const double lifted = list->scrollPosition();
            frames(1);
            // The glide loses speed in proportion to the time passed, so for a frame of 250 ms 1.2
            // * (1 - 0.75) = 0.3 is expected, and for 33 ms about 1.08. The frame measured below
            // counts as 33 ms, and half of the expected speed is allowed either way.
            const double slowed = speed * (1 - 3 * frame / 1000);  // it has glided for a frame
            EXPECT_NEAR((list->scrollPosition() - lifted) / 33, slowed, slowed / 2) << frame << " ms, told each " << between;
        }
}

TEST_F(ListTest, BeyondItsEndsItSpringsBack)
{
    show("v", std::vector<int>(20, 50));
    finger({{100, 50}, {100, 90}, {100, 250}});
    // Pulled down at the beginning, the list goes to a negative position and comes back to exactly
    // 0.
    EXPECT_LT(list->scrollPosition(), -30);
    frames(60);
    EXPECT_EQ(list->scrollPosition(), 0);

    // Repeating the last point takes the speed out of the lift. What is tested is the way back
    // from a pulled position, without a fling.
    finger({{100, 50}, {100, 90}, {100, 250}, {100, 250}, {100, 250}, {100, 250}, {100, 250}});  // it rests, then lifts
    frames(2);
    // The way back takes time; after two frames it is still under way.
    EXPECT_LT(list->scrollPosition(), -10);
    frames(60);
    EXPECT_EQ(list->scrollPosition(), 0);
}

TEST_F(ListTest, ItsEndIsFoundWhateverTheRowsTurnOutToBe)
{
    std::vector<int> rows(100, 250);
    // The first row is far from typical: a guess from it alone would make 100 rows 2000 high,
    // where they are 20 + 99 * 250 = 24770.
    rows[0] = 20;
    show("v", rows);
    list->updateListPositionByPosition(1e9);
    ASSERT_EQ(inView(), Range(98, 99));
    // The last row, 250 high, ends at the lower edge: 300 - 250 = 50.
    EXPECT_EQ(top(99), 50);

    // The new rows are 3000 high together, less than the old position. It must be cut to 2700,
    // which shows the last ten rows.
    list->dataProvider(std::vector<int>(100, 30));
    frames(1);
    EXPECT_EQ(inView(), Range(90, 99));
}

TEST_F(ListTest, APressGoesOnWhileAnAnswerTellsTheSameRecordAnew)
{
    struct Company {
        int id, level;
    };
    struct Reward {
        int count;
    };
    // A list with a single record. Wrapped in another list it becomes one row that holds several.
    const auto one = [](auto record) { return Value::list({Value::of(record)}); };
    const struct {
        const char* why;
        Value before, after;
        bool isStill;
    } rows[] = {
        {"it has risen", one(Company{7, 1}), one(Company{7, 2}), true},
        {"another one", one(Company{7, 1}), one(Company{8, 1}), false},
        {"of another kind", one(Company{7, 1}), one(Reward{7}), false},
        {"without an id, at the same place", one(Reward{1}), one(Reward{2}), true},
        {"a row of several", Value::list({one(Company{7, 1})}), Value::list({one(Company{7, 2})}), true},
        {"one of them is another", Value::list({one(Company{7, 1})}), Value::list({one(Company{8, 1})}), false},
    };
    for (const auto& row : rows) {
        bool isCancelled = false;
        // Empties the list first, so the record of the case before has no part in the comparison.
        show("v", {});
        list->dataProvider(row.before);
        frames(1);
        engine::Stage::instance().touch(engine::TouchPhase::began, {100, 10});
        // Set after the finger is down, so a cancel seen by the check comes from the change of
        // data.
        Cell::onCancel = [&] { isCancelled = true; };
        list->dataProvider(row.after);
        frames(1);
        EXPECT_EQ(isCancelled, !row.isStill) << row.why;
        // Ends a press that went on. This also uses up the hook, which refers to isCancelled and
        // must not outlive this round.
        engine::Stage::instance().touch(engine::TouchPhase::cancelled, {});
    }
}

TEST_F(ListTest, ATapNeverGoesToAnotherRecord)
{
    show("v", {50, 51});
    engine::Stage::instance().touch(engine::TouchPhase::began, {100, 10});
    // Rows change places under the finger. The press began on 50 and the place now shows 51, so
    // lifting counts for neither.
    list->dataProvider(std::vector{51, 50});
    frames(1);
    engine::Stage::instance().touch(engine::TouchPhase::ended, {100, 10});
    EXPECT_EQ(Cell::tapped, "");
}

TEST_F(ListTest, ACellMayDoAnythingToItsList)
{
    // The ranges follow from five rows of 80 unless the deed says otherwise: 300 / 80 shows 0 to
    // 3, a first row of 290 leaves 10 for the next, and the end at 400 - 300 = 100 hides row 0.
    struct {
        const char* why;
        std::function<void()> deed;
        Range inView;
    } rows[] = {
        {"destroyed", [&] { std::exchange(list, make<List>())->destroy(); }, {-1, -1}},
        {"other cells", [&] { list->setCellRender<Cell>(); }, {0, 3}},
        {"other rows",
         [&] {
             list->dataProvider(std::vector{40, 40});
         },
         {0, 1}},
        {"a longer row", [&] { list->updateDataByIndex(0, 290); }, {0, 1}},
        {"scrolled", [&] { list->updateListPositionByPosition(1e9); }, {1, 4}},
    };
    for (const auto& row : rows) {
        for (Callback<void()>* hook : {&Cell::onFill, &Cell::onCancel}) {
            show("v", std::vector<int>(20, 50));
            // The finger is on row 5, from 250 to 300. The five rows given next end with row 4, so
            // this press is cancelled, which sets off onCancel; filling the new rows sets off
            // onFill.
            engine::Stage::instance().touch(engine::TouchPhase::began, {100, 270});
            *hook = row.deed;
            list->dataProvider(std::vector<int>(5, 80));
            frames(1);
            EXPECT_EQ(inView(), row.inView) << row.why;
            std::exchange(list, make<List>())->destroy();
            // Whatever was done in the middle of an update, destroying the list must give back all
            // of its cells.
            EXPECT_EQ(Cell::made, 0) << row.why;
        }
    }
}

TEST_F(ListTest, TheThumbStandsBesideTheRows)
{
    show("thumbed", std::vector<int>(20, 50));
    const auto& scroller = static_cast<Scroller&>(*list->child(size_t(0)));
    // The thumb is the scroller's last child, in front of the rows. The style is 204 wide to leave
    // room beside the 200 of a cell.
    const Rect thumb = scroller.child(scroller.childCount() - 1)->boundsIn(nullptr);
    EXPECT_GE(thumb.x, list->getRenderByIndex(0)->boundsIn(nullptr).right());
}

TEST_F(ListTest, RowsOfAnyHeightStandBelowEachOther)
{
    std::vector<int> rows;
    // Heights from 20 to 109 in an uneven order: 20, 57, 94, 41 and so on, so a mean height gives
    // wrong places.
    for (int i = 0; i < 200; ++i) rows.push_back(20 + i * 37 % 90);
    show("v", rows);
    // Up from the end, through rows that nobody has seen: what is in view moves with the finger.
    list->updateListPositionByPosition(1e9);
    for (int i = 0; i < 40; ++i) {
        // The first row may be cut off above. The one after it begins at most 109 down, so it is
        // still in view when it has moved by 100.
        const int row = inView().first + 1;
        const double before = top(row);
        finger({{100, 50}, {100, 85}, {100, 150}, {100, 150}, {100, 150}, {100, 150}, {100, 150}});
        // The finger goes from 50 to 150 and rests before lifting, so the rows move by exactly
        // 100, with no glide. Heights that become known above the window must not shift what is
        // seen.
        ASSERT_EQ(top(row), before + 100) << i;
        // Neighbours must touch: each row begins where the one before it ends.
        for (auto [at, last] = inView(); at < last; ++at) ASSERT_EQ(top(at + 1), top(at) + rows[size_t(at)]);
    }
    for (int i = 0; i < 200; ++i) finger({{100, 50}, {100, 85}, {100, 290}});
    frames(100);
    EXPECT_EQ(inView().first, 0);
    EXPECT_EQ(top(0), 0);
}

TEST_F(ListTest, ItsDataMayChangeAtAnyTime)
{
    list->updateDataByIndex(0, 1);  // before there is any
    list->addItem(60);
    show("v", {});
    EXPECT_EQ(Cell::made, 0);
    list->addItem(50);
    list->addItem(50);
    frames(1);
    EXPECT_EQ(inView(), Range(0, 1));

    Value rows = Value::list(std::vector<Value>(100, Value(50)));
    // At 2000 row 40 stands at the top, so rows 41 and 42 are in view and can be measured.
    list->dataProvider(rows);
    list->updateListPositionByPosition(2000);
    rows.set(41, 70);  // the caller's own list
    list->refresh();
    frames(1);
    EXPECT_EQ(top(42) - top(41), 70);
    list->updateDataByIndex(42, 90);
    // One past the last row: this is ignored.
    list->updateDataByIndex(100, 90);
    frames(1);
    EXPECT_EQ(top(43) - top(42), 90);

    // Row 40 covers 0 to 50 and row 41 the 70 below it, so the finger is on the record 70.
    engine::Stage::instance().touch(engine::TouchPhase::began, {100, 60});
    list->refresh();  // a countdown, while the finger is down
    frames(1);
    engine::Stage::instance().touch(engine::TouchPhase::ended, {100, 60});
    EXPECT_EQ(Cell::tapped, "70 ");

    list->dataProvider(std::vector<int>{50, 50});
    frames(1);
    EXPECT_EQ(inView(), Range(0, 1));
    // Two rows are lower than the window, so there is nowhere to scroll and the old position is
    // dropped.
    EXPECT_EQ(list->scrollPosition(), 0);
    list->dataProvider(std::vector<int>());
    frames(1);
    EXPECT_EQ(inView(), Range(-1, -1));
}

TEST_F(ListTest, RowsThatComeAboveMoveOnlyWhoIsAtTheBeginning)
{
    std::vector<int> rows;
    for (int length = 50; length < 80; ++length) rows.push_back(length);
    show("v", rows);
    const auto grow = [&](int length) {
        rows.insert(rows.begin(), length);
        // The second argument tells how many of the rows at the front are new, here one.
        list->growAbove(DataUtil::listOf(rows), 1);
    };
    engine::Stage::instance().touch(engine::TouchPhase::began, {100, 10});
    grow(90);
    frames(1);
    // At the beginning the list stays there and shows the new row. The pressed record has moved
    // down, yet the tap still goes to it, though the finger lifts where the new row is.
    EXPECT_EQ(inView().first, 0);
    EXPECT_EQ(top(0), 0);
    engine::Stage::instance().touch(engine::TouchPhase::ended, {100, 10});
    EXPECT_EQ(Cell::tapped, "50 ");

    list->updateListPositionByPosition(500);
    const int read = inView().first;
    const double before = top(read);
    grow(200);
    grow(20);
    frames(1);
    // Further down the opposite holds: two rows came above, so the index grows by 2 while the same
    // record stays where it was.
    EXPECT_EQ(inView().first, read + 2);
    EXPECT_EQ(top(read + 2), before);
    list->updateListPositionByPosition(0);
    // The rows now above are 20 and 200 high, which makes 220.
    EXPECT_EQ(top(2), 220);

    list->updateListPositionByPosition(500);
    grow(200);
    // No frame has passed since grow(), so what it left to be done must not move the rows that
    // come now.
    list->showFromTop(std::vector{40, 40});  // others after all
    EXPECT_EQ(inView(), Range(0, 1));
}

TEST_F(ListTest, OtherWays)
{
    show("h", std::vector<int>(50, 80));
    EXPECT_EQ(inView(), Range(0, 1));
    // The cell's 200 and the gap of 10. Across, a cell of 80 in a height of 200 has 60 above it.
    EXPECT_EQ(list->getRenderByIndex(1)->x(), 210);
    EXPECT_EQ(top(0), 60);  // in the middle
    finger({{100, 100}, {60, 100}, {-100, 100}, {-100, 100}, {-100, 100}, {-100, 100}, {-100, 100}});
    EXPECT_EQ(list->scrollPosition(), 200);

    list->destroy();
    list = make<List>();
    show("t", std::vector<int>(50, 80));
    // Lines begin at 0, 90, 180 and 270, which makes four in view with two cells each.
    EXPECT_EQ(inView(), Range(0, 7));  // two side by side
    // Two cells and their gap take 420 of 430, and the rest is shared by both sides: 5 + 200 + 20
    // = 225. Row 3 is in the second line, at 80 + 10 = 90.
    EXPECT_EQ(list->getRenderByIndex(3)->x(), 225);
    EXPECT_EQ(list->getRenderByIndex(3)->y(), 90);
}

TEST_F(ListTest, TheFirstScreenfulSlidesInOnce)
{
    list->autoMove = true;
    show("v", std::vector<int>(30, 70));
    const auto left = [&](int row) { return list->getRenderByIndex(row)->boundsIn(nullptr).x; };
    // Rows begin one list width to the right. Four rows of 70 fit into 300 and slide; the fifth
    // ends at 350 and stands in its place from the start.
    EXPECT_EQ(left(0), 200);
    EXPECT_EQ(left(4), 0);  // it does not fit whole
    frames(12);
    // The upper rows are ahead of the lower ones.
    EXPECT_TRUE(left(0) > 0 && left(0) < left(3) && left(3) < 200);
    for (double position : {700, 0}) {  // in the middle of it, the cells go to other rows
        list->updateListPositionByPosition(position);
        frames(1);
        // A cell that is used for another row must lose the offset of its slide, and going back to
        // the beginning does not start the slide again.
        for (auto [row, last] = inView(); row <= last; ++row) EXPECT_EQ(left(row), 0) << row;
    }
}
