/*
 * Fills a mission row and wires its two actions: claiming a finished task and following the
 * others. The forward target, the task type and the state decide which one of missionComplete,
 * btnMissionGo and underWay shows. Rewards stand in a line that shrinks to the room left.
 */
#include "features/missions/BcMissionCell.h"

#include "core/res/lang.h"
#include "features/missions/taskActions.h"
#include "model/CurrencyConst.h"
#include "widgets/Currency.h"
#include "widgets/pictures.h"

void BcMissionCell::configUI()
{
    // The row is read at the tap, so a refilled cell acts on the task it shows now.
    missionComplete->onTap([this] { claimTask(data().as<MissionRow>().task.id, data().as<MissionRow>().isDaily); });
    btnMissionGo->onClick = [this] { followTask(data().as<MissionRow>().task); };
}

void BcMissionCell::fill(const Value& row)
{
    const TaskInfoData& task = row.as<MissionRow>().task;
    const bool hasTarget = task.forward.type != TaskConst::FORWARD_TYPE_0;
    const bool offersRenewal = !hasTarget && task.leadsToCharge() && task.state == TaskConst::STATE_TYPE_2;

    showPicture(missionIcon, task.icon);
    missionName->text(task.title);
    missionTarget->text(task.desc);
    missionNum->text(hasTarget || offersRenewal ? task.progress : "");
    missionNum->visible(!task.isClaimable());
    missionComplete->visible(task.isClaimable());
    btnMissionGo->label(getLang(offersRenewal ? "lang_111" : "lang_110"));
    btnMissionGo->visible(!task.isClaimable() && (hasTarget || task.leadsToCharge()));
    underWay->visible(!task.isClaimable() && !btnMissionGo->visible());
    showRewards(task.rewards);
}

void BcMissionCell::showRewards(const std::vector<RewardSimpleInfoData>& rewards)
{
    constexpr double gap = 8, margin = 14;
    bones->removeAll(true);
    bones->x(bonesTitle->x() + bonesTitle->width() - 15);
    const double room = width() - margin - bones->x();
    // With a title of 80, a room of 300 and three amounts of 120, the pitch is 100, but the gap
    // pushes the starts to 0, 128 and 256. The end at 376 then gives a scale of about 0.8.
    const double pitch = std::min(bonesTitle->width() + 70, room / double(rewards.size()));
    double x = 0, end = 0;
    for (const RewardSimpleInfoData& reward : rewards) {
        auto amount = make<Currency>();
        amount->initTextFormat(bonesTitle->color(), bonesTitle->size(), bonesTitle->fontName());
        if (reward.type == CurrencyConst::ITEM)
            amount->showCurrency(reward.icon, reward.cnt, reward.vipLevel);
        else
            amount->ShowCurrencyByCurrencyType(reward.type, reward.cnt);
        amount->x(x);
        bones->add(amount);
        end = x + amount->width();
        x = std::max(x + pitch, end + gap);
    }
    // Without rewards end is 0, and a positive room gives an infinite quotient, so the scale stays
    // 1.
    const double scale = std::min(1.0, room / end);
    bones->scale(scale);
    bones->y(bonesTitle->y() + (1 - scale) * bonesTitle->height() / 2);
}
