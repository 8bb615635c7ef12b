/*
 * Carries out what a mission row asks for: claiming sends the request and reports it to the
 * analytics, following opens the screen where the task is worked on.
 */
#include "features/missions/taskActions.h"

#include "core/mvc/registry.h"
#include "features/guide/GuideManager.h"
#include "features/missions/TaskMessage.h"
#include "features/platform/Analytics.h"
#include "features/pve/PveController.h"
#include "features/pve/StageMapView.h"
#include "features/town/FunctionList.h"
#include "model/BuildConst.h"

namespace {

constexpr int32_t LAST_GUIDE_MISSION = 100;

// Begin and completion go out together at the claim, without waiting for the server's answer.
void reportClaim(int32_t id, Analytics::TaskType type)
{
    Analytics::task_begin(std::to_string(id), type);
    Analytics::task_complete(std::to_string(id));
}

}  // namespace

void claimTask(int32_t id, bool isDaily)
{
    if (isDaily) {
        TodoCGMessage::CG_TODO_REWARD(id);
        return reportClaim(id, Analytics::TASK_TYPE_Daily);
    }
    TaskCGMessage::CG_TASK_REWARD(id);
    GuideManager::checkTask(id);
    // Mission 100 still counts as guide line, 101 as main line.
    reportClaim(id, id <= LAST_GUIDE_MISSION ? Analytics::TASK_TYPE_GuideLine : Analytics::TASK_TYPE_MainLine);
}

// Takes a copy, so that target stays valid even if opening a screen replaces the row.
void followTask(TaskInfoData task)
{
    // Comes first, so a charge task never uses its forward record.
    if (task.leadsToCharge()) return FunctionList::showMainMiddleFunction(BuildConst::MIDDLE_CHARGE);

    const RewardSimpleInfoData& target = task.forward;
    // FORWARD_TYPE_0 and unlisted types match no case, and nothing opens.
    switch (target.type) {
    case TaskConst::FORWARD_TYPE_1:
        return FunctionList::showStageMap({target.cnt, target.vipLevel, target.val}, PveConst::BACK_TO_MISSIONS);
    case TaskConst::FORWARD_TYPE_2: return FunctionList::showFunction(target.val);
    case TaskConst::FORWARD_TYPE_3: return FunctionList::showMainBottomFunction(target.val);
    case TaskConst::FORWARD_TYPE_4: return View::Any::midasBaseView().show();
    case TaskConst::FORWARD_TYPE_5: return FunctionList::showStageMap({}, View::stagemap().openPanelType);
    case TaskConst::FORWARD_TYPE_6:
        return FunctionList::showStageMap({.difficulty = PveConst::ELITE}, View::stagemap().openPanelType);
    }
}
