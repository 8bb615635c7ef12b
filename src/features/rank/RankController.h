#pragma once
#include "core/log/Log.h"
#include "core/mvc/IController.h"

// The leaderboards. Not written yet.
class RankController : public IController {
public:
    void destory() override {}

    void openRankPanel(int32_t subType = -1) { Log::info("the leaderboards open", subType); }
};
