#pragma once
#include "core/ui/panels/PanelView.h"

// An item for one of the current secretary's slots, and the next step for it: to put it in, to make it, or to find it.
// What comes late serves that slot of hers, or nothing.
class SpiritEquipView : public PanelScreen<class SpiritEquipPanel> {
public:
    enum Origin { FROM_SLOT, FROM_RANK_ITEMS };
    static constexpr int32_t WHERE_TO_OBTAIN = 10;  // in place of a slot's state

    void setData(const Value& item, int32_t index, int32_t sctype, Origin origin);  // of an ItemInfoData
    void comeBack(bool isCrafted);                                                  // the same again, after its recipe
    void slotChanged(int32_t index);  // of the current secretary: the dialog has done its work
    void clear() override { slot_ = {}; }

    struct Slot {
        Long secretary;
        Value item;
        int32_t index = -1, sctype = 0;
        Origin origin = FROM_SLOT;
    };

private:
    void request() override;
    void refused() override { resetData(); }
    void resetData();
    bool isOfCurrent() const;

    Slot slot_;
    bool isCrafted_ = false;  // its item was made since the slot was picked
};
