#pragma once
#include "features/growth/GrowthResultView.h"
#include "model/secretaries.h"

// What a new star has brought: her head before and after, and how much faster she grows.
class CharStarupResultView : public GrowthResultView<class CharStarupResultPanel> {
public:
    void setData(Long secrId, int32_t oldStar, int32_t newStar, const std::vector<SecrResultInfoData>& growProps);

private:
    void settled() override;
    void closing() override;
};
