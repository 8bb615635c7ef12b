/*
 * Lays a fill over a background with a caption above, and serves as the retry button too. Progress
 * reports set the caption and the fill, while failed() puts an error in the caption and keeps a
 * callback. As long as that callback is held, further progress is ignored, until a tap takes it
 * out and runs it.
 */
#include "features/boot/PreLoadingBar.h"

#include "core/sys/Global.h"
#include "core/utils/TouchUtils.h"
#include "engine/io/Files.h"

using namespace engine;

namespace {

const char* const captions[] = {"我没有睡着，绝对在努力加载中，老板 ", "正在更新资源，请耐心等待。"};
constexpr double leastFill = 38;  // its two ends

}  // namespace

Ref<Texture> PreLoadingBar::picture(const std::string& name)
{
    const Path file(Root::app, "assets/boot/" + name + ".png");
    return Texture::from(Picture::decode(files::read(file).value_or(Bytes())));
}

void PreLoadingBar::init()
{
    const double width = Global::WIN_WIDTH - 160;
    auto background = make<NineSlice>(picture("BarBg"), Rect{20, 0, 20, 40});
    background->width(width);
    add(background);
    fill_ = make<NineSlice>(picture("Bar"), Rect{20, 0, 20, 52});
    fill_->place(5, 6);
    fill_->width(width - 10);
    add(fill_);
    caption_ = make<TextField>(640, 50, "", TextStyle{.size = 25, .align = "center"});
    caption_->name("caption");
    caption_->place((width - 640) / 2, -50);
    add(caption_);
    onTouch().add({this, &PreLoadingBar::touched});
}

void PreLoadingBar::updatePercent(const std::string&, int, int, double totalPercent)
{
    if (again_) return;  // files that were on their way beside the one that failed
    caption_->text(captions[preLoadingType] + std::to_string(toInt(totalPercent)) + "%");
    // The 170 is the 160 left free beside the bar plus the 10 that init() takes off the fill. With
    // a WIN_WIDTH of 960, 50 percent gives 395.
    fill_->width(std::max(leastFill, totalPercent / 100 * (Global::WIN_WIDTH - 170)));
}

void PreLoadingBar::failed(const std::string& fileName, Callback<void()> again)
{
    caption_->text(fileName + "加载失败，点击重试");
    again_ = std::move(again);
}

void PreLoadingBar::touched(TouchEvent& touch)
{
    if (!TouchUtils::getIsTouch(touch) || !again_) return;
    // Emptied before the two calls below: updatePercent() returns early while it is set, and
    // again() may lead to a new failure that sets it afresh.
    auto again = std::exchange(again_, {});
    updatePercent("", 0, 0, 0);
    again();
}
