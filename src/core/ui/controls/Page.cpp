/*
 * Slides between pages with two views that take turns on one strip: one shows the current page
 * while the other waits to be filled with the next. rebuild() puts both at their starting places
 * and fills the first; slide() sets the waiting view beside the shown one, fills it and moves the
 * strip. A swipe sets moveFlag and reaches the subclass through swiped(). setPageRender() has to
 * come before the first rebuild(), which makes the views.
 */
#include "core/ui/controls/Page.h"

#include "core/sys/Global.h"
#include "core/ui/UIConst.h"
#include "engine/display/Stage.h"

using engine::TouchPhase;

void Pager::init()
{
    add(strip_ = make<engine::Container>());
    onTouch().add({this, &Pager::touched});
    part("curShowRenderer", [this](const Value&) { return curShowRenderer(); });
    part("pageRendererList", views_);
}

void Pager::rebuild(const Value& page)
{
    slide_.stop();
    strip_->x(0);
    shown_ = 0;
    moves_ = 0;
    for (size_t i = 0; i < 2; ++i) {
        if (!views_[i]) strip_->add(views_[i] = makeView_());
        views_[i]->move(double(i) * Global::WIN_WIDTH, 0);
        views_[i]->visible(i == 0 && !page.isNone());
        views_[i]->touchable(true);
    }
    if (page.isNone()) return;
    update(page);
    // Read only after update(), since filling a view may change its size.
    const Rect window{0, 0, views_[0]->width(), views_[0]->height()};
    clip(isMask ? &window : nullptr);
}

void Pager::slide(const Value& page)
{
    const int way = moveFlag == Move::next ? 1 : -1;
    const double from = views_[shown_]->x();
    views_[shown_]->touchable(false);  // as it leaves
    shown_ = 1 - shown_;
    views_[shown_]->touchable(true);
    // Between rebuilds the strip is not wound back. With a window 640 wide, two moves to the next
    // page put the entering views at 640 and 1280, and the strip glides to -640 and then -1280.
    views_[shown_]->move(from + way * Global::WIN_WIDTH, 0);
    views_[shown_]->visible(true);
    update(page);
    moves_ -= way;
    slide_.stop();
    slide_ = engine::Tween::run(strip_.get(), 0.2, {{"x", double(moves_) * Global::WIN_WIDTH}}, {.end = {this, &Pager::slid}});
}

void Pager::slid()
{
    views_[1 - shown_]->visible(false);
    pageChangeEndHandler(currentDataIndex);
}

void Pager::touched(engine::TouchEvent& touch)
{
    const double way = touch.stage.x - began_;
    switch (touch.phase) {
    case TouchPhase::began:
        began_ = touch.stage.x;
        armed_ = false;
        break;
    case TouchPhase::moved:
        // Judged anew at each move, so a finger that comes back near its start swipes nothing.
        armed_ = std::abs(way) >= UIConst::SLIDE_MOVE_DIS;
        if (armed_) engine::Stage::instance().claimTouch(this);  // what was pressed on the page is not meant
        break;
    case TouchPhase::ended:
        if (!std::exchange(armed_, false)) return;
        moveFlag = way > 0 ? Move::previous : Move::next;
        swiped();
        break;
    case TouchPhase::cancelled: armed_ = false; break;
    }
}

void Page::data(Value pages)
{
    pages_ = std::move(pages);
    // The inner max keeps the upper bound at 0 for an empty list, as std::clamp must not get one
    // below the lower.
    currentDataIndex = std::clamp(currentDataIndex, 0, std::max(0, int(pages_.size()) - 1));
    rebuild(pages_[currentDataIndex]);
}

void Page::moveEnd()
{
    if (moveFlag == Move::none || pages_.size() == 0) return;
    const int count = int(pages_.size());
    const int next = currentDataIndex + (moveFlag == Move::next ? 1 : -1);
    if (!isLoop && (next < 0 || next >= count)) return;
    // Adding count first keeps the remainder from going negative: of five pages, -1 becomes 4 and
    // 5 becomes 0.
    currentDataIndex = (next + count) % count;
    slide(pages_[currentDataIndex]);
}

void Pager::destroy()
{
    pageChangeEndHandler = nullptr;
    Container::destroy();
}

void SpecialPage::destroy()
{
    sendToServerFun = nullptr;
    Pager::destroy();
}
