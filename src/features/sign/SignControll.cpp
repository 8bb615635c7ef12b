/*
 * Holds the month's sign-ins, derives each entry's state from the count of days signed, and
 * notifies the panel. gc_sign_data replaces everything, while gc_sign marks a single entry.
 */
#include "features/sign/SignControll.h"

#include "core/mvc/registry.h"

DEFINE_CONTROLLER(sign, SignControll)

void SignControll::destory()
{
    month_ = {};
    items_.clear();
    signVipLevel = -1;
}

void SignControll::mayHaveRefused()
{
    // Once today is signed, the claim is known to have succeeded. Until then min lowers a level of
    // 2 to 0 but leaves -1, so no claim is made up.
    if (month_.todaySignFlag != 1) signVipLevel = std::min(signVipLevel, 0);
}

const ItemInfoData* SignControll::getItemDataByIndex(int32_t index) const
{
    // The pointer leads into items_, so it must not be kept beyond the next gc_sign_data or
    // destory.
    return index >= 0 && index < std::ssize(items_) ? &items_[size_t(index)] : nullptr;
}

void SignControll::gc_sign_data(SignMonth month, const std::vector<RewardSimpleInfoData>& rewards,
                                std::vector<ItemInfoData> items)
{
    month_ = std::move(month);
    items_ = std::move(items);
    signVipLevel = -1;  // the gift of an earlier claim is not to come any more
    for (const RewardSimpleInfoData& reward : rewards) {
        const auto place = std::ssize(month_.entries);
        // With cnt = 5, places 0 to 4 are RECEIVED, place 5 is NEXT and the others are LATER.
        month_.entries.push_back({reward, place < month_.cnt    ? SignData::RECEIVED
                                          : place == month_.cnt ? SignData::NEXT
                                                                : SignData::LATER});
    }
    notify(NotificationConst::NOTIFY_OPEN_SIGN_PANEL, month_);
}

void SignControll::gc_sign(int32_t index)
{
    // Set before the index is checked, so today counts as done even when no entry matches, and
    // before the notification, since the cells read it.
    month_.todaySignFlag = 1;
    if (index < 1 || index > std::ssize(month_.entries)) return;
    SignData& entry = month_.entries[size_t(index - 1)];
    entry.receivedFlag = SignData::RECEIVED;
    if (signVipLevel == 0) signVipLevel = entry.vipLevel;  // it was not refused, and its gift is still to come
    notify(NotificationConst::NOTIFY_UPDATE_SIGN_PANEL, index, entry);
}
