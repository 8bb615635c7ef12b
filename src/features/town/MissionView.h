#pragma once
#include "core/log/Log.h"
#include "core/mvc/IView.h"

// Missions, or the tasks of the day. Not written yet.
class MissionView : public IView {
public:
    void show() override { Log::info("MissionView opens", panelType); }
    void close() override {}

    std::string panelType;  // "task" or "daily_task": which of them opens next
};
