/*
 * Keeps a row of dots as children and shrinks it when it grows too wide. totalPage() has to come
 * before updateCurPage(), which colours only the dots that exist.
 */
#include "widgets/PageBottom.h"

#include <algorithm>

#include "core/res/URLConst.h"
#include "core/ui/controls/images.h"

namespace {
constexpr double DOT_SIZE = 24, DOT_GAP = 5, MOST_WIDTH = 600;
constexpr int32_t MOST_DOTS = 100;  // dots of five points: the count is the server's word
}  // namespace

void PageBottom::totalPage(int32_t count)
{
    count = std::min(count, MOST_DOTS);
    // Dots are added but not removed: going from 5 pages to 3 and back to 4 only hides and shows
    // them.
    for (auto index = int32_t(childCount()); index < count; ++index) {
        auto* dot = add(make<SkinImage>());
        dot->bg(URLConst::pager01_on);
        dot->x(index * (DOT_SIZE + DOT_GAP));
        dot->validate();
        dot->onTap([this, index] { touchPoint(index); });
    }
    for (size_t index = 0; index < childCount(); ++index) child(index)->visible(int32_t(index) < count);
    // Ten dots take 10 * 29 - 5 = 285; thirty take 865 and are scaled by about 0.69. No dots would
    // give -5, hence the floor of 0.
    const double width = std::max(0.0, count * (DOT_SIZE + DOT_GAP) - DOT_GAP);
    bottomWidth_ = std::min(width, MOST_WIDTH);
    scale(width > MOST_WIDTH ? MOST_WIDTH / width : 1);
}

void PageBottom::updateCurPage(int32_t curPage)
{
    for (size_t index = 0; index < childCount(); ++index)
        static_cast<SkinImage*>(child(index))->bg(int32_t(index) + 1 == curPage ? URLConst::pager01_on : URLConst::pager01_off);
}
