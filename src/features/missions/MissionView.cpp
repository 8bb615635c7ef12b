#include "features/missions/MissionView.h"

#include "core/mvc/registry.h"
#include "features/missions/TaskController.h"

DEFINE_SCREEN(missionView, MissionView)

void MissionView::show()
{
    const bool wasDaily = std::exchange(isDaily_, panelType == TaskConst::DAILY_TASK);
    if (isActive() && isDaily_ != wasDaily)
        request();
    else if (isOpen())
        inFront();
    else
        PanelView::show();
}

void MissionView::inFront()
{
    if (!isDaily_) Controller::task().enterTaskListPanel();
}

void MissionView::request()
{
    hear(NotificationConst::NOTIFY_OPEN_TASK_PANEL, {this, &MissionView::showList});
    hear(NotificationConst::NOTIFY_OPEN_DAILY_TASK_PANEL, {this, &MissionView::showList});
    if (isDaily_)
        Controller::todo().enterDailyTaskListPanel();
    else
        Controller::task().enterTaskListPanel();
}

void MissionView::showList(const Notification& note)
{
    const bool isDaily = note.name == NotificationConst::NOTIFY_OPEN_DAILY_TASK_PANEL;
    if (isDaily != isDaily_) return;
    panel().setData(note.args[0].as<std::vector<TaskInfoData>>(), isDaily);
    open();
}
