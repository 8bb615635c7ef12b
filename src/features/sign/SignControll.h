#pragma once
#include "core/mvc/IController.h"
#include "model/items.h"

// What one sign-in of the month brings. The `val` of an item is its place among the items of the same message.
struct SignData : RewardSimpleInfoData {
    enum Flag { LATER, NEXT, RECEIVED };
    Flag receivedFlag = LATER;
};

// The monthly sign-in, as the server last told it.
class SignControll : public IController {
public:
    void destory() override;

    int32_t todaySignFlag() const { return todaySignFlag_; }      // 1 when today's is done
    const ItemInfoData* getItemDataByIndex(int32_t index) const;  // or null
    int32_t signVipLevel = -1;  // from which the gift just claimed counts double, 0 from none; -1 without a claim

    void gc_sign_data(const std::string& desc, int32_t month, int32_t cnt, int32_t todaySignFlag,
                      const std::vector<RewardSimpleInfoData>& rewards, std::vector<ItemInfoData> items);
    void gc_sign(int32_t index);  // from 1

private:
    std::vector<SignData> entries_;
    std::vector<ItemInfoData> items_;
    int32_t todaySignFlag_ = 0;
};
