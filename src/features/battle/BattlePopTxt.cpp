#include "features/battle/BattlePopTxt.h"

#include "core/sys/Global.h"
#include "core/ui/UIConst.h"
#include "core/utils/StringUtils.h"
#include "engine/display/Tween.h"
#include "model/CurrencyConst.h"
#include "widgets/Currency.h"

namespace {
constexpr double margin = 8;      // on either side of a text
constexpr double nextRow = 65;    // where the texts of the row below linger
constexpr double lineSlack = 15;  // so much of a line is empty
}  // namespace

void BattlePopTxt::popHP(double value, bool isCrit)
{
    const std::string whole = toText(std::floor(value + 0.5));
    queue(value > 0 ? Entry{"+" + whole, UIConst::FONT_HPP, 170, isCrit} : Entry{whole, UIConst::FONT_HPM, 170, isCrit});
}

void BattlePopTxt::popMP(double value) { queue({"+" + StringUtils::decimal(value), UIConst::FONT_ENP, 170}); }
void BattlePopTxt::popTxt(const std::string& text, const std::string& font) { queue({text, font, 150}); }

void BattlePopTxt::queue(Entry entry)
{
    popList_.push_back(std::move(entry));
    if (!pause_.running()) pop();
}

void BattlePopTxt::pop()
{
    if (popList_.empty()) return;
    const Entry entry = std::move(popList_.front());
    popList_.pop_front();
    pause_.once(100, {this, &BattlePopTxt::pop});

    const engine::TextStyle style{.font = entry.font, .size = 36, .color = 0xFFFFFF, .align = "center", .wordWrap = false};
    auto* text = add(make<engine::TextField>(400, 120, entry.text, style));
    const Rect letters = text->textBounds();
    const double growth = entry.isCrit ? 2.5 : 1;
    text->pivotX(letters.x + letters.width / 2);
    text->pivotY(entry.isCrit ? letters.height / 2 : 0);
    const double lack = lackOfRoom(entry.rise + text->pivotY() * growth);
    const double from = lack / 2, to = lack - entry.rise, halfGrown = (1 + growth) / 2;
    const double drop =
        belowTheLast((from + to) / 2 - text->pivotY() * halfGrown, letters.width * halfGrown, letters.height * halfGrown);
    text->x(inSight(letters.width * growth) + std::copysign(aside_, Global::WIN_WIDTH / 2 - toStage({}).x));
    text->y(from + drop);
    engine::Tween::run(text, 0.8, {{"y", to + drop}, {"scaleX", growth}, {"scaleY", growth}},
                       {.easing = "easeOutIn", .end = {text, &DisplayObject::destroy}});
}

// The back rows stand close to the window's edges.
double BattlePopTxt::inSight(double width) const
{
    const double at = toStage({}).x, half = std::min<double>(width + 2 * margin, Global::WIN_WIDTH) / 2;
    return std::clamp(at, half, Global::WIN_WIDTH - half) - at;
}

// The top row stands close to the top bar: its texts start a little lower and rise a little less.
double BattlePopTxt::lackOfRoom(double height) const { return std::max(0.0, ceiling + height - toStage({}).y); }

// A text lingers halfway up, where it would be at `top`. One that follows closely does so a line lower, as long as
// there are lines above the next row's texts. Else it begins at the top again, beside those that are still there.
double BattlePopTxt::belowTheLast(double top, double width, double height)
{
    const double written = height - lineSlack;
    double drop = lingering_.running() ? std::max(0.0, lastBottom_ - top) : 0;
    if (top + drop + written > nextRow) drop = 0;
    if (drop == 0) aside_ = childCount() > 1 && aside_ == 0 ? (lastWidth_ + width) / 2 + margin : 0;
    lastBottom_ = top + drop + written;
    lastWidth_ = width;
    lingering_.once(500, [] {});
    return drop;
}

void BattlePopTxt::popDropMoney(int32_t moneyCnt)
{
    Currency* money = add(make<Currency>());
    money->initTextFormat(0xFFFF00, 22, UIConst::FONT_TONGTI);
    money->ShowCurrencyByCurrencyType(CurrencyConst::COIN, moneyCnt);
    const double lack = lackOfRoom(230);
    money->place(-money->width(), lack / 2 - 50);
    engine::Tween::run(money, 1, {{"y", lack - 230}}, {.easing = "easeOutIn", .end = {money, &DisplayObject::destroy}});
}
