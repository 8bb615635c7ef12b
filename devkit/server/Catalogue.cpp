/*
 * Reads the rules, items and people of the world into tables and answers from them: what a word in
 * the file means, what a thing is called, what a secretary can do in battle. The file names things
 * by key and the client by number; the word tables at the top and the searches by key translate
 * between them. The same checks serve both sides: in play they refuse a request, while reading the
 * file they become an error at the element. Strength is put together in one place, `attributes`,
 * from which battle power and the unit for a fight follow.
 */
#include "devkit/server/Catalogue.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <numeric>

#include "devkit/server/Session.h"
#include "model/ItemConst.h"
#include "model/PlayerConst.h"

namespace {

// A number of the client, the word for it in the world file, and what the player reads.
struct Named {
    int32_t number;
    std::string_view key, name;
};
// Two currencies share the name 钻石 but not the key, so the file can tell them apart where the
// player cannot.
constexpr Named currencyWords[] = {{CurrencyConst::PHY, "stamina", "体力"},
                                   {CurrencyConst::COMPANY_EXP, "exp", "公司经验"},
                                   {CurrencyConst::SECR_EXP, "training", "秘书经验"},
                                   {CurrencyConst::YUANBAO, "diamond", "钻石"},
                                   {CurrencyConst::PRIZE_YUANBAO, "giftDiamond", "钻石"},
                                   {CurrencyConst::COIN, "coin", "金币"},
                                   {CurrencyConst::JJCB, "arenaCoin", "竞技币"},
                                   {CurrencyConst::PTB, "towerCoin", "摩天币"},
                                   {CurrencyConst::GHB, "guildCoin", "公会币"},
                                   {CurrencyConst::VIP_EXP, "vipExp", "VIP经验"}};
// What is not in here cannot stand in the file and is left out by `describe`, such as HP_INIT,
// which `attributes` works out itself.
constexpr Named attributeWords[] = {{PlayerConst::HP_MAX, "hp", "生命"},         {PlayerConst::ATK, "atk", "物理攻击"},
                                    {PlayerConst::DEF, "def", "物理防御"},       {PlayerConst::MAG, "mag", "法术攻击"},
                                    {PlayerConst::MDF, "mdf", "法术防御"},       {PlayerConst::ACRI, "crit", "暴击"},
                                    {PlayerConst::ACRIR, "tough", "抗暴击"},     {PlayerConst::HIT, "hit", "命中"},
                                    {PlayerConst::DODGE_NEW, "dodge", "闪避"},   {PlayerConst::ADM, "adm", "物理伤害"},
                                    {PlayerConst::MDM, "mdm", "法术伤害"},       {PlayerConst::HEL, "heal", "治疗"},
                                    {PlayerConst::HELL, "healed", "受到治疗"},   {PlayerConst::MP_MAX, "energy", "怒气"},
                                    {PlayerConst::MP_INIT, "ready", "初始怒气"}, {PlayerConst::MPI, "anger", "受击回怒"},
                                    {PlayerConst::HPC, "rest", "生命回复"},      {PlayerConst::MPC, "breath", "怒气回复"},
                                    {PlayerConst::LFS, "drain", "吸血"},         {PlayerConst::CDRP, "cooldown", "冷却"}};
// The kinds are only looked up by key, so their names stay empty.
constexpr Named kindWords[] = {{ItemConst::BUSSINESS_EQUIP, "wear"},    {ItemConst::USE_ITEM, "use"},
                               {ItemConst::EQUIP_FRAGMENT, "fragment"}, {ItemConst::SOUL_STONE, "badge"},
                               {ItemConst::MONEY_ITEM, "junk"},         {ItemConst::SCROLL_ITEM, "scroll"},
                               {ItemConst::OTHER_ITEM, "other"},        {ItemConst::REEL_ITEM, "reel"}};

// The member to compare is passed in, so one search serves for keys and for numbers. The first
// match wins; null means that there is none. The result points into the table.
template <class Key> const Named* lookUp(std::span<const Named> table, const Key& wanted, Key Named::*field)
{
    const auto found = std::ranges::find(table, wanted, field);
    return found == table.end() ? nullptr : &*found;
}

int32_t numberOf(std::span<const Named> table, std::string_view key)
{
    const Named* found = lookUp(table, key, &Named::key);
    require(found, fmt::format("没有“{}”", key));
    return found->number;
}

// The maps are sorted by id, so a key is found by going through them. The pointer stays good while
// the map grows.
template <class Thing> const Thing* byKey(const std::map<int32_t, Thing>& things, const std::string& key)
{
    const auto found = std::ranges::find_if(things, [&](const auto& one) { return one.second.key == key; });
    return found == things.end() ? nullptr : &found->second;
}

// "coin:500", or "coin" for one.
std::pair<std::string, int32_t> counted(const std::string& word)
{
    const size_t colon = word.find(':');
    if (colon == word.npos) return {word, 1};
    int32_t count = 0;
    const auto [end, error] = std::from_chars(word.data() + colon + 1, word.data() + word.size(), count);
    // The number must reach to the end of the word and fit: "coin:", "coin:5x" and "coin:-1" are
    // refused, "coin:0" is not.
    require(error == std::errc() && end == word.data() + word.size() && count >= 0, "数量不对：" + word);
    return {word.substr(0, colon), count};
}

// What would be refused in play is a fault of the file here.
template <class Read> auto within(const Element& from, Read read)
{
    try {
        return read();
    } catch (const Refusal& refused) {
        from.fail(refused.what());
    }
}

void addTo(Attributes& sum, const Attributes& more, double times = 1)
{
    // A key that the sum lacks starts at 0.
    for (const auto& [key, value] : more) sum[key] += value * times;
}

}  // namespace

Catalogue::Catalogue(const World& world)
{
    // The order matters: outfits and fragments name items, so these must be there before the
    // people. While the items are read nobody is known yet, so an item can give other items and
    // currencies but no person.
    readRules(world.child("rules"));
    readItems(world.child("items"));
    readPeople(world.child("people"));
}

void Catalogue::readRules(const Element& file)
{
    for (Element from : file.children("level")) {
        READ(from, levels.emplace_back(), exp, maxPhy, phyGift, secretaryCap);
        // Levels have their place in the list instead of an id: the third one read must say 3.
        if (from.number("id") != int32_t(levels.size())) from.fail("the levels stand in their order");
    }
    READ(file.child("secretaries"), *this, secretaryExp, starFragments, starGold);
    READ(file.child("company"), *this, vipExp, sweepNeedLevel, deeds);
    READ(file.child("stamina"), stamina, interval);
    READ(file.child("skillPoints"), skillPoints, interval, max);
    for (Element from : file.children("purchase")) READ(from, purchases[from.number("key")], name, daily, diamonds);
    for (Element from : file.children("enchant"))
        READ(from, enchants.emplace_back(), quality, maxlevel, cost, value0, value1, value2, value3, value4);
    // A building is visible by default; the value stands there before the file is read into it.
    for (Element from : file.children("building"))
        READ(from, buildings.emplace_back(LoginFunctionInfoData{.visable = 1}), id, name, icon, visable, x, y, openLevel);
    const Element battle = file.child("battle");
    beatdownLimit = battle.number("beatdownLimit");
    power = stats(battle, "power");
    everybody = stats(battle, "everybody");
    // The file has whole numbers only, so weights are written in hundredths: 150 counts as 1.5.
    for (auto& [key, weight] : power) weight /= 100;
}

void Catalogue::readItems(const Element& file)
{
    // Two rounds: `gives` and `parts` may name an item that stands further down, so every item
    // must have its id and key before the first word is looked up.
    for (Element from : file.children("item")) {
        const std::string key = from.text("key");
        // Checked before the entry is made; with `items[...]` a second item of the same id would
        // silently write over the first.
        if (items.contains(from.number("id")) || byKey(items, key)) from.fail("another item has this id or key");
        Item& item = items[from.number("id")];
        // These defaults come before READ, so that the file can replace those it names.
        item.icon = "item_" + key;
        item.sellPriceType = item.buypricetype = CurrencyConst::COIN;
        item.unlockLevel = 1;
        READ(from, item, id, key, name, icon, desc, quality, unlockLevel, sellPrice, cost, enhValuePer);
        // The key can be read out of it again, which `stack` does.
        item.uuid = "stack-" + key;
        item.itemType = within(from, [&] { return numberOf(kindWords, from.text("kind")); });
        item.canSell = item.sellPrice > 0;
        // Without a price of its own an item costs four times what it sells for: 50 becomes 200.
        item.buybaseprice = from.number("price", item.sellPrice * 4);
        item.stats = stats(from, "stats");
    }
    for (Element from : file.children("item")) {
        Item& item = items[from.number("id")];
        item.gives = goods(from, "gives");
        if (!item.gives.empty()) {
            // Only the first of the gifts decides what the client is told about using the item.
            item.useGetType = item.gives.front().type == CurrencyConst::SECR_EXP ? 3 : 0;
            item.useGetNum = item.gives.front().count;
        }
        item.parts = goods(from, "parts");
        for (const Good& needed : item.parts) {
            if (needed.type != CurrencyConst::ITEM) from.fail("only items are parts");
            // The entry exists, as `goods` has just found the item by its key. Each part lists
            // what it goes into.
            Item& part = items[needed.id];
            part.itemSis.push_back({.icon = item.icon, .name = item.name, .qualityOrType = item.quality});
            // Fragments and reels also carry what they are joined into and how many that takes;
            // other parts have only the list.
            if (part.itemType != ItemConst::EQUIP_FRAGMENT && part.itemType != ItemConst::REEL_ITEM) continue;
            part.combineId = item.id;
            part.reqCnt = needed.count;
        }
    }
}

void Catalogue::readPeople(const Element& file)
{
    // Outfits first: each person keeps a pointer to one of them.
    for (Element from : file.children("outfit")) {
        Outfit& outfit = outfits_[from.text("key")];
        for (Element rank : from.children("rank")) {
            const Goods worn = goods(rank, "items");
            // One item for each slot, in the order of the slots; `attributes` finds what is worn
            // by its position.
            if (worn.size() != 6) rank.fail("a rank has six items");
            std::ranges::transform(worn, outfit.ranks.emplace_back().begin(), &Good::id);
        }
        for (Element piece : from.children("equipment"))
            outfit.equipment.push_back({piece.number("id"), piece.text("name"), piece.text("icon"), stats(piece, "stats")});
    }
    for (Element from : file.children("person")) {
        Person& person = people[from.number("id")];
        READ(from, person, id, key, name, desc, card, type, star);
        person.icon = "face_" + person.key;
        person.base = stats(from, "base");
        person.growth = stats(from, "growth");
        // Checked first, because the brackets below would make an empty outfit under an unknown
        // key.
        if (!outfits_.contains(from.text("outfit"))) from.fail("there is no such outfit");
        person.outfit = &outfits_[from.text("outfit")];
        for (Element skill : from.children("skill"))
            READ(skill, person.skills.emplace_back(), id, name, icon, tip, openNeedQuality);
        // Without fragments, a person is not listed as a wearer of the items either.
        if (!from.has("fragment")) continue;

        person.fragment = goods(from, "fragment").at(0).id;
        for (int32_t quality = 0; const auto& rank : person.outfit->ranks) {
            for (int32_t id : rank) {
                auto& wearers = items.at(id).secrSis;
                // People are read one after the other, so an entry of this person can only be the
                // last. An item worn in ranks 1 and 3 is listed once, with rank 1.
                if (wearers.empty() || wearers.back().icon != person.icon)
                    wearers.push_back(
                        {.icon = person.icon, .name = person.name, .qualityOrType = quality, .secrType = person.type});
            }
            ++quality;
        }
    }
}

const Item& Catalogue::item(int32_t id) const
{
    // Ids come from requests, so an unknown one is refused with a message instead of the exception
    // of `at`.
    require(items.contains(id), "没有这件物品");
    return items.at(id);
}

const Item& Catalogue::item(const std::string& key) const
{
    const Item* found = byKey(items, key);
    require(found, "没有“" + key + "”");
    return *found;
}

// "stack-coffee" gives "coffee". Only the first dash counts, so a key may have dashes; without a
// dash the whole text is taken as the key.
const Item& Catalogue::stack(const std::string& uuid) const { return item(uuid.substr(uuid.find('-') + 1)); }

const Person& Catalogue::person(int32_t id) const
{
    require(people.contains(id), "没有这位秘书");
    return people.at(id);
}

const Person& Catalogue::person(const std::string& key) const
{
    const Person* found = byKey(people, key);
    require(found, "没有“" + key + "”");
    return *found;
}

// Items come first, then people, then currencies, so an item with the key of a currency would hide
// it. A word that is none of these is refused by numberOf.
Good Catalogue::good(const std::string& word) const
{
    const auto [key, count] = counted(word);
    if (const Item* item = byKey(items, key)) return pieces(item->id, count);
    if (const Person* person = byKey(people, key)) return {CurrencyConst::SECRETARY, person->id, count};
    return {numberOf(currencyWords, key), 0, count};
}

Goods Catalogue::goods(const Element& from, const std::string& attribute) const
{
    Goods all;
    // `within` stands around each word, so an unknown one is reported at the element that has it.
    for (const std::string& word : from.words(attribute)) all.push_back(within(from, [&] { return good(word); }));
    return all;
}

std::string Catalogue::name(const Good& good) const
{
    if (good.type == CurrencyConst::ITEM) return item(good.id).name;
    if (good.type == CurrencyConst::SECRETARY) return person(good.id).name;
    const Named* currency = lookUp(currencyWords, good.type, &Named::number);
    require(currency, "没有这种货币");
    return std::string(currency->name);
}

// For items only: the id is looked up among them, whatever the type of the good. The values go in
// by position, so their order must follow the fields.
PveItemInfoData Catalogue::drop(const Good& good, int32_t owned) const
{
    const Item& one = item(good.id);
    return {one.id,          one.name,          one.desc,      one.icon, one.quality,
            one.unlockLevel, one.sellPriceType, one.sellPrice, owned,    good.count};
}

std::vector<RewardSimpleInfoData> Catalogue::rewards(const Goods& goods) const
{
    std::vector<RewardSimpleInfoData> all;
    for (const Good& good : goods) {
        // The client has no fields of its own for these: quality travels in `vipLevel`, a person's
        // stars in `otype`. A currency has neither these nor an icon.
        RewardSimpleInfoData reward{.type = good.type, .val = good.id, .cnt = good.count, .name = name(good)};
        if (good.type == CurrencyConst::ITEM) {
            reward.icon = item(good.id).icon;
            reward.vipLevel = item(good.id).quality;
        } else if (good.type == CurrencyConst::SECRETARY) {
            reward.icon = person(good.id).icon;
            reward.otype = person(good.id).star;
            reward.ocnt = 1;
        }
        all.push_back(reward);
    }
    return all;
}

Attributes Catalogue::stats(const Element& from, const std::string& attribute)
{
    return within(from, [&] {
        Attributes all;
        for (const std::string& word : from.words(attribute)) {
            const auto [key, value] = counted(word);
            // "hp:100 atk:20" gives two entries. A word without a number counts as 1, and of two
            // words for the same attribute the later one stays.
            all[numberOf(attributeWords, key)] = value;
        }
        return all;
    });
}

// Joined by spaces, as in "生命+100 物理攻击+20".
std::string Catalogue::describe(const Attributes& stats)
{
    std::string text;
    for (const auto& [key, value] : stats)
        if (const Named* attribute = lookUp(attributeWords, key, &Named::number))
            text += fmt::format("{}{}+{}", text.empty() ? "" : " ", attribute->name, value);
    return text;
}

Secretary Catalogue::secretary(const Element& from, const std::string& key) const
{
    // `within` returns copies, so it passes a pointer. The secretary made from `who` points to
    // this person, who must be the one in `people` and not a copy that ends with this call.
    const Person& who = *within(from, [&] { return &person(key); });
    const int32_t star = from.number("star", who.star), quality = from.number("quality", 0);
    // The limits that later sums count on: fragmentsNeeded adds up as many entries as there are
    // stars, and `attributes` takes the rank at the quality.
    if (star < 1 || star > int32_t(starFragments.size())) from.fail("nobody has so many stars");
    if (quality < 0 || quality >= int32_t(who.outfit->ranks.size())) from.fail("there is no such quality");
    return secretary(who, from.number("level", 1), star, quality);
}

Secretary Catalogue::secretary(const Person& person, int32_t level, int32_t star, int32_t quality) const
{
    Secretary one{.person = &person, .id = Long(uint64_t(person.id)), .level = level, .star = star, .quality = quality};
    // Skills and equipment are trained to half the level, but at least to 1: level 30 gives 15,
    // level 1 gives 1.
    const int32_t trained = std::max(level / 2, 1);
    for (size_t i = 0; i < one.skills.size(); ++i)
        if (i >= person.skills.size() || person.skills[i].openNeedQuality <= quality) one.skills[i] = trained;
    // The quality of a piece rises after each ten levels: 10 still gives 0, 11 to 20 give 1.
    one.equipment.assign(person.outfit->equipment.size(), {trained, (trained - 1) / 10});
    return one;
}

// What one level adds. Each star after the first is worth a quarter more: with three stars, 10
// becomes 15.
Attributes Catalogue::growth(const Person& person, int32_t star)
{
    Attributes each;  // whole numbers in the file, so quarters here: the client prints them unrounded
    addTo(each, person.growth, 1 + 0.25 * (star - 1));
    return each;
}

Attributes Catalogue::stats(const Item& worn, int32_t enchantment) const
{
    int32_t level = 0;
    if (const auto rule = std::ranges::find(enchants, worn.quality, &LoginEnchantInfoData::quality); rule != enchants.end()) {
        for (int32_t step : {rule->value0, rule->value1, rule->value2, rule->value3, rule->value4}) {
            // The points pay for one step after another. With steps of 10, 20 and 30, 35 points
            // leave 25, then 5, then -25, which makes level 2 and the stats 1.5 times as high.
            // Once below zero the rest stays there, as long as no step is negative. A quality
            // without a rule stays at level 0.
            enchantment -= step;
            if (enchantment >= 0 && level < rule->maxlevel) ++level;
        }
    }
    Attributes all;
    addTo(all, worn.stats, 1 + 0.25 * level);
    return all;
}

Attributes Catalogue::stats(const Equipment& equipment, Secretary::Piece piece)
{
    Attributes all;
    // Each level adds the stats once, and each quality a quarter more: level 15 at quality 1
    // counts 15 * 1.25 = 18.75 times.
    addTo(all, equipment.stats, piece.level * (1 + 0.25 * piece.quality));
    return all;
}

Attributes Catalogue::attributes(const Secretary& secretary) const
{
    const Person& person = *secretary.person;
    Attributes all;
    // Puts in every key of the range, so that battlePower finds those too that nothing adds to.
    for (int32_t key = PlayerConst::HP_MAX; key <= PlayerConst::HP_INIT; ++key) all[key] = 0;
    addTo(all, everybody);
    // A promotion adds half of the base, so two of them double it. Growth counts once for each
    // level.
    addTo(all, person.base, 1 + 0.5 * secretary.promotions);
    addTo(all, growth(person, secretary.star), secretary.level);
    for (int32_t rank = 0; rank < secretary.quality; ++rank)  // what she wore for her earlier ranks stays with her
        for (int32_t id : person.outfit->ranks.at(size_t(rank))) addTo(all, item(id).stats);
    for (size_t i = 0; i < secretary.slots.size(); ++i)
        if (secretary.slots[i].worn)
            addTo(all, stats(item(person.outfit->ranks.at(size_t(secretary.quality))[i]), secretary.slots[i].enchantment));
    for (size_t i = 0; i < secretary.equipment.size(); ++i)
        addTo(all, stats(person.outfit->equipment.at(i), secretary.equipment[i]));
    // Last, when the sum is complete: a fight starts with full health.
    all[PlayerConst::HP_INIT] = all[PlayerConst::HP_MAX];
    return all;
}

int32_t Catalogue::battlePower(const Secretary& secretary) const
{
    const Attributes all = attributes(secretary);
    double sum = 0;
    // Attributes without a weight add nothing. 1000 at 0.5 and 200 at 1.5 make 800; the fraction
    // of the whole sum is cut off, not that of its parts.
    for (const auto& [key, weight] : power) sum += all.at(key) * weight;
    return int32_t(sum);
}

int32_t Catalogue::fragmentsNeeded(const Secretary& secretary) const
{
    // Once hired she only pays for her next star, and nothing when she has as many as the rules
    // know.
    if (secretary.hired) return size_t(secretary.star) < starFragments.size() ? upTo(starFragments, secretary.star) : 0;
    // To be hired she needs the fragments of all her stars together: with 10, 20 and 50 in the
    // rules, three stars take 80.
    return std::accumulate(starFragments.begin(), starFragments.begin() + secretary.star, 0);
}

// As she enters a fight: unhurt, with health cut to a whole number once, so that the present value
// and the maximum are equal.
PveCharterInfoData Catalogue::unit(const Secretary& secretary) const
{
    const Person& person = *secretary.person;
    Attributes all = attributes(secretary);
    const auto health = int32_t(all[PlayerConst::HP_MAX]);
    return {.name = person.name,
            .level = secretary.level,
            .normalDesc = person.desc,
            .icon = person.icon,
            .quality = secretary.quality,
            .star = secretary.star,
            .type = person.type,
            .id = secretary.id,
            .battlePower = battlePower(secretary),
            .res = person.card,
            .scale = "0.66",
            .hpCur = health,
            .hpMax = health,
            .spMax = int32_t(all[PlayerConst::MP_MAX])};
}
