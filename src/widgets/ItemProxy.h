#pragma once
#include "layouts/item_slot.h"
#include "model/items.h"
#include "model/units.h"

class Gesture;

// The square of an item or a reward, in a group of item_slot.xml.
//
//     item_ = make<ItemProxy>(selectIcon);
//     item_->tip(true);
//     item_->setData(stack);
class ItemProxy : public ItemSlotBaseProxy {
public:
    explicit ItemProxy(Ref<Group> group);
    ~ItemProxy() override;
    void init() override;

    // An ItemInfoData, a PveItemInfoData or a RewardSimpleInfoData, as it is or in a Value; {} empties the square.
    // A reward is a currency, a secretary or an item, which has a tip only when the bag holds one of its kind.
    void setData(const Value& record, bool isShowItemNum = true);
    template <class Record> void setData(const Record& record, bool isShowItemNum = true)
    {
        setData(Value::of(record), isShowItemNum);
    }
    void setIcon(const std::string& icon, int32_t quality,
                 int32_t count = 0);  // a skill, a piece of equipment: no record, no tip
    const Value& data() const { return data_; }

    void itemSelected(bool selected);
    void filters(const engine::ColorMatrix* filter);  // on the pictures; null takes it off

    void tip(bool on);                                // off at first, and then no touch is heard
    Callback<void(const Value& record)> callBackFun;  // a tap, in place of the tip

private:
    void showReward(const RewardSimpleInfoData& reward);
    void showPictures(const std::string& base, const std::string& picture, const std::string& frame, double share = 1);
    void showCount(int32_t count);
    void showTip();

    Value data_;
    Rect picturePlace_;
    Ref<Gesture> gesture_;
};

std::string nameInItsColour(const ItemInfoData& item);  // HTML, bold

// That of its currency, of the item in the bag or of the secretary; else the one that it carries.
std::string rewardName(const RewardSimpleInfoData& reward);

// A square that stands in no layout.
namespace Tools {
Ref<Group> getItem(const ItemInfoData& item);
Ref<Group> getItemByPve(const PveItemInfoData& item);
}  // namespace Tools
