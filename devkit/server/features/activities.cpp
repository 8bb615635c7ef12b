/*
 * Offers activities that run for a span of days and reward a company in tiers for deeds it has
 * done. The activities are read once at the start; per company only the claimed tiers are stored.
 * Whether a tier is unfinished, claimable or claimed is worked out anew from the deed counters for
 * the list, the details, a claim and the red dot, so these cannot disagree.
 */
#include <fmt/format.h>

#include <algorithm>
#include <set>

#include "devkit/server/Feature.h"
#include "features/activity/ActivityInfoData.h"
#include "model/NewEventConst.h"

namespace {

// Activities, whose tiers count the same deeds as missions do. Their dates go by the day on which the server starts.
class Activities : public Feature {
public:
    Activities(DevServer& server, const Element& world) : Feature(server)
    {
        for (Element from : world.children("activity")) read(from);

        on(CG_ACTIVITY_LIST,
           [this](Company& company) { company.tell(GC_ACTIVITY_LIST, with(icons(company), activityIconLayout)); });
        on(CG_ACTIVITY_ENTER, [this](Company& company, int32_t id) { enter(company, running(id)); });
        // A negative tier turns into a huge size_t here, which the range check in claim() refuses.
        on(CG_ACTIVITY_REWARD, [this](Company& company, int32_t id, int32_t tier) { claim(company, running(id), size_t(tier)); });
    }

    // Tiers count from 0: tiers="0 2" marks the first and the third as claimed.
    void found(Company& company, const Element& start) override
    {
        for (Element from : start.children("claimed"))
            for (int32_t tier : from.numbers("tiers")) company.state<Claims>().tiers[from.number("id")].insert(size_t(tier));
    }
    // Daily activities are measured by deedsToday, so their claims are dropped with the day. The
    // others count deeds over all days and must keep their claims, or a tier could be claimed
    // twice.
    void newDay(Company& company) override
    {
        for (const Activity& activity : activities_)
            if (activity.daily) company.state<Claims>().tiers.erase(activity.id);
    }
    void settle(Company& company) override
    {
        company.dots[NewEventConst::ACTIVITY] =
            std::ranges::count(icons(company), ActivityConst::CLAIMABLE, &ActivityInfoData::status) > 0;
    }

private:
    struct Tier {
        // A total to reach, not an amount on top of the tier before; claiming uses up no deeds.
        int32_t count = 0;
        Goods reward;
    };
    struct Activity {
        int32_t id = 0, firstDay = 0, lastDay = 0;
        std::string icon, name, desc, deed, condition;
        bool daily = false;
        std::vector<Tier> tiers;

        // Both ends are included.
        bool isRunning() const { return firstDay <= DevServer::day() && DevServer::day() <= lastDay; }
    };
    struct Claims {
        std::map<int32_t, std::set<size_t>> tiers;
    };

    void read(const Element& from)
    {
        Activity& activity = activities_.emplace_back();
        READ(from, activity, id, icon, name, desc, deed, condition, daily);
        // Caught while the world is read, since a deed nobody counts would leave the tiers
        // unfinished for good.
        if (!catalogue.isDeed(activity.deed)) from.fail("the rules know no such deed");
        // Days in the world file are relative to the start: on day 100, from="-1" to="5" runs from
        // day 99 to day 105.
        activity.firstDay = server.day() + from.number("from");
        activity.lastDay = server.day() + from.number("to");
        for (Element tier : from.children("tier"))
            activity.tiers.push_back({tier.number("count"), catalogue.goods(tier, "reward")});
    }

    // Refuses an unknown id just like an activity that is over or not yet begun. The reference
    // stays good because activities_ grows only in the constructor.
    const Activity& running(int32_t id) const
    {
        const auto activity = std::ranges::find(activities_, id, &Activity::id);
        require(activity != activities_.end() && activity->isRunning(), "这个活动已经结束");
        return *activity;
    }

    // Claims are looked at first, because the counter still meets the tier after a claim. The tier
    // must be in range. With a count of 10, 9 deeds are unfinished and 12 claimable.
    static int32_t status(Company& company, const Activity& activity, size_t tier)
    {
        if (company.state<Claims>().tiers[activity.id].contains(tier)) return ActivityConst::CLAIMED;
        const int32_t done = (activity.daily ? company.deedsToday : company.deeds)[activity.deed];
        return done >= activity.tiers[tier].count ? ActivityConst::CLAIMABLE : ActivityConst::UNFINISHED;
    }

    std::vector<ActivityInfoData> icons(Company& company) const
    {
        std::vector<ActivityInfoData> shown;
        for (const Activity& activity : activities_) {
            if (!activity.isRunning()) continue;
            shown.push_back({activity.id, activity.icon});
            // One claimable tier is enough to mark the whole icon.
            for (size_t tier = 0; tier < activity.tiers.size(); ++tier)
                if (status(company, activity, tier) == ActivityConst::CLAIMABLE) shown.back().status = ActivityConst::CLAIMABLE;
        }
        return shown;
    }

    void enter(Company& company, const Activity& activity)
    {
        // The end is the last instant of lastDay: one before the following day begins.
        ActivityDetails details{activity.id, Long(uint64_t(server.startOf(activity.firstDay))),
                                Long(uint64_t(server.startOf(activity.lastDay + 1) - 1)), activity.name, activity.desc};
        for (const Tier& tier : activity.tiers) {
            ActivityRewardInfoData shown = company.tierRecord(tier.reward);
            // One record is added per pass, so the size of the list is the index of the current
            // tier. This has to come before the push_back.
            shown.status = status(company, activity, details.tiers.size());
            // The pattern comes from the world file, so it can only be checked at run time; its
            // placeholder receives the tier's count.
            shown.itemsDescParams = fmt::format(fmt::runtime(activity.condition), tier.count);
            details.tiers.push_back(std::move(shown));
        }
        company.tell(GC_ACTIVITY_ENTER, with(details, activityLayout));
    }

    void claim(Company& company, const Activity& activity, size_t tier)
    {
        // The range check has to stand first, as status() indexes the tiers.
        require(tier < activity.tiers.size() && status(company, activity, tier) == ActivityConst::CLAIMABLE,
                "这份奖励现在不能领取");
        // Recorded before anything is sent or given, so that from here on status() reports the
        // tier as claimed.
        company.state<Claims>().tiers[activity.id].insert(tier);
        company.tell(GC_ACTIVITY_REWARD, activity.id, int32_t(tier), ActivityConst::CLAIMED);
        company.reward(activity.tiers[tier].reward);
    }

    std::vector<Activity> activities_;
};
FEATURE(Activities, "activities")

}  // namespace
