#pragma once
#include "core/ui/panels/PanelView.h"
#include "model/items.h"

// Shows what the player has just been given. It waits for the reveal of a new secretary, whose place it would take.
class GetBonesView : public PanelScreen<class GetBonesPanel> {
public:
    void show() override;
    void setData(const std::vector<RewardSimpleInfoData>& rewards, int32_t flag);  // 1: a word about VIP

private:
    void request() override;
};
