/*
 * Fills the cells of the activity screen: icons that enter their activity, and tiers with a
 * status, a claim button and a list of rewards. The cells add no state of their own: a tap or
 * click reads the current row or index and passes it to ActivityController. Each reward is paired
 * with its item record before the inner list gets it.
 */
#include "features/activity/activityCells.h"

#include <algorithm>

#include "core/mvc/registry.h"
#include "core/res/lang.h"
#include "core/ui/UIConst.h"
#include "core/utils/StringUtils.h"
#include "features/activity/ActivityController.h"
#include "model/CurrencyConst.h"
#include "widgets/cells.h"
#include "widgets/pictures.h"

namespace {

struct TierReward {
    RewardSimpleInfoData reward;
    Value item;  // its record, where the tier has one
};

class BcItem80Cell : public ItemCellOf<BcItem80BaseCell> {
    void fill(const Value& row) override
    {
        const auto& [reward, item] = row.as<TierReward>();
        const bool isItem = reward.type == CurrencyConst::ITEM;
        // Without a record the picture has to come from the reward alone.
        if (item.isNone())
            _itemProxy->setData(reward);
        else
            _itemProxy->setData(item, false);
        // Set for both cases, as a cell may be filled again with a reward of another type.
        _itemProxy->tip(isItem);
        itemBase->visible(isItem);
        itemQuality->visible(isItem);
        itemNum->text(std::to_string(reward.cnt));
    }
};

std::string tierStatusText(int32_t status)
{
    if (status == ActivityConst::UNFINISHED) return StringUtils::getHtmlTextWidthColor(getLang("lang_85"), UIConst::COLOR_RED);
    if (status == ActivityConst::CLAIMED) return StringUtils::getHtmlTextWidthColor(getLang("lang_87"), UIConst::COLOR_GREEN);
    // A claimable tier needs no text, because its button is visible instead.
    return "";
}

}  // namespace

void BcAcListCell::configUI()
{
    onTap([this] { Controller::activity().enter(data().as<ActivityInfoData>().id); });
}

void BcAcListCell::fill(const Value& row)
{
    const auto& activity = row.as<ActivityInfoData>();
    showPicture(itemImage, activity.icon);
    dotR->visible(activity.status == ActivityConst::CLAIMABLE);
}

void BcActivitieCell::configUI()
{
    ABList->setCellRender<BcItem80Cell>();
    // The row's index serves as the tier's number, so the list must keep the order in which the
    // server sent the tiers.
    btnGet->onClick = [this] { Controller::activity().claim(index()); };
}

void BcActivitieCell::fill(const Value& row)
{
    const auto& tier = row.as<ActivityRewardInfoData>();
    mailTitle->text(tier.itemsDescParams);
    labelGet->text(tierStatusText(tier.status));
    claimedBed->visible(tier.status == ActivityConst::CLAIMED);
    btnGet->visible(tier.status == ActivityConst::CLAIMABLE);
    glow->visible(tier.status == ActivityConst::CLAIMABLE);

    std::vector<TierReward> rewards;
    for (const RewardSimpleInfoData& reward : tier.rewards) {
        const auto item = std::ranges::find(tier.items, reward.val, &ItemInfoData::id);
        // The type is checked too, since the val of another type may happen to equal an item's id.
        // An item without a record gets an empty Value, which BcItem80Cell::fill takes as the sign
        // to use the reward itself.
        rewards.push_back({reward, reward.type == CurrencyConst::ITEM && item != tier.items.end() ? Value::of(*item) : Value()});
    }
    ABList->showFromTop(rewards);
}
