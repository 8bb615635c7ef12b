/*
 * Runs a ladder on which companies fight for places, keeps the records of their fights, and
 * derives the leaderboards. The ladder is one ordered list of companies, and a rank is simply a
 * position in it. A challenge takes two requests: attack() checks it, charges a try and remembers
 * the opponent, then conclude() takes the reported result, moves the ladder and files the bout.
 * Bouts that come from the world file have no result at first; they are simulated when somebody
 * first looks at them.
 */
#include "features/fight/arena.h"

#include <fmt/format.h>

#include "devkit/server/features/battle.h"
#include "devkit/server/features/mail.h"
#include "features/arena/ArenaRecordInfoData.h"
#include "features/rank/RankTypeInfoData.h"
#include "model/CommonConst.h"
#include "model/NewEventConst.h"

namespace {

struct Contender {
    std::vector<Long> defence;  // by slot; without one the strongest defend
    // INT32_MAX means that no rank has been noted yet, so the first std::min always replaces it.
    int32_t triesUsed = 0, wins = 0, bestRank = INT32_MAX;
    // In milliseconds, on the same clock as server.now().
    int64_t readyAt = 0;
    Company* challenged = nullptr;         // until the result comes
    std::map<int32_t, int32_t> yesterday;  // its place, by board
};

struct Bout {
    Company *attacker, *defender;
    int64_t at;
    int32_t result = 0, score = 0;  // no result: one of the world's that is not fought yet
    Bytes record;
    int32_t waves = 1;       // how often the defence stands up
    bool isDamaged = false;  // its record breaks off
};

// The ladder with its fights, and the leaderboards.
class Arena : public Feature {
public:
    // The wait is given in seconds and kept in milliseconds: 300 becomes 300000.
    Arena(DevServer& server, const Element& world)
        : Feature(server), tries_(world.number("tries")),
          wait_(1000 * world.number("wait")), spoils_{.coins = world.number("coins"), .secretaryExp = world.number("training")}
    {
        // In order of rank from the first place, so rank r has index r - 1.
        for (const Element& place : world.children("place")) rewards_.push_back(catalogue.goods(place, "reward"));
        // The ladder holds addresses, so the companies must not move in memory while the arena
        // exists.
        for (Company& rival : server.companies) ladder_.push_back(&rival);
        // Needs the full ladder, hence a second loop. With 10 rivals the first starts with 63
        // wins, and each place below has 7 fewer, down to 0.
        for (Company* rival : ladder_) rival->state<Contender>().wins = 7 * (int32_t(ladder_.size()) - rankOf(*rival));

        on(CG_ARENA_ENTER, [this](Company& company) { tellArena(company); });
        on(CG_ARENA_REFRESH, [this](Company& company) { tellArena(company); });
        on(CG_ARENA_RULE, [this](Company& company) { tellRules(company); });
        on(CG_ARENA_DEPLOY, [](Company& company, std::vector<Long> bySlot) { deploy(company, bySlot); });
        on(CG_ARENA_START,
           [this](Company& company, Long id, std::vector<Long> party, int32_t rank) { attack(company, id, party, rank); });
        on(CG_ARENA_RESULT,
           [this](Company& company, int32_t result, Bytes record, int32_t, int32_t) { conclude(company, result, record); });
        on(CG_ARENA_REPORT_LIST, [this](Company& company, Long) { tellRecords(company); });
        on(CG_ARENA_REPORT, [this](Company& company, Long rid) {
            // Record ids start at 1, so zero has to be refused before the subtraction. Record 3 is
            // bouts_[2].
            require(!rid.isZero() && rid.bits() <= bouts_.size(), "没有这份战报");
            tellRecord(company, fought(bouts_[rid.bits() - 1]));
        });
        on(CG_RANK_TYPE_LIST, [this](Company& company) { company.tell(GC_RANK_TYPE_LIST, with(types_, rankTypeLayout)); });
        on(CG_RANK_DATA_LIST,
           [this](Company& company, int32_t id) { company.tell(GC_RANK_DATA_LIST, with(board(company, id), rankBoardLayout)); });

        command("tries", "USED (in the arena)",
                [](Company& company, Words& words) { company.state<Contender>().triesUsed = words.number(); });
    }

    void found(Company& company, const Element& start) override
    {
        // Rivals already got their places in the constructor; a second entry would give one
        // company two ranks.
        if (company.rival) return;
        const int32_t last = int32_t(ladder_.size()) + 1;
        // Without a rank the company goes to the end. Among 10 rivals, rank 4 inserts at index 3
        // and pushes the old fourth to fifth, while 50 is cut to 11.
        ladder_.insert(ladder_.begin() + std::clamp(start.number("rank", last), 1, last) - 1, &company);
        // Set once the company is on the ladder, so that its first comparison with yesterday shows
        // no change.
        company.state<Contender>().yesterday[RankConst::ID_101] = rankOf(company);
        const std::vector<Element> fights = start.children("fight");
        // Backwards, because tellRecords() lists the latest entry first: the first fight in the
        // file thus ends up on top.
        for (auto from = fights.rbegin(); from != fights.rend(); ++from) {
            // The rival attacks unless "attacks" is set, in which case the two change sides. The
            // result stays 0, which tells fought() to simulate the bout.
            Bout bout{&server.rival(*from, from->text("rival")), &company, server.now() - 60000LL * from->number("minutes")};
            if (from->number("attacks", 0)) std::swap(bout.attacker, bout.defender);
            bout.waves = from->number("waves", 1);
            bout.isDamaged = from->number("damaged", 0);
            bouts_.push_back(bout);
            company.dots[NewEventConst::ARENA_BATTLE_REPORT] = true;
        }
    }

    void newDay(Company& company) override
    {
        Contender& contender = company.state<Contender>();
        contender.triesUsed = 0;
        // The places are noted before the early return, so companies that never visit the arena
        // get them too.
        for (const RankTypeInfoData& type : types_)
            for (const RankTypeInfoData& one : type.subTypes) contender.yesterday[one.id] = board(company, one.id).curRank;
        if (contender.bestRank == INT32_MAX) return;  // it has never come to the arena
        server.feature<Mail>().send(company, {.title = "竞技场排名奖励",
                                              .content = fmt::format("贵公司在竞技场排名第{}，请收下奖励。", rankOf(company)),
                                              .gifts = upTo(rewards_, rankOf(company) - 1)});
    }

    // One purchase gives back all of the day's tries, the other ends the wait between two fights.
    void bought(Company& company, int32_t key, int32_t) override
    {
        if (key == CommonConst::ARENA_BUY_RESULT) company.state<Contender>().triesUsed = 0;
        if (key == CommonConst::ARENA_CD) company.state<Contender>().readyAt = 0;
    }

private:
    // Searches the ladder from the top. It is right only for companies on the ladder; for another
    // it would give one more than the last rank.
    int32_t rankOf(const Company& company) const { return int32_t(std::ranges::find(ladder_, &company) - ladder_.begin()) + 1; }

    // Also stores the rank if it is the best so far, so it has to be called after a climb. With a
    // best of 5, rank 8 leaves 5 and rank 3 becomes the new best.
    int32_t bestRankOf(Company& company) const
    {
        int32_t& best = company.state<Contender>().bestRank;
        return best = std::min(best, rankOf(company));
    }

    // By slot; null is an empty one.
    static std::vector<const Secretary*> defenceOf(Company& company)
    {
        std::vector<const Secretary*> party;
        // Empty slots stay in the list as null to keep the positions of the others; callers have
        // to check each entry.
        for (Long id : company.state<Contender>().defence) party.push_back(id.isZero() ? nullptr : &company.secretary(id));
        return party.empty() ? company.strongest() : party;
    }

    // Expects an id for every slot, zero for an empty one. The check gets only the real members,
    // but the stored defence keeps the gaps. Storing comes last, so a refused line-up leaves the
    // old one in force.
    static void deploy(Company& company, const std::vector<Long>& bySlot)
    {
        require(bySlot.size() == BattleConst::MAX_ROLE_CNT, "阵容有误");
        std::vector<Long> members = bySlot;
        std::erase(members, Long());
        Battles::party(company, members);  // for its refusals
        company.state<Contender>().defence = bySlot;
    }

    CompanyInfoData cardOf(Company& company) const
    {
        CompanyInfoData card = company.card({});
        card.rank = rankOf(company);
        card.winCnt = company.state<Contender>().wins;
        for (const Secretary* one : defenceOf(company)) {
            // An empty slot adds a blank unit, so that the card's list still lines up with the
            // slots.
            card.secrs.push_back(one ? catalogue.unit(*one) : PveCharterInfoData());
            card.battleForce += card.secrs.back().battlePower;
        }
        return card;
    }

    // Three of the six above, always with the nearest, whom a newcomer can beat; near the top, those below fill up.
    std::vector<CompanyInfoData> opponentsOf(Company& company)
    {
        std::vector<Company*> near;
        // For rank 10 this starts at index 3 and takes ranks 4 to 9. For rank 3 it starts at the
        // top and takes 1, 2 and then 4 to 7, skipping the company itself.
        for (size_t i = size_t(std::max(rankOf(company) - 7, 0)); i < ladder_.size() && near.size() < 6; ++i)
            if (ladder_[i] != &company) near.push_back(ladder_[i]);
        while (near.size() > 3) near.erase(near.begin() + server.chance(int32_t(near.size()) - 1));
        std::vector<CompanyInfoData> cards;
        for (Company* one : near) cards.push_back(cardOf(*one));
        return cards;
    }

    // Draws new opponents on each call, which is what makes a refresh different from the last
    // view. Asking for the best rank also marks the company as a visitor, and newDay() mails
    // rewards only to those.
    void tellArena(Company& company)
    {
        const Contender& contender = company.state<Contender>();
        std::vector<Long> defence;
        for (const Secretary* one : defenceOf(company)) defence.push_back(one ? one->id : Long());
        company.tell(GC_ARENA_DATA_LIST, rankOf(company), bestRankOf(company), contender.triesUsed, tries_,
                     Long(uint64_t(contender.readyAt)), defence, with(opponentsOf(company), opponentLayout));
    }

    void tellRules(Company& company) const
    {
        std::vector<Goods> all = rewards_;
        // The reward for the present rank goes in front of the full list, so the first tier sent
        // is the company's own.
        all.insert(all.begin(), upTo(rewards_, rankOf(company) - 1));
        std::vector<ActivityRewardInfoData> tiers;
        for (const Goods& goods : all) tiers.push_back(company.tierRecord(goods));
        company.tell(GC_ARENA_RULE, rankOf(company), bestRankOf(company), 1, with(tiers, ruleRewardLayout));
    }

    // The client names the rank it saw, so a challenge is refused if the opponent has moved since.
    // Everything that can refuse, including the check of the party, comes before the try is
    // charged.
    void attack(Company& company, Long id, const std::vector<Long>& ids, int32_t rank)
    {
        Contender& contender = company.state<Contender>();
        Company* opponent = server.find(id);
        require(opponent && opponent != &company && rankOf(*opponent) == rank, "对手的排名已经变化，请重新选择");
        require(contender.readyAt <= server.now(), "团队还在休整，请稍后再挑战");
        require(contender.triesUsed < tries_, "今天的挑战次数已经用完");
        std::vector<Combatant> party = Battles::party(company, ids);
        ++contender.triesUsed;
        // Rounded down to a full second: at 12345 with a wait of 5000 the next fight is possible
        // from 17000.
        contender.readyAt = server.now() / 1000 * 1000 + wait_;
        contender.challenged = opponent;
        company.did("arena");
        server.feature<Battles>().start(company, {std::move(party), {Battles::waveOf(defenceOf(*opponent))}});
    }

    // A win is worth the places gained but at least 1: beating rank 6 from rank 9 gives 3, beating
    // someone below gives 1. A defeat costs 1 and any other result counts 0.
    static int32_t scoreOf(int32_t result, int32_t placesGained)
    {
        if (result == BattleConst::WIN) return std::max(placesGained, 1);
        return result == BattleConst::LOSE ? -1 : 0;
    }

    void conclude(Company& company, int32_t result, const Bytes& record)
    {
        // Taking the opponent out of the state means that a second result for the same challenge
        // is refused.
        Company* opponent = std::exchange(company.state<Contender>().challenged, nullptr);
        require(opponent != nullptr, "没有进行中的挑战");
        // These are the ranks of this moment, which may differ from those at the attack. They are
        // read before the swap, because the score depends on the old distance.
        const int32_t own = rankOf(company), other = rankOf(*opponent);
        bouts_.push_back({&company, opponent, server.now(), result, scoreOf(result, own - other), record});
        opponent->dots[NewEventConst::ARENA_BATTLE_REPORT] = true;
        if (result == BattleConst::WIN) {
            // The two change places only if the loser stood higher: from rank 9 against rank 6,
            // indices 8 and 5 are swapped and everybody between stays put.
            if (other < own) std::swap(ladder_[own - 1], ladder_[other - 1]);
            ++company.state<Contender>().wins;
            // Called for its side effect, after the swap, so that a new best rank is noted.
            bestRankOf(company);
            company.did("arenaWin");
            server.feature<Battles>().win(company, spoils_);
        }
        tellRecord(company, bouts_.back());  // only now does the attacker see the fight
    }

    // Simulates a bout of the world file on first use and keeps the outcome, so that later views
    // show the same fight. It uses the defences both sides have at that moment, and it does not
    // touch the ladder.
    const Bout& fought(Bout& bout)
    {
        if (bout.result != 0) return bout;
        // The attacker's defence line-up serves as its party. The defender's wave is repeated, so
        // waves="3" makes the attacker beat the same line-up three times.
        const Encounter encounter{Battles::waveOf(defenceOf(*bout.attacker)).enemies,
                                  std::vector(size_t(bout.waves), Battles::waveOf(defenceOf(*bout.defender)))};
        // The id must belong to the attacking party, as the search result is used without a check.
        const auto slotOf = [&](Long id) {
            return std::ranges::find(encounter.party, id, [](const Combatant& one) { return one.secretary.id; })->slot;
        };
        const ArenaResult end = fightArena(server.feature<Battles>().message(encounter), slotOf, cardOf(*bout.attacker),
                                           cardOf(*bout.defender), {.miss = "闪避", .immune = "免疫", .seed = 1})
                                    .value();
        bout.result = end.result;
        // No places are at stake here, so a win scores 1 and a defeat -1.
        bout.score = scoreOf(end.result, 1);
        bout.record = end.reportBytes;
        // Keeps the first half only: a record of 1000 bytes ends after 500.
        if (bout.isDamaged) bout.record.resize(bout.record.size() / 2);
        return bout;
    }

    static void tellRecord(Company& company, const Bout& bout)
    {
        const Wave usual;
        company.tell(GC_ARENA_REPORT, usual.bg, usual.music, bout.record);
    }

    void tellRecords(Company& company)
    {
        std::vector<ArenaRecordInfoData> records;
        // From the newest bout backwards. Those of other companies are skipped without counting
        // towards the 20.
        for (size_t rid = bouts_.size(); rid > 0 && records.size() < 20; --rid) {
            if (bouts_[rid - 1].attacker != &company && bouts_[rid - 1].defender != &company) continue;
            const Bout& bout = fought(bouts_[rid - 1]);
            const Company& other = bout.attacker == &company ? *bout.defender : *bout.attacker;
            // Result and score are the attacker's for both sides; the two ids in the text tell the
            // reader which side was whose.
            records.push_back({Long(uint64_t(rid)), bout.result, bout.score,
                               fmt::format("{},{},{}", other.name, bout.attacker->id.bits(), bout.defender->id.bits()),
                               other.icon, other.border, other.level, Long(uint64_t(bout.at))});
        }
        company.tell(GC_ARENA_REPORT_LIST, with(records, arenaRecordLayout));
    }

    RankBoard board(Company& company, int32_t id) const
    {
        struct Measure {
            const char* desc;
            int32_t CompanyInfoData::*value;  // the highest first; none keeps the ladder's order
        };
        static const std::map<int32_t, Measure> measures = {{RankConst::ID_101, {"", nullptr}},
                                                            {RankConst::ID_102, {"", &CompanyInfoData::winCnt}},
                                                            {RankConst::ID_201, {"战力：{0}", &CompanyInfoData::battleForce}},
                                                            {RankConst::ID_202, {"公司等级：{0}", &CompanyInfoData::level}}};
        // An unknown board id ends the request with this refusal.
        const Measure measure = known(measures, id, "没有这个排行榜");
        RankBoard board{.subId = id, .desc = measure.desc, .isDisplaySelf = 1};
        for (Company* one : ladder_) board.ranks.push_back(cardOf(*one));
        // A stable sort leaves companies with equal values in ladder order. Without a measure the
        // ladder's order is the ranking.
        if (measure.value) std::ranges::stable_sort(board.ranks, std::greater(), measure.value);
        for (int32_t place = 0; CompanyInfoData & row : board.ranks) {
            // Replaces the ladder rank that cardOf() filled in with the place on this board.
            row.rank = ++place;
            if (measure.value) row.descParam = row.*measure.value;
            if (row.id != company.id) continue;
            board.curRank = place;
            board.descParam = row.descParam;
            // Positive means climbed: from 7 yesterday to 4 today gives 3. If no place was noted
            // yet, today's is stored and the difference is 0.
            board.score = company.state<Contender>().yesterday.try_emplace(id, place).first->second - place;
        }
        return board;
    }

    // Each id listed here needs an entry among the measures in board(), because newDay() asks for
    // all of them and an unknown one would be refused there.
    const std::vector<RankTypeInfoData> types_ = {
        {1, "竞技场", {{RankConst::ID_101, "竞技场排名"}, {RankConst::ID_102, "胜场排名"}}},
        {2, "公司实力", {{RankConst::ID_201, "战力排名"}, {RankConst::ID_202, "等级排名"}}}};
    int32_t tries_, wait_;
    Spoils spoils_;
    std::vector<Goods> rewards_;
    // Best first. Only found() inserts and only conclude() reorders, which keeps each company on
    // it once.
    std::vector<Company*> ladder_;
    // Bouts are only appended, so an id that a client has been told keeps its meaning.
    std::vector<Bout> bouts_;  // a record's id is its place here, from 1
};

FEATURE(Arena, "arena")

}  // namespace
