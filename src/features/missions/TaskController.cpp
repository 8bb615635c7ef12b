/*
 * Holds the missions and the daily tasks in two stores that share finding, updating and sorting.
 * Missions are requested once and then published from memory, while daily tasks are requested at
 * each entry. Publishing sorts first, so listeners get claimable tasks in front and no claimed
 * ones but the charge task.
 */
#include "features/missions/TaskController.h"

#include "core/mvc/registry.h"
#include "core/utils/ArrayUtils.h"
#include "features/missions/TaskMessage.h"
#include "model/NewEventConst.h"

DEFINE_CONTROLLER(task, TaskController)
DEFINE_CONTROLLER(todo, TodoController)

std::vector<TaskInfoData>::iterator TaskStore::find(int32_t id) { return std::ranges::find(tasks_, id, &TaskInfoData::id); }

void TaskStore::update(int32_t id, int32_t state, std::string progress)
{
    const auto task = find(id);
    // An update for a task that is not held is dropped.
    if (task == tasks_.end()) return;
    task->state = state;
    task->progress = std::move(progress);
}

void TaskStore::sort()
{
    std::erase_if(tasks_, [](const TaskInfoData& task) {
        const bool isOver = task.state != TaskConst::STATE_TYPE_0 && !task.isClaimable();
        return isOver && !task.leadsToCharge();  // that one goes on offering its renewal
    });
    // Claimable 7 and 9 with an unfinished 3 give 7, 9, 3.
    ArrayUtils::sortBy(tasks_, ArrayUtils::descending(&TaskInfoData::isClaimable), ArrayUtils::ascending(&TaskInfoData::id));
}

void TaskController::destory()
{
    TaskStore::destory();
    // The list is gone, so the next entry must ask the server again.
    isFirstOpen_ = true;
}

void TaskController::enterTaskListPanel()
{
    if (std::exchange(isFirstOpen_, false))
        TaskCGMessage::CG_TASK_ENTER();
    else
        publish();
}

void TaskController::gc_task_data_list(int32_t id, std::vector<TaskInfoData> tasks)
{
    if (id == -1)
        tasks_.clear();
    else if (const auto replaced = find(id); replaced != tasks_.end())
        tasks_.erase(replaced);
    // The newcomers go to the end, and publish() sorts them in; an id that is not held replaces
    // nothing.
    std::ranges::move(tasks, std::back_inserter(tasks_));
    publish();
}

void TaskController::gc_task_update(int32_t id, int32_t flag, std::string progress)
{
    // Neither sorts nor publishes the list, so a claimed mission stays in tasks_ until the next
    // publish().
    update(id, flag, std::move(progress));
    tellDot();
}

void TaskController::publish()
{
    sort();
    tellDot();
    notify(NotificationConst::NOTIFY_OPEN_TASK_PANEL, tasks_);
}

void TaskController::tellDot() const
{
    const bool rewardWaits = std::ranges::any_of(tasks_, &TaskInfoData::isClaimable);
    notify(NotificationConst::NOTIFY_NEW_EVENT_CLIENT, NewEventConst::TASK_COMPLETE, rewardWaits ? 1 : 0);
}

void TodoController::enterDailyTaskListPanel() { TodoCGMessage::CG_TODO_ENTER(); }

void TodoController::gc_todo_data_list(std::vector<TaskInfoData> tasks)
{
    tasks_ = std::move(tasks);
    publish();
}

void TodoController::gc_todo_update(int32_t id, int32_t flag, std::string progress)
{
    update(id, flag, std::move(progress));
    publish(true);
}

void TodoController::publish(bool isNews)
{
    sort();
    notify(NotificationConst::NOTIFY_OPEN_DAILY_TASK_PANEL, tasks_, isNews);
}
