/*
 * Puts five lamps and a greeting on the stage. Each lamp keeps moving because the end of its tween
 * calls swing again with the mirrored height: 400 leads to 736, and 736 back to 400.
 */
#include "app/FirstScene.h"

#include "core/names.h"
#include "engine/Stage.h"
#include "engine/TextField.h"
#include "engine/Tween.h"
#include "engine/shapes.h"

using namespace engine;

namespace {

void swing(Quad* lamp, double y)
{
    Tween::run(lamp, 1, {{"y", y}}, {.easing = "easeInOut", .end = {lamp, [=] { swing(lamp, 1136 - y); }}});
}

}  // namespace

void showFirstScene()
{
    Stage& stage = Stage::instance();
    stage.colour = 0x1E2340;
    for (int i = 0; i < 5; ++i) {
        auto lamp = make<Quad>(60, 60, 0xF5B94A);
        lamp->name("lamp" + toText(i));
        // Centres the lamps on sixths of the width: at 600, lamp 0 starts at 70.
        lamp->place(stage.stageWidth() / 6 * (i + 1) - 30, 500 + 30 * i);
        stage.add(lamp);
        swing(lamp.get(), 400 + 30 * i);
    }
    auto hello = make<TextField>(stage.stageWidth(), 80, "Card company", TextStyle{"", 48, 0xFFF9EE, true, "center"});
    hello->name("hello");
    hello->y(200);
    stage.add(hello);
}
