/*
 * Answers the requests by which a secretary is improved, and the use of items from the bag. A
 * change generally runs in one order: check the conditions, take the price, alter the secretary,
 * report the deed, then tell the client the new state. Checks stand before the price so that a
 * refused request costs nothing. The records that list equipment and skills for the client, from
 * pieceOf and skillsOf, also supply the conditions and prices when an upgrade is asked for, so
 * both sides go by the same numbers.
 */
#include <algorithm>

#include "devkit/server/Feature.h"
#include "features/secr/SecrMessage.h"
#include "model/PlayerConst.h"
#include "model/SecrConst.h"
#include "model/properties.h"

namespace {

// How a secretary grows: by items, slots, ranks, stars, equipment and skills. The use of any item of the bag is here too.
class Growth : public Feature {
public:
    Growth(DevServer& server, const Element& world) : Feature(server)
    {
        READ(world, rules_, equipmentGold, skillGold, levelsPerQuality);
        // Kept in file order. Their number also sets the highest level of equipment, as pieceOf
        // works out.
        for (const Element& from : world.children("evolution")) evolutions_.push_back(catalogue.goods(from, "needs"));

        on(CG_ITEM_USE, [this](Company& company, std::string uuid, int32_t count, Long id) { use(company, uuid, count, id); });
        on(CG_SECR_DESC, [this](Company& company, Long id) { describe(company, company.secretary(id)); });
        on(CG_SECR_EQUIP_ITEM, [](Company& company, Long id, int32_t slot) { wear(company, company.secretary(id), slot); });
        on(CG_SECR_NEXT_QUALITY_ITEMS, [](Company& company, Long id) { previewRank(company, company.secretary(id)); });
        on(CG_SECR_QUALITY_UPGRADE, [this](Company& company, Long id) { raiseRank(company, company.secretary(id)); });
        on(CG_SECR_STAR_UP, [this](Company& company, Long id) { raiseStar(company, company.secretary(id)); });
        on(CG_SECR_EQUIP, [this](Company& company, Long id) { listEquipment(company, company.secretary(id)); });
        on(CG_SECR_EQUIP_UP, [this](Company& company, Long id, int32_t piece, int32_t operation) {
            improve(company, company.secretary(id), piece, operation == SecrCGMessage::EQUIP_EVOLVE);
        });
        on(CG_SECR_SKILL, [this](Company& company, Long id) { listSkills(company, company.secretary(id)); });
        on(CG_SECR_SKILL_UP,
           [this](Company& company, Long id, int32_t skill) { practise(company, company.secretary(id), skill); });
    }

private:
    static std::vector<KeyValuePairFloatData> listed(const Attributes& attributes)
    {
        std::vector<KeyValuePairFloatData> all;
        for (const auto& [key, value] : attributes) all.push_back({key, value});
        return all;
    }

    // Turns an id into an index by subtracting addresses, which works because known returns a
    // reference into the vector itself. The index then also serves the secretary's own parallel
    // list of levels.
    template <class Thing> static size_t placeOf(const std::vector<Thing>& things, int32_t id, const char* refusal)
    {
        return size_t(&known(things, id, refusal) - things.data());
    }

    void use(Company& company, const std::string& uuid, int32_t count, Long id)
    {
        const Item& item = catalogue.stack(uuid);
        require(!item.gives.empty(), "这件物品不能使用");
        // Experience goes to one secretary, so it takes another path; the id is used for nothing
        // else here.
        if (item.useGetType == CurrencyConst::SECR_EXP) return feed(company, company.secretary(id), item, count);

        company.take({pieces(item.id, count)});
        // A copy, since the original belongs to the catalogue and the counts are multiplied: 3
        // pieces that give 200 each make 600.
        Goods gifts = item.gives;
        for (Good& gift : gifts) gift.count *= count;
        if (count > 0) company.reward(gifts);
    }

    static void feed(Company& company, Secretary& her, const Item& item, int32_t count)
    {
        // Also after a refusal: the client shows where she would stand until it hears.
        const engine::Finally told([&] {
            // Runs when feed is left, by return or by exception, and reads her.exp only then: the
            // new value after training, the old one after a refusal.
            company.tell(GC_PROPERTY_INT, her.id, with(std::vector<KeyValuePairData>{{SecrConst::EXP, her.exp}}, keyValueLayout));
        });
        // A count of zero costs nothing and merely has her experience told again.
        if (count == 0) return;
        require(her.level < company.maxLevel, "秘书等级已达上限，请先提升公司等级");
        company.take({pieces(item.id, count)});
        company.train(her, item.useGetNum * count);
        company.did("train", count);
    }

    void describe(Company& company, const Secretary& her) const
    {
        Attributes shown = catalogue.attributes(her);
        // Worked on a copy of her attributes: zeros and HP_INIT are left out of what the client
        // shows.
        std::erase_if(shown, [](const auto& one) { return one.second == 0 || one.first == PlayerConst::HP_INIT; });
        company.tell(GC_SECR_DESC, her.id, her.person->desc, with(listed(shown), keyValueFloatLayout));
    }

    static void wear(Company& company, Secretary& her, int32_t slot)
    {
        // The cast turns a negative slot into a huge number, so the first test refuses it, and
        // slotState is asked only about a slot that exists.
        require(size_t(slot) < her.slots.size() && company.slotState(her, size_t(slot)) == SecrConst::SCTYPE_1, "现在还不能穿戴");
        // What a slot takes depends on her present quality: the row of the outfit is the quality,
        // the column the slot.
        company.take({pieces(her.person->outfit->ranks.at(size_t(her.quality))[size_t(slot)], 1)});
        her.slots[size_t(slot)].worn = true;
        company.did("wear");
        company.tell(GC_SECR_EQUIP_ITEM,
                     with(std::vector<SecrEquipItemInfoData>{{her.id, slot, SecrConst::SCTYPE_0}}, slotStateLayout));
    }

    static void previewRank(Company& company, const Secretary& her)
    {
        std::vector<ItemInfoData> items;
        // At the highest quality there is no next row, and the client gets an empty list.
        if (const auto& ranks = her.person->outfit->ranks; size_t(her.quality) + 1 < ranks.size())
            for (int32_t id : ranks[size_t(her.quality) + 1]) items.push_back(company.itemRecord(id));
        company.tell(GC_SECR_NEXT_QUALITY_ITEMS, her.id, with(items, itemLayout));
    }

    void raiseRank(Company& company, Secretary& her) const
    {
        // With 5 ranks the qualities run from 0 to 4: at 3 she may still rise, at 4 she is
        // refused.
        require(size_t(her.quality) + 1 < her.person->outfit->ranks.size(), "已经是最高品质");
        require(std::ranges::all_of(her.slots, &Secretary::Slot::worn), "穿齐六件物品才能进阶");
        // A lambda because it is needed twice: once before the quality changes, and again when the
        // answer is put together.
        const auto health = [&] { return int32_t(catalogue.attributes(her)[PlayerConst::HP_MAX]); };
        const int32_t oldHealth = health(), oldPower = catalogue.battlePower(her);
        ++her.quality;
        ++her.promotions;
        // The worn items are used up: the slots are empty again, and the next rank asks for a full
        // set of its own.
        her.slots = {};
        company.reached("quality", her.quality);

        std::vector<SecrSkillInfoData> opened = skillsOf(her);
        // Keeps only the skills that open at exactly the quality just reached; those opened
        // earlier are not announced again.
        std::erase_if(opened, [&](const SecrSkillInfoData& skill) { return skill.openNeedQuality != her.quality; });
        company.tell(GC_SECR_QUALITY_UPGRADE, her.id, oldHealth, health(), oldPower, catalogue.battlePower(her),
                     with(opened, secretarySkillLayout));
    }

    void raiseStar(Company& company, Secretary& her) const
    {
        using namespace PlayerConst;
        // Read before the star goes up, so limit and price are those of the present star.
        const SecrInfoData terms = company.secretaryRecord(her);
        require(her.star < terms.maxStar, "星级已满");
        const Good fragments = pieces(her.person->fragment, terms.jobNeedFrags);
        company.take({fragments, coins(terms.jobNeedMoneyCnt)});
        // The star rises inside this call. From here on, her.star - 1 is the old one.
        company.reached("star", ++her.star);

        Attributes before = Catalogue::growth(*her.person, her.star - 1), after = Catalogue::growth(*her.person, her.star);
        std::vector<SecrResultInfoData> growth;
        // Only the stronger of the two kinds of attack is shown, judged by the values after the
        // rise; on a tie it is ATK.
        for (int32_t key : {HP_MAX, after[ATK] >= after[MAG] ? ATK : MAG, DEF, MDF})
            growth.push_back({key, before[key], after[key]});
        // Both numbers are those after the rise: what the next star needs, and what is left once
        // the price was taken.
        company.tell(GC_SECR_STAR_UP, her.id, catalogue.fragmentsNeeded(her), company.owned(fragments));
        company.tell(GC_SECR_STAR_UP_RESULT, her.id, her.star - 1, her.star, with(growth, growthLayout));
    }

    SecrItemInfoData pieceOf(Company& company, const Secretary& her, size_t place) const
    {
        const Equipment& kind = her.person->outfit->equipment.at(place);
        const auto [level, quality] = her.equipment.at(place);
        // Each evolution opens one more span of levels: 4 evolutions and 10 levels per quality
        // give (4 + 1) * 10 = 50.
        const int32_t most = int32_t(evolutions_.size() + 1) * rules_.levelsPerQuality;
        // Her own level caps the piece as well. With 10 levels per quality, a piece of quality 0
        // has to evolve at level 10, since 10 >= (0 + 1) * 10. The price grows with the level: at
        // 100 gold, level 7 costs 700.
        SecrItemInfoData piece{.id = kind.id,
                               .name = kind.name,
                               .quality = quality,
                               .canUpgrade = level < std::min(her.level, most),
                               .icon = kind.icon,
                               .level = level,
                               .maxLevel = most,
                               .upgradeConsume = level * rules_.equipmentGold,
                               .rankUp = level < most && level >= (quality + 1) * rules_.levelsPerQuality,
                               .stats = listed(Catalogue::stats(kind, {level, quality}))};
        if (!piece.rankUp) return piece;
        // ownCnt holds the number needed, not the number owned.
        for (const Good& needed : upTo(evolutions_, quality))
            piece.reqItems.emplace_back(company.itemRecord(needed.id)).ownCnt = needed.count;
        return piece;
    }

    void listEquipment(Company& company, const Secretary& her) const
    {
        std::vector<SecrItemInfoData> all;
        for (size_t place = 0; place < her.equipment.size(); ++place) all.push_back(pieceOf(company, her, place));
        company.tell(GC_EQUIP_DATA_LIST, with(all, equipmentLayout));
    }

    void improve(Company& company, Secretary& her, int32_t id, bool evolves) const
    {
        const size_t place = placeOf(her.person->outfit->equipment, id, "没有这件装备");
        // Taken before anything changes; its price, quality and level are used below for the step
        // itself.
        const SecrItemInfoData piece = pieceOf(company, her, place);
        require(piece.canUpgrade, "装备等级不能超过秘书等级");
        // The request must match the state of the piece: one due to evolve refuses a plain
        // upgrade, and one not yet due refuses to evolve.
        require(evolves == bool(piece.rankUp), evolves ? "这件装备还不能进阶" : "这件装备需要先进阶");
        Goods price = evolves ? upTo(evolutions_, piece.quality) : Goods();
        // An evolution costs these coins on top of its goods.
        price.push_back(coins(piece.upgradeConsume));
        company.take(price);
        // `evolves` counts as 0 or 1. An evolution raises the level too: level 10, quality 0
        // becomes level 11, quality 1, which is no longer due.
        her.equipment[place] = {piece.level + 1, piece.quality + evolves};
        company.did("equipmentUp");
        company.tell(GC_EQUIP_DATA_LIST, with(std::vector{pieceOf(company, her, place)}, equipmentLayout));
    }

    std::vector<SecrSkillInfoData> skillsOf(const Secretary& her) const
    {
        // A copy of the person's skills, which are filled in for this secretary; place by place
        // they match her.skills, so both lists must keep the same order.
        std::vector<SecrSkillInfoData> skills = her.person->skills;
        for (size_t place = 0; place < skills.size(); ++place) {
            skills[place].level = her.skills.at(place);
            skills[place].maxLevel = her.level;
            // The price follows the present level: at 50 gold, going from level 4 to 5 costs 200.
            skills[place].upgradeNeedGold = skills[place].level * rules_.skillGold;
        }
        return skills;
    }

    void listSkills(Company& company, const Secretary& her) const
    {
        company.tell(GC_SKILLS_DATA_LIST, company.skillPoints, catalogue.skillPoints.max, company.msToSkillPoint(),
                     catalogue.skillPoints.interval, with(skillsOf(her), secretarySkillLayout));
    }

    void practise(Company& company, Secretary& her, int32_t id) const
    {
        const size_t place = placeOf(her.person->skills, id, "没有这项技能");
        // Holds the terms before the step. The answer below calls skillsOf again, for the new
        // level and the next price.
        const SecrSkillInfoData skill = skillsOf(her)[place];
        require(skill.openNeedQuality <= her.quality, "这项技能还没有解锁");
        require(skill.level < skill.maxLevel, "技能等级不能超过秘书等级");
        // Tested before the coins are taken, so a lack of points costs nothing and the count does
        // not drop below zero.
        require(company.skillPoints > 0, "技能点不足");
        company.take({coins(skill.upgradeNeedGold)});
        --company.skillPoints;
        ++her.skills[place];
        company.did("skillUp");
        company.tell(GC_SECR_SKILLUP_DATA, her.id, with(skillsOf(her)[place], secretarySkillLayout), std::vector<std::string>());
    }

    struct {
        int32_t equipmentGold = 0, skillGold = 0, levelsPerQuality = 0;
    } rules_;
    std::vector<Goods> evolutions_;
};
FEATURE(Growth, "growth")

}  // namespace
