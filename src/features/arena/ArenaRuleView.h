#pragma once
#include "core/ui/panels/PanelView.h"
#include "model/items.h"

struct ArenaRules {
    int32_t curRank = 0, maxRank = 0;
    int32_t hasReward = 0;                             // 1: the first tier is the player's own
    std::vector<ActivityRewardInfoData> arenaRewards;  // then those of the places, from the first
};

// How the arena works, and what its places earn.
class ArenaRuleView : public PanelScreen<class ArenaRulePanel> {
public:
    void gc_arena_rule(ArenaRules rules);

private:
    void request() override;
};
