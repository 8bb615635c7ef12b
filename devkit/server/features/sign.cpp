/*
 * Answers the two sign-in requests from a table of gifts that is read once from the world. How far
 * a company has come is kept in its own Sheet, which is reached through sheet(), so a new month
 * starts from zero without a timer. canSign() decides for the red dot, for the month that is shown
 * and for the signing itself, so the three agree.
 */
#include <chrono>

#include "devkit/server/Feature.h"
#include "features/sign/SignData.h"
#include "model/NewEventConst.h"

namespace {

// The monthly sign-in: one gift a day, in the same order every month, for as many days as the month has.
class SignIn : public Feature {
public:
    SignIn(DevServer& server, const Element& world) : Feature(server), rules_(world.text("rules"))
    {
        for (Element from : world.children("day"))
            gifts_.push_back({catalogue.good(from.text("gives")), from.number("doubleFrom", 0)});

        on(CG_SIGN_DATA, [this](Company& company) { tellMonth(company); });
        on(CG_SIGN, [this](Company& company) { sign(company); });
    }

    void found(Company& company, const Element& start) override
    {
        // Capped at the days before today, so that today's gift is still open: on the 10th a start
        // of 20 becomes 9, on the 1st it becomes 0.
        sheet(company).count = std::min(start.number("signed", 0), int32_t(unsigned(today().day())) - 1);
    }
    void settle(Company& company) override { company.dots[NewEventConst::SIGN] = canSign(company); }

private:
    struct Gift {
        Good good;
        int32_t doubleFrom = 0;  // a VIP level
    };
    struct Sheet {
        std::chrono::year_month month{};
        int32_t count = 0, lastDay = 0;
    };

    static std::chrono::year_month_day today() { return std::chrono::sys_days(std::chrono::days(DevServer::day())); }
    static std::chrono::year_month thisMonth() { return today().year() / today().month(); }
    // Cut to the length of the table, so that no index goes past gifts_: 30 gifts in a month of 31
    // days give 30.
    size_t days() const { return std::min<size_t>(unsigned((thisMonth() / std::chrono::last).day()), gifts_.size()); }

    static Sheet& sheet(Company& company)
    {
        Sheet& kept = company.state<Sheet>();
        // Only the month is given, so count and lastDay fall back to 0.
        if (kept.month != thisMonth()) kept = {thisMonth()};
        return kept;
    }
    bool canSign(Company& company) const
    {
        return sheet(company).lastDay != server.day() && size_t(sheet(company).count) < days();
    }

    void tellMonth(Company& company)
    {
        std::vector<RewardSimpleInfoData> rewards;
        std::vector<ItemInfoData> items;
        for (size_t day = 0; day < days(); ++day) {
            const auto& [good, doubleFrom] = gifts_[day];
            RewardSimpleInfoData& reward = rewards.emplace_back(catalogue.rewards({good}).at(0));
            reward.vipLevel = doubleFrom;
            if (good.type == CurrencyConst::ITEM) {
                // An item's val is its index in items, so it is taken before the push: the first
                // item gets 0.
                reward.val = int32_t(items.size());
                items.push_back(company.itemRecord(good.id));
            } else if (good.type == CurrencyConst::SECRETARY) {
                reward.otype = catalogue.person(good.id).star;
                reward.ocnt = 1;
            }
        }
        const SignMonth month{rules_, int32_t(unsigned(today().month())), sheet(company).count, !canSign(company), {}};
        company.tell(GC_SIGN_DATA, with(month, signMonthLayout), with(rewards, signRewardLayout), with(items, itemLayout));
    }

    void sign(Company& company)
    {
        require(canSign(company), "今天已经签到过了");
        Sheet& signedIn = sheet(company);
        // The count before the increment is the index: with 4 signed, gifts_[4] is given and the
        // count becomes 5. It must be a copy, or the doubling below would change the table for
        // everybody.
        auto [good, doubleFrom] = gifts_[size_t(signedIn.count++)];
        if (doubleFrom > 0 && company.vipLevel >= doubleFrom) good.count *= 2;
        signedIn.lastDay = server.day();
        company.did("signIn");
        company.tell(GC_SIGN, signedIn.count);
        company.reward({good});
    }

    std::string rules_;
    std::vector<Gift> gifts_;
};
FEATURE(SignIn, "sign")

}  // namespace
