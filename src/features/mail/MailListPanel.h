#pragma once
#include "features/mail/MailInfoData.h"
#include "layouts/mail_list.h"

class MailListPanel : public MailListBasePanel {
public:
    void updateData(int32_t unreadNum, const std::vector<MailInfoData>& mailList);

private:
    void configUI() override;
};

// A mail's title, its state, and the days that it has left.
class MailBaseCell : public BcMailBaseCell {
    void configUI() override;
    void fill(const Value& row) override;
    void updateStatus(const MailInfoData& mail);
};
