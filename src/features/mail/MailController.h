#pragma once
#include <set>

#include "core/mvc/IController.h"
#include "features/mail/MailInfoData.h"

// The player's mails. Only the server changes one: by a list that may name all of them, or some.
class MailController : public IController {
public:
    void init() override;
    void destory() override;

    const std::vector<MailInfoData>& mailList() const { return mails_; }
    int32_t newMailCnt() const;  // those that are unopened, or hold something to collect

    void gc_mail_data_list(std::vector<MailInfoData> mails);

private:
    void mergeMails(std::vector<MailInfoData> mails);
    void checkDelMail();
    void sortMailList();  // what wants attention first, then what lasts longest
    void loggedIn();
    void dropUntold();
    void publish();

    std::vector<MailInfoData> mails_;
    std::set<Long> untold_;  // since a login: their end may have been lost with the connection
    bool isStale_ = false;   // since a login nothing was told
};
