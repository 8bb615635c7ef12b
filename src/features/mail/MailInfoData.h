#pragma once
#include "model/items.h"

namespace MailConst {
inline constexpr int32_t unread = 0, readUnAward = 1, readAwarded = 2;
inline constexpr int32_t EVER_TIMER_SEC = 3600;  // how often an open mailbox counts its days anew
}  // namespace MailConst

// One mail, as the server tells it.
struct MailInfoData {
    Long mid;
    std::string title, content, type;
    Long remainTime;  // when it expires, in ms on the server's clock; 0 takes the mail away
    int32_t flag = MailConst::unread;
    std::vector<RewardSimpleInfoData> moneys;
    std::vector<ItemInfoData> items;

    bool hasAttachments() const { return !moneys.empty() || !items.empty(); }
    bool isCollectable() const { return flag != MailConst::readAwarded && hasAttachments(); }
    bool wantsAttention() const { return flag == MailConst::unread || (flag == MailConst::readUnAward && hasAttachments()); }
};
inline Value identityOf(const MailInfoData& mail) { return mail.mid; }

inline constexpr auto mailLayout = [](auto& wire, auto& mail) {
    wire(mail.mid, mail.title, mail.content, mail.type, mail.remainTime, mail.flag);
    wire.list(mail.moneys, moneyLayout);
    wire.list(mail.items, shortItemLayout);
};
