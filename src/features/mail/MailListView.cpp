/*
 * Fills the mailbox from MailController on opening, whenever the controller publishes, and once an
 * hour. A tapped row comes back as OPEN_MAIL and is shown in the letter screen.
 */
#include "features/mail/MailListView.h"

#include "core/mvc/registry.h"
#include "features/mail/MailController.h"
#include "features/mail/MailLetterView.h"
#include "features/mail/MailMessage.h"

DEFINE_SCREEN(mail, MailListView)

void MailListView::opened()
{
    hear(NotificationConst::OPEN_MAIL, {this, &MailListView::openLetter});
    every(MailConst::EVER_TIMER_SEC * 1000, {this, &MailListView::updateMailList});
    updateMailList();
}

void MailListView::updateMailList()
{
    // The controller calls this whether or not the mailbox is open.
    if (isOpen()) panel().updateData(Controller::mail().newMailCnt(), Controller::mail().mailList());
}

void MailListView::openLetter(const Notification& note)
{
    const MailInfoData& mail = note.args[0].as<MailInfoData>();
    if (mail.flag == MailConst::unread) MailCGMessage::CG_MAIL_FLAG_UPDATE(mail.mid);
    View::mailLetter().updateData(mail);
    View::mailLetter().show();
}
