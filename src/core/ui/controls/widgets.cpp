/*
 * Small helpers: a row or column of stars, a repeater that speeds up while it runs, and a dark
 * cover with a hole. The stars are built first and then lit by num(), which works on the children
 * that build() added. The repeater is driven by the frame list between startSpeedUp and
 * stopSpeedUp, and its counters are reset by the stop, not by the start.
 */
#include "core/ui/controls/widgets.h"

#include "core/mvc/Core.h"
#include "core/res/URLConst.h"
#include "core/res/textures.h"
#include "core/sys/Global.h"
#include "engine/base/Clock.h"

namespace {
constexpr double HOLD_MS = 1000;
}  // namespace

void Stars::build(int count, const std::string& unlit, const std::string& lit, bool horizontal, double gap)
{
    removeAll(true);
    // With just one name given, that texture becomes lit_ and unlit_ stays null, which tells num()
    // to hide stars instead of swapping their texture.
    unlit_ = unlit.empty() || lit.empty() ? nullptr : Resource::getTexture(unlit);
    lit_ = Resource::getTexture(lit.empty() ? unlit : lit);
    for (int i = 0; i < count; ++i) {
        auto star = make<engine::Image>(unlit_ ? unlit_ : lit_);
        star->place(horizontal ? (star->width() + gap) * i : 0, horizontal ? 0 : (star->height() + gap) * i);
        add(star);
    }
}

void Stars::num(int lit)
{
    for (size_t i = 0; i < childCount(); ++i) {
        // The cast holds because build() adds nothing but images; another kind of child would
        // break it.
        auto& star = static_cast<engine::Image&>(*child(i));
        const bool on = int(i) < lit;
        if (unlit_)
            star.texture(on ? lit_ : unlit_);
        else
            star.visible(on);
    }
}

void Cups::init()
{
    build(count_, URLConst::getChapterBuilderD(URLConst::jiangbei), URLConst::getChapterBuilderN(URLConst::jiangbei), true,
          space_);
}

void SpeedUp::startSpeedUp()
{
    began_ = engine::Clock::now();
    Core::addToFrameProcessList({this, &SpeedUp::frame});
}

void SpeedUp::stopSpeedUp()
{
    repeats_ = frames_ = 0;
    continuous_ = false;
    Core::removeFromFrameProcessList({this, &SpeedUp::frame});
}

void SpeedUp::frame(int32_t)
{
    // Once the hold time has passed this stays true until stopSpeedUp.
    continuous_ |= engine::Clock::now() - began_ > HOLD_MS;
    if (!continuous_) return;
    // Frames between two calls: 5 up to the fifth repeat, 4 up to the tenth, 3 up to the
    // twentieth, then 2.
    const int period = repeats_ > 20 ? 2 : repeats_ > 10 ? 3 : repeats_ > 5 ? 4 : 5;
    if (frames_++ % period != 0) return;
    // From 1 the count reaches a period of 5 after five more frames. Starting afresh also suits a
    // shorter period, and it happens before the callback, which may stop everything and reset the
    // count.
    frames_ = 1;
    callBackFun(++repeats_);
}

void HollowMask::drawHollowMask(int x, int y, int width, int height)
{
    if (x == 0 || y == 0 || width == 0 || height == 0) throw std::invalid_argument("参数不能为0");
    auto sheet = [this](double left, double top, double w, double h, double alpha) {
        auto quad = make<engine::Quad>(w, h, 0x000000);
        quad->place(left, top);
        quad->alpha(alpha);
        add(quad);
    };
    // Top and bottom span the window, left and right fill just the height of the hole, so no two
    // sheets overlap and darken each other. For y 200 and height 400 the bottom one starts at 600.
    sheet(0, 0, Global::WIN_WIDTH, y, 0.5);
    sheet(0, y + height, Global::WIN_WIDTH, Global::WIN_HEIGHT - y - height, 0.5);
    sheet(0, y, x, height, 0.5);
    sheet(x + width, y, Global::WIN_WIDTH - x - width, height, 0.8);
}
