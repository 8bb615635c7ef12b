#pragma once
#include <array>
#include <map>

#include "devkit/server/World.h"
#include "model/CurrencyConst.h"
#include "model/login.h"
#include "model/secretaries.h"

// So much of a currency, of an item or of a secretary. World files write "coin:500 pen_1:2 lan".
struct Good {
    int32_t type = 0;  // CurrencyConst
    int32_t id = 0;    // of the item or the person
    int32_t count = 0;
};
using Goods = std::vector<Good>;
inline Good coins(int32_t count) { return {CurrencyConst::COIN, 0, count}; }
inline Good diamonds(int32_t count) { return {CurrencyConst::YUANBAO, 0, count}; }
inline Good stamina(int32_t count) { return {CurrencyConst::PHY, 0, count}; }
inline Good pieces(int32_t item, int32_t count) { return {CurrencyConst::ITEM, item, count}; }

inline int32_t atMostAll(int64_t amount) { return int32_t(std::min<int64_t>(amount, INT32_MAX)); }

using Attributes = std::map<int32_t, double>;  // by the keys of PlayerConst. World files write "hp:200 atk:12".

struct Item : ItemInfoData {
    std::string key;
    Goods parts;       // its recipe,
    int32_t cost = 0;  // and the gold that making it costs
    Goods gives;       // when it is used from the bag
    Attributes stats;  // when it is worn
};

struct Equipment {
    int32_t id = 0;
    std::string name, icon;
    Attributes stats;  // for each level
};

// What people of one way of fighting wear.
struct Outfit {
    std::vector<std::array<int32_t, 6>> ranks;  // the items of the slots, by quality
    std::vector<Equipment> equipment;
};

// One who can be hired, or one of the other side.
struct Person {
    int32_t id = 0;
    std::string key, name, desc, icon, card;
    int32_t type = 0, star = 1;
    int32_t fragment = 0;  // the item that hires her; 0 for the other side
    Attributes base, growth;
    std::vector<SecrSkillInfoData> skills;
    const Outfit* outfit = nullptr;
};

// A person in a company's service, or not yet.
struct Secretary {
    const Person* person = nullptr;
    Long id;
    bool hired = false;
    int32_t level = 1, exp = 0, star = 1, quality = 0;
    int32_t promotions = 0;  // the ranks that she has gained in play: each adds half of her base
    struct Slot {
        bool worn = false;
        int32_t enchantment = 0;  // its progress
    };
    std::array<Slot, 6> slots;
    std::array<int32_t, 4> skills = {1, 1, 1, 1};  // their levels
    struct Piece {
        int32_t level = 1, quality = 0;
    };
    std::vector<Piece> equipment;  // as in her outfit
};

// The numbers that several features go by (world/rules.xml tells what they mean).
struct Rules {
    struct Level {
        int32_t exp = 0, maxPhy = 0, phyGift = 0, secretaryCap = 0;
    };
    struct Refill {
        int32_t interval = 0, max = 0;
    };
    struct Purchase {
        std::string name;
        std::vector<int32_t> daily, diamonds;
    };
    std::vector<Level> levels;  // from level 1
    std::vector<int32_t> secretaryExp, vipExp;
    std::vector<int32_t> starFragments, starGold;
    Refill stamina, skillPoints;
    std::map<int32_t, Purchase> purchases;  // by the keys of CommonConst
    std::vector<LoginEnchantInfoData> enchants;
    std::vector<LoginFunctionInfoData> buildings;
    Attributes power, everybody;
    std::vector<std::string> deeds;
    int32_t sweepNeedLevel = 0, beatdownLimit = 0;

    bool isDeed(const std::string& name) const { return std::ranges::count(deeds, name) > 0; }
};

// The entry of a table, or its last one.
template <class Entry> const Entry& upTo(const std::vector<Entry>& table, int32_t index)
{
    return table.at(std::min(size_t(std::max(index, 0)), table.size() - 1));
}

// Every name, price and picture of a thing, for all features. What it does not know is refused.
class Catalogue : public Rules {
public:
    explicit Catalogue(const World& world);
    Catalogue(const Catalogue&) = delete;

    std::map<int32_t, Item> items;
    std::map<int32_t, Person> people;
    const Item& item(int32_t id) const;
    const Item& item(const std::string& key) const;
    const Item& stack(const std::string& uuid) const;  // as the client names what is in the bag
    const Person& person(int32_t id) const;
    const Person& person(const std::string& key) const;

    Goods goods(const Element& from, const std::string& attribute) const;  // none without the attribute
    Good good(const std::string& word) const;
    std::string name(const Good& good) const;
    std::vector<RewardSimpleInfoData> rewards(const Goods& goods) const;  // as messages show them
    PveItemInfoData drop(const Good& item, int32_t owned = 0) const;
    static Attributes stats(const Element& from, const std::string& attribute);

    // At the level, star and quality that the element names, with skills and equipment to match. For enemies too.
    Secretary secretary(const Element& from, const std::string& key) const;
    Secretary secretary(const Person& person, int32_t level, int32_t star, int32_t quality) const;
    Attributes attributes(const Secretary& secretary) const;  // all of PlayerConst
    static Attributes growth(const Person& person, int32_t star);
    Attributes stats(const Item& worn, int32_t enchantment) const;
    static Attributes stats(const Equipment& equipment, Secretary::Piece piece);
    static std::string describe(const Attributes& stats);  // "生命+200 物理攻击+12"
    int32_t battlePower(const Secretary& secretary) const;
    int32_t fragmentsNeeded(const Secretary& secretary) const;  // to hire her, or for her next star
    PveCharterInfoData unit(const Secretary& secretary) const;  // as parties and battles show her

private:
    void readRules(const Element& file);
    void readItems(const Element& file);
    void readPeople(const Element& file);
    std::map<std::string, Outfit> outfits_;
};
