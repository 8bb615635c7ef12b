/*
 * Helpers for sorting, rows, paths, display objects, touches and tweens are each tried on their
 * own. Plain functions are fed from tables, while the display tests build small trees and read
 * back parents, indexes and properties. The stage and the loop are shared singletons: touches are
 * sent through the stage, tweens move when the loop is stepped, and what a test puts on the stage
 * or into the file roots it takes away again.
 */
#include <gtest/gtest.h>

#include "core/ui/controls/BaseCell.h"
#include "core/utils/DataUtil.h"
#include "core/utils/DisplayUtil.h"
#include "core/utils/FileUtil.h"
#include "core/utils/Recycler.h"
#include "core/utils/TouchUtils.h"
#include "core/utils/TweenUtils.h"
#include "engine/base/Loop.h"
#include "engine/display/Stage.h"
#include "engine/display/shapes.h"
#include "engine/io/Files.h"
#include "features/guild/MemberInfoData.h"
#include "model/SecrConst.h"
#include "model/items.h"
#include "model/orders.h"

using namespace engine;

TEST(ArrayUtils, SortsByNamedOrders)
{
    using namespace SecrConst;
    struct {
        int name;
        Value type, power, id;
    } secretaries[] = {{1, 2, 900, 12}, {2, 1, 400, 13}, {3, 2, 900, 30}, {4, 1, 500, 14}, {5, nullptr, nullptr, 15}};
    // battlePower puts the strongest first and, at 900 each, the higher id: 3 before 1.
    // BUZHEN_BATTLE_POWER turns that tie round. BUZHEN_BATTLE goes by type upwards, then by power
    // downwards, and BUZHEN_BATTLE_TYPE sets 2 before 4 although it is weaker. An entry of nulls
    // comes last by power and first by type.
    struct {
        void (*order)(std::vector<Value>&);
        const char* names;
    } rows[] = {{Order::battlePower, "31425"},
                {Order::BUZHEN_BATTLE_POWER, "13425"},
                {Order::BUZHEN_BATTLE, "54213"},
                {Order::BUZHEN_BATTLE_TYPE, "52413"}};
    for (auto& row : rows) {
        std::vector<Value> list;
        for (auto& one : secretaries)
            list.push_back(Value::map({{NAME, one.name}, {SECRTYPE, one.type}, {BATTLE_POWER, one.power}, {TMPID, one.id}}));
        row.order(list);
        std::string names;
        for (const Value& one : list) names += one[NAME].text();
        EXPECT_EQ(names, row.names);
    }

    // Of the two incomplete items the one with 3 of 5 stays ahead of the one with 4 of 5.
    std::vector<ItemInfoData> items(4);
    items[0].ownCnt = 3, items[0].reqCnt = 5;
    items[1].ownCnt = 4, items[1].reqCnt = 5;
    items[2].ownCnt = 2, items[2].reqCnt = 2;
    Order::SORT_ITEM_CAN_PIECE(items);  // what can be pieced together now comes first
    EXPECT_EQ(items[0].ownCnt, 2);
    EXPECT_EQ(items[2].ownCnt, 4);

    std::vector<MemberInfoData> members(2);
    members[1].lasttime = Long(1, 0);
    Order::SORT_LAST_LOGIN_TIME(members);
    EXPECT_EQ(members[0].lasttime, Long(1, 0));
}

TEST(DataUtil, CutsAListIntoRows)
{
    // A value holding a CellStyleData takes a row of its own and closes the one begun: with two to
    // a row, 1 2 3 header 4 gives [12][3], the header and [4].
    Value header = Value::of(CellStyleData{});
    struct {
        std::vector<Value> list;
        std::string rows;
    } cases[] = {{{}, ""}, {{1, 2, 3, 4, 5}, "[12][34][5]"}, {{1, 2, 3, header, 4}, "[12][3]-[4]"}, {{header, header}, "--"}};
    for (auto& one : cases) {
        std::string rows;
        for (const Value& row : DataUtil::getDoubleDimensionalArr(one.list, 2)) {
            std::string items;
            for (const Value& item : row.items()) items += item.text();
            // The header comes back as itself, not wrapped in a list, which is why the row can be
            // compared with it.
            rows += row == header ? "-" : "[" + items + "]";
        }
        EXPECT_EQ(rows, one.rows);
    }
}

TEST(FileUtil, TakesPathsApart)
{
    // Backslashes become slashes, and only a dot after the last slash starts an extension. With a
    // slash at the end the whole path is the directory, and its last folder, dot included, is the
    // name.
    const struct {
        const char *path, *directory, *name, *extension;
    } rows[] = {{"a\\b/lang.de.xml", "a/b/", "lang.de", "xml"},
                {"a.b/c", "a.b/", "c", ""},
                {"a/b.c/", "a/b.c/", "b.c", ""},
                {"lang", "", "lang", ""},
                {"/", "/", "", ""},
                {"", "", "", ""}};
    for (const auto& row : rows) {
        EXPECT_EQ(FileUtil::getDirectory(row.path), row.directory) << row.path;
        EXPECT_EQ(FileUtil::getFileName(row.path), row.name) << row.path;
        EXPECT_EQ(FileUtil::getExtension(row.path), row.extension) << row.path;
    }
}

TEST(FileUtil, AddressesAndPathsLeadToTheSameFile)
{
    files::setRoots("/my app", "/storage");
    // The roots are global, so they are put back however the test is left.
    const Finally done([] { files::setRoots("", ""); });
    // Relative paths lie under the first root. url2Path takes plain paths as well as addresses, so
    // a percent sign that starts no valid escape must pass unchanged.
    const struct {
        const char *path, *full, *url;
    } rows[] = {{"assets\\100%.xml", "/my app/assets/100%.xml", "file:///my%20app/assets/100%25.xml"},
                {"/tmp/a", "/tmp/a", "file:///tmp/a"}};
    for (const auto& row : rows) {
        EXPECT_EQ(FileUtil::path2Url(row.path), row.url);
        EXPECT_EQ(FileUtil::url2Path(row.path), row.full);
        EXPECT_EQ(FileUtil::url2Path(row.url), row.full);
    }
    EXPECT_EQ(FileUtil::escapePath("file:\\a%2"), "file:/a%2");
}

TEST(DisplayUtil, LeavesInPlaceWhatIsThere)
{
    auto top = make<Container>(), inner = make<Container>();
    auto a = make<Quad>(1, 1, 0), b = make<Quad>(1, 1, 0);
    DisplayUtil::addChild(top.get(), inner);
    DisplayUtil::addChild(inner.get(), a);
    DisplayUtil::addChild(top.get(), a);  // two levels below already
    EXPECT_EQ(a->parent(), inner.get());
    // The container has one child, so index 2 is out of range and nothing is added, whereas
    // setChildIndex below brings its 100 down to the last place.
    DisplayUtil::addChildAt(top.get(), b, 2);
    EXPECT_FALSE(b->parent());
    DisplayUtil::addBottom(top.get(), b);
    EXPECT_EQ(top->indexOf(b.get()), 0);
    DisplayUtil::setChildIndex(top.get(), b.get(), 100);
    EXPECT_EQ(top->indexOf(b.get()), 1);
    DisplayUtil::bringTop(inner.get());
    EXPECT_EQ(top->indexOf(inner.get()), 1);
    // With false the object is taken out but lives on; removeAllChild destroys, and reaches a
    // through its parent.
    DisplayUtil::remove(b.get(), false);
    EXPECT_FALSE(b->destroyed());
    DisplayUtil::removeAllChild(top.get());
    EXPECT_TRUE(a->destroyed());
    // Null containers and objects are accepted without effect.
    DisplayUtil::addChild(nullptr, a);
    DisplayUtil::remove(nullptr);
}

TEST(TouchUtils, ATapEndsNearWhereItBegan)
{
    auto& stage = Stage::instance();
    auto* button = stage.add(make<Quad>(500, 500, 0));
    std::string heard;
    button->onTouch().add([&](TouchEvent& touch) {
        if (TouchUtils::getIsTouch(touch)) heard += "tap ";
    });
    button->on("Button_triggered", [&](const Event& event) { heard += event.data.is<Quad>() == button ? "triggered " : "?"; });
    // From 10,10 the ends lie 29, 30 and about 25.5 away (18 in both directions). 30 is already
    // too far, and the long move in between does not count.
    for (Point end : {Point{39, 10}, Point{40, 10}, Point{28, 28}}) {
        stage.touch(TouchPhase::began, {10, 10});
        stage.touch(TouchPhase::moved, {300, 300});
        stage.touch(TouchPhase::ended, end);
    }
    stage.touch(TouchPhase::began, {10, 10});
    stage.touch(TouchPhase::cancelled, {10, 10});
    // "triggered" stands before "tap" because the event is sent before getIsTouch returns. The
    // cancelled touch adds neither.
    EXPECT_EQ(heard, "triggered tap triggered tap ");
    button->destroy();
}

TEST(Recycler, HandsOutEachObjectOnce)
{
    Recycler<Object> recycler;
    auto object = make<Object>();
    // The second push of the same object is ignored; otherwise two callers could be handed one
    // object.
    recycler.push(object);
    recycler.push(object);
    EXPECT_EQ(recycler.get(), object);
    EXPECT_FALSE(recycler.get());
}

TEST(TweenUtils, ReadsDescriptions)
{
    auto object = make<Quad>(10, 10, 0);
    Value heard;
    // Each run empties what was heard and steps the loop for half a second.
    auto run = [&](const Value& description, double time) {
        heard = {};
        TweenUtils::to(
            object.get(), time, description, [&](const Value& variables) { heard = variables; }, "linear", 7);
        for (int i = 0; i < 5; ++i) Loop::instance().step(0.1);
    };
    // name=from=to tweens, name:value sets at once, and parts with no value or too many are passed
    // over. The dur of 1 replaces the time of 0 given to the call.
    run("alpha=0=1,dur=1=9,ease=linear=easeOut,scale=0=1,pivotX:5,x=100,ignored,y=1=2=3", 0);
    // After five steps of 0.1 a linear alpha is 0.4 or 0.5, depending on whether the first step
    // already counts; the margin takes both.
    EXPECT_NEAR(object->alpha(), 0.4, 0.11);
    EXPECT_EQ(object->scaleX(), object->alpha());
    EXPECT_EQ(object->scaleY(), object->alpha());
    EXPECT_EQ(object->pivotX(), 5);
    EXPECT_EQ(object->y(), 0);
    for (int i = 0; i < 8; ++i) Loop::instance().step(0.1);
    EXPECT_EQ(object->x(), 100);
    EXPECT_EQ(heard["params"].integer(), 7);

    // In a map scale wins over scaleX, and entries that are no property of the object, such as
    // panel, reach the callback.
    run(Value::map({{"scale", 2}, {"scaleX", 9}, {"panel", object}, {"dur", 0}, {"ease", ""}}), 0.2);
    EXPECT_EQ(object->scaleX(), 2);
    EXPECT_EQ(object->scaleY(), 2);
    EXPECT_EQ(heard["panel"].is<Quad>(), object.get());
}
