#include "features/rewards/GetBonesPanel.h"

#include "core/res/lang.h"
#include "model/CurrencyConst.h"
#include "widgets/cells.h"

namespace {

constexpr double REWARD_ROW_PITCH = 96, REWARD_ROWS_SEEN = 5.5, VIP_LINE_HEIGHT = 30;

struct BcItemGetBonusCell : ItemCellOf<BcItemGetBonusBaseCell> {
    void fill(const Value& row) override
    {
        const auto& reward = row.as<RewardSimpleInfoData>();
        const bool isItem = reward.type == CurrencyConst::ITEM;
        _itemProxy->setData(row);
        _itemProxy->tip(isItem);
        itemBase->visible(isItem);
        itemQuality->visible(isItem);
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
    const double rows = std::clamp(double(rewards.size()), 1.0, REWARD_ROWS_SEEN);
    grow((rows - 1) * REWARD_ROW_PITCH, vipLine.empty() ? 0 : VIP_LINE_HEIGHT);
}

void GetBonesPanel::grow(double list, double vipLine)
{
    const double listStep = list - std::exchange(listGrowth_, list);
    const double step = list + vipLine - std::exchange(growth_, list + vipLine);
    auto heighten = [](Component& part, double by) { part.height(part.height() + by); };
    heighten(*basetext_bonesList, listStep);
    heighten(*basetext_selectDetailedM, listStep);
    basetext_vipTips->y(basetext_vipTips->y() + listStep);
    basetext_btnOK->y(basetext_btnOK->y() + step);
    heighten(*basetext_bgGetBones, step);
    heighten(*this, step);
    pivotY(height() / 2);  // about which it zooms, in the middle of the window
}
