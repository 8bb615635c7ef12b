#pragma once
#include "core/mvc/IController.h"

// The weekly events. Not written yet.
class RaidweekController : public IController {
public:
    void destory() override {}
    int32_t activityID = 0;  // the hall that was entered last
};
