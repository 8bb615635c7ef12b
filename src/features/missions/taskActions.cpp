#include "features/missions/taskActions.h"

#include "core/mvc/registry.h"
#include "features/battle/BattleControler.h"
#include "features/fight/BattleConst.h"
#include "features/guide/GuideManager.h"
#include "features/missions/TaskMessage.h"
#include "features/platform/Analytics.h"
#include "features/pve/PveController.h"
#include "features/pve/StageMapView.h"
#include "features/town/FunctionList.h"
#include "model/BuildConst.h"

namespace {

constexpr int32_t LAST_GUIDE_MISSION = 100;
constexpr int32_t CURRENT = -1;  // a chapter or stage

void reportClaim(int32_t id, Analytics::TaskType type)
{
    Analytics::task_begin(std::to_string(id), type);
    Analytics::task_complete(std::to_string(id));
}

void openMap(int32_t chapter, int32_t difficulty, int32_t stage)
{
    FunctionList::functionID = BuildConst::BUILD_STAGE_MAP;
    Controller::pve().curStageId = stage;
    Controller::battle().battleType = BattleConst::TYPE_PVE;
    View::stagemap().openPanel(chapter, difficulty, stage);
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
    reportClaim(id, id <= LAST_GUIDE_MISSION ? Analytics::TASK_TYPE_GuideLine : Analytics::TASK_TYPE_MainLine);
}

void followTask(TaskInfoData task)
{
    if (task.leadsToCharge()) return FunctionList::showMainMiddleFunction(BuildConst::MIDDLE_CHARGE);

    const RewardSimpleInfoData& target = task.forward;
    switch (target.type) {
    case TaskConst::FORWARD_TYPE_1:
        View::stagemap().openPanelType = PveConst::BACK_TO_MISSIONS;
        return openMap(target.cnt, target.vipLevel, target.val);
    case TaskConst::FORWARD_TYPE_2: return FunctionList::showFunction(target.val);
    case TaskConst::FORWARD_TYPE_3: return FunctionList::showMainBottomFunction(target.val);
    case TaskConst::FORWARD_TYPE_4: return View::Any::midasBaseView().show();
    case TaskConst::FORWARD_TYPE_5: return openMap(CURRENT, PveConst::NORMAL, CURRENT);
    case TaskConst::FORWARD_TYPE_6: return openMap(CURRENT, PveConst::ELITE, CURRENT);
    }
}
