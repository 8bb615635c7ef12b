#pragma once
#include "layouts/activities.h"

// An activity's icon. A tap enters it.
class BcAcListCell : public BcAcListBaseCell {
    void configUI() override;
    void fill(const Value& row) override;
};

// A tier: its condition, its rewards, and whether they can be claimed.
class BcActivitieCell : public BcActivitieBaseCell {
    void configUI() override;
    void fill(const Value& row) override;
};
