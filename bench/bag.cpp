/*
 * Times the same round through the bag view with two sizes of item store, so that a cost which
 * grows with the unseen stacks shows as a gap between the two. browseBag hands the stacks to the
 * item controller, goes through one round untimed and then repeats it under the timer. View and
 * controller are shared by the process, so a run takes both down at its end.
 */
#include "PlainQuads.h"
#include "core/mvc/registry.h"
#include "devkit/driver/SampleContent.h"
#include "devkit/paths.h"
#include "features/bag/BagView.h"
#include "features/bag/ItemController.h"
#include "model/ItemConst.h"

// Opening the bag, changing one stack and scrolling through ten rows: with 2,000 stacks in the store, and with 100.

namespace {

ItemInfoData benchStack(int32_t number, int32_t count)
{
    return {.id = number,
            .uuid = "stack-" + std::to_string(number),
            .name = "签字笔",
            .icon = "item_pen_1",
            .ownCnt = count,
            .itemType = ItemConst::BUSSINESS_EQUIP + number % 9,
            .desc = "全公司唯一没被借走的一支。",
            .quality = number % 5};
}

void browseBag(benchmark::State& state, int32_t count)
{
    benchWindow();
    // The library may call this function several times to settle its iteration count, but the
    // content is loaded once.
    [[maybe_unused]] static const bool once = (loadContent(paths::content()), true);
    std::vector<ItemInfoData> stacks;
    for (int32_t number = 0; number < count; ++number) stacks.push_back(benchStack(number, 1 + number % 30));
    Controller::item().gc_item_data_list(std::move(stacks));

    BagView& bag = View::bagView();
    bag.panel().panelEffectType = PanelEffect::none;
    const auto browse = [&] {
        bag.show();
        benchWindow().frame();
        // Sent under the number and uuid of the last stack. Of 2,000 that is stack 1999, which
        // began with a count of 1 + 1999 % 30 = 20.
        Controller::item().gc_item_data_list({benchStack(count - 1, 7)});
        benchWindow().frame();
        for (int row = 1; row <= 10; ++row) {
            bag.panel().ItemList->updateListPositionByPosition(row * 90);
            benchWindow().frame();
        }
        // Ten steps of 90 must end at 900, or the round would have timed less scrolling than it
        // claims.
        mustHold(bag.isOpen() && bag.panel().ItemList->scrollPosition() == 900, "the bag scrolls");
        bag.close();
    };
    browse();  // textures and letters are made once
    for (auto _ : state) browse();
    bag.destroy();
    Controller::item().destory();
}

void bagClient(benchmark::State& state) { browseBag(state, 2000); }
void bagFloor(benchmark::State& state) { browseBag(state, 100); }
BENCHMARK(bagClient)->Name("bag/client")->Unit(benchmark::kMicrosecond);
BENCHMARK(bagFloor)->Name("bag/floor")->Unit(benchmark::kMicrosecond);

}  // namespace
