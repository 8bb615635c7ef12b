/*
 * Shows the missions or the daily tasks, each row tagged with its kind.
 */
#include "features/missions/MissionPanel.h"

#include "core/res/lang.h"
#include "features/missions/BcMissionCell.h"

void MissionPanel::configUI()
{
    panelEffectType = PanelEffect::slide;
    missionList->setCellRender<BcMissionCell>();
}

void MissionPanel::setData(const std::vector<TaskInfoData>& tasks, bool isDaily)
{
    std::vector<MissionRow> rows;
    for (const TaskInfoData& task : tasks) rows.push_back({task, isDaily});
    missionList->dataProvider(rows);
    // The exchange yields the old mode, so only a switch of mode scrolls back to the top.
    if (std::exchange(isDaily_, isDaily) != isDaily) missionList->updateListPositionByPosition(0);
    titleNameText->text(getLang(isDaily ? "lang_38" : "mission"));
    empty->visible(tasks.empty());
}
