/*
 * Shows what building a panel from an XML layout costs over making its display objects in code.
 * The client registers the layout once, and then makes a BenchPanel from it in each iteration. The
 * floor makes matching containers, pictures, frames and text fields itself. Both hand the result
 * to show, so adding, drawing and destroying are timed on either side. The two descriptions are
 * kept alike by hand, and a component added to one belongs in the other too.
 */
#include <sstream>

#include "PlainQuads.h"
#include "core/res/Style.h"
#include "core/res/textures.h"
#include "core/ui/panels/BasePanel.h"
#include "engine/display/Stage.h"
#include "engine/display/shapes.h"
#include "engine/text/TextField.h"

// A panel of 120 components, built from its layout and laid out, and the same display objects made
// directly: ten groups, each with four pictures, two frames, four labels and a button.

namespace {

using namespace engine;

constexpr int groups = 10;
constexpr char text[] = "一家公司";

void layout()
{
    std::ostringstream xml;
    xml << "<all><ui><Group name='bench_panel' width='640' height='1136'>";
    // A group holds 4 + 2 + 4 + 1 = 11 components and counts as one itself, so ten groups make
    // 120. At 110 points each, the last one ends at 1100, inside the panel's height of 1136.
    for (int group = 0; group < groups; ++group) {
        xml << "<Group name='group" << group << "' y='" << group * 110 << "' width='640' height='110'>";
        for (int i = 0; i < 4; ++i) xml << "<SkinImage name='picture" << i << "' bg='bench' x='" << i * 50 << "'/>";
        for (int i = 0; i < 2; ++i)
            xml << "<ScaleImage name='frame" << i << "' bg='bench' scale9Grid='x=8,y=8,w=16,h=16' width='90' height='50' x='"
                << i * 100 << "'/>";
        for (int i = 0; i < 4; ++i)
            xml << "<Text name='label" << i << "' text='" << text << "' color='0x2B3158' x='" << i * 100 << "'/>";
        xml << "<Button name='button' upSkin='bench' downSkin='bench' scale9Grid='x=8,y=8,w=16,h=16' width='90' height='50' "
               "label='"
            << text << "'/></Group>";
    }
    xml << "</Group></ui></all>";
    Resource::addlayoutRes(Xml::parse(xml.str()));
    // The skins in the layout name this texture as bench, so it has to be registered before the
    // first panel is built.
    Resource::assetManager().add("bench", Texture::ofColour(32, 32, 0xFFFFFF));
}

// Takes the panel through one frame and destroys it, so the stage is empty again for the next
// iteration and the panels do not pile up.
void show(const Ref<Container>& panel)
{
    Stage::instance().add(panel);
    drawFrame();
    panel->destroy();
}

struct BenchPanel : BasePanel {
    BenchPanel() : BasePanel("bench_panel", 1) {}
};

void panelClient(benchmark::State& state)
{
    benchWindow();
    [[maybe_unused]] static const bool once = (layout(), true);
    for (auto _ : state) show(make<BenchPanel>());
}
BENCHMARK(panelClient)->Name("panel/client")->Unit(benchmark::kMicrosecond);

void panelFloor(benchmark::State& state)
{
    benchWindow();
    const Ref<Texture> texture = Texture::ofColour(32, 32, 0xFFFFFF);
    const Rect grid{8, 8, 16, 16};
    // Gives the object back with its own type, so that the caller can go on to set a height or
    // width that Container may not have. It takes any object with an x.
    const auto place = [](auto object, Container& parent, double x) {
        object->x(x);
        parent.add(object);
        return object;
    };
    for (auto _ : state) {
        auto panel = make<Container>();
        for (int i = 0; i < groups; ++i) {
            auto group = place(make<Container>(), *panel, 0);
            group->y(i * 110);
            for (int j = 0; j < 4; ++j) place(make<Image>(texture), *group, j * 50);
            // Three and not two, as the button has a frame of its own behind its label.
            for (int j = 0; j < 3; ++j) {
                auto frame = place(make<NineSlice>(texture, grid), *group, j * 100);
                frame->width(90);
                frame->height(50);
            }
            // Four labels and the text of the button.
            for (int j = 0; j < 5; ++j) place(make<TextField>(200, 30, text, TextStyle{.color = 0x2B3158}), *group, j * 100);
        }
        show(panel);
    }
}
BENCHMARK(panelFloor)->Name("panel/floor")->Unit(benchmark::kMicrosecond);

}  // namespace
