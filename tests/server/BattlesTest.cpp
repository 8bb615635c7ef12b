/*
 * Lets teams of the server's people fight each other to check the balance, and looks up what they
 * show in the assets. The server turns an encounter into its message, getBattleData() turns that
 * into the client's data, and a Battle runs on it. Each test gets a new server and a generator
 * with a fixed seed, so the draws repeat from run to run.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <set>

#include "devkit/server/features/battle.h"
#include "engine/io/Files.h"
#include "engine/io/json.h"
#include "features/fight/Battle.h"
#include "features/fight/battleData.h"

namespace {

struct SampleFights : testing::Test {
    std::vector<const Person*> everybody() const
    {
        std::vector<const Person*> all;
        for (const auto& [id, person] : server.catalogue.people) all.push_back(&person);
        return all;
    }
    // So many, drawn by lot; the toughest in front.
    std::vector<Combatant> team(size_t count, int32_t level, int32_t star, int32_t quality)
    {
        std::vector<const Person*> people = everybody();
        // Swaps each place with one at or behind it, so the first count people are distinct. count
        // may not exceed the number of people, or the remainder would be taken by zero.
        for (size_t i = 0; i < count; ++i) std::swap(people[i], people[i + lot() % (people.size() - i)]);
        people.resize(count);
        std::ranges::stable_sort(people, std::greater(), [](const Person* one) { return one->base.at(PlayerConst::HP_MAX); });
        std::vector<Combatant> all;
        for (const Person* person : people)
            all.push_back({server.catalogue.secretary(*person, level, star, quality), int32_t(all.size())});
        return all;
    }
    Ref<Battle> fight(const std::vector<Combatant>& ours, const std::vector<Combatant>& theirs)
    {
        Encounter encounter{ours, {Wave()}};
        encounter.waves[0].enemies = theirs;
        // Searches our side only, which matters when both sides hold copies with the same ids. The
        // id asked for has to be there, as the result is dereferenced at once.
        const auto slotOf = [&](Long id) {
            return std::ranges::find(ours, id, [](auto& one) { return one.secretary.id; })->slot;
        };
        BattleData data = getBattleData(server.feature<Battles>().message(encounter), BattleConst::TYPE_PVE, slotOf, {});
        // The seed comes from the same generator as the teams, so each fight also moves the later
        // draws on.
        auto battle =
            make<Battle>(data.myRoles, data.waves, BattleSettings{.isBattleRecord = false, .hurtBreak = 15, .seed = lot()});
        battle->run();
        return battle;
    }

    DevServer server{World("devkit/server/world")};
    std::mt19937 lot{1};
};

}  // namespace

// Healers and walls can drag a fight out, so it is the middle half that counts.
TEST_F(SampleFights, AnEvenWaveLastsFifteenToFortySeconds)
{
    const struct {
        size_t count;
        int32_t level, star, quality;
    } rows[] = {{1, 1, 1, 0}, {3, 5, 1, 0}, {5, 12, 2, 1}, {6, 20, 3, 3}, {6, 36, 5, 6}, {6, 60, 5, 10}};
    for (const auto& [count, level, star, quality] : rows) {
        std::vector<int32_t> seconds;
        // Twenty frames make a second and the division rounds down: 299 frames count as 14
        // seconds, 300 as 15.
        while (seconds.size() < 24)
            seconds.push_back(fight(team(count, level, star, quality), team(count, level, star, quality))->curframes / 20);
        std::ranges::sort(seconds);
        // Of 24 sorted values, places 6 to 17 are the middle twelve, so six fights may be shorter
        // and six longer.
        EXPECT_GE(seconds[6], 15) << "level " << level;
        EXPECT_LE(seconds[17], 40) << "level " << level;
    }
}

TEST_F(SampleFights, EveryWayToGrowWinsFights)
{
    const std::pair<const char*, std::function<void(Secretary&)>> ways[] = {
        {"level", [](Secretary& one) { one.level += 6; }},
        {"star", [](Secretary& one) { one.star += 2; }},
        {"quality", [](Secretary& one) { one.quality += 3; }},
        {"skills", [](Secretary& one) { one.skills.fill(50); }},
    };
    for (const auto& [name, grow] : ways) {
        int wins = 0;
        for (int i = 0; i < 10; ++i) {
            // Both sides are the same six people, so the growth is the only difference between
            // them.
            const std::vector<Combatant> before = team(6, 20, 2, 2);
            std::vector<Combatant> after = before;
            for (Combatant& one : after) grow(one.secretary);
            wins += fight(after, before)->victoryCampPart == BattleConst::WIN;
        }
        EXPECT_GE(wins, 8) << name;
    }
}

TEST_F(SampleFights, AllThatEverybodyShowsIsInTheContent)
{
    const std::string assets = std::filesystem::absolute("devkit/content/assets/");
    std::map<std::string, std::set<std::string>> animations;
    const auto has = [&](const std::string& folder, const std::string& animation) {
        if (!animations.contains(folder)) {
            // A missing skeleton reads as an empty object: it has no animations, so a named one
            // fails while an empty name still passes.
            const auto text = engine::files::readText({engine::Root::absolute, assets + "bones/" + folder + "/skeleton.json"});
            const Value skeleton = engine::readJson(text.value_or("{}"));
            for (const Value& one : skeleton["animations"].items()) animations[folder].insert(one["name"].text());
        }
        return animation.empty() || animations[folder].contains(animation);
    };
    // "fire|hit" asks for "hit" in fire/bone.sp. Without a bar, npos + 1 wraps to 0, so "fire"
    // serves as both the folder and the animation.
    const auto hasEffect = [&](const std::string& effect) {
        return effect.empty() || has(effect.substr(0, effect.find('|')) + "/bone.sp", effect.substr(effect.find('|') + 1));
    };
    for (const Person* person : everybody()) {
        SCOPED_TRACE(person->key);
        const PvePetInfoData pet =
            server.feature<Battles>().message({{{server.catalogue.secretary(*person, 30, 3, 3)}}}).secrs[0];
        // With up to two skills, at least 3 entries have to come; with four, at least 5.
        EXPECT_GE(pet.sis.size(), 1 + std::max<size_t>(person->skills.size(), 2));
        EXPECT_EQ(std::ranges::count(pet.sis, 1, &PveSkillInfoData::manual), 1);
        for (const PveBuffInfoData& buff : pet.buffs1) EXPECT_TRUE(hasEffect(buff.effectId)) << buff.effectId;
        for (const PveSkillInfoData& skill : pet.sis) {
            for (const std::string& action : {skill.castRes, skill.shootRes}) EXPECT_TRUE(has("people.shared", action)) << action;
            for (const std::string& effect : {skill.castEffect, skill.bulletEffect, skill.hitEffect, skill.hurteffect})
                EXPECT_TRUE(hasEffect(effect)) << effect;
            // An empty name leaves the path of the sound folder itself, so a skill may go without
            // a sound.
            for (const std::string& sound : {skill.castSound, skill.shootSound, skill.hitSound})
                EXPECT_TRUE(std::filesystem::exists(assets + "update/zh_CN/sound/" + sound)) << sound;
        }
    }
}
