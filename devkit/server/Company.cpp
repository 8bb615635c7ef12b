/*
 * Holds the state of one company and carries out the changes to it. Prices go through take, which
 * checks the whole sum before it touches anything; gains go through give or reward, which pass
 * each good to receive, and that routes it to the bag, a purse, an experience total or the hiring
 * of a secretary. Both directions end in book, which marks the company as stirred and informs the
 * attached session. Points regrow and daily counts clear when passTime runs, so figures that
 * depend on the clock are as fresh as its last call. The record methods turn this state into
 * message structures.
 */
#include "devkit/server/Company.h"

#include <algorithm>

#include "devkit/server/Feature.h"
#include "model/SecrConst.h"

namespace {

// Points that come back with time. While they are full, none is growing.
void refill(int32_t& points, int32_t max, int64_t& since, int32_t interval)
{
    // The lower bound of 0 covers a clock that went back, and the inner max covers points above
    // their maximum, as a level-up gift can leave them; neither case takes points away.
    const int64_t now = DevServer::now(), grown = std::clamp<int64_t>((now - since) / interval, 0, std::max(max - points, 0));
    points += int32_t(grown);
    // Time towards an unfinished point is kept: with an interval of 300, since at 1000 and now at
    // 1700, two points grow and since becomes 1600, so 100 already count for the third.
    since = points >= max ? now : std::min(since + grown * interval, now);
}

// The sum is made in 64 bits, so it cannot overflow before it is cut to the limit, which itself
// fits an int32_t. There is no lower bound, so callers pass amounts that are not negative.
void addUpToLimit(int32_t& amount, int32_t more) { amount = int32_t(std::min<int64_t>(int64_t(amount) + more, 2'000'000'000)); }

// What is named twice counts together.
Goods summed(const Goods& goods)
{
    // Checking entries one by one would let 300 coins pay for "coin:300 coin:200"; merged, they
    // ask for 500. Entries of zero are dropped, so each sum that comes out is positive, which take
    // relies on.
    Goods sums;
    for (const Good& good : goods) {
        const auto same = std::ranges::find_if(sums, [&](const Good& sum) { return sum.type == good.type && sum.id == good.id; });
        require(good.count >= 0, "数量不对");
        if (same != sums.end())
            addUpToLimit(same->count, good.count);
        else if (good.count > 0)
            sums.push_back(good);
    }
    return sums;
}

}  // namespace

// Keeps the two pointers in step: a company has at most one session, and a later login displaces
// the earlier one. Passing nullptr just detaches.
void Session::play(Company* company)
{
    // Letting go first also covers a session that plays the same company again: its link is
    // already cleared below, so it does not hang itself up.
    if (company_) company_->session_ = nullptr;
    if (company && company->session_) {
        Session& earlier = *company->session_;
        // Detached before hanging up, so the earlier session no longer points to the company that
        // this one is about to take over.
        earlier.play(nullptr);
        earlier.hangUp();
    }
    company_ = company;
    if (company) company->session_ = this;
}

Company::Company(DevServer& server)
    : server_(server), catalogue_(server.catalogue), day_(DevServer::day()), staminaSince_(DevServer::now()),
      skillPointSince_(staminaSince_)
{}

// The order matters: the level gives maxPhy, the default for stamina, and the secretaries must all
// be listed before the starting goods arrive, as one of those may hire somebody.
void Company::start(const Element& from)
{
    READ(from, *this, password, name, icon, border, level, exp, vipLevel);
    applyLevel();
    // The lowest total that gives this VIP level, in agreement with receive: with thresholds 10,
    // 50 and 100, level 2 starts at 50, and receive counts two thresholds reached at 50.
    vipExp = vipLevel > 0 ? upTo(catalogue_.vipExp, vipLevel - 1) : 0;
    currentPhy = from.number("stamina", maxPhy);
    skillPoints = from.number("skillPoints", catalogue_.skillPoints.max);

    for (const std::string& key : from.words("party")) secretaries.push_back(catalogue_.secretary(from, key));
    for (const Element& one : from.children("secretary")) {
        Secretary& added = secretaries.emplace_back(catalogue_.secretary(one, one.text("key")));
        for (int32_t slot : one.numbers("worn")) {
            if (slot < 0 || slot >= int32_t(added.slots.size())) one.fail("the slots are 0 to 5");
            added.slots[size_t(slot)].worn = true;
        }
    }
    for (Secretary& one : secretaries) one.hired = true;
    // Counted before the candidates join the list below, so the mark covers just those in service.
    reached("hired", int32_t(secretaries.size()));
    for (const auto& [key, person] : catalogue_.people)
        if (!rival && person.fragment && std::ranges::count(secretaries, &person, &Secretary::person) == 0)
            secretaries.push_back(catalogue_.secretary(person, 1, person.star, 0));
    // Built from both ids, so it stays the same from one start to the next: company 7 and person
    // 12 give 712. Person ids of 100 or more could collide with those of another company.
    for (Secretary& one : secretaries) one.id = Long(uint64_t(id.low()) * 100 + uint64_t(one.person->id));
    // Uses receive and not give, so starting goods are not booked as gains.
    for (const Good& good : catalogue_.goods(from, "owns")) receive(good);
}

void Company::passTime()
{
    refill(currentPhy, maxPhy, staminaSince_, catalogue_.stamina.interval);
    refill(skillPoints, catalogue_.skillPoints.max, skillPointSince_, catalogue_.skillPoints.interval);
    // day_ follows the clock even when it goes back, but only a later day passes this line.
    // Several days skipped at once count as one new day.
    if (std::exchange(day_, DevServer::day()) >= DevServer::day()) return;
    stirred_ = true;
    // Cleared before the features hear of the new day, so they already see empty counts.
    boughtToday_.clear();
    deedsToday.clear();
    server_.callFeatures([this](Feature& feature) { feature.newDay(*this); });
}

// Relies on passTime having moved skillPointSince_ forward. With full points that time is the
// moment of the last call, so the answer is about one whole interval.
int32_t Company::msToSkillPoint() const { return int32_t(skillPointSince_ + catalogue_.skillPoints.interval - DevServer::now()); }

// Answers a pointer to a member, so the same mapping serves for reading and for writing. Both
// kinds of YUANBAO share one purse; items, experience and secretaries have none and give nullptr.
int32_t Company::*Company::purse(int32_t currency)
{
    switch (currency) {
    case CurrencyConst::PHY: return &Company::currentPhy;
    case CurrencyConst::YUANBAO:
    case CurrencyConst::PRIZE_YUANBAO: return &Company::diamond;
    case CurrencyConst::COIN: return &Company::gold;
    case CurrencyConst::JJCB: return &Company::arenaCoins;
    case CurrencyConst::PTB: return &Company::towerCoins;
    case CurrencyConst::GHB: return &Company::guildCoins;
    default: return nullptr;
    }
}

int32_t Company::owned(const Good& good) const
{
    if (good.type == CurrencyConst::ITEM) return bag_.contains(good.id) ? bag_.at(good.id) : 0;
    return purse(good.type) ? this->*purse(good.type) : 0;
}

bool Company::has(const Goods& goods) const
{
    return std::ranges::all_of(summed(goods), [this](const Good& good) { return owned(good) >= good.count; });
}

void Company::take(const Goods& price)
{
    const Goods sums = summed(price);
    // A currency without a purse counts as 0 owned, and sums are positive, so it is refused here
    // and the null pointer is never followed below. Checking everything before the first
    // subtraction is what makes it all or nothing.
    for (const Good& good : sums) require(owned(good) >= good.count, catalogue_.name(good) + "不足");
    for (const Good& good : sums) {
        int32_t& held = good.type == CurrencyConst::ITEM ? bag_[good.id] : this->*purse(good.type);
        held -= good.count;
        // Booked after the subtraction, because book reports what is left.
        book(MessageType::GC_KING_ITEM_LOST, good);
        if (good.type == CurrencyConst::PHY) did("stamina", good.count);
    }
    // An empty stack must not stay: slotState takes the mere presence of an id in the bag as
    // having the item.
    std::erase_if(bag_, [](const auto& stack) { return stack.second == 0; });
}

Goods Company::give(const Goods& goods)
{
    Goods given;
    for (const Good& good : goods) {
        require(good.count >= 0, "数量不对");
        if (good.count == 0) continue;
        given.push_back(receive(good));
        book(MessageType::GC_KING_ITEM_GAIN, given.back());
    }
    return given;
}

void Company::reward(const Goods& goods)
{
    // Shows what give answers, not what was asked, so a secretary already hired appears as her
    // badges; summing merges them with badges from the same reward.
    const auto shown = catalogue_.rewards(summed(give(goods)));
    tell(MessageType::GC_REWARD_MESSAGE, with(shown, rewardLayout), 0);
}

// Puts one good in its place without booking it, and answers what it became. Callers that should
// inform the client go through give.
Good Company::receive(const Good& good)
{
    switch (good.type) {
    case CurrencyConst::ITEM: addUpToLimit(bag_[catalogue_.item(good.id).id], good.count); break;
    case CurrencyConst::COMPANY_EXP: gainExp(good.count); break;
    case CurrencyConst::SECR_EXP:
        // Each hired secretary gets the full amount; it is not shared out.
        for (Secretary& one : secretaries)
            if (one.hired) train(one, good.count);
        break;
    case CurrencyConst::VIP_EXP:
        addUpToLimit(vipExp, good.count);
        // The level is the number of thresholds at or below the total, so it can rise by several
        // at once.
        vipLevel = int32_t(std::ranges::upper_bound(catalogue_.vipExp, vipExp) - catalogue_.vipExp.begin());
        break;
    case CurrencyConst::SECRETARY: {
        const Person& person = catalogue_.person(good.id);
        const auto one = std::ranges::find(secretaries, &person, &Secretary::person);
        require(one != secretaries.end(), person.name + "不肯跳槽");
        // The badges are those that hiring her at her initial star would take: star 2 reads the
        // second entry of starFragments. The recursion ends at once, as pieces are an ordinary
        // item.
        if (one->hired) return receive(pieces(person.fragment, upTo(catalogue_.starFragments, person.star - 1)));
        one->hired = true;
        did("hired");
        break;
    }
    default: require(purse(good.type), "没有这种货币"); addUpToLimit(this->*purse(good.type), good.count);
    }
    return good;
}

// For the client's analytics, which name the request as the reason.
void Company::book(MessageType id, const Good& good)
{
    // Set before the session is looked at, so a change made while nobody is connected is still
    // marked.
    stirred_ = true;
    const std::string reason = server_.heard.empty() ? "" : messageName(server_.heard.back());
    if (session_) session_->tell(id, reason, good.type, catalogue_.name(good), good.count, owned(good));
}

// Brings the limits that follow from level up to date; whoever changes level must call it before
// using them.
void Company::applyLevel()
{
    const Rules::Level& rule = upTo(catalogue_.levels, level - 1);
    levelNeedExp = rule.exp;
    maxPhy = rule.maxPhy;
    maxLevel = rule.secretaryCap;
    reached("level", level);
}

// One gain can bring several levels. If levels 1 and 2 need 100 and 150, a gain of 300 from
// nothing leads to level 3 with 50 left. Features hear of each level in turn.
void Company::gainExp(int32_t gained)
{
    addUpToLimit(exp, gained);
    while (exp >= levelNeedExp && level < int32_t(catalogue_.levels.size())) {
        // Kept from the first step alone, so the standing before a jump of several levels is the
        // one that gets told.
        if (!before_) before_ = {level, currentPhy, maxPhy, maxLevel};
        exp -= levelNeedExp;
        ++level;
        applyLevel();
        currentPhy += upTo(catalogue_.levels, level - 1).phyGift;
        server_.callFeatures([this](Feature& feature) { feature.levelUp(*this); });
    }
    // Matters at the last level, where the loop stops and experience beyond a full bar is dropped.
    exp = std::min(exp, levelNeedExp);
}

int32_t Company::train(Secretary& secretary, int32_t gained)
{
    const int32_t before = secretary.level;
    // A lambda because the need changes with the level; the loop body subtracts the old level's
    // need before the level goes up.
    const auto needed = [&] { return upTo(catalogue_.secretaryExp, secretary.level - 1); };
    addUpToLimit(secretary.exp, gained);
    for (; secretary.exp >= needed() && secretary.level < maxLevel; ++secretary.level) secretary.exp -= needed();
    // At the company's cap the bar stays full and the surplus is lost. Once the cap has risen, the
    // next training levels her up at once.
    secretary.exp = std::min(secretary.exp, needed());
    return secretary.level - before;
}

// Just one question can be open: a new one replaces the action and the number, so an answer to an
// older dialog no longer matches.
void Company::ask(const std::string& question, std::function<void()> agreed)
{
    agreed_ = std::move(agreed);
    dialog(2, question, 3, "question " + std::to_string(++questions_));
}

void Company::answer(const std::string& tag, bool agreed)
{
    if (tag != "question " + std::to_string(questions_)) return;
    // The action is removed before it runs, so a repeated answer does nothing and the action may
    // itself ask a new question.
    if (const auto then = std::exchange(agreed_, nullptr); then && agreed) then();
}

LoginBuyInfoData Company::purchases(int32_t key) const
{
    require(catalogue_.purchases.contains(key), "没有这项购买");
    // The table starts at VIP level 0, so the level is the index itself; higher levels than it
    // lists use its last entry.
    const int32_t allowed = upTo(catalogue_.purchases.at(key).daily, vipLevel);
    return {key, allowed - (boughtToday_.contains(key) ? boughtToday_.at(key) : 0), allowed};
}

int32_t Company::priceOfPurchase(int32_t key) const
{
    const LoginBuyInfoData today = purchases(key);
    // The difference is the number bought today, so with prices 50 and 100 the first costs 50, and
    // the second and all later ones 100.
    return upTo(catalogue_.purchases.at(key).diamonds, today.max - today.remain);
}

void Company::purchase(int32_t key)
{
    require(purchases(key).remain > 0, "今天的购买次数已经用完");
    // Taken before counting: the price depends on the count so far, and a refusal for lack of
    // diamonds must not use up a purchase.
    take({diamonds(priceOfPurchase(key))});
    ++boughtToday_[key];
}

void Company::checkDeed(const std::string& deed) const
{
    // An unknown name is a mistake in the code or the rules, not something to refuse a player,
    // hence a logic_error. It is thrown before the maps could gain an entry by that name.
    if (!catalogue_.isDeed(deed)) throw std::logic_error("the rules know no deed \"" + deed + "\"");
}

void Company::did(const std::string& deed, int32_t times)
{
    checkDeed(deed);
    deeds[deed] += times;
    deedsToday[deed] += times;
}

void Company::reached(const std::string& deed, int32_t mark)
{
    checkDeed(deed);
    deeds[deed] = std::max(deeds[deed], mark);
}

Secretary& Company::candidate(Long wanted)
{
    const auto found = std::ranges::find(secretaries, wanted, &Secretary::id);
    require(found != secretaries.end(), "没有这位秘书");
    return *found;
}

Secretary& Company::secretary(Long wanted)
{
    Secretary& found = candidate(wanted);
    require(found.hired, "这位秘书还没有入职");
    return found;
}

std::vector<const Secretary*> Company::strongest(size_t count) const
{
    // Equal powers keep their order in secretaries. The pointers lead into that vector, so they
    // must not be kept past a change to its size.
    std::multimap<int32_t, const Secretary*, std::greater<>> byPower;
    for (const Secretary& one : secretaries)
        if (one.hired) byPower.emplace(catalogue_.battlePower(one), &one);
    std::vector<const Secretary*> best;
    for (const auto& [power, one] : byPower)
        if (best.size() < count) best.push_back(one);
    return best;
}

// The first state that fits wins: worn, in the bag and wearable, without a recipe, craftable now,
// and otherwise not yet. An item in the bag above her level therefore falls through to the last
// three.
int32_t Company::slotState(const Secretary& secretary, size_t slot) const
{
    if (secretary.slots.at(slot).worn) return SecrConst::SCTYPE_0;
    const Item& item = catalogue_.item(secretary.person->outfit->ranks.at(size_t(secretary.quality))[slot]);
    const bool ready = secretary.hired && secretary.level >= item.unlockLevel;
    if (ready && bag_.contains(item.id)) return SecrConst::SCTYPE_1;
    if (item.parts.empty()) return SecrConst::SCTYPE_2;
    return ready && has(item.parts) ? SecrConst::SCTYPE_3 : SecrConst::SCTYPE_4;
}

ItemInfoData Company::itemRecord(int32_t item)
{
    const Item& kind = catalogue_.item(item);
    // Copies just the message part of the catalogue's item, so the changes below leave the
    // catalogue as it is.
    ItemInfoData record = kind;
    record.ownCnt = owned(pieces(item, 0));
    if (!kind.stats.empty()) record.desc += "\n" + Catalogue::describe(kind.stats);
    server_.callFeatures([&](Feature& feature) { feature.whereToGet(*this, record); });
    if (!record.stageSis.empty()) record.shopSis.clear();  // the client would show it in place of the stages
    return record;
}

ActivityRewardInfoData Company::tierRecord(const Goods& goods)
{
    ActivityRewardInfoData tier{.rewards = catalogue_.rewards(goods)};
    for (const Good& good : goods)
        if (good.type == CurrencyConst::ITEM) tier.items.push_back(itemRecord(good.id));
    return tier;
}

SecrInfoData Company::secretaryRecord(const Secretary& secretary)
{
    const Person& person = *secretary.person;
    SecrInfoData record{.id = secretary.id,
                        .tmpId = person.id,
                        .battlePower = catalogue_.battlePower(secretary),
                        .secrType = person.type,
                        .name = person.name,
                        .icon = person.icon,
                        .quality = secretary.quality,
                        .star = secretary.star,
                        .level = secretary.level,
                        .card = person.card,
                        .exp = secretary.exp,
                        .levelNeedExp = upTo(catalogue_.secretaryExp, secretary.level - 1),
                        .jobNeedFrags = catalogue_.fragmentsNeeded(secretary),
                        .jobNeedMoneyCnt = upTo(catalogue_.starGold, secretary.hired ? secretary.star : secretary.star - 1),
                        .ownFrags = owned(pieces(person.fragment, 0)),
                        .desc = person.desc,
                        .initLevel = 1,
                        .initStar = person.star,
                        .maxStar = int32_t(catalogue_.starFragments.size()),
                        .maxQuality = int32_t(person.outfit->ranks.size()) - 1};
    record.jobStatus = record.ownFrags >= record.jobNeedFrags ? SecrConst::CAN_HAVE_SECR : SecrConst::NO_HAVE_SECR;
    if (secretary.hired) record.jobStatus = SecrConst::HAVE_SECR;
    if (person.fragment) record.frags = {itemRecord(person.fragment)};
    for (size_t slot = 0; slot < secretary.slots.size(); ++slot) {
        const Item& kind = catalogue_.item(person.outfit->ranks.at(size_t(secretary.quality))[slot]);
        ItemInfoData& item = record.items.emplace_back(itemRecord(kind.id));
        item.sctype = slotState(secretary, slot);
        item.enhProgress = secretary.slots[slot].enchantment;
        // Replaces the description from itemRecord, which shows the plain stats, with the stats at
        // this slot's enchantment.
        item.desc = Catalogue::describe(catalogue_.stats(kind, item.enhProgress));
    }
    return record;
}

CompanyInfoData Company::card(const std::vector<const Secretary*>& party) const
{
    CompanyInfoData card{.id = id, .name = name, .icon = icon, .border = border, .level = level, .groupName = guildName};
    for (const Secretary* one : party) {
        PveCharterInfoData& unit = card.secrs.emplace_back(catalogue_.unit(*one));
        // Places count from 0 in the order of the party, so the order of the caller's list decides
        // where each one stands.
        unit.locate = int32_t(card.secrs.size()) - 1;
        card.battleForce += unit.battlePower;
    }
    return card;
}
