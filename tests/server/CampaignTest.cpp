/*
 * Plays chosen parties against stages of the campaign to check that growth decides how far they
 * get; a second test checks where materials drop. Parties come from named people or from Ann's own
 * company and are put into slots by lineUp(). wins() then plays each over a fixed row of seeds, so
 * the results repeat.
 */
#include "devkit/server/features/campaign.h"

#include <gtest/gtest.h>

#include <set>

#include "devkit/paths.h"
#include "features/fight/Battle.h"
#include "features/fight/battleData.h"

namespace {

struct SampleCampaign : testing::Test {
    static constexpr int TRIES = 4;

    std::vector<Combatant> team(const std::vector<std::string>& keys, int32_t level, int32_t star, int32_t quality) const
    {
        std::vector<Secretary> all;
        for (const std::string& key : keys) {
            all.push_back(server.catalogue.secretary(server.catalogue.person(key), level, star, quality));
            // Counts from 1. wins() finds a slot by this id, so two members may not share one.
            all.back().id = Long(uint64_t(all.size()));
        }
        return lineUp(all);
    }
    std::vector<Combatant> annsTeam()
    {
        std::vector<Secretary> all;
        for (const Secretary* one : server.find("ann")->strongest()) all.push_back(*one);
        return lineUp(all);
    }
    // As the one-key fill places them.
    static std::vector<Combatant> lineUp(std::vector<Secretary> all)
    {
        // Stable, so people of the same type keep the order they were given in; slots are then
        // dealt from 0.
        std::ranges::stable_sort(all, {}, [](const Secretary& one) { return one.person->type; });
        std::vector<Combatant> party;
        for (const Secretary& one : all) party.push_back({one, int32_t(party.size())});
        return party;
    }
    int wins(const std::vector<Combatant>& party, int32_t stage, bool castsUltimates)
    {
        // One message and one set of data serve all the tries, which differ only in their seed.
        const StageBattle message = server.feature<Battles>().message({party, server.feature<Campaign>().stage(stage).waves});
        const auto slotOf = [&](Long id) {
            return std::ranges::find(party, id, [](auto& one) { return one.secretary.id; })->slot;
        };
        const BattleData data = getBattleData(message, BattleConst::TYPE_PVE, slotOf, {});
        int won = 0;
        for (uint64_t seed = 1; seed <= TRIES; ++seed) {
            const auto battle = make<Battle>(data.myRoles, data.waves,
                                             BattleSettings{.type = BattleConst::TYPE_PVE,
                                                            .isBattleRecord = false,
                                                            .isAuto = castsUltimates,
                                                            .isFirstTimeLimitForAll = false,
                                                            .hurtBreak = 15,
                                                            .seed = seed});
            battle->run();
            won += battle->victoryCampPart == BattleConst::WIN;
        }
        return won;
    }

    DevServer server{World(paths::world())};
};

}  // namespace

TEST_F(SampleCampaign, GrowingThePartyMatters)
{
    const auto first = team({"lan", "mika", "finn"}, 1, 1, 0), ann = annsTeam();
    const auto grown = team({"lan", "victor", "elena", "priya", "ingrid", "kofi"}, 45, 4, 6);
    // For the first party and for Ann's, victories are demanded without ultimates and defeats with
    // them, so each claim is made under the harder condition.
    EXPECT_EQ(wins(first, 1, false), TRIES);
    EXPECT_EQ(wins(first, 8, true), 0);
    EXPECT_EQ(wins(ann, 12, false), TRIES);
    EXPECT_EQ(wins(ann, 24, true), 0);
    EXPECT_EQ(wins(grown, 24, true), TRIES);
    EXPECT_GT(wins(grown, 112, true), 0);
}

TEST_F(SampleCampaign, EveryFragmentAndIngredientDropsOnAKeyStage)
{
    // Collects the fragments of people and the ingredients that have no recipe of their own. A
    // part that is itself made from parts is left out; its ingredients are met when the loop comes
    // to it.
    std::set<int32_t> needed;
    for (const auto& [id, person] : server.catalogue.people)
        if (person.fragment != 0) needed.insert(person.fragment);
    for (const auto& [id, item] : server.catalogue.items)
        for (const Good& part : item.parts)
            if (server.catalogue.item(part.id).parts.empty()) needed.insert(part.id);
    for (int32_t id : needed) {
        const ItemInfoData item = server.find("ann")->itemRecord(id);
        // Without this, an item with no source at all would pass the loop below unchecked.
        ASSERT_FALSE(item.stageSis.empty()) << item.name;
        for (const auto& source : item.stageSis) EXPECT_TRUE(server.feature<Campaign>().stage(source.stageId).keyStage);
    }
}
