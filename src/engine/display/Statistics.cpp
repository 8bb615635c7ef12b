/*
 * Counts frames through a listener on the loop and, when at least a second has passed, rewrites
 * one text field with the frame rate, the renderer's draw calls and the megabytes of GPU pages.
 */
#include "engine/display/Statistics.h"

#include "engine/base/Loop.h"
#include "engine/base/numbers.h"
#include "engine/display/shapes.h"
#include "engine/gpu/GpuPage.h"
#include "engine/gpu/Renderer.h"

namespace engine {

void Statistics::init()
{
    name("statistics");
    touchable(false);
    add(make<Quad>(110, 66, 0x000000))->alpha(0.6);
    text_ = make<TextField>(110, 66, "", TextStyle{.size = 16, .color = 0xFFFFFF});
    text_->x(6);
    add(text_);
    since_ = Clock::now();
    Loop::instance().frame.add({this, &Statistics::frame});
    show(0);
}

void Statistics::frame()
{
    ++frames_;
    double passed = Clock::now() - since_;
    if (passed < 1000) return;
    // Divides by the time that really passed: 61 frames in 1016 ms show as 60.
    show(frames_ * 1000 / passed);
    frames_ = 0;
    since_ += passed;
}

void Statistics::show(double frames)
{
    auto line = [](const char* name, double value) { return name + toText(nearest(value)) + "\n"; };
    const Renderer* renderer = Renderer::current();
    text_->text(line("fps ", frames) + line("calls ", renderer ? renderer->drawCalls : 0) +
                line("MB ", double(GpuPage::gpuBytes()) / (1 << 20)));
}

}  // namespace engine
