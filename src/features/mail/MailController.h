#pragma once
#include "core/mvc/IController.h"
#include "features/mail/MailInfoData.h"

// The player's mails. Only the server changes one: by a list that may name all of them, or some.
class MailController : public IController {
public:
    void init() override;
    void destory() override { mails_.clear(); }

    const std::vector<MailInfoData>& mailList() const { return mails_; }
    int32_t newMailCnt() const;  // those that are unopened, or hold something to collect

    void gc_mail_data_list(std::vector<MailInfoData> mails);

private:
    void mergeMails(std::vector<MailInfoData> mails);
    void checkDelMail();
    void sortMailList();  // what wants attention first, then what lasts longest

    std::vector<MailInfoData> mails_;
    bool isStale_ = false;  // since a login, until all are told: the end of one may have been lost with the connection
};
