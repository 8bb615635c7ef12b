/*
 * Queues notices and runs them along the bar one at a time. Calls from outside, touches and the
 * end of a notice change the queue or a flag and then call update(), which works out whether to
 * take the next notice, scroll or slide. While a notice runs unheld, scroll() moves it on each
 * frame.
 */
#include "features/chat/BroadCastView.h"

#include "core/mvc/registry.h"
#include "core/res/Resource.h"
#include "core/ui/panels/Screen.h"
#include "features/chat/BroadCastPanel.h"

// The speed is at least 1: at 0 a notice would never leave the bar, and those behind it would wait
// for good.
BroadCastView::BroadCastView()
    : panel_(make<BroadCastPanel>()), speed_(std::max(1, toInt(toNumber(Resource::Const.child("BROADCAST_SPEED").text()))))
{
    panel_->onTouch().add({this, &BroadCastView::touched});
}

BroadCastView::~BroadCastView() = default;

engine::DisplayObject* BroadCastView::content() { return panel_.get(); }

void BroadCastView::showBoard(const std::string& html)
{
    broadList_.push_back(html);
    update();
}

void BroadCastView::show()
{
    isShowView_ = true;
    update();
}

void BroadCastView::close()
{
    isShowView_ = false;
    update();
}

void BroadCastView::destroy()
{
    // Closing may start a slide out, so the tween is stopped after it and before the panel goes.
    close();
    tween_.stop();
    panel_->destroy();
}

void BroadCastView::touched(const engine::TouchEvent& touch)
{
    isHeld_ = touch.phase == engine::TouchPhase::began || touch.phase == engine::TouchPhase::moved;
    update();
}

// Whatever has happened, the notice, the scrolling and the slide follow from the state.
void BroadCastView::update()
{
    if (isShowView_ && !isPlaying_ && !broadList_.empty()) {
        isPlaying_ = true;
        panel_->addText(broadList_.front());
        broadList_.pop_front();
    }
    const bool isWanted = isShowView_ && isPlaying_;
    if (isWanted && !isHeld_)
        Core::addToFrameProcessList({this, &BroadCastView::scroll});
    else
        Core::removeFromFrameProcessList({this, &BroadCastView::scroll});
    // Slides only on a change: when a second notice follows the first, isIn_ stays true and the
    // bar stays put.
    if (std::exchange(isIn_, isWanted) != isWanted) slide(isWanted);
}

void BroadCastView::scroll()
{
    isPlaying_ = panel_->moveText(speed_);
    if (!isPlaying_) update();
}

void BroadCastView::slide(bool in)
{
    constexpr double seconds = 0.3;
    tween_.stop();
    if (!in) {
        tween_ = engine::Tween::run(panel_.get(), seconds, {{"y", -panel_->height()}},
                                    {.end = {this, [this] { panel_->removeFromParent(); }}});
        return;
    }
    // A bar still on its way out has a parent, and returns from where it stands.
    if (!panel_->parent()) panel_->y(-panel_->height());
    View::screen().topLayer->add(panel_);
    tween_ = engine::Tween::run(panel_.get(), seconds, {{"y", 0}});
}
