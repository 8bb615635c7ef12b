/*
 * Runs the chests of the lucky draw: which pools a company sees, when a draw is free, and what
 * comes out. Prize tables and pools are read once from the world file, and each company's Luck
 * remembers its draws and free turns. A draw pays first, then rolls, gives the prizes and reports
 * them, and finally sends the pools again because their state has changed. Pools with weekly and
 * daily people also change with the date, so settle sends them anew on another day.
 */
#include <fmt/format.h>

#include <algorithm>

#include "devkit/server/Feature.h"
#include "features/luckydraw/BonusInfoData.h"
#include "model/NewEventConst.h"

namespace {

// The chests of the lucky draw. world/luckydraw.xml tells what a pool can say.
class LuckyDraw : public Feature {
public:
    LuckyDraw(DevServer& server, const Element& world) : Feature(server)
    {
        for (Element table : world.children("table"))
            for (Element row : table.children("row")) {
                std::vector<Goods>& rows = tables_[table.text("key")];
                // A row is stored as many times as its weight, so an even pick is a weighted one:
                // weights 3 and 1 make four entries, and the first row comes up three times in
                // four.
                rows.insert(rows.end(), size_t(row.number("weight")), catalogue.goods(row, "goods"));
            }
        // Must follow the tables, as read rejects a pool whose table is not there yet.
        for (Element from : world.children("pool")) read(from);

        on(CG_BONUS_ENTER, [this](Company& company) { tellPools(company); });
        on(CG_BONUS_BUY, [this](Company& company, int32_t id) { draw(company, id); });
        command("prizes", "GOOD...", [this](Company& company, Words& words) {
            Goods& rigged = company.state<Luck>().rigged;
            // Starts from an empty list, so the command without goods takes back an earlier one.
            for (rigged.clear(); words.more();) rigged.push_back(prize(catalogue.good(words.word())));
        });
    }

    void found(Company& company, const Element& start) override
    {
        // Pools named here count as already opened, so their special first prize is not offered.
        for (int32_t id : start.numbers("drawn")) company.state<Luck>().pools[id].hasDrawn = true;
    }
    void newDay(Company& company) override
    {
        // The time of the next free draw is kept, so a wait that began yesterday still has to run
        // out.
        for (auto& [id, use] : company.state<Luck>().pools) use.freeToday = 0;
    }
    void settle(Company& company) override
    {
        company.dots[NewEventConst::BONUS_FREE] =
            std::ranges::any_of(pools_, [&](const Pool& pool) { return isFree(company, pool); });
        const auto& told = company.state<Luck>().toldOn;
        // Concerns companies that have been sent the pools before: the featured people and free
        // turns they were told are out of date once the day changes.
        if (told && *told != server.day()) tellPools(company);
    }

private:
    struct Pool : BonusInfoData {
        // freeEvery is in seconds, and 0 means never free. An empty sure means that the pool
        // guarantees nothing extra.
        int32_t prizes = 1, vipLevel = 0, freeEvery = 0;
        std::string table, sure;
        Goods first, weekly, daily;
    };
    struct Use {
        bool hasDrawn = false;
        int32_t freeToday = 0;
        // In milliseconds; 0 makes the first free draw available at once.
        int64_t freeAt = 0;
    };
    struct Luck {
        std::map<int32_t, Use> pools;
        std::optional<int32_t> toldOn;  // the day
        Goods rigged;                   // what the next draw brings
    };

    void read(const Element& from)
    {
        Pool& pool = pools_.emplace_back();
        READ(from, pool, id, gid, name, icon, quality, freeMaxCnt, freeEvery, prizes, vipLevel, table, sure);
        const Good price = catalogue.good(from.text("price"));
        pool.moneyType = price.type;
        pool.moneyCnt = price.count;
        pool.first = catalogue.goods(from, "first");
        pool.weekly = catalogue.goods(from, "weekly");
        pool.daily = catalogue.goods(from, "daily");
        if (!tables_.contains(pool.table) || !(pool.sure.empty() || tables_.contains(pool.sure)))
            from.fail("there is no such table");
    }

    // draw reports its results as secretaries or items, so other kinds of goods have no place
    // among the prizes.
    static Good prize(const Good& good)
    {
        require(good.type == CurrencyConst::ITEM || good.type == CurrencyConst::SECRETARY, "a draw brings items and secretaries");
        return good;
    }

    static bool isFree(Company& company, const Pool& pool)
    {
        const Use& use = company.state<Luck>().pools[pool.id];
        const bool isTime = use.freeAt <= DevServer::now() + 1000;  // the client's clock may be a second ahead
        // A freeMaxCnt of 0 stands for no daily limit, so just the waiting time counts then.
        return pool.freeEvery > 0 && isTime && (pool.freeMaxCnt == 0 || use.freeToday < pool.freeMaxCnt);
    }

    // The week's, then three of the day. Weeks begin on Monday.
    Goods featured(const Pool& pool) const
    {
        if (pool.weekly.empty() || pool.daily.empty()) return {};
        const auto day = size_t(server.day());
        // The quotient rises on days 4, 11 and 18, which moves the choice on once a week.
        Goods people{pool.weekly[(day + 3) / 7 % pool.weekly.size()]};
        // Each day goes on where the last one stopped: with seven people, day 2 takes places 6, 0
        // and 1, and day 3 takes 2, 3 and 4.
        for (size_t i = 0; i < 3; ++i) people.push_back(pool.daily[(day * 3 + i) % pool.daily.size()]);
        return people;
    }

    SecrInfoData newcomer(Company& company, int32_t id) const
    {
        const Person& person = catalogue.person(id);
        return company.secretaryRecord(catalogue.secretary(person, 1, person.star, 0));
    }

    void tellPools(Company& company)
    {
        Luck& luck = company.state<Luck>();
        const std::vector<int32_t> framesByStars = {1, 3, 6};  // in the shop window everybody wears her best
        std::vector<BonusInfoData> shown;
        for (const Pool& pool : pools_) {
            const Use& use = luck.pools[pool.id];
            BonusInfoData& record = shown.emplace_back(pool);
            record.remainTime = Long(uint64_t(use.freeAt));
            // Without a daily limit the difference turns negative after a free draw, 0 - 2 for
            // example, and is told as 0.
            record.freeRemailCnt = std::max(pool.freeMaxCnt - use.freeToday, 0);
            record.bonusDiamondFirst = !use.hasDrawn && !pool.first.empty();
            for (const Good& person : featured(pool)) {
                SecrInfoData& head = record.secrs.emplace_back(newcomer(company, person.id));
                head.quality = upTo(framesByStars, head.star - 1);
            }
        }
        // Noted so that settle stays quiet until the day changes.
        luck.toldOn = server.day();
        company.tell(GC_BONUS_DATA_LIST, with(shown, poolLayout));
    }

    template <class Entry> const Entry& anyOf(const std::vector<Entry>& entries)
    {
        return entries.at(size_t(server.chance(int32_t(entries.size()))));
    }

    // Works in layers, each replacing prizes of the one before: the ordinary table, one guaranteed
    // prize in a random place, the featured people from the front, and at last the first-draw
    // prize in place 0.
    Goods roll(Company& company, const Pool& pool)
    {
        Goods won;
        // The inner pick chooses a row by weight, the outer one a good from that row with even
        // chances.
        for (int32_t i = 0; i < pool.prizes; ++i) won.push_back(prize(anyOf(anyOf(tables_.at(pool.table)))));
        if (!pool.sure.empty()) won.at(size_t(server.chance(pool.prizes))) = prize(anyOf(anyOf(tables_.at(pool.sure))));

        const Goods people = featured(pool);
        // Each featured person comes whole one time in twenty and otherwise as 1 to 3 pieces. The
        // smaller size guards pools that give fewer prizes than they feature.
        for (size_t i = 0; i < std::min(people.size(), won.size()); ++i)
            won[i] = server.chance(20) == 0 ? people[i] : pieces(catalogue.person(people[i].id).fragment, 1 + server.chance(3));

        if (company.state<Luck>().pools[pool.id].hasDrawn) return won;
        const auto isNew = [&](const Good& person) {
            return std::ranges::none_of(company.secretaries,
                                        [&](const Secretary& one) { return one.hired && one.person->id == person.id; });
        };
        const auto first = std::ranges::find_if(pool.first, isNew);
        // Prefers the first listed person not yet hired: with A and B listed and A hired, it is B;
        // with both hired, it is A again.
        if (!pool.first.empty()) won.at(0) = first != pool.first.end() ? *first : pool.first.front();
        return won;
    }

    void pay(Company& company, const Pool& pool)
    {
        // The VIP level is required for free draws too.
        require(company.vipLevel >= pool.vipLevel, fmt::format("VIP{}才能开启{}", pool.vipLevel, pool.name));
        if (!isFree(company, pool)) return company.take({{pool.moneyType, 0, pool.moneyCnt}});
        Use& use = company.state<Luck>().pools[pool.id];
        ++use.freeToday;
        // Cuts the present to whole seconds before adding the wait: at 12,345,678 ms with a wait
        // of 300 seconds, the next free draw is at 12,645,000.
        use.freeAt = (server.now() / 1000 + pool.freeEvery) * 1000;
    }

    void draw(Company& company, int32_t id)
    {
        const Pool& pool = known(pools_, id, "没有这个宝箱");
        pay(company, pool);
        Luck& luck = company.state<Luck>();
        // The exchange empties the prepared prizes, so they serve one draw.
        const Goods won = luck.rigged.empty() ? roll(company, pool) : std::exchange(luck.rigged, {});
        // Set after roll, which still has to see whether this is the first draw. A prepared draw
        // uses up the first one as well.
        luck.pools[id].hasDrawn = true;
        // Pools with weekly people count as one draw however many prizes they give; others count
        // each prize.
        company.did("draw", pool.weekly.empty() ? pool.prizes : 1);

        DrawResult result;
        for (const Good& good : won)
            for (const Good& given : company.give({good})) {
                if (given.type == CurrencyConst::SECRETARY) {
                    result.secrs.push_back(newcomer(company, given.id));
                    // Positions count from 1, positive for secretaries and negative for items, so
                    // one list keeps the order of both: secretary, item, secretary becomes 1, -1,
                    // 2.
                    result.inxs.push_back(int32_t(result.secrs.size()));
                    continue;
                }
                result.items.emplace_back(company.itemRecord(given.id)).useGetNum = given.count;
                result.inxs.push_back(-int32_t(result.items.size()));
                // Marks items that arrived in place of a secretary.
                if (good.type == CurrencyConst::SECRETARY) result.cinxs.push_back(result.inxs.back());
            }
        company.tell(GC_BONUS_BUY_LIST, with(result, drawResultLayout));
        tellPools(company);
    }

    std::map<std::string, std::vector<Goods>> tables_;  // each row as often as it weighs
    std::vector<Pool> pools_;
};
FEATURE(LuckyDraw, "luckydraw")

}  // namespace
