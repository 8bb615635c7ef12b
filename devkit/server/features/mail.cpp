/*
 * Keeps a mailbox per company and answers the client's requests to list its mail, mark one as read
 * and collect its gifts. Letters from send, the command and the start data pass through deliver,
 * which turns the gifts into display records and stores the mail before telling an online client.
 * Expired mail stays in the box until newDay, so collecting and the dot in settle test the expiry
 * themselves.
 */
#include "devkit/server/features/mail.h"

#include <algorithm>

#include "features/mail/MailInfoData.h"
#include "model/NewEventConst.h"

namespace {

struct KeptMail : MailInfoData {
    Goods gifts;
    bool hasExpired() const { return int64_t(remainTime.bits()) <= DevServer::now(); }
};
struct Mailbox : std::vector<KeptMail> {};

// The reference points into the vector, so it holds only until a mail is added or erased.
// Dereferencing found relies on require not returning when the mid is missing.
KeptMail& mailOf(Company& company, Long mid)
{
    Mailbox& box = company.state<Mailbox>();
    const auto found = std::ranges::find(box, mid, &KeptMail::mid);
    require(found != box.end(), "这封邮件已经不在了");
    return *found;
}

// One at a time: the client merges them, and a full mailbox would not fit into a message.
void tellMail(Company& company, const MailInfoData& mail)
{
    company.tell(MessageType::GC_MAIL_DATA_LIST, with(std::vector{mail}, mailLayout));
}

}  // namespace

Mail::Mail(DevServer& server, const Element&) : Feature(server)
{
    on(CG_MAIL_ENTER, [](Company& company) {
        for (const KeptMail& mail : company.state<Mailbox>()) tellMail(company, mail);
    });
    on(CG_MAIL_FLAG_UPDATE, [](Company& company, Long mid) {
        KeptMail& mail = mailOf(company, mid);
        // Opening a collected mail again must not replace readAwarded, or the mark that its gifts
        // are gone would be lost.
        if (mail.flag == MailConst::unread) mail.flag = MailConst::readUnAward;
        tellMail(company, mail);
    });
    on(CG_MAIL_ITEM_REWARD, [](Company& company, Long mid) {
        KeptMail& mail = mailOf(company, mid);
        require(mail.isCollectable(), "这封邮件没有可领取的附件");
        require(!mail.hasExpired(), "这封邮件已经过期");
        mail.flag = MailConst::readAwarded;
        company.reward(mail.gifts);
        tellMail(company, mail);
    });
    command("mail", "TITLE TEXT [GOOD...]", [this](Company& company, Words& words) {
        Letter letter{.title = words.word(), .content = words.word()};
        while (words.more()) letter.gifts.push_back(catalogue.good(words.word()));
        send(company, letter);
    });
}

void Mail::send(Company& company, const Letter& letter) { deliver(company, letter, MailConst::unread); }

void Mail::deliver(Company& company, const Letter& letter, int32_t flag)
{
    if (company.rival) return;
    // An absolute time in milliseconds: the default 168 hours add 604,800,000. The 64-bit factor
    // keeps 597 hours or more from overflowing an int32_t.
    const Long expiry(uint64_t(server.now() + letter.hours * int64_t(3600'000)));
    KeptMail mail{{Long(++letters_), letter.title, letter.content, letter.type, expiry, flag}, letter.gifts};
    for (const Good& gift : letter.gifts) {
        // This comes before the push into the mailbox, so a refused letter leaves no mail behind.
        require(gift.type != CurrencyConst::SECRETARY, "秘书不能随邮件寄出");
        if (gift.type == CurrencyConst::ITEM)
            mail.items.emplace_back(catalogue.item(gift.id)).ownCnt = gift.count;
        else
            mail.moneys.push_back({.type = gift.type, .cnt = gift.count});
    }
    company.state<Mailbox>().push_back(mail);
    if (company.online()) tellMail(company, mail);
}

void Mail::found(Company& company, const Element& start)
{
    for (const Element& from : start.children("letter")) {
        Letter letter{.gifts = catalogue.goods(from, "gifts")};
        READ(from, letter, title, content, type, hours);
        deliver(company, letter, from.number("flag", MailConst::unread));
    }
}

void Mail::newDay(Company& company)
{
    Mailbox& box = company.state<Mailbox>();
    // The client gets a record with just the mid, sent before the erase below makes the expired
    // ids unknown.
    for (const KeptMail& mail : box)
        if (mail.hasExpired()) tellMail(company, {.mid = mail.mid});
    std::erase_if(box, std::mem_fn(&KeptMail::hasExpired));
}

void Mail::settle(Company& company)
{
    company.dots[NewEventConst::MAIL] = std::ranges::any_of(
        company.state<Mailbox>(), [](const KeptMail& mail) { return mail.wantsAttention() && !mail.hasExpired(); });
}

FEATURE(Mail, "mail")
