#pragma once
#include "core/ui/panels/PanelView.h"
#include "features/mail/MailInfoData.h"
#include "layouts/mail_letter.h"
#include "widgets/ItemProxy.h"

class MailLetterPanel : public DialogPanel<MailLetterBasePanel> {
public:
    void updateData(const MailInfoData& mail);
    const MailInfoData& mail() const { return mailInfo_; }

private:
    void configUI() override;
    void showMoneys();
    void arrange();
    void btnClick();

    MailInfoData mailInfo_;
    std::vector<Ref<ItemProxy>> items_;
};

// One mail with its attachments, above the mailbox. Its button collects them, or only closes it.
class MailLetterView : public PanelScreen<MailLetterPanel> {
public:
    void updateData(const MailInfoData& mail) { panel().updateData(mail); }
    void updateMails(const std::vector<MailInfoData>& mails);  // gifts that are collected are no longer offered
    void show() override { toggle(); }
};
