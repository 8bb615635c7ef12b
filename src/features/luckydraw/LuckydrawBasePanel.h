/*
 * Passes the pools given to setData on to the list of its layout.
 */
#pragma once
#include "features/luckydraw/BonusInfoData.h"
#include "layouts/luckydraw_base.h"

class LuckydrawBasePanel : public LuckydrawBaseBasePanel {
public:
    void setData(const std::vector<BonusInfoData>& pools);

private:
    void configUI() override;
};
