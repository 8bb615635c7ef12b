/*
 * Builds the tips when first needed, then refills and places the kept ones. Held tips go above an
 * anchor or to a given point; popped ones go to the middle, over a dim sheet that closes them when
 * tapped. The builders give null when there is nothing to show, and the placing functions then do
 * nothing. Since show, pop and hide share the kept tips, a new text or character replaces the one
 * shown before.
 */
#include "widgets/Tips.h"

#include "core/mvc/registry.h"
#include "core/sys/Global.h"
#include "core/ui/panels/Screen.h"
#include "core/utils/SizeUtils.h"
#include "widgets/tipPanels.h"

namespace {

// What has been shown, kept for the next time.
struct KeptTips : engine::Object {
    Ref<TipsBorderBaseProxy> border;
    Ref<TipsCharPanel> character;
    Ref<TipsItemPanel> item;
    Ref<MaskSprite> dim;
};
KeptTips& keptTips() { return Core::createObject<KeptTips>(); }

Group& borderTip(const std::string& html)
{
    Ref<TipsBorderBaseProxy>& tip = keptTips().border;
    if (!tip || tip->targetGroup->destroyed()) {  // with the screen that showed it
        auto group = make<Group>();
        group->styleName("tips_border");
        group->touchable(false);
        tip = make<TipsBorderBaseProxy>(group);
    }
    Text& text = *tip->text;
    Group& whole = *tip->targetGroup;
    ScaleImage& sheet = *tip->TipsM;
    // The gap between the sheet's left edge and the text, used again as the margin on the right.
    const double padding = text.x() - sheet.x();
    // The text first gets the widest room and no height, so that its lines wrap before
    // textBounds() measures them; the sheet is then fitted to the letters.
    text.width(SizeConst::TIPS_BORDER_MAXWIDTH - padding);
    text.height(0);
    text.text(html);
    const Rect letters = text.textBounds();
    // Letters 120.3 wide with a padding of 10 give a sheet of 141, unless the minimum is greater.
    sheet.width(std::max<double>(SizeConst::TIPS_BORDER_MINWIDTH, std::ceil(letters.width) + 2 * padding));
    sheet.height(std::ceil(letters.height) + 2 * text.y() + 4);  // and the shadow
    whole.width(sheet.width() + 2 * sheet.x());
    whole.height(sheet.height());
    return whole;
}

// Filled; null for a company or nobody, who stand on no base.
TipsCharPanel* characterTip(const Look& look, bool isBoss)
{
    if (look.base.empty()) return nullptr;
    Ref<TipsCharPanel>& tip = keptTips().character;
    if (!tip) tip = make<TipsCharPanel>();
    tip->setData(look, isBoss);
    return tip.get();
}

TipsItemPanel* itemTip(const Value& item, int32_t index)
{
    if (!item.is<ItemInfoData>() && !item.is<PveItemInfoData>()) return nullptr;
    Ref<TipsItemPanel>& tip = keptTips().item;
    if (!tip) tip = make<TipsItemPanel>();
    tip->setData(item, index);
    return tip.get();
}

void showTipAbove(const engine::DisplayObject& anchor, Component* tip)
{
    if (!tip) return;
    engine::Container& layer = *View::screen().prompt;
    const Point corner = layer.toLocal(anchor.toStage({0, 0}));
    // In a window 640 wide, a tip of 300 over a corner at 600 would start at 500 and is moved to
    // 340. The left edge is checked last, so a tip wider than the window starts at 0.
    const double x = std::min(corner.x - tip->width() / 2 + 50, Global::WIN_WIDTH - tip->width());
    tip->move(std::max(0.0, x), corner.y - tip->height() - 20);
    layer.add(tip);
}

void popTip(Component* tip)
{
    if (!tip) return;
    // The new tip is already filled; this only takes tips off their parents, so its content stays.
    Tips::hideAll();
    Ref<MaskSprite>& dim = keptTips().dim;
    if (!dim) dim = make<MaskSprite>(Global::WIN_WIDTH, Global::WIN_HEIGHT);
    dim->touchCallback = Tips::hideAll;
    // At the bottom of the layer, so that the tip added below lies over the sheet.
    View::screen().prompt->addAt(dim, 0);
    tip->move((Global::WIN_WIDTH - tip->width()) / 2, (Global::WIN_HEIGHT - tip->height()) / 2);
    View::screen().prompt->add(tip);
}

}  // namespace

void Tips::showBorderTips(engine::Container& display, double x, double y, const std::string& html)
{
    Group& tip = borderTip(html);
    // The window's right edge in the coordinates of display, in which x is given too.
    const double windowRight = display.toLocal(View::screen().prompt->toStage({double(Global::WIN_WIDTH), 0})).x;
    // With the edge at 640, a tip 200 wide at x 500 moves to 420.
    tip.move(x + tip.width() > windowRight ? windowRight - tip.width() - 20 : x, y);
    if (tip.parent() != &display) display.add(&tip);
}

void Tips::showTextTips(const engine::DisplayObject& anchor, const std::string& html) { showTipAbove(anchor, &borderTip(html)); }

void Tips::showCharTips(const engine::DisplayObject& anchor, const Look& look, bool isBoss)
{
    showTipAbove(anchor, characterTip(look, isBoss));
}

void Tips::showItemTips(const engine::DisplayObject& anchor, const Value& item) { showTipAbove(anchor, itemTip(item, -1)); }

void Tips::popItemTips(const Value& item, int32_t index) { popTip(itemTip(item, index)); }
void Tips::popCharTips(const Look& look) { popTip(characterTip(look, false)); }
void Tips::popCurrencyTips(const std::string& html) { popTip(&borderTip(html)); }

void Tips::hideBorderTips()
{
    if (keptTips().border) keptTips().border->targetGroup->removeFromParent();
}

void Tips::hideCharTips()
{
    if (keptTips().character) keptTips().character->removeFromParent();
}

void Tips::hideItemTips()
{
    if (keptTips().item) keptTips().item->removeFromParent();
}

void Tips::hideHeldTips()
{
    // Nothing records which tip a press has opened, so all three are taken off; one that is not
    // shown does no harm.
    hideBorderTips();
    hideCharTips();
    hideItemTips();
}

void Tips::hideAll()
{
    hideHeldTips();
    if (keptTips().dim) keptTips().dim->removeFromParent();
}
