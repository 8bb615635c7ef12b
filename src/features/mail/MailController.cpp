#include "features/mail/MailController.h"

#include <algorithm>

#include "core/mvc/registry.h"
#include "features/mail/MailLetterView.h"
#include "features/mail/MailListView.h"

DEFINE_CONTROLLER(mail, MailController)

void MailController::init()
{
    Core::subscribeNotification(NotificationConst::LOGIN_COMPELETE, {this, [this] { isStale_ = true; }});
}

int32_t MailController::newMailCnt() const { return int32_t(std::ranges::count_if(mails_, &MailInfoData::wantsAttention)); }

void MailController::gc_mail_data_list(std::vector<MailInfoData> mails)
{
    if (std::exchange(isStale_, false)) mails_.clear();
    mergeMails(std::move(mails));
    checkDelMail();
    sortMailList();
    View::mail().updateMailList();
    View::mailLetter().updateMails(mails_);
}

void MailController::mergeMails(std::vector<MailInfoData> mails)
{
    for (MailInfoData& mail : mails) {
        const auto held =
            std::ranges::find_if(mails_, [&](const MailInfoData& each) { return Long::compare(each.mid, mail.mid); });
        if (held == mails_.end())
            mails_.push_back(std::move(mail));
        else
            *held = std::move(mail);
    }
}

void MailController::checkDelMail()
{
    std::erase_if(mails_, [](const MailInfoData& mail) { return mail.remainTime.isZero(); });
}

void MailController::sortMailList()
{
    std::ranges::stable_sort(mails_, std::greater(),
                             [](const MailInfoData& mail) { return std::pair(mail.wantsAttention(), mail.remainTime); });
}
