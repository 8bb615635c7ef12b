#pragma once
#include "core/mvc/IController.h"
#include "features/missions/TaskInfoData.h"

// A list of tasks, as the server last told it.
class TaskStore : public IController {
public:
    void destory() override { tasks_.clear(); }

protected:
    std::vector<TaskInfoData>::iterator find(int32_t id);
    void update(int32_t id, int32_t state, std::string progress);
    void sort();  // what can be claimed stands first, what was claimed goes

    std::vector<TaskInfoData> tasks_;
};

// The missions, and their red dot. The server keeps them current, so they are asked for only once.
class TaskController : public TaskStore {
public:
    void destory() override;

    void enterTaskListPanel();  // NOTIFY_OPEN_TASK_PANEL follows, at once or with the server's answer

    void gc_task_data_list(int32_t id, std::vector<TaskInfoData> tasks);  // in place of that mission; -1: of all
    void gc_task_update(int32_t id, int32_t flag, std::string progress);  // an open screen stays as it is

private:
    void publish();
    void tellDot() const;

    bool isFirstOpen_ = true;
};

// The tasks of the day. Their red dot is the server's.
class TodoController : public TaskStore {
public:
    void enterDailyTaskListPanel();  // NOTIFY_OPEN_DAILY_TASK_PANEL follows with the server's answer

    void gc_todo_data_list(std::vector<TaskInfoData> tasks);
    void gc_todo_update(int32_t id, int32_t flag, std::string progress);

private:
    void publish(bool isNews = false);  // news opens no screen
};
