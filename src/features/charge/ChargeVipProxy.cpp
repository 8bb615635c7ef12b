/*
 * Shows the privileges of a level on two text pages that trade places. A tap changes only level_
 * and direction_ and calls onTurn. The screen follows in updateVipInfo(), which sets arrows and
 * captions, slides if a direction is waiting, and fills the front page.
 */
#include "features/charge/ChargeVipProxy.h"

#include <algorithm>

#include "core/res/lang.h"

namespace {
constexpr double PAGE_GAP = 15, SLIDE_SECONDS = 0.2;
}

void ChargeVipProxy::init()
{
    ChargeVipBaseProxy::init();
    btnPrevious->onClick = {this, [this] { turn(-1); }};
    btnNext->onClick = {this, [this] { turn(1); }};

    // The layout's text only says what a page looks like, and where it rests.
    vipInfo->visible(false);
    const auto frame = make<Group>();
    const Rect view{vipInfo->x(), vipInfo->y(), vipInfo->width(), vipInfo->height()};
    // Cuts the pages off at the edges of the text's place, so that a page is seen only inside it
    // while it slides.
    frame->clip(&view);
    targetGroup->add(frame);
    for (Sheet& page : pages_) {
        page.text = make<ScrollText>();
        page.text->styleName(vipInfo->styleName());
        frame->add(page.text);
    }
    pages_[1].text->visible(false);
}

void ChargeVipProxy::setData(int32_t vipLevel, int32_t maxVipLevel)
{
    // std::clamp needs a lower bound that does not exceed the upper one, hence at least 1. A level
    // of 16 with a maximum of 15 becomes 15.
    maxLevel_ = std::max(maxVipLevel, 1);
    level_ = std::clamp(vipLevel, 1, maxLevel_);
    // A level set from outside replaces the text without a slide.
    direction_ = 0;
    onTurn();
}

void ChargeVipProxy::turn(int step)
{
    if (level_ == (step < 0 ? 1 : maxLevel_)) return;  // the arrow still shows while that level's text is under way
    level_ += step;
    direction_ = step;
    onTurn();
}

void ChargeVipProxy::updateVipInfo(const std::string& desc)
{
    btnPrevious->visible(level_ > 1);
    leftTips->visible(level_ > 1);
    btnNext->visible(level_ < maxLevel_);
    rightTips->visible(level_ < maxLevel_);
    leftTips->text("VIP" + std::to_string(level_ - 1));
    middleTips->text("VIP" + std::to_string(level_) + getLang("lang_83"));
    rightTips->text("VIP" + std::to_string(int64_t(level_) + 1));

    if (direction_ != 0) slide(std::exchange(direction_, 0));
    pages_[0].text->text(desc);
}

void ChargeVipProxy::slide(int direction)
{
    // After the swap the coming page is the first, and updateVipInfo() writes the new text there
    // once this returns.
    std::swap(pages_[0], pages_[1]);
    auto& [coming, leaving] = pages_;
    // For a width of 400 and a step forward, way is 415: the new page starts 415 to the right, and
    // the old one ends 415 to the left.
    const double home = vipInfo->x(), way = direction * (vipInfo->width() + PAGE_GAP);
    for (Sheet& page : pages_) page.motion.stop();
    coming.text->x(home + way);
    coming.text->visible(true);
    coming.motion = engine::Tween::run(coming.text.get(), SLIDE_SECONDS, {{"x", home}});
    leaving.motion = engine::Tween::run(leaving.text.get(), SLIDE_SECONDS, {{"x", home - way}},
                                        {.end = {this, [this] { pages_[1].text->visible(false); }}});
}
