/*
 * Draws the mailbox: the count it is given, the list, and mailMain_empty when there are no mails.
 * Each cell derives its texts and marks from its row when it is filled, and a tap sends that row's
 * mail out as OPEN_MAIL.
 */
#include "features/mail/MailListPanel.h"

#include "core/mvc/Core.h"
#include "core/net/Stamp.h"
#include "core/res/URLConst.h"
#include "core/res/lang.h"
#include "core/utils/StringUtils.h"
#include "widgets/pictures.h"

namespace {

std::string timeLeft(const MailInfoData& mail)
{
    // remainTime is a moment, not a duration, so the text is right only for the time of the fill.
    const double seconds = Stamp::secondsUntil(mail.remainTime.toNumber());
    if (seconds <= 0) return getLang("time_out");
    return getLang("time_last_day", {StringUtils::secondToDelayTimeNum(seconds)});
}

}  // namespace

void MailListPanel::configUI()
{
    panelEffectType = PanelEffect::zoom;
    isClosePanelByClickMask = true;
    mailMain_mainList->setCellRender<MailBaseCell>();
}

void MailListPanel::updateData(int32_t unreadNum, const std::vector<MailInfoData>& mailList)
{
    mailMain_nocheckNum->text(getLang("nocheckMail", {unreadNum}));
    mailMain_mainList->dataProvider(mailList);
    mailMain_empty->visible(mailList.empty());
}

void MailBaseCell::configUI()
{
    onTap([this] {
        if (!data().isNone()) notify(NotificationConst::OPEN_MAIL, data());
    });
}

void MailBaseCell::fill(const Value& row)
{
    const MailInfoData* mail = row.is<MailInfoData>();
    mailTitle->text(mail ? mail->title : "");
    timeLast->text(mail ? timeLeft(*mail) : "");
    bcItem->visible(mail != nullptr);
    // A cell without a mail poses as readAwarded, which hides the dot and the gift marks.
    updateStatus(mail ? *mail : MailInfoData{.flag = MailConst::readAwarded});
}

void MailBaseCell::updateStatus(const MailInfoData& mail)
{
    // An unread mail with a gift shows the gift picture and the dot; once awarded, it shows the
    // read envelope.
    const bool isUnread = mail.flag == MailConst::unread, holdsGift = mail.wantsAttention() && mail.hasAttachments();
    const char* envelope = isUnread ? URLConst::mail_unread : URLConst::mail_read;
    showPicture(bcItem_itemImage, holdsGift ? URLConst::mail_itemIcon : envelope);
    mailMark->visible(holdsGift);
    bgGift->visible(holdsGift);
    unreadDot->visible(isUnread);
}
