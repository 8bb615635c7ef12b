/*
 * Turns the battles of the world file into messages for the client and settles how they end. The
 * constructor reads the skills of the fighters and the console's trials; waves and parties become
 * lists of Combatant, which fighter() turns into the client's records. start() sends the message
 * and keeps the hired party, the drops and the `ended` callback in the company's Fought state. The
 * client's end message takes the callback out and calls it, and a callback that calls win()
 * empties the rest of that state and pays out. So start() has to come before win(), and a new
 * start() replaces what was kept.
 */
#include "devkit/server/features/battle.h"

#include <set>

#include "features/fight/BattleConst.h"
#include "model/PlayerConst.h"

// One skill of world/battle.xml. Its strength is told in shares of what its owner is best at.
struct Battles::Art {
    struct Gift {
        PveBuffInfoData buff;
        // The part of the owner's best attribute that fighter() adds to the buff's fixed base,
        // scaled by the pace.
        double share = 0;
    };
    PveSkillInfoData skill;
    double power = 0;
    std::vector<Gift> gifts;

    void read(const Element& from, const std::map<std::string, Element>& manners);
};

namespace {

// Enemy ids are this plus 10 for each wave before theirs plus the slot, so slot 3 of the third
// wave is 1023. Six slots fit into a step of 10, which keeps the waves apart.
constexpr int32_t firstEnemyId = 1000;

// The company's last battle.
struct Fought {
    // Just those who are hired; win() trains them by these ids.
    std::vector<Long> party;
    Goods drops;
    std::function<void(Company&, const BattleEnd&)> ended;
};

// The manners that an element is `like`, then the element itself.
std::vector<Element> layersOf(const Element& from, const std::map<std::string, Element>& manners)
{
    // Layers are read in order and later ones override earlier ones. With like="a b", where a is
    // itself like c, the order is c, a, b, then the element.
    std::vector<Element> layers;
    for (const std::string& key : from.words("like")) {
        if (!manners.contains(key)) from.fail("there is no manner \"" + key + "\"");
        std::ranges::copy(layersOf(manners.at(key), manners), std::back_inserter(layers));
    }
    layers.push_back(from);
    return layers;
}

Wave readWave(const Catalogue& catalogue, const Element& from, const Element& stage, int32_t index)
{
    Wave wave;
    wave.id = from.number("id", index + 1);
    // The stage is read first, so that the wave's own place and music win.
    for (const Element& source : {stage, from}) READ(source, wave, bg, music);
    // The file counts seconds and the record milliseconds: 90 becomes 90000. Without the attribute
    // the default goes through the same division and back.
    wave.timeLimit = 1000 * from.number("seconds", wave.timeLimit / 1000);
    from.read("health", wave.monsterHpRate);
    from.read("damage", wave.monsterDpsRate);
    from.read("boss", wave.bossPosition);
    from.read("bossHealth", wave.bossHpRate);
    from.read("bossDamage", wave.bossDamageRate);
    from.read("bossSize", wave.bossSizeRate);

    // Asks the wave, then the stage, then falls back on the given value.
    const auto told = [&](const char* attribute, int32_t otherwise) {
        return from.number(attribute, stage.number(attribute, otherwise));
    };
    const std::vector<std::string> keys = from.words("enemies");
    if (keys.size() > BattleConst::MAX_ROLE_CNT) from.fail("a wave has six slots");
    const std::vector<int32_t> energies = from.numbers("energy");  // by slot; the last holds for the rest
    for (int32_t slot = 0; const std::string& key : keys) {
        if (key != "-") {
            // The person is looked up first because her own star is the default for the star.
            const Person& person = *catalogue.secretary(from, key).person;
            Combatant enemy{catalogue.secretary(person, told("level", 1), told("star", person.star), told("quality", 0)), slot};
            enemy.secretary.id = Long(uint64_t(firstEnemyId + 10 * index + slot));
            // Energy goes by slot, empty ones included: with energy="50 20", slot 0 gets 50 and
            // slots 1 to 5 get 20. Without the attribute it stays unset and fighter() keeps the
            // usual value.
            if (!energies.empty()) enemy.energy = energies[std::min(size_t(slot), energies.size() - 1)];
            wave.enemies.push_back(std::move(enemy));
        }
        // Counts "-" as well, so "rocco drake - zero" fills the slots 0, 1 and 3.
        ++slot;
    }
    return wave;
}

// The toughest stand in front.
std::vector<Combatant> bestParty(Company& company, const Catalogue& catalogue)
{
    std::vector<const Secretary*> best = company.strongest();
    // party() gives out slots in the order of the ids, so the highest hpMax lands in slots 0 to 2.
    // Equals keep the order they came in.
    std::ranges::stable_sort(best, std::greater(), [&](const Secretary* one) { return catalogue.unit(*one).hpMax; });
    std::vector<Long> ids;
    for (const Secretary* one : best) ids.push_back(one->id);
    return Battles::party(company, ids);
}

}  // namespace

Wave::Wave()
    : PveWaveInfoData{.id = 1,
                      .bg = "battle_office",
                      .music = "battle1.mp3",
                      .monsterDpsRate = 100,
                      .monsterHpRate = 100,
                      .bossPosition = -1,
                      .bossSizeRate = 125,
                      .bossDamageRate = 120,
                      .bossHpRate = 200,
                      .timeLimit = BattleConst::FIGHT_TIME}
{}

void Battles::Art::read(const Element& element, const std::map<std::string, Element>& manners)
{
    for (const Element& from : layersOf(element, manners)) {
        READ(from, skill, type, worldCd, selfCd, initialCd, skillBreak, hurtBreak, otherBreak, camp, scope, choose, priority,
             manual, mpAdd, mpUse, dmgType);
        READ(from, skill, hits, hitsInterval, hurtlag, bulletSpeed, bulletTatget, bulletTrack, bulletHit, extrigger, extriggernum,
             exeffect, exeffectvalue);
        READ(from, skill, castRes, shootRes, castEffect, bulletEffect, hitEffect, hurteffect, castSound, shootSound, hitSound,
             cutinplay);
        from.read("power", power);
    }
    // Buffs come from the element itself and not from its manners, though a buff may be `like` a
    // manner of its own. They are appended, so a skill keeps the buffs copied from its fighter.
    for (const Element& given : element.children("buff")) {
        Gift& gift = gifts.emplace_back(Gift{{.buffCamp = 3, .stack = 1}});
        for (const Element& from : layersOf(given, manners)) {
            READ(from, gift.buff, buffCamp, buffScope, buffChoose, buffBase, buffGrown, buffLast, type1, type2, effectId);
            from.read("share", gift.share);
        }
    }
}

Battles::Battles(DevServer& server, const Element& world)
    : Feature(server), pace_(world.real("pace")), everybody_(Catalogue::stats(world, "everybody"))
{
    readArts(world);
    offerTrials(world);
    on(
        CG_STAGE_BATTLE_END,
        [](Company& company, int32_t /*functionId*/, int32_t result, int32_t stars, int32_t /*power*/,
           std::vector<TowerPetInfoData> secrs, std::vector<TowerPetInfoData> esecrs) {
            // The callback is moved out before it runs: a second end message finds nothing to
            // call, and win() can reset the state without destroying the function that is calling
            // it.
            if (const auto ended = std::exchange(company.state<Fought>().ended, nullptr))
                ended(company, {result, stars, std::move(secrs), std::move(esecrs)});
        },
        towerPetLayout, towerPetLayout);
}

void Battles::readArts(const Element& world)
{
    std::map<std::string, Element> manners;
    // All manners are gathered before a fighter is read, so one may be `like` another that stands
    // further down.
    for (const Element& manner : world.children("manner")) manners[manner.text("key")] = manner;
    for (const Element& fighter : world.children("fighter")) {
        Art own;
        // The fighter's own element is the plain blow, stored first, and also the template each
        // skill starts from.
        own.read(fighter, manners);
        auto& arts = arts_[catalogue.secretary(fighter, fighter.text("key")).person->id];
        arts.push_back(std::make_shared<Art>(own));
        for (const Element& skill : fighter.children("skill")) {
            // The plain blow is counted in arts.size(), so as many skills fit as a Secretary has
            // room for, and the next one fails.
            if (arts.size() > Secretary().skills.size()) skill.fail("nobody has so many skills");
            auto art = std::make_shared<Art>(own);
            art->read(skill, manners);
            arts.push_back(std::move(art));
        }
    }
}

void Battles::offerTrials(const Element& world)
{
    std::map<std::string, Encounter> trials;
    std::string usage;
    for (const Element& from : world.children("trial")) {
        Encounter& trial =
            trials[from.text("key")] = {.waves = readWaves(catalogue, from), .drops = catalogue.goods(from, "drops")};
        // Read as if it were the tenth wave, which gives the party ids from 1090, apart from those
        // of the first nine waves.
        if (const Element party = from.child("party")) trial.party = readWave(catalogue, party, from, 9).enemies;
        trial.ended = [this](Company& company, const BattleEnd& end) {
            if (end.result == BattleConst::WIN) win(company, {.companyExp = 6, .coins = 500, .secretaryExp = 120});
        };
        usage += (usage.empty() ? "" : " or ") + from.text("key");
    }
    command("battle", usage, [this, trials](Company& company, Words& words) {
        const auto found = trials.find(words.word());
        if (found == trials.end()) throw std::invalid_argument("there is no such battle");
        // start() uses up what it gets, so a copy is fought and the trial can be called again.
        Encounter trial = found->second;
        if (trial.party.empty()) trial.party = bestParty(company, catalogue);
        start(company, std::move(trial));
    });
}

std::vector<Wave> Battles::readWaves(const Catalogue& catalogue, const Element& stage)
{
    std::vector<Wave> waves;
    for (const Element& from : stage.children("wave")) waves.push_back(readWave(catalogue, from, stage, int32_t(waves.size())));
    return waves;
}

Wave Battles::waveOf(const std::vector<const Secretary*>& bySlot)
{
    Wave wave;
    for (int32_t slot = 0; const Secretary* one : bySlot) {
        // The secretary's own id is replaced, since another company's ids could equal those of the
        // player's party. For {a, null, b} the ids are 1000 and 1002.
        if (one) wave.enemies.emplace_back(Combatant{*one, slot}).secretary.id = Long(uint64_t(firstEnemyId + slot));
        ++slot;
    }
    return wave;
}

std::vector<Combatant> Battles::party(Company& company, const std::vector<Long>& ids)
{
    require(!ids.empty(), "请先选择上阵的秘书");
    // The set drops repeated ids, so a smaller set means that someone was chosen twice.
    require(ids.size() <= BattleConst::MAX_ROLE_CNT && std::set(ids.begin(), ids.end()).size() == ids.size(), "阵容有误");
    std::vector<Combatant> party;
    for (Long id : ids) party.push_back({company.secretary(id), int32_t(party.size())});
    return party;
}

PvePetInfoData Battles::fighter(const Combatant& combatant) const
{
    const Secretary& secretary = combatant.secretary;
    const Person& person = *secretary.person;
    Attributes attributes = catalogue.attributes(secretary);
    for (const auto& [key, value] : everybody_) attributes[key] += value;
    // These replace the sum instead of adding to it, so they must follow the bonus for everybody.
    if (combatant.health) attributes[PlayerConst::HP_INIT] = *combatant.health;
    if (combatant.energy) attributes[PlayerConst::MP_INIT] = *combatant.energy;
    PvePetInfoData pet{.basePet = {catalogue.unit(secretary)}};
    pet.basePet[0].locate = combatant.slot;
    for (const auto& [key, value] : attributes) pet.petBProps.push_back({key, value});
    if (!arts_.contains(person.id)) return pet;

    const bool isMagic = attributes[PlayerConst::MAG] > attributes[PlayerConst::ATK];
    const int32_t best = isMagic ? PlayerConst::MAG : PlayerConst::ATK;
    for (size_t slot = 0; const auto& art : arts_.at(person.id)) {
        // For the plain blow this wraps round to the largest size_t, so the quality check below
        // passes it by. A skill that is still shut is skipped, but its slot is counted, so later
        // skills keep their numbers.
        const size_t learnt = slot++ - 1;  // her plain blow comes before her skills
        if (learnt < person.skills.size() && person.skills[learnt].openNeedQuality > secretary.quality) continue;
        PveSkillInfoData& skill = pet.sis.emplace_back(art->skill);
        skill.slot = int32_t(slot) - 1;
        // Person 12 with slot 2 gives the skill id 122.
        skill.id = 10 * person.id + skill.slot;
        skill.level = skill.slot == 0 ? 1 : secretary.skills[learnt];
        // Adds 0 to 900 by person and slot: person 12 in slot 1 makes 87, whose last digit gives
        // 700.
        if (!skill.manual) skill.initialCd += (person.id * 7 + combatant.slot * 3) % 10 * 100;  // not all in step
        (isMagic ? skill.mDmgRate : skill.aDmgRate) = pace_ * art->power;
        skill.grown1 = best;
        skill.value1 = 4 * art->power;
        // Taken by value, because the Art is shared by all fights and must not change.
        for (auto [buff, share] : art->gifts) {
            buff.skillId = skill.id;
            // Numbered through all the buffs of this fighter: if two came before, the next one of
            // skill 122 gets 1222.
            buff.buffId = 10 * skill.id + int32_t(pet.buffs1.size());
            // With pace 0.5, share 0.2 and a best attribute of 300, the base grows by 30.
            buff.buffBase += pace_ * share * attributes[best];
            buff.buffGrown += share * 4;
            pet.buffs1.push_back(buff);
        }
    }
    return pet;
}

StageBattle Battles::message(const Encounter& encounter) const
{
    StageBattle battle;
    for (const Combatant& one : encounter.party) battle.secrs.push_back(fighter(one));
    for (const Wave& wave : encounter.waves) {
        battle.waves.push_back(wave);
        for (const Combatant& one : wave.enemies) battle.waves.back().pets.push_back(fighter(one));
    }

    // These point into the battle's own vectors, so they are collected once the last wave and
    // enemy have been added.
    std::vector<PvePetInfoData*> carriers;  // from the last wave back
    for (PveWaveInfoData& wave : battle.waves)
        for (PvePetInfoData& pet : wave.pets) carriers.insert(carriers.begin(), &pet);
    const auto count = int32_t(carriers.size());
    // Without enemies the loop runs over an empty list, which avoids dividing by zero below.
    for (size_t next = 0; const Good& drop : count > 0 ? encounter.drops : Goods()) {
        // Adding i before dividing hands out the remainder: 10 coins among 4 fall as 2, 2, 3 and
        // 3.
        if (drop.type == CurrencyConst::COIN)
            for (int32_t i = 0; i < count; ++i) carriers[size_t(i)]->dropMoneyCnt += (drop.count + i) / count;
        if (drop.type != CurrencyConst::ITEM) continue;
        // Steps of 7 scatter the items: five carriers are served in the order 0, 2, 4, 1, 3.
        carriers[next++ * 7 % carriers.size()]->items.push_back(catalogue.drop(drop));
    }
    return battle;
}

void Battles::start(Company& company, Encounter encounter)
{
    // The message is built first, since it shares out the drops that the next line moves away.
    company.tell(GC_STAGE_BATTLE, with(message(encounter), stageBattleLayout));
    Fought& fought = company.state<Fought>() = {{}, std::move(encounter.drops), std::move(encounter.ended)};
    for (const Combatant& one : encounter.party)
        if (one.secretary.hired) fought.party.push_back(one.secretary.id);
}

void Battles::win(Company& company, const Spoils& spoils)
{
    // Emptying the state keeps a second win() from giving the same drops or training the party
    // again.
    const Fought fought = std::exchange(company.state<Fought>(), {});
    const int32_t levelBefore = company.level;
    int32_t money = spoils.coins;
    // Just the sum to tell: 500 from the spoils and 200 among the drops show as 700. The giving is
    // done below.
    for (const Good& drop : fought.drops) money += drop.type == CurrencyConst::COIN ? drop.count : 0;
    company.give(fought.drops);
    company.give({coins(spoils.coins), {CurrencyConst::COMPANY_EXP, 0, spoils.companyExp}});

    std::vector<PveCharterUpdateInfoData> updates;
    for (Long id : fought.party) {
        Secretary& secretary = company.secretary(id);
        // The old experience has to be read before train() changes it.
        const int32_t before = secretary.exp, levels = company.train(secretary, spoils.secretaryExp);
        updates.push_back({id, secretary.level, before, secretary.exp, levels});
    }
    company.tell(GC_STAGE_BATTLE_WIN, spoils.companyExp, money, company.level - levelBefore, spoils.secretaryExp,
                 with(updates, charterUpdateLayout));
}

FEATURE(Battles, "battle")
