/*
 * Turns pages by swiping, with two renders that take turns on a moving strip. touched() sets
 * moveFlag from the swipe, Page::moveEnd() makes a page index of it, and slide() fills the idle
 * render beside the current one and moves the strip until it is in view.
 */
#include "core/ui/Page.h"

#include "core/res/UIConst.h"
#include "core/sys/Global.h"

using engine::TouchPhase;

void Pager::init()
{
    add(strip_ = make<engine::Container>());
    onTouch().add({this, &Pager::touched});
}

void Pager::rebuild(const Value& page)
{
    slide_.stop();
    strip_->x(0);
    shown_ = 0;
    moves_ = 0;
    for (size_t i = 0; i < 2; ++i) {
        if (!renders_[i]) strip_->add(renders_[i] = makeRender_());
        // Both renders return to their first places, because slide() moves them further along with
        // each page.
        renders_[i]->move(double(i) * Global::WIN_WIDTH, 0);
        renders_[i]->visible(i == 0 && !page.isNone());
    }
    if (page.isNone()) return;
    renders_[0]->setData(page);
    const Rect window{0, 0, renders_[0]->width(), renders_[0]->height()};
    clip(isMask ? &window : nullptr);
}

void Pager::slide(const Value& page)
{
    const int way = moveFlag == Move::next ? 1 : -1;
    PageRender& from = *renders_[shown_];
    shown_ = 1 - shown_;
    PageRender& to = *renders_[shown_];
    // With a width of 640, the first step forward puts the other render at 640 and sends the strip
    // to -640; the next uses 1280 and -1280. The aim comes from moves_, not from where the strip
    // is, so a slide cut short still ends on a full page.
    to.move(from.x() + way * Global::WIN_WIDTH, 0);
    to.visible(true);
    to.setData(page);
    moves_ -= way;
    slide_.stop();
    slide_ = engine::Tween::run(strip_.get(), 0.2, {{"x", double(moves_) * Global::WIN_WIDTH}}, {.end = {this, [this] {
                                    renders_[1 - shown_]->visible(false);
                                    pageChangeEndHandler(currentDataIndex);
                                }}});
}

void Pager::touched(engine::TouchEvent& touch)
{
    const double way = touch.stage.x - began_;
    switch (touch.phase) {
    case TouchPhase::began:
        began_ = touch.stage.x;
        armed_ = false;
        break;
    // Judged anew at each move: a finger that comes back near its start calls the swipe off.
    case TouchPhase::moved: armed_ = std::abs(way) >= UIConst::SLIDE_MOVE_DIS; break;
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
    rebuild(pages_[currentDataIndex]);
}

void Page::moveEnd()
{
    if (moveFlag == Move::none || pages_.size() == 0) return;
    const int count = int(pages_.size());
    int next = currentDataIndex + (moveFlag == Move::next ? 1 : -1);
    if (next < 0 || next >= count) {
        if (!isLoop) return;
        // Adding count first keeps the remainder from being negative: of 5 pages, -1 becomes 4 and
        // 5 becomes 0.
        next = (next + count) % count;
    }
    currentDataIndex = next;
    slide(pages_[next]);
}
