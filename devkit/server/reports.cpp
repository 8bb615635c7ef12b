// How a client keeps up with its company: what it was told last is compared with what is true now.
#include <algorithm>

#include "devkit/server/Feature.h"
#include "model/CommonConst.h"
#include "model/HumanConst.h"
#include "model/SecrConst.h"
#include "model/properties.h"

namespace {

// Kept as state of the company. tellSnapshot() sets it anew, and tellChanges() and settle() bring
// it up to date as they send.
struct Told {
    std::map<int32_t, int32_t> numbers;
    std::map<int32_t, std::string> texts;
    std::optional<std::map<int32_t, Bytes>> bag;  // none until the client has asked
    std::optional<std::map<int32_t, SecrInfoData>> secretaries;
    std::map<int32_t, std::array<int32_t, 3>> counters;  // what each depends on
    Bytes purchases, dots;
};

std::map<int32_t, int32_t> numbersOf(const Company& company)
{
    using namespace HumanConst;
    return {{EXP, company.exp},
            {LEVEL, company.level},
            {LEVEL_NEED_EXP, company.levelNeedExp},
            {CUR_PHY, company.currentPhy},
            {MAX_PHY, company.maxPhy},
            {DIAMOND, company.diamond},
            {GOLD, company.gold},
            {FGID, company.fgid},
            {MAX_LEVEL, company.maxLevel}};
}

std::map<int32_t, std::string> textsOf(const Company& company)
{
    using namespace HumanConst;
    return {{NAME, company.name}, {ICON, company.icon}, {BORDER, company.border}, {GUILD_NAME, company.guildName}};
}

// Stores the new value in any case: 5 against 7 is news once, and the next call with 7 is not.
// Whoever gets true therefore has to send it, or the client never hears of the change.
template <class Known> bool isNews(Known& told, const Known& now) { return std::exchange(told, now) != now; }

template <class Pair, class Map> void tellProperties(Session& to, MessageType id, Map& told, const Map& now)
{
    std::vector<Pair> changed;
    // told[key] creates a missing entry as 0 or an empty text, so a value that is first seen at
    // its default is not sent.
    for (const auto& [key, value] : now)
        if (isNews(told[key], value)) changed.push_back({key, value});
    if (!changed.empty()) to.tell(id, Long(), with(changed, keyValueLayout));
}

// A list of records that are laid out already, in as many messages as it takes.
void tellInFrames(Session& to, MessageType id, const Bytes& head, const std::vector<Bytes>& records, bool single)
{
    // With 0 no second record ever fits, so each goes in a message of its own.
    const size_t most = single ? 0 : 65000;
    for (size_t next = 0; next < records.size();) {
        Writer part;
        int16_t count = 0;
        // The first record is taken whatever its size, so the loop always moves on. Three records
        // of 30000 bytes go as two and one, since 90000 would pass the limit. An empty list sends
        // nothing at all.
        for (; next < records.size() && (count == 0 || part.bytes().size() + records[next].size() < most); ++count)
            part.raw(records[next++]);
        to.send(id, Writer().raw(head).s16(count).raw(part.bytes()).take());
    }
}

void tellStacks(Session& to, Company& company, const DevServer& server, std::map<int32_t, Bytes>& told)
{
    std::vector<Bytes> changed;
    // Walks the catalogue and not the bag, so that stacks which are gone are noticed too.
    for (const auto& [id, item] : server.catalogue.items) {
        if (company.owned(pieces(id, 0)) > 0) {
            const Bytes record = Listener::encode(with(company.itemRecord(id), itemLayout));
            if (isNews(told[id], record)) changed.push_back(record);
        } else if (told.erase(id)) {
            // erase() answers 1 just when the client knew the stack, so its removal is told once.
            to.tell(MessageType::GC_ITEM_REMOVE, item.uuid);
        }
    }
    tellInFrames(to, MessageType::GC_ITEM_DATA_LIST, {}, changed, server.manners.single);
}

// Numbers go as properties, all else as whole records: first who was just hired, since the client reveals the first.
void tellStaff(Session& to, Company& company, const DevServer::Manners& manners, std::map<int32_t, SecrInfoData>& told)
{
    static constexpr std::pair<int32_t, int32_t SecrInfoData::*> numbers[] = {
        {SecrConst::EXP, &SecrInfoData::exp},
        {SecrConst::LEVEL, &SecrInfoData::level},
        {SecrConst::LEVEL_NEED_EXP, &SecrInfoData::levelNeedExp},
        {SecrConst::BATTLE_POWER, &SecrInfoData::battlePower},
        {SecrConst::QUALITY, &SecrInfoData::quality},
        {SecrConst::STAR, &SecrInfoData::star},
        {SecrConst::JOB_NEED_FRAGS, &SecrInfoData::jobNeedFrags},
        {SecrConst::OWN_FRAGS, &SecrInfoData::ownFrags}};
    std::vector<Bytes> records, properties;
    for (const Secretary& secretary : company.secretaries) {
        const SecrInfoData now = company.secretaryRecord(secretary);
        // A tmpId of 0 in old marks a secretary the client has not been told of.
        SecrInfoData old = std::exchange(told[now.tmpId], now);
        const Bytes record = Listener::encode(with(now, secretaryLayout));
        // In this manner a known secretary is sent again whole, under her own id and in her own
        // message; new ones still go through the common list below.
        if (manners.replaces && old.tmpId != 0) {
            if (record != Listener::encode(with(old, secretaryLayout)))
                tellInFrames(to, MessageType::GC_SECR_DATA_LIST, Listener::encode(now.id), {record}, true);
            continue;
        }
        std::vector<KeyValuePairData> changed;
        // isNews() also copies each number into old. If the records differ after that, something
        // besides these numbers has changed, and the whole record has to go.
        for (const auto& [key, field] : numbers)
            if (isNews(old.*field, now.*field)) changed.push_back({key, now.*field});
        if (old.tmpId != 0 && !changed.empty()) properties.push_back(Listener::encode(now.id, with(changed, keyValueLayout)));

        const bool justHired = secretary.hired && old.jobStatus != now.jobStatus;
        // A new secretary always differs by her tmpId. Of two just hired, the later one ends up in
        // front, as each is inserted at the beginning.
        if (record != Listener::encode(with(old, secretaryLayout)))
            records.insert(justHired ? records.begin() : records.end(), record);
    }
    tellInFrames(to, MessageType::GC_SECR_DATA_LIST, Listener::encode(Long()), records, manners.single);
    for (const Bytes& one : properties) to.send(MessageType::GC_PROPERTY_INT, one);
}

LoginFunctionInfoData seenAt(int32_t level, LoginFunctionInfoData building)
{
    building.right = level >= building.openLevel;
    return building;
}

}  // namespace

void Company::send(MessageType id, const Bytes& body)
{
    if (!session_) return;
    // In this manner the changes go out ahead of every answer. tellChanges() writes to the session
    // directly, so it does not come back here.
    if (server_.manners.news == DevServer::Manners::before) tellChanges();
    session_->send(id, body);
}

void Company::tellSnapshot()
{
    // Goes first, so that whatever it changes is in the login data and in Told alike.
    passTime();
    const LoginBuyInfoData refills = purchases(CommonConst::PHY_BUY_CNT);
    LoginData login{.human = *this,
                    .phyBuyCur = refills.remain,
                    .phyBuyMax = refills.max,
                    .phyNextTime = Long(uint64_t(staminaSince_ + catalogue_.stamina.interval)),
                    .phyInterval = catalogue_.stamina.interval,
                    .isFirstLogin = guidesDone,
                    .sweepNeedLevel = catalogue_.sweepNeedLevel,
                    .vipLevel = vipLevel};
    for (const LoginFunctionInfoData& building : catalogue_.buildings) login.functions.push_back(seenAt(level, building));
    for (const auto& [key, weight] : catalogue_.power) login.pbpis.push_back({key, weight});
    // Levels count from 1: the list is still empty at the first entry, which gets 0 + 1.
    for (int32_t needed : catalogue_.secretaryExp) login.slis.push_back({int32_t(login.slis.size()) + 1, needed});
    session_->tell(MessageType::GC_LOGIN_DATA, with(login, loginLayout));
    session_->tell(MessageType::GC_LOGIN_CONSTS, catalogue_.beatdownLimit);
    session_->tell(MessageType::GC_LOGIN_ENCHANT, with(catalogue_.enchants, enchantLayout));

    // The login data carries the present level, so a level-up still waiting is dropped and
    // settle() will not tell it.
    before_.reset();
    // What the login data has just said is noted as told, with the same causes that tellChanges()
    // compares. All else falls back to its default: the bag and the secretaries wait to be asked
    // for again, and purchases and dots are empty, so their lists are compared afresh.
    state<Told>() = {.numbers = numbersOf(*this),
                     .texts = textsOf(*this),
                     .counters = {{CommonConst::PHY_BUY_CNT, {currentPhy, maxPhy, refills.remain}},
                                  {CommonConst::VIP_LEVEL_UPDATE, {vipLevel}},
                                  {CommonConst::CHARGE_UPDATE, {vipExp}}}};
    // Told has to be in place by now, since what a feature sends may run tellChanges() through
    // send().
    server_.callFeatures([this](Feature& feature) { feature.login(*this); });
}

void Company::tellBag()
{
    // An empty map, unlike none, makes every owned stack news. stirred_ has to be set with it, or
    // tellChanges() would skip the bag.
    state<Told>().bag.emplace();
    stirred_ = true;
    // tellInFrames() is silent about an empty list, but the client's request still needs its
    // answer.
    if (bag_.empty()) tell(MessageType::GC_ITEM_DATA_LIST, std::vector<int32_t>());
    tellChanges();
}

void Company::tellSecretaries()
{
    // As with the bag: the empty map makes everybody new to the client.
    state<Told>().secretaries.emplace();
    stirred_ = true;
    tellChanges();
}

// Properties, items, secretaries, counters: each may be read by what the next one shows.
void Company::tellChanges()
{
    if (!session_) return;
    Session& to = *session_;
    Told& told = state<Told>();
    auto numbers = numbersOf(*this);
    // The snapshot does not note these three, so after a login they are first compared with 0 and
    // told if they are not.
    numbers.insert({{HumanConst::JJCB, arenaCoins}, {HumanConst::PTB, towerCoins}, {HumanConst::GHB, guildCoins}});
    tellProperties<KeyValuePairData>(to, MessageType::GC_PROPERTY_INT, told.numbers, numbers);
    tellProperties<KeyValuePairStrData>(to, MessageType::GC_PROPERTY_STR, told.texts, textsOf(*this));
    // Comparing means encoding every record, so it is done just when something has stirred since
    // the last settle().
    if (stirred_ && told.bag) tellStacks(to, *this, server_, *told.bag);
    if (stirred_ && told.secretaries) tellStaff(to, *this, server_.manners, *told.secretaries);

    const auto count = [&](int32_t key, std::array<int32_t, 3> causes, int32_t left, int32_t max, int64_t time) {
        // The causes are compared and not the time, which may move by itself and would then be
        // news at every look. Missing causes are 0: VIP level 3 is kept as {3, 0, 0}.
        if (isNews(told.counters[key], causes)) to.tell(MessageType::GC_REF_MESSAGE, key, left, max, Long(uint64_t(time)));
    };
    const LoginBuyInfoData refills = purchases(CommonConst::PHY_BUY_CNT);
    const int32_t mostPoints = catalogue_.skillPoints.max;
    count(CommonConst::PHY_BUY_CNT, {currentPhy, maxPhy, refills.remain}, refills.remain, refills.max,
          staminaSince_ + catalogue_.stamina.interval);
    count(CommonConst::SKILL_UP_SKILLDOT, {skillPoints, mostPoints}, skillPoints, mostPoints, msToSkillPoint());
    count(CommonConst::VIP_LEVEL_UPDATE, {vipLevel}, vipLevel, 0, 0);
    count(CommonConst::CHARGE_UPDATE, {vipExp}, vipLevel, vipExp, upTo(catalogue_.vipExp, vipLevel));

    std::vector<LoginBuyInfoData> limits;
    for (const auto& [key, purchase] : catalogue_.purchases) limits.push_back(purchases(key));
    // isNews() has already put the new bytes into told.purchases, so they can be sent from there.
    if (isNews(told.purchases, encode(with(limits, buyLayout)))) to.send(MessageType::GC_BUY_DATA, told.purchases);
}

// What follows an answer: the level-up, what the features have to add, the red dots.
void Company::settle()
{
    tellChanges();
    // The exchange empties before_, so a level-up is told once.
    if (const auto old = std::exchange(before_, std::nullopt)) {
        CompanyLevelupData up{*old, {level, currentPhy, maxPhy, maxLevel}};
        for (const LoginFunctionInfoData& building : catalogue_.buildings) {
            // Several levels may be gained at once: from 9 to 12, the buildings that open at 10,
            // 11 and 12 are told, one that opened at 9 is not.
            if (building.openLevel <= old->level || building.openLevel > level) continue;
            up.fids.push_back(building.id);
            session_->tell(MessageType::GC_LOGIN_UPDATE, with(seenAt(level, building), functionLayout));
        }
        session_->tell(MessageType::GC_COMPANY_LEVELUP, with(up, companyLevelupLayout));
    }
    // Cleared before the features have their turn, so that anything they stir stays marked for the
    // next tellChanges().
    stirred_ = false;
    // Features set their red dots in here, so the list below is gathered afterwards.
    server_.callFeatures([this](Feature& feature) { feature.settle(*this); });

    // Always all of them, since the middle bar puts out what a list lacks; the lit ones last, since three share a building.
    std::vector<LoginCommonInfoData> notices;
    for (const auto& [key, isLit] : dots) notices.push_back({key, isLit});
    // Unlit sorts before lit; the stable sort keeps the order of dots among equals, so an
    // unchanged set encodes to the same bytes and is not sent again.
    std::ranges::stable_sort(notices, {}, &LoginCommonInfoData::value);
    if (isNews(state<Told>().dots, encode(with(notices, noticeLayout)))) send(MessageType::GC_NOTICE_LIST, state<Told>().dots);
}
