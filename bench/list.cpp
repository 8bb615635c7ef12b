/*
 * Times building a list, filling it with rows and scrolling it for two hundred frames. The long
 * and the short list go through the same code with the same texts and the same number of steps, so
 * a difference between them comes from the number of rows. layout registers the styles that the
 * list and its rows look up by name, and must run before either is made.
 */
#include "core/ui/controls/List.h"
#include "PlainQuads.h"
#include "core/res/Style.h"
#include "core/res/textures.h"
#include "core/ui/controls/Text.h"
#include "engine/display/Stage.h"

// Opening a list of 10,000 rows and scrolling through twenty screenfuls of it, and the same with 50 rows,
// up and down.

namespace {

using namespace engine;

// The cell the list makes for a row. fill needs the title that configUI has looked up, and the
// name there must match the layout below.
struct Row : BaseCell {
    Row() : BaseCell("bench_row") {}
    void configUI() override { title = getComponent<Text>("bench_row.title"); }
    void fill(const Value& row) override { title->text(row.text()); }
    Ref<Text> title;
};

void layout()
{
    Resource::addlayoutRes(Xml::parse(R"(<all><ui>
        <List name="bench_list" width="560" height="600"/>
        <BaseCell name="bench_row" width="532" height="72">
            <ScaleImage name="bg" bg="bench" scale9Grid="x=8,y=8,w=16,h=16" width="532" height="72"/>
            <SkinImage name="icon" bg="bench" x="10"/>
            <Text name="title" x="80"/>
        </BaseCell></ui></all>)"));
    Resource::assetManager().add("bench", Texture::ofColour(32, 32, 0xFFFFFF));
}

void openAndScroll(benchmark::State& state, int count)
{
    benchWindow();
    [[maybe_unused]] static const bool once = (layout(), true);
    Value rows = Value::list();
    // The texts repeat after 50, so the long list has no more different strings to draw than the
    // short one.
    for (int i = 0; i < count; ++i) rows.push("行 " + std::to_string(i % 50));
    for (auto _ : state) {
        auto list = make<List>();
        list->styleName("bench_list");
        list->setCellRender<Row>();
        list->dataProvider(rows);
        Stage::instance().add(list);
        drawFrame();
        double position = 0, step = 60;
        for (int i = 0; i < 200; ++i) {
            // A row takes 77 points and the list shows 600. With 50 rows the end is 50 * 77 - 600
            // = 3250, so scrolling turns at 3240 and again at 0. With 10,000 rows the 200 steps
            // reach 12,000 and never turn.
            if (position + step < 0 || position + step > count * 77 - 600) step = -step;
            list->updateListPositionByPosition(position += step);
            drawFrame();
        }
        list->destroy();
    }
}

void listClient(benchmark::State& state) { openAndScroll(state, 10000); }
void listFloor(benchmark::State& state) { openAndScroll(state, 50); }
BENCHMARK(listClient)->Name("list/client")->Unit(benchmark::kMicrosecond);
BENCHMARK(listFloor)->Name("list/floor")->Unit(benchmark::kMicrosecond);

}  // namespace
