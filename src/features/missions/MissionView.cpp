/*
 * Asks the controllers for the missions or the daily tasks and opens when a notification brings
 * the list.
 */
#include "features/missions/MissionView.h"

#include "core/mvc/registry.h"
#include "features/missions/TaskController.h"

DEFINE_SCREEN(missionView, MissionView)

void MissionView::show()
{
    isDaily_ = panelType == TaskConst::DAILY_TASK;
    if (!panel().isWanted())
        PanelView::show();
    else if (!isDaily_ || !panel().isDaily())
        request();
}

void MissionView::inFront()
{
    // A gc_task_update() reaches no open screen, so the missions are published anew on coming to
    // the front.
    if (!panel().isDaily()) Controller::task().enterTaskListPanel();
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
    const bool isShown = panel().isWanted() && isDaily == panel().isDaily(), isNews = note.args[1].flag();
    // A shown list takes every update; one not shown must be the list last asked for, and no news.
    if (!isShown && (isNews || isDaily != isDaily_)) return;
    panel().setData(note.args[0].as<std::vector<TaskInfoData>>(), isDaily);
    open();
}
