#pragma once
#include "features/growth/GrowthResultView.h"
#include "model/secretaries.h"

// What a new rank has brought. A tap anywhere closes it, and its card goes with it.
class CharRankupResultView : public GrowthResultView<class CharRankupResultPanel> {
public:
    void setData(Long secrId, int32_t oldHp, int32_t newHp, int32_t oldPower, int32_t newPower,
                 const std::vector<SecrSkillInfoData>& skills);

private:
    void request() override;
    void closed() override { destroy(); }
};
