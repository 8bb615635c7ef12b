/*
 * Keeps the player's mails in mails_, merging each list the server sends, and hands the result to
 * the mailbox and the letter. A login marks the held mails as untold; the lists that follow take
 * the mails they name off that set, and the task panel notification then drops the rest. With
 * mails 1, 2 and 3 held and only 1 and 3 named, 2 goes.
 */
#include "features/mail/MailController.h"

#include <algorithm>

#include "core/mvc/registry.h"
#include "features/mail/MailLetterView.h"
#include "features/mail/MailListView.h"

DEFINE_CONTROLLER(mail, MailController)

void MailController::init()
{
    Core::subscribeNotification(NotificationConst::LOGIN_COMPELETE, {this, &MailController::loggedIn});
    Core::subscribeNotification(NotificationConst::NOTIFY_OPEN_TASK_PANEL, {this, &MailController::dropUntold});
}

void MailController::destory()
{
    mails_.clear();
    untold_.clear();
    isStale_ = false;
}

int32_t MailController::newMailCnt() const { return int32_t(std::ranges::count_if(mails_, &MailInfoData::wantsAttention)); }

void MailController::gc_mail_data_list(std::vector<MailInfoData> mails)
{
    isStale_ = false;
    for (const MailInfoData& mail : mails) untold_.erase(mail.mid);
    mergeMails(std::move(mails));
    // Runs after the merge, so that a mail resent with a zero remainTime first overwrites its held
    // copy and then goes.
    checkDelMail();
    publish();
}

void MailController::loggedIn()
{
    isStale_ = true;
    for (const MailInfoData& mail : mails_) untold_.insert(mail.mid);
}

// A login asks for the missions after the mails, which may come in several messages.
void MailController::dropUntold()
{
    // Until a list has come since the login, an unnamed mail proves nothing, so all are kept.
    if (isStale_ || untold_.empty()) return;
    std::erase_if(mails_, [this](const MailInfoData& mail) { return untold_.contains(mail.mid); });
    untold_.clear();
    publish();
}

void MailController::publish()
{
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
