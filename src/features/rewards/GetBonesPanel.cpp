/*
 * Lists rewards in a popup whose size is adapted to them. setData may be called again on the same
 * panel: it also resets the note for an empty list and the VIP line, so nothing of the earlier
 * rewards stays.
 */
#include "features/rewards/GetBonesPanel.h"

#include "core/res/lang.h"
#include "core/ui/panels/stretch.h"
#include "model/CurrencyConst.h"
#include "widgets/cells.h"
#include "widgets/parts.h"
#include "widgets/pictures.h"

namespace {

constexpr double REWARD_ROW_PITCH = 96, REWARD_ROWS_SEEN = 5.5, VIP_LINE_HEIGHT = 32, NO_VIP_LINE = 2;

struct BcItemGetBonusCell : ItemCellOf<BcItemGetBonusBaseCell> {
    void fill(const Value& row) override
    {
        const auto& reward = row.as<RewardSimpleInfoData>();
        const bool isItem = reward.type == CurrencyConst::ITEM;
        _itemProxy->setData(row);
        _itemProxy->tip(isItem);
        // A reused cell may have shown the other kind, so both sides are set: an item passes an
        // empty currency picture, a currency hides the three item parts.
        setVisible(isItem, itemBase, itemImage, itemQuality);
        showPicture(currency, isItem ? "" : CurrencyConst::getCurrencyResByType(reward.type, true));
        nametext->text(getLang("getbonesNum", {rewardName(reward), reward.cnt}));
    }
};

}  // namespace

void GetBonesPanel::configUI()
{
    basetext_bonesList->setCellRender<BcItemGetBonusCell>();
    basetext_btnOK->onClick = {this, &BasePanel::close};
}

void GetBonesPanel::setData(const std::vector<RewardSimpleInfoData>& rewards, const std::string& vipLine)
{
    basetext_bonesList->showFromTop(rewards);
    basetext_none->visible(rewards.empty());
    basetext_vipTips->text(vipLine);
    basetext_vipTips->visible(!vipLine.empty());
    stretchToRows(*this, *basetext_bonesList, REWARD_ROW_PITCH, REWARD_ROWS_SEEN);
    // A hidden VIP line is given a height of 2 instead of 32, so that it does not keep its full
    // room.
    stretchTo(*this, *basetext_vipTips, vipLine.empty() ? NO_VIP_LINE : VIP_LINE_HEIGHT);
}
