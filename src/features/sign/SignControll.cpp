#include "features/sign/SignControll.h"

#include "core/mvc/registry.h"

DEFINE_CONTROLLER(sign, SignControll)

void SignControll::destory()
{
    entries_.clear();
    items_.clear();
    todaySignFlag_ = 0;
    signVipLevel = -1;
}

const ItemInfoData* SignControll::getItemDataByIndex(int32_t index) const
{
    return index >= 0 && index < std::ssize(items_) ? &items_[size_t(index)] : nullptr;
}

void SignControll::gc_sign_data(const std::string& desc, int32_t month, int32_t cnt, int32_t todaySignFlag,
                                const std::vector<RewardSimpleInfoData>& rewards, std::vector<ItemInfoData> items)
{
    items_ = std::move(items);
    todaySignFlag_ = todaySignFlag;
    entries_.clear();
    for (const RewardSimpleInfoData& reward : rewards) {
        const auto place = std::ssize(entries_);
        entries_.push_back({reward, place < cnt ? SignData::RECEIVED : place == cnt ? SignData::NEXT : SignData::LATER});
    }
    notify(NotificationConst::NOTIFY_OPEN_SIGN_PANEL, desc, month, cnt, entries_);
}

void SignControll::gc_sign(int32_t index)
{
    todaySignFlag_ = 1;
    if (index < 1 || index > std::ssize(entries_)) return;
    SignData& entry = entries_[size_t(index - 1)];
    entry.receivedFlag = SignData::RECEIVED;
    notify(NotificationConst::NOTIFY_UPDATE_SIGN_PANEL, index, entry);
}
