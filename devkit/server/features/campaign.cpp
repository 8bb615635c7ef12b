/*
 * Runs the campaign, from reading its chapters to paying for a won or swept stage. Stages are kept
 * by id in stages_, while chapters_ holds, by difficulty, the lists that are shown to the client.
 * Handlers for a single stage reach it through enter(), which lets the stage's own `admit` refuse
 * the company. Fights and sweeps then check the clears left, take the price and report each clear
 * through countClear(). Stars and today's clears live in the company's CampaignProgress, and
 * reachedStage() works out from the stars what is open.
 */
#include "devkit/server/features/campaign.h"

#include "features/fight/BattleConst.h"
#include "features/pve/PveConst.h"
#include "model/CommonConst.h"

namespace {

struct CampaignProgress {
    // A stage without an entry has no stars or no clears yet. newDay() empties the clears and
    // leaves the stars.
    std::map<int32_t, int32_t> stars, clearsToday;  // by stage
};

int32_t starsOf(Company& company, int32_t stage)
{
    const auto& stars = company.state<CampaignProgress>().stars;
    return stars.contains(stage) ? stars.at(stage) : 0;
}

// Neither a callback nor a positive `clears` means that the stage may be won without limit.
bool isLimited(const CampaignStage& stage) { return stage.clearsLeft || stage.clears > 0; }

int32_t clearsLeftOf(Company& company, const CampaignStage& stage)
{
    // The stage's own count goes first; otherwise 3 clears with 1 used leave 2. An unlimited stage
    // also gives 0, so isLimited() must be asked to tell it from one that is used up.
    if (stage.clearsLeft) return stage.clearsLeft(company);
    return stage.clears > 0 ? stage.clears - company.state<CampaignProgress>().clearsToday[stage.id] : 0;
}

void requireClears(Company& company, const CampaignStage& stage, int32_t times)
{
    require(!isLimited(stage) || clearsLeftOf(company, stage) >= times, "今天的挑战次数已经用完");
}

void countClear(Company& company, const CampaignStage& stage)
{
    // Counted for unlimited stages too, where nothing is held against the number.
    ++company.state<CampaignProgress>().clearsToday[stage.id];
    if (stage.cleared) stage.cleared(company);
}

Goods allDropsOf(const CampaignStage& stage)
{
    // What is sure to drop and what may be found, for showing and not for giving; rollDrops()
    // decides the latter.
    Goods all = stage.drops;
    all.insert(all.end(), stage.finds.begin(), stage.finds.end());
    return all;
}

std::vector<PveItemInfoData> dropRecords(Company& company, const Catalogue& catalogue, const Goods& goods)
{
    std::vector<PveItemInfoData> records;
    // Coins and the like are left out, as these records describe items.
    for (const Good& good : goods)
        if (good.type == CurrencyConst::ITEM) records.push_back(catalogue.drop(good, company.owned(good)));
    return records;
}

}  // namespace

CampaignStage::CampaignStage(const Catalogue& catalogue, const Element& from, const Element& around)
    : waves(Battles::readWaves(catalogue, from)), drops(catalogue.goods(from, "drops")), finds(catalogue.goods(from, "finds"))
{
    READ(from, *this, id, name, desc, icon, x, y);
    // The chapter is read before the stage, so a stage overrides its chapter's map, price and
    // rewards.
    for (const Element& source : {around, from}) {
        READ(source, *this, keyStage, clears);
        source.read("map", bg);
        source.read("stamina", cost);
        source.read("exp", spoils.companyExp);
        source.read("coins", spoils.coins);
        source.read("training", spoils.secretaryExp);
    }
    // tellStage() looks at the last wave, so there has to be one.
    if (waves.empty()) from.fail("a stage needs a wave");
}

Campaign::Campaign(DevServer& server, const Element& world)
    : Feature(server), ticket_(catalogue.item(world.text("ticket")).id), mostSweeps_(world.number("mostSweeps")),
      findPercent_(world.number("findPercent"))
{
    for (const Element& chapter : world.children("chapter")) readChapter(chapter);

    on(CG_CHAPTER_ENTER, [this](Company& company, int32_t /*functionId*/, int32_t id, int32_t difficulty, int32_t /*stageId*/) {
        // Without a tellTower callback, this difficulty is looked up like the others.
        if (difficulty == PveConst::TOWER && tellTower) return tellTower(company);
        tellChapter(company, id, difficulty);
    });
    on(CG_STAGE_ENTER, [this](Company& company, int32_t, int32_t id) { tellStage(company, id); });
    on(CG_STAGE_SECR, [this](Company& company, int32_t, int32_t id) {
        // enter() and the clears come first, so no candidates are told for a stage that can't be
        // fought.
        requireClears(company, enter(company, id), 1);
        std::vector<PveCharterInfoData> candidates;
        for (const Secretary* one : company.strongest(company.secretaries.size())) candidates.push_back(catalogue.unit(*one));
        company.tell(GC_STAGE_SECR, with(candidates, partySecretaryLayout));
    });
    on(CG_STAGE_BATTLE,
       [this](Company& company, int32_t, int32_t id, std::vector<Long> ids) { fight(company, enter(company, id), ids); });
    on(CG_STAGE_SWEEP_VIEW, [this](Company& company, int32_t, int32_t id) {
        const CampaignStage& stage = enter(company, id);
        const Item& ticket = catalogue.item(ticket_);
        // How many of the ticket the company holds is asked for with pieces of count 0.
        const SweepOfferData offer{ticket.name,
                                   ticket.icon,
                                   ticket.quality,
                                   company.owned(pieces(ticket_, 0)),
                                   clearsLeftOf(company, stage),
                                   sweepsAtOnce(company, stage)};
        company.tell(GC_STAGE_SWEEP_VIEW, with(offer, sweepOfferLayout));
    });
    on(CG_STAGE_SWEEP, [this](Company& company, int32_t, int32_t id, int32_t howOften) {
        const CampaignStage& stage = enter(company, id);
        // Anything but SWEEP_ONCE asks for as many as sweepsAtOnce() allows; sweep() still lowers
        // that to the clears left.
        sweep(company, stage, howOften == PveConst::SWEEP_ONCE ? 1 : sweepsAtOnce(company, stage));
    });

    command("won", "STAGE", [this](Company& company, Words& words) { winUpTo(company, words.number()); });
}

void Campaign::readChapter(const Element& from)
{
    ChapterData chapter{.bg = from.text("map"), .difficulty = from.number("difficulty"), .stageBack = "stage_plate"};
    // The position within its difficulty, counted from 1; tellChapter() relies on it to index the
    // list.
    chapter.id = int32_t(chapters_[chapter.difficulty].size()) + 1;
    chapter.name = chapter.bg + "_name";
    for (const Element& element : from.children("stage")) {
        CampaignStage stage(catalogue, element, from);
        stage.chapter = chapter.id;
        stage.difficulty = chapter.difficulty;
        if (element.has("after")) after_[stage.id] = element.number("after");
        // Keeps the id and looks the stage up when called, because the local `stage` is moved into
        // stages_ further down.
        stage.admit = [this, id = stage.id](Company& company) {
            const CampaignStage& own = stages_.at(id);
            // Compares ids, so within a difficulty they have to rise in the order of play.
            require(id <= reachedStage(company, own.difficulty), "这一关还没有开放");
            // A stage that is no key stage can be won once.
            require(own.keyStage || starsOf(company, id) == 0, "这一关已经拿下了");
        };
        stage.cleared = [id = stage.id, isElite = stage.difficulty == PveConst::ELITE](Company& company) {
            company.did(isElite ? "eliteWin" : "win");
            if (!isElite) company.reached("stage", id);
        };
        // Key stages alone count as sources, since the others can't be repeated for their items.
        for (const Good& good : stage.keyStage ? allDropsOf(stage) : Goods())
            if (good.type == CurrencyConst::ITEM) sources_.emplace(good.id, stage.id);
        // The copy for the chapter has to be made before the stage is moved away.
        chapter.stageInfos.push_back(stage);
        add(std::move(stage));
    }
    if (chapter.stageInfos.empty()) from.fail("a chapter needs a stage");
    chapters_[chapter.difficulty].push_back(std::move(chapter));
}

void Campaign::add(CampaignStage stage)
{
    // Read before the move, as the error message still needs it.
    const int32_t id = stage.id;
    if (!stages_.emplace(id, std::move(stage)).second) throw std::runtime_error("two stages have the id " + std::to_string(id));
}

const CampaignStage& Campaign::stage(int32_t id) const { return known(stages_, id, "没有这一关"); }

const CampaignStage& Campaign::enter(Company& company, int32_t id) const
{
    // A stage without `admit` is open to every company.
    if (stage(id).admit) stage(id).admit(company);
    return stage(id);
}

void Campaign::found(Company& company, const Element& start)
{
    for (int32_t id : start.numbers("won")) winUpTo(company, id);
    // Must follow the wins above, which would raise these stages to ALL_STARS again.
    for (int32_t id : start.numbers("twoStars")) company.state<CampaignProgress>().stars[id] = 2;
}

void Campaign::winUpTo(Company& company, int32_t id) const
{
    const CampaignStage& last = stage(id);
    for (const auto& [other, one] : stages_)
        if (one.chapter > 0 && one.difficulty == last.difficulty && other <= id)
            company.state<CampaignProgress>().stars[other] = PveConst::ALL_STARS;
    if (last.chapter > 0 && last.difficulty == PveConst::NORMAL) company.reached("stage", id);
}

void Campaign::newDay(Company& company) { company.state<CampaignProgress>().clearsToday.clear(); }

void Campaign::bought(Company& company, int32_t key, int32_t stageId)
{
    // Forgetting today's count gives the stage its full number again: with 3 of 3 used, 3 are
    // left.
    if (key == CommonConst::PVE_ELITE_CNT_BUY_RESULT) company.state<CampaignProgress>().clearsToday.erase(stageId);
}

void Campaign::whereToGet(Company& company, ItemInfoData& item)
{
    // An item can come from several stages, and each entry adds one record with the clears left
    // and whether it is open yet.
    for (auto [source, end] = sources_.equal_range(item.id); source != end; ++source) {
        const CampaignStage& stage = stages_.at(source->second);
        item.stageSis.push_back({stage.icon, stage.name, stage.difficulty, stage.chapter, stage.id, stage.clears,
                                 clearsLeftOf(company, stage), 0, stage.id <= reachedStage(company, stage.difficulty)});
    }
}

// The first that is not won; the one before it, or 0, while that waits for another; beyond the last when all are won.
int32_t Campaign::reachedStage(Company& company, int32_t difficulty) const
{
    int32_t won = 0;
    for (const ChapterData& chapter : chapters_.at(difficulty))
        for (const PveStageInfoData& stage : chapter.stageInfos) {
            // Say 101 and 102 are won and 103 waits for 201. Until 201 is won the result is 102,
            // afterwards 103. If the very first stage waits, it is 0.
            if (starsOf(company, stage.id) == 0)
                return after_.contains(stage.id) && starsOf(company, after_.at(stage.id)) == 0 ? won : stage.id;
            won = stage.id;
        }
    // One above the last id, so the test `id <= reachedStage()` holds for that stage too.
    return won + 1;
}

void Campaign::tellChapter(Company& company, int32_t id, int32_t difficulty) const
{
    const std::vector<ChapterData>& all = known(chapters_, difficulty, "没有这一章");
    const int32_t reached = reachedStage(company, difficulty);
    // The last chapter whose first stage is reached is the open one; the first counts as open even
    // when nothing is reached.
    int32_t open = 1;
    for (const ChapterData& chapter : all)
        if (chapter.stageInfos.front().id <= reached) open = chapter.id;
    require(id == -1 || (id >= 1 && id <= int32_t(all.size())), "没有这一章");  // one that is shut may be looked at

    // An id of -1 asks for the open chapter. This is a copy, so one company's stars don't end up
    // in the shared list.
    ChapterData chapter = all[size_t(id == -1 ? open : id) - 1];
    chapter.chapterCur = open;
    chapter.stageCur = reached;
    for (PveStageInfoData& stage : chapter.stageInfos) stage.star = starsOf(company, stage.id);
    company.tell(GC_CHAPTER, with(chapter, chapterLayout));
}

void Campaign::tellStage(Company& company, int32_t id)
{
    const CampaignStage& stage = enter(company, id);
    // The last wave stands for the whole stage: its boss and enemies are the ones shown.
    const Wave& last = stage.waves.back();
    StageDetailData detail{stage.id,
                           stage.name,
                           stage.icon,
                           stage.bg,
                           stage.desc,
                           stage.difficulty,
                           starsOf(company, id),
                           stage.clears,
                           clearsLeftOf(company, stage),
                           stage.cost,
                           company.owned(pieces(ticket_, 0)),
                           last.bossPosition,
                           {},
                           dropRecords(company, catalogue, allDropsOf(stage))};
    for (const Combatant& enemy : last.enemies)
        detail.charterInfos.emplace_back(catalogue.unit(enemy.secretary)).locate = enemy.slot;
    company.tell(GC_STAGE, with(detail, stageDetailLayout));
}

Goods Campaign::rollDrops(const CampaignStage& stage)
{
    Goods drops = stage.drops;
    // Each find is rolled on its own, so none, some or all of them may come.
    for (const Good& good : stage.finds)
        if (server.chance(100) < findPercent_) drops.push_back(good);
    return drops;
}

void Campaign::fight(Company& company, const CampaignStage& stage, const std::vector<Long>& ids)
{
    Battles& battles = server.feature<Battles>();
    // The party and the clears are checked before the stamina is taken. Once taken, it is not
    // given back for a lost battle.
    std::vector<Combatant> party = Battles::party(company, ids);
    requireClears(company, stage, 1);
    company.take({stamina(stage.cost)});
    Goods drops = rollDrops(stage);
    drops.push_back(coins(stage.spoils.coins));  // they fall in the battle
    // The callback outlives this call and refers to `stage`, so that must be the entry in stages_
    // and not a copy on the stack.
    battles.start(company, {std::move(party), stage.waves, drops, [&battles, &stage](Company& company, const BattleEnd& end) {
                                if (end.result != BattleConst::WIN) return;
                                int32_t& stars = company.state<CampaignProgress>().stars[stage.id];
                                // A win counts for at least one star and never lowers the best
                                // result: with 2 kept and 0 told, 2 remain.
                                stars = std::max(stars, std::clamp(end.stars, 1, PveConst::ALL_STARS));
                                countClear(company, stage);
                                // The coins are 0 here because they were put among the drops,
                                // which win() gives as well.
                                battles.win(company, {stage.spoils.companyExp, 0, stage.spoils.secretaryExp});
                            }});
}

int32_t Campaign::sweepsAtOnce(Company& company, const CampaignStage& stage) const
{
    if (stage.clears > 0) return stage.clears;
    // With mostSweeps_ at 10, a callback that leaves 4 gives 4. One that leaves 0 still gives 1,
    // and requireClears() in sweep() then refuses.
    return stage.clearsLeft ? std::clamp(stage.clearsLeft(company), 1, mostSweeps_) : mostSweeps_;
}

void Campaign::sweep(Company& company, const CampaignStage& stage, int32_t times)
{
    require(starsOf(company, stage.id) == PveConst::ALL_STARS, "三星通关后才能扫荡");
    requireClears(company, stage, 1);
    // Asking for 5 with 3 left sweeps 3 times and costs 3 tickets. Unlimited stages must skip
    // this, as clearsLeftOf() would give 0 for them.
    if (isLimited(stage)) times = std::min(times, clearsLeftOf(company, stage));
    company.take({pieces(ticket_, times), stamina(stage.cost * times)});

    std::vector<PveSweepInfoData> sweeps;
    for (int32_t i = 0; i < times; ++i) {
        // The drops are given before their records are made, so the number owned already includes
        // them. Every round rolls anew.
        sweeps.push_back({dropRecords(company, catalogue, company.give(rollDrops(stage)))});
        company.give({coins(stage.spoils.coins), {CurrencyConst::COMPANY_EXP, 0, stage.spoils.companyExp}});
        // Once per round, so the stage's `cleared` runs as often as it would for single wins.
        // Sweeping trains no secretary.
        countClear(company, stage);
    }
    company.did("sweep", times);
    // Clears and tickets are read after the loop, so the client gets what is left.
    company.tell(GC_STAGE_SWEEP, clearsLeftOf(company, stage), company.owned(pieces(ticket_, 0)), stage.spoils.companyExp,
                 stage.spoils.coins, with(sweeps, sweepLayout));
}

FEATURE(Campaign, "campaign")
