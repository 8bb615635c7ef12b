#pragma once
#include "core/log/Log.h"
#include "core/mvc/IView.h"
#include "model/items.h"

// Shows what the player got. Not written yet.
class GetBonesView : public IView {
public:
    void show() override { Log::info("GetBonesView opens"); }
    void close() override {}
    void setData(std::vector<RewardSimpleInfoData> rewards, int32_t flag)
    {
        this->rewards = std::move(rewards);
        this->flag = flag;
    }
    std::vector<RewardSimpleInfoData> rewards;
    int32_t flag = 0;
};
