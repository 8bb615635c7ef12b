#pragma once
#include "devkit/server/Feature.h"

struct Letter {
    std::string title, content;
    Goods gifts;                  // currencies and items
    std::string type = "system";  // the client shows nothing of it
    int32_t hours = 7 * 24;       // until it expires
};

// The post office.
//
//     server.feature<Mail>().send(member, {.title = "公会邮件", .content = text, .type = "guild"});
class Mail : public Feature {
public:
    Mail(DevServer& server, const Element& world);

    void send(Company& company, const Letter& letter);  // it waits for one who is not online; rivals read no mail

    void found(Company& company, const Element& start) override;
    void newDay(Company& company) override;
    void settle(Company& company) override;

private:
    void deliver(Company& company, const Letter& letter, int32_t flag);

    uint64_t letters_ = 0;
};
