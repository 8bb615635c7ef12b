/*
 * Turns a list of dropped items into boxes that pop up one after another, wait to be opened and
 * send an icon to itemPos. Delays run on timers_, so they advance by what enterFrame is given.
 * boxes_ rises in popBox and falls in collect, so it includes boxes that have yet to appear.
 */
#include "features/battle/BattleBoxManager.h"

#include "core/figure/SkeletonManager.h"
#include "core/figure/SkeletonSprite.h"
#include "core/res/URLConst.h"
#include "core/sound/SoundManager.h"
#include "core/sys/Global.h"
#include "core/utils/MathUtils.h"
#include "engine/display/Tween.h"
#include "widgets/ItemProxy.h"

namespace {
constexpr double boxDropDur = 100, waitPickDur = 3000, boxMargin = 30;
}

void BattleBoxManager::popBox(const std::vector<PveItemInfoData>& itemList, Point around)
{
    const auto places = MathUtils::randomPosListByRect(int32_t(itemList.size()), {around.x - 60, around.y - 100, 120, 120}, 6, 6);
    boxes_ += int(itemList.size());
    if (!itemList.empty()) appear(itemList[0], places[0]);
    // Three items appear at 0, 100 and 200 ms.
    for (size_t i = 1; i < itemList.size(); ++i)
        timers_.set(double(i) * boxDropDur, [this, item = itemList[i], at = places[i]] { appear(item, at); });
}

void BattleBoxManager::appear(const PveItemInfoData& item, Point at)
{
    SoundManager::playAudio(URLConst::SOUND_BATTLE_BOX);
    // Keeps boxes off the side edges: one at x 10 moves to 40.
    if (at.x > Global::WIN_WIDTH - boxMargin) at.x -= boxMargin;
    if (at.x < boxMargin) at.x += boxMargin;
    SkeletonSprite* box = SkeletonManager::showEffect(URLConst::UI_getItem, this, at.x, at.y, false, false).get();
    box->name("box");
    box->touchable(true);
    // Lower boxes are drawn over higher ones.
    sort([](const DisplayObject& a, const DisplayObject& b) { return a.y() < b.y(); });

    const Callback<void()> open(box, [this, box, item] { collect(*box, item); });  // ends with the box
    box->onTouch().add([open](const engine::TouchEvent& touch) {
        if (touch.phase == engine::TouchPhase::ended) open();
    });
    // Touch and timer share one callback. Whichever comes first destroys the box, which ends the
    // callback, so boxes_ is not lowered twice.
    timers_.set(waitPickDur, open);
}

void BattleBoxManager::collect(DisplayObject& box, const PveItemInfoData& item)
{
    Group* icon = add(Tools::getItemByPve(item));
    icon->touchable(false);
    icon->scale(0.5);
    icon->move(box.x() - icon->width() / 4, box.y() - icon->height() / 4 - 15);
    box.destroy();
    --boxes_;
    const auto arrive = [this, icon, count = item.dropCnt] {
        onItem(count);
        icon->destroy();
    };
    engine::Tween::run(icon, 1, {{"x", itemPos.x}, {"y", itemPos.y}}, {.easing = "easeInOut", .end = {icon, arrive}});
}
