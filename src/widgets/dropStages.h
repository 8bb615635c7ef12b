#pragma once
#include "layouts/drop_stage.h"

// A row of a list of DescSimpleInfoData: a stage that drops an item, with its clears of the day. A tap opens the map there,
// whose close button leads back to the secretary whose fragment it is.
class BcGetStageCell : public BcGetStageBaseCell {
    void configUI() override;
    void fill(const Value& row) override;
};

// The same for an ingredient: the map leads back to the crafting.
class BcGetStageSmallCell : public BcGetStageSmallBaseCell {
    void configUI() override;
    void fill(const Value& row) override;
};
