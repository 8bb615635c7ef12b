/*
 * Tests the mailbox from the lists the server sends to the rows, letters and requests that come of
 * them. Lists are merged by id into what the controller holds, and tests read the resulting order
 * as a string of titles, since each mail is titled with its id. Expiry times are set relative to
 * the server's clock, so the fixture can make mails that last, have run out or are to be removed.
 */
#include "FeatureTest.h"
#include "core/net/Stamp.h"
#include "features/mail/MailController.h"
#include "features/mail/MailListView.h"
#include "model/CurrencyConst.h"

namespace {

struct Mailbox : FeatureTest {
    using Mails = std::vector<MailInfoData>;

    // days counts from now and may be a fraction or negative. Exactly 0 gives an expiry of 0,
    // which tells the mailbox to remove the mail. The last two arguments say how many equal moneys
    // and items are attached.
    static MailInfoData mail(uint64_t id, double days, int32_t flag, size_t items = 0, size_t moneys = 0)
    {
        const Long expiry(days == 0 ? 0 : uint64_t((Stamp::getServerNowSec() + days * 86400) * 1000));
        return {Long(id),
                std::to_string(id),
                "",
                "",
                expiry,
                flag,
                {moneys, {.type = CurrencyConst::COIN, .cnt = 5}},
                {items, {.icon = "item_headset", .ownCnt = 2}}};
    }
    static void arrive(const Mails& mails) { serverSays(GC_MAIL_DATA_LIST, with(mails, mailLayout)); }
    // The mails arrive before the list opens, so the first drawing already has them.
    void openWith(const Mails& mails)
    {
        arrive(mails);
        View::mail().show();
        settle();
    }

    const std::string row = "mail_list.mail_main.main_list[0]", letter = "mail_letter.letter_main.";
};

TEST_F(Mailbox, ListsAreMergedAndWhatWantsAttentionStandsFirst)
{
    // Unread mails and read ones with something to collect come first, and they alone are counted.
    // Within each part the later expiry leads. In the second step 2, 5 and 1 want attention, and 3
    // and 4 follow with 60 and 50 days. Mail 3 has an item, but flag 2 means it was collected.
    // Thirty days are 2,592,000,000 ms, so a difference squeezed into a signed 32-bit number would
    // turn the order round.
    const std::tuple<Mails, std::string, int32_t, const char*> steps[] = {
        {{mail(1, 1, 0), mail(2, 31, 0)}, "21", 2, "a month apart is more than 32 bits of ms"},
        {{mail(3, 60, 2, 1), mail(4, 50, 1), mail(5, 2, 1, 0, 1)}, "25134", 3, "read counts only while something waits"},
        {{mail(2, 31, 1)}, "51342", 2, "one is replaced, the others stay"},
        {{mail(3, 0, 0), mail(6, 0, 0), mail(7, -1, 7, 1)}, "51427", 2, "0 removes, the past does not"},
        {{}, "51427", 2, "nothing"},
    };
    for (const auto& [mails, order, count, why] : steps) {
        arrive(mails);
        std::string held;
        for (const MailInfoData& each : Controller::mail().mailList()) held += each.title;
        EXPECT_EQ(held, order) << why;
        EXPECT_EQ(Controller::mail().newMailCnt(), count) << why;
    }
    logOut();
    EXPECT_TRUE(Controller::mail().mailList().empty());
}

TEST_F(Mailbox, OnlyWhatALoginDoesNotTellAgainIsTakenAway)
{
    // Mail 1 has the longest time left of the two that want attention, so it is in the first row
    // and its letter is the one opened.
    openWith({mail(1, 9, 0, 1), mail(2, 8, 0, 1), mail(3, 7, 1), mail(4, 6, 1)});
    tap(row);
    const auto missionsCome = [] { serverSays(GC_TASK_DATA_LIST, -1, std::vector<int32_t>()); };
    // After a login, mails may come in several lists, and the missions arriving after them mark
    // the end. Only then are mails that were not told again dropped: 3, 1 and 5 were, so 2 and 4
    // go. Missions that come before any mail remove nothing. When the second login tells only mail
    // 5, mail 1 goes too and its open letter closes.
    const std::tuple<std::function<void()>, std::string, bool> steps[] = {
        {[] { notify(NotificationConst::LOGIN_COMPELETE); }, "1234", true},
        {missionsCome, "1234", true},  // before the mails
        {[] { arrive({mail(3, 7, 1)}); }, "1234", true},
        {[] {
             arrive({mail(1, 9, 0, 1), mail(5, 1, 1)});
         },
         "12345", true},
        {missionsCome, "135", true},
        {[] { notify(NotificationConst::LOGIN_COMPELETE); }, "135", true},
        {[] { arrive({mail(5, 1, 1)}); }, "135", true},
        {missionsCome, "5", false},
    };
    for (const auto& [happens, order, isLetterOpen] : steps) {
        happens();
        settle();
        std::string held;
        for (const MailInfoData& each : Controller::mail().mailList()) held += each.title;
        EXPECT_EQ(held, order);
        EXPECT_EQ(shows("mail_letter"), isLetterOpen) << order;
    }
}

TEST_F(Mailbox, ALetterTellsHowLongItLasts)
{
    // A started day counts as a whole one, so 0.2 shows as 1 and 27375.5 as 27376.
    for (const auto& [days, text] : {std::pair{0.2, "剩余1天"}, {27375.5, "剩余27376天"}, {-1.0, "已过期"}}) {
        openWith({mail(1, days, 1)});
        EXPECT_EQ(reads(row + ".time_last"), text);
        // Empties the mailbox so that the next round starts afresh.
        logOut();
    }
}

TEST_F(Mailbox, TheButtonDoesWhatItSays)
{
    const Long id(uint64_t(1));
    const std::string read = message(CG_MAIL_FLAG_UPDATE, id), collect = message(CG_MAIL_ITEM_REWARD, id);
    // An unread mail is reported as read before its attachments are asked for, and one already
    // read only asks for them. Flag 2 has nothing left to collect, so its button only closes the
    // letter, although items are still listed.
    const std::tuple<MailInfoData, std::string, std::string> cases[] = {
        {mail(1, 1, 0, 7, 2), "领取", read + collect},
        {mail(1, 1, 1, 0, 1), "领取", collect},
        {mail(1, 1, 2, 5, 1), "确定", ""},
        {mail(1, 1, 0), "确定", read},
    };
    openWith({});
    for (const auto& [one, label, requests] : cases) {
        arrive({one});
        settle();
        EXPECT_EQ(shows(row + ".mail_mark"), label == "领取");
        tap(row);
        EXPECT_EQ(reads(letter + "btn_get"), label);
        EXPECT_EQ(shows(letter + "letter_item5"), one.items.size() >= 5);
        tap(letter + "btn_get");
        // This covers both the opening of the letter and its button, so it also proves the order
        // of the two requests.
        EXPECT_EQ(sent(), requests);
        EXPECT_FALSE(shows("mail_letter"));
    }
}

TEST_F(Mailbox, TheListOpensAtItsBeginningAndKeepsItsPlaceWhileItIsOpen)
{
    Mails mails;
    for (uint64_t id = 1; id <= 30; ++id) mails.push_back(mail(id, 1, 1));
    openWith(mails);
    // The reference is used again after the screen has closed and reopened, so the screen has to
    // keep the same list control.
    auto& list = static_cast<List&>(*findOnScreen("mail_list.mail_main.main_list"));
    list.updateListPositionByPosition(500);
    // The new mail is unread and goes to the top, above the rows being looked at, yet the scroll
    // position must not move.
    arrive({mail(31, 1, 0)});
    settle();
    EXPECT_EQ(list.scrollPosition(), 500);
    // In the second round show() follows close() with no frames in between, and must still start
    // from the top.
    for (bool isAtOnce : {false, true}) {  // or while it still closes
        list.updateListPositionByPosition(500);
        View::mail().close();
        if (!isAtOnce) settle();
        View::mail().show();
        settle();
        EXPECT_EQ(reads(row + ".mail_title"), "31");
        EXPECT_EQ(list.scrollPosition(), 0);
    }
}

TEST_F(Mailbox, AnOpenListSeesItsMailsExpire)
{
    // 0.02 days are 1728 seconds, so the hour added below passes the expiry. No list arrives in
    // between: the open screen has to notice by itself.
    openWith({mail(1, 0.02, 0)});
    EXPECT_EQ(reads(row + ".time_last"), "剩余1天");
    clock.advance(3600'000);
    settle();
    EXPECT_EQ(reads(row + ".time_last"), "已过期");
    // On a list that is already open, show() closes it.
    View::mail().show();
    settle();
    EXPECT_FALSE(shows("mail_list"));
}

}  // namespace
