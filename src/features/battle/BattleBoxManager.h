#pragma once
#include "core/utils/TimeUints.h"
#include "engine/display/Container.h"
#include "model/units.h"

// The boxes that fallen enemies drop. A touch opens one, or three seconds do; its item then flies to the counter. They are
// only for show: the result has the drops anyway.
class BattleBoxManager : public engine::Container {
public:
    Point itemPos;                         // the counter
    Callback<void(int32_t count)> onItem;  // one has arrived there

    void popBox(const std::vector<PveItemInfoData>& itemList, Point around);
    int getBoxLength() const { return boxes_; }  // not yet opened
    void enterFrame(double ms) { timers_.advance(ms); }

private:
    void appear(const PveItemInfoData& item, Point at);
    void collect(DisplayObject& box, const PveItemInfoData& item);

    TimeUints timers_;
    int boxes_ = 0;
};
