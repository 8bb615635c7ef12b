#pragma once
#include "layouts/loginbonus_base.h"

// One sign-in of the month. A tap claims it when its turn has come, and else tells what it brings.
class BcLoginCell : public BcLoginBaseCell {
    void configUI() override;
    void fill(const Value& row) override;
    void tapped();
};
