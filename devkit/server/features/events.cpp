/*
 * Turns each stage of an event into a campaign stage and lends it the event's rules: which day it
 * is open, what level it needs and how many tries are left. The stages are handed over in the
 * constructor, so the campaign must be available from the server by then. Requests for a hall or
 * its difficulties are answered here, while the campaign calls back through admit, clearsLeft and
 * cleared. The tries used are kept by event in each company's EventTries and start over with the
 * day.
 */
#include "devkit/server/features/campaign.h"
#include "features/events/RaidweekInfoData.h"

namespace {

struct EventTries {
    std::map<int32_t, int32_t> today;  // by event
};

// The two halls. Their difficulties are stages, which the campaign shows, fights and sweeps.
class Events : public Feature {
public:
    Events(DevServer& server, const Element& world) : Feature(server), tries_(world.number("tries"))
    {
        for (const Element& hall : world.children("hall"))
            for (const Element& event : hall.children("event")) readEvent(event, hall.number("id"));

        on(CG_RAIDWEEK_ENTER, [this](Company& company, int32_t /*functionId*/, int32_t hall) { tellHall(company, hall); });
        on(CG_RAIDWEEK_DIFFCULTY, [this](Company& company, int32_t, int32_t id) {
            const Event& event = known(events_, id, "没有这个活动");
            const EventDifficulties told{triesLeft(company, id), tries_, event.cost, 0, event.stages};
            company.tell(GC_RAIDWEEK_DIFFCULTY_LIST, with(told, eventDifficultiesLayout));
        });
        on(CG_RAIDWEEK_START,
           [this](Company& company, int32_t, int32_t sid) { this->server.feature<Campaign>().tellStage(company, sid); });
    }

    void newDay(Company& company) override { company.state<EventTries>().today.clear(); }

private:
    struct Event : RaidweekInfoData {
        int32_t hall = 0, cost = 0;
        Goods shown;
        std::vector<RaidweekStageInfoData> stages;
    };

    void readEvent(const Element& from, int32_t hall)
    {
        // References into a std::map stay valid while others are inserted, so this one holds
        // through the whole method.
        Event& event = events_[from.number("id")];
        READ(from, event, id, name, bg, desc1, desc2);
        event.hall = hall;
        event.cost = from.number("stamina");
        event.shown = catalogue.goods(from, "shows");
        halls_[hall].push_back(event.id);
        for (const Element& element : from.children("stage")) {
            CampaignStage stage(catalogue, element, from);
            // Plain copies for the callbacks, which outlive this call and its reference; the event
            // is looked up again by its id.
            const int32_t id = event.id, level = element.number("unlockLevel");
            stage.desc = event.desc1;
            stage.admit = [this, id, level](Company& company) {
                // Asked at each entry, so an event that was open yesterday is refused once its
                // turn to be closed has come.
                require(isOpen(events_.at(id)), "这个活动今天不开放");
                require(company.level >= level, "公司等级不足");
            };
            // Counted by event and not by stage: with 2 tries, a win on one difficulty leaves 1
            // for the others too.
            stage.clearsLeft = [this, id](Company& company) { return triesLeft(company, id); };
            stage.cleared = [id](Company& company) {
                ++company.state<EventTries>().today[id];
                company.did("eventWin");
            };
            // The label is the place in the event, counted from 1, whatever the id of the stage.
            event.stages.push_back({stage.id, std::to_string(event.stages.size() + 1), level});
            server.feature<Campaign>().add(std::move(stage));
        }
    }

    // The events of a hall take turns to be closed.
    bool isOpen(const Event& event) const
    {
        const std::vector<int32_t>& all = halls_.at(event.hall);
        // With 3 events on day 4, 4 % 3 is 1: the second is closed, the others are open. A hall
        // needs at least two events for one to be open.
        return all[size_t(server.day()) % all.size()] != event.id;
    }

    int32_t triesLeft(Company& company, int32_t id) const { return tries_ - company.state<EventTries>().today[id]; }

    void tellHall(Company& company, int32_t hall) const
    {
        std::vector<RaidweekInfoData> told;
        for (int32_t id : known(halls_, hall, "没有这个场馆")) {
            const Event& event = events_.at(id);
            // Copies only the RaidweekInfoData part, so the day's state and the items are filled
            // in without touching the stored event.
            RaidweekInfoData& record = told.emplace_back(event);
            record.isOpen = isOpen(event);
            // ownCnt carries the count from the world file here, not what the company owns.
            for (const Good& good : event.shown) record.items.emplace_back(company.itemRecord(good.id)).ownCnt = good.count;
        }
        company.tell(GC_RAIDWEEK_DATA_LIST, with(told, raidLayout));
    }

    int32_t tries_;
    std::map<int32_t, Event> events_;
    std::map<int32_t, std::vector<int32_t>> halls_;  // their events
};

FEATURE(Events, "events")

}  // namespace
