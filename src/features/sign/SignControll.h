#pragma once
#include "core/mvc/IController.h"
#include "features/sign/SignData.h"

// The monthly sign-in, as the server last told it.
class SignControll : public IController {
public:
    void destory() override;
    void mayHaveRefused() override;

    int32_t todaySignFlag() const { return month_.todaySignFlag; }
    const ItemInfoData* getItemDataByIndex(int32_t index) const;  // or null
    // From which the gift just claimed counts double. 0: from none, or the claim may have been refused; -1 without a claim.
    int32_t signVipLevel = -1;

    void gc_sign_data(SignMonth month, const std::vector<RewardSimpleInfoData>& rewards, std::vector<ItemInfoData> items);
    void gc_sign(int32_t index);  // from 1

private:
    SignMonth month_;
    std::vector<ItemInfoData> items_;
};
