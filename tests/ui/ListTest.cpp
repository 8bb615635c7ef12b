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
            if (touch.phase == engine::TouchPhase::ended) tapped += data().text() + " ";
        });
        ++made;
    }
    void fill(const Value& row) override
    {
        ++fills;
        length = row.integer();
        sheet->size(200, length);
    }
    void clear() override { --made; }
    double height() const override { return length; }
    using BaseCell::height;

    double length = 0;
    Ref<engine::Quad> sheet = make<engine::Quad>(200, 10, 0xFFFFFF);
    static inline int made = 0, fills = 0;
    static inline std::string tapped;
};

// 200 wide and 300 high, at the stage's corner.
struct ListTest : UiTest {
    ListTest()
    {
        layouts(R"(<BaseCell name="test_cell" width="200" height="50"/>
                   <List name="v" width="200" height="300" gap="0"/>
                   <List name="h" width="300" height="200" gap="10" layoutType="h"/>
                   <List name="t" width="430" height="300" layoutType="tiles" verticalGap="10" horizontalGap="20"/>)");
        Cell::made = Cell::fills = 0;
        Cell::tapped.clear();
    }
    ~ListTest() override { list->destroy(); }

    void show(const char* style, std::vector<int> rows)
    {
        list->styleName(style);
        list->setCellRender<Cell>();
        list->dataProvider(rows);
        engine::Stage::instance().add(list);
        frames(1);
    }
    double top(int row) const { return list->getRenderByIndex(row)->boundsIn(nullptr).y; }
    // The rows in view, from the first to the last.
    std::pair<int, int> inView() const
    {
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
    engine::Stage::instance().onWheel({300, 100}, 1);
    EXPECT_EQ(top(2), 100);
    engine::Stage::instance().onWheel({100, 100}, 1);
    EXPECT_EQ(top(2), 4);
    engine::Stage::instance().onWheel({100, 100}, -5);
    EXPECT_EQ(top(2), 100);
}

TEST_F(ListTest, OnlyRowsInViewHaveCells)
{
    show("v", std::vector<int>(10000, 50));
    EXPECT_EQ(inView(), Range(0, 5));
    list->updateListPositionByPosition(1e9);
    EXPECT_EQ(inView(), Range(9994, 9999));
    EXPECT_EQ(list->scrollPosition(), 10000 * 50 - 300);
    list->updateListPositionByPosition(1000);
    EXPECT_EQ(inView(), Range(20, 25));
    EXPECT_LT(Cell::made, 10);
}

TEST_F(ListTest, ScrollingTakesThePressFromTheRow)
{
    show("v", std::vector<int>(100, 50));
    finger({{100, 120}, {100, 145}});
    EXPECT_EQ(list->scrollPosition(), 0);
    EXPECT_EQ(Cell::tapped, "50 ");
    finger({{100, 220}, {100, 180}, {100, 120}, {100, 121}});
    EXPECT_EQ(Cell::tapped, "50 ");
    EXPECT_GT(list->scrollPosition(), 90);
    frames(100);
    finger({{100, 120}, {160, 119}});  // across is no way to scroll
    const double rest = list->scrollPosition();
    finger({{100, 120}, {100, 190}, {100, 220}, {100, 290}});  // a fling glides on
    frames(5);
    EXPECT_LT(list->scrollPosition(), rest - 200);
    Cell::tapped.clear();
    finger({{100, 120}});  // which this stops, and no more
    EXPECT_EQ(Cell::tapped, "");
}

TEST_F(ListTest, BeyondItsEndsItSpringsBack)
{
    show("v", std::vector<int>(20, 50));
    finger({{100, 50}, {100, 90}, {100, 250}});
    EXPECT_LT(list->scrollPosition(), -30);
    frames(60);
    EXPECT_EQ(list->scrollPosition(), 0);
}

TEST_F(ListTest, RowsOfAnyHeightStandBelowEachOther)
{
    std::vector<int> rows;
    for (int i = 0; i < 200; ++i) rows.push_back(20 + i * 37 % 90);
    show("v", rows);
    // Up from the end, through rows that nobody has seen: what is in view moves with the finger.
    list->updateListPositionByPosition(1e9);
    for (int i = 0; i < 40; ++i) {
        const int row = inView().first + 1;
        const double before = top(row);
        finger({{100, 50}, {100, 85}, {100, 150}, {100, 150}, {100, 150}, {100, 150}, {100, 150}});
        ASSERT_EQ(top(row), before + 100) << i;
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
    list->dataProvider(rows);
    list->updateListPositionByPosition(2000);
    rows.set(41, 70);  // the caller's own list
    list->refresh();
    frames(1);
    EXPECT_EQ(top(42) - top(41), 70);
    list->updateDataByIndex(42, 90);
    list->updateDataByIndex(100, 90);
    frames(1);
    EXPECT_EQ(top(43) - top(42), 90);

    engine::Stage::instance().touch(engine::TouchPhase::began, {100, 60});
    list->refresh();  // a countdown, while the finger is down
    frames(1);
    engine::Stage::instance().touch(engine::TouchPhase::ended, {100, 60});
    EXPECT_EQ(Cell::tapped, "70 ");

    list->dataProvider(std::vector<int>{50, 50});
    frames(1);
    EXPECT_EQ(inView(), Range(0, 1));
    EXPECT_EQ(list->scrollPosition(), 0);
    list->dataProvider(std::vector<int>());
    frames(1);
    EXPECT_EQ(inView(), Range(-1, -1));
}

TEST_F(ListTest, OtherWays)
{
    show("h", std::vector<int>(50, 80));
    EXPECT_EQ(inView(), Range(0, 1));
    EXPECT_EQ(list->getRenderByIndex(1)->x(), 210);
    EXPECT_EQ(top(0), 60);  // in the middle
    finger({{100, 100}, {60, 100}, {-100, 100}, {-100, 100}, {-100, 100}, {-100, 100}, {-100, 100}});
    EXPECT_EQ(list->scrollPosition(), 200);

    list->destroy();
    list = make<List>();
    show("t", std::vector<int>(50, 80));
    EXPECT_EQ(inView(), Range(0, 7));  // two side by side
    EXPECT_EQ(list->getRenderByIndex(3)->x(), 225);
    EXPECT_EQ(list->getRenderByIndex(3)->y(), 90);
}
