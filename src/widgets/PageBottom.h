#pragma once
#include "core/names.h"
#include "engine/display/Container.h"

// One dot for each page, of which the current one is lit.
class PageBottom : public engine::Container {
public:
    void totalPage(int32_t count);
    void updateCurPage(int32_t curPage);  // from 1
    double bottomWidth() const { return bottomWidth_; }

    Callback<void(int32_t index)> touchPoint;  // a tap on a dot, from 0

private:
    double bottomWidth_ = 0;
};
