/*
 * Routes the server's lists and updates to the two controllers. Only dailyTaskLayout reads the
 * type, so leadsToCharge() is false for missions.
 */
#include "features/missions/TaskMessage.h"

#include "features/missions/TaskController.h"

DEFINE_MESSAGES(TaskGCMessage)
{
    hear(MessageType::GC_TASK_DATA_LIST, &TaskController::gc_task_data_list, missionLayout);
    hear(MessageType::GC_TASK_UPDATE, &TaskController::gc_task_update);
}

DEFINE_MESSAGES(TodoGCMessage)
{
    hear(MessageType::GC_TODO_DATA_LIST, &TodoController::gc_todo_data_list, dailyTaskLayout);
    hear(MessageType::GC_TODO_UPDATE, &TodoController::gc_todo_update);
}
