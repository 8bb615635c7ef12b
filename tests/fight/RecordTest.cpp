/*
 * Fights are turned into compressed records and read back, and hand-written JSON is read the same
 * way to see what the reader refuses, drops or repairs. The first tests go from a sample battle
 * through fightArena() or a Battle to report bytes, then compare the parsed report with the fight
 * it came from. The later ones go through read(), which packs a JSON text so that a test can spell
 * out a record. Fixed seeds keep the fights repeatable.
 */
#include <gtest/gtest.h>

#include "devkit/server/sampleBattle.h"
#include "engine/base/log.h"
#include "engine/io/json.h"
#include "features/fight/arena.h"

namespace {

using Report = BattleReportDataParse;

// The last line logged since read() was first called. It outlives a single call, so a test that
// looks at it has to clear it first.
std::string lastLog;

// Gives nothing when the record is refused. The log hook stays installed after the call.
std::optional<Report> read(std::string_view json)
{
    engine::setLog([](const std::string& line) { lastLog = line; });
    return Report::analysisBattleReport(engine::deflate(engine::asBytes(json)));
}

// Ids count from 1 and slots from 0, so id 1 stands in slot 0. Only the low half of the id counts.
int32_t slotOfId(Long id) { return int32_t(id.low()) - 1; }

}  // namespace

TEST(Record, WhatIsWrittenIsRead)
{
    StageBattle message = sampleBattle(10000);
    // The copy is made before the waves are cut, so that they can differ: two units in the first
    // and one in the second.
    message.waves.push_back(message.waves.front());
    message.waves.back().pets.resize(1);
    message.waves.front().pets.resize(2);
    PveItemInfoData item;
    // Quotes, a line break and letters outside ASCII have to survive both the writing and the
    // reading of the JSON.
    item.name = "Sofa \"A\"\n沙发";
    item.dropCnt = 3;
    message.waves.front().pets.front().items = {item};
    CompanyInfoData ours, theirs;
    ours.name = "One";
    theirs.level = 7;
    BattleSettings settings;
    settings.seed = 3;
    auto result = fightArena(message, slotOfId, ours, theirs, settings);
    auto report = Report::analysisBattleReport(result->reportBytes);
    ASSERT_TRUE(report);
    EXPECT_EQ(report->battleType, BattleConst::TYPE_ARENA);
    EXPECT_EQ(report->timeLimit, 90000);
    EXPECT_EQ(report->company1.name + report->map + report->music, "OneMap_1Battle.mp3");
    EXPECT_EQ(report->company2.level, 7);
    ASSERT_EQ(report->team1.size(), 1u);
    ASSERT_EQ(report->team2.size(), 2u);
    EXPECT_EQ(report->team1[0].size(), 6u);
    const FighterData& first = report->team2[0][0];
    EXPECT_EQ(first.items[0].name, item.name);
    EXPECT_EQ(first.items[0].dropCnt, 3);
    EXPECT_EQ(first.dict[PlayerConst::HP_MAX], 10000);
    EXPECT_EQ(first.skills[1].bulletTrack, "20,-80|60,-40");
    // The value has passed through a float: 0.2f widened to double is about 0.200000003, so a
    // comparison with 0.2 would fail.
    EXPECT_EQ(first.skills[1].hurtDelay, double(0.2f));
    // Waves count from 1 and entry 0 stays empty, so two waves make three lists.
    ASSERT_EQ(report->recordInfoList.size(), 3u);
    EXPECT_TRUE(report->recordInfoList[0].empty());
    // Frames start again at 0 with the second wave; they don't run on from the first.
    EXPECT_EQ(report->recordInfoList[2].front().f, 0);
    EXPECT_EQ(report->resultInfo->result, result->result);
    ASSERT_EQ(report->dataCompares[0].size(), 6u);
    EXPECT_EQ(report->dataCompares[0][0], result->dataComparePets1[0].totalHurt);
}

TEST(Record, WithoutAnOpponentItsPlacesAreEmptyTexts)
{
    auto result = fightArena(sampleBattle(100), slotOfId, {}, {}, {.seed = 3});
    // The raw JSON is unpacked here, because the parsed report could not tell an empty text from a
    // missing entry. The second argument limits the unpacked size to 1 MiB.
    Value header = engine::readJson(engine::asText(engine::inflate(result->reportBytes, 1 << 20)))["6"];
    for (int at = 6; at <= 9; ++at) EXPECT_EQ(header[at], Value("")) << at;
}

TEST(Record, ALongFightFirstLosesWhatNobodySees)
{
    // An energy event counts as unseen when it belongs to the second side, whose positions start
    // at 6, or when its amount is 0.
    auto isUnseen = [](int32_t action, const Value& arguments) {
        return action == RecordKeys::ACTION_MP && (arguments[0].integer() >= 6 || arguments[1].number() == 0);
    };
    for (bool isLong : {true, false}) {
        BattleData data = getBattleData(isLong ? sampleBattle() : sampleBattle(2000), BattleConst::TYPE_ARENA, slotOfId, {});
        Battle battle(data.myRoles, data.waves, {.seed = 7});
        battle.run();
        const Value fought = engine::readJson(battle.events().text(battle.events().size()))[1];
        size_t kept = 0;
        // A short fight must keep each event, a long one those that are not unseen.
        for (const Value& event : fought.items()) kept += !isLong || !isUnseen(event["a1"].integer(), event["a2"]);

        auto report = Report::analysisBattleReport(Report::getReportBinary(battle, {}, {}));
        const std::vector<RecordInfo>& events = report->recordInfoList[1];
        EXPECT_EQ(events.size(), kept);
        // The short fight must still contain an unseen event. Otherwise the long one could pass
        // merely because such events never came up.
        EXPECT_EQ(std::ranges::none_of(events, [&](auto& event) { return isUnseen(event.a1, event.a2); }), isLong);
    }
}

TEST(Record, ALongFightLosesItsLastEvents)
{
    BattleSettings settings;
    settings.seed = 3;
    StageBattle message = sampleBattle();
    for (PvePetInfoData& pet : message.secrs) {
        // With cooldowns this short one side acts far more often, which fills the record beyond
        // what leaving out unseen events can save.
        for (PveSkillInfoData& skill : pet.sis) skill.worldCd = skill.selfCd = 500;
    }
    auto result = fightArena(message, slotOfId, {}, {}, settings);
    EXPECT_LE(result->reportBytes.size(), Report::maxBytes);
    // The lower bound catches a cut that throws away much more than it has to.
    EXPECT_GT(result->reportBytes.size(), Report::maxBytes * 9 / 10);
    auto report = Report::analysisBattleReport(result->reportBytes);
    ASSERT_TRUE(report);
    EXPECT_EQ(report->resultInfo->result, result->result);
    EXPECT_GT(report->recordInfoList[1].size(), 1000u);
}

TEST(Record, HostileRecords)
{
    for (const char* bad : {"", "{", "[]", "{}", R"({"0":["1.0"]})", R"({"0":["2.0"],"1":[[]],"2":[[]]})",
                            R"({"0":["1.0"],"1":[],"2":[[]]})", R"({"0":["1.0"],"1":[[]],"2":{"0":[]}})"}) {
        // Cleared each time, so that the message of an earlier row can't pass for one about this
        // row.
        lastLog.clear();
        EXPECT_FALSE(read(bad)) << bad;
        EXPECT_FALSE(lastLog.empty()) << bad;
    }
    // Deep nesting here and nine megabytes of blanks below: both pack into very little and must be
    // refused all the same.
    EXPECT_FALSE(read(std::string(100000, '[')));
    EXPECT_FALSE(read("[" + std::string(9u << 20, ' ') + "]"));
    EXPECT_FALSE(Report::analysisBattleReport(engine::asBytes("no zlib")));

    // A unit with more skills than anybody has: a few kilobytes could unpack to gigabytes of them.
    std::string skills = "[]";
    for (int i = 0; i < 1000; ++i) skills += ",[]";
    auto skilled = read(R"({"0":["1.0"],"1":[[{"1":[)" + skills + R"(]}]],"2":[[]]})");
    ASSERT_TRUE(skilled);
    // The surplus skills are dropped, but the unit and its record are still accepted.
    EXPECT_LT(skilled->team1[0][0].skills.size(), 100u);

    // Who has no slot, what happened to nobody, and what happens never.
    auto report = read(R"({"0":["1.0"],"1":[[{"0":[2]},{"0":[6]},{"0":[-1]},7]],"2":[[{"0":[0]}],[]],
        "3":[null,null,[{"f":1,"a1":5,"a2":[2,5]},{"f":1,"a1":5,"a2":[6,5]},{"f":1,"a1":4,"a2":[2,9]},
                        {"f":1e300,"a1":5,"a2":[2]},{"f":-4,"a1":5,"a2":[2]},{"f":1,"a1":5,"a2":{}},"x"],[{"f":1}]]})");
    ASSERT_TRUE(report);
    // Slots run from 0 to 5, so the units at 6 and -1 are dropped and the one in slot 2 stays.
    ASSERT_EQ(report->team1[0].size(), 2u);  // 7 is a unit of which nothing is told
    // The second side has two waves, which makes three lists with the empty entry 0. The fourth
    // list of the record belongs to no wave and is dropped.
    ASSERT_EQ(report->recordInfoList.size(), 3u);
    EXPECT_TRUE(report->recordInfoList[1].empty());
    EXPECT_FALSE(report->resultInfo);
}

TEST(Record, AReplayAimsAtSomebodyAndEndsInTime)
{
    // Wraps the events in a record with one unit on each side, at positions 2 and 11 (slot 5 of
    // the second side, plus 6). It answers the events kept for the first wave.
    auto eventsOf = [](const std::string& timeLimit, const std::string& events) {
        return read(R"({"0":["1.0"],"1":[[{"0":[2]}]],"2":[[{"0":[5]}]],"6":[2,)" + timeLimit + R"(],"3":[null,[)" + events +
                    "]]}")
            ->recordInfoList[1];
    };
    std::string shot;
    engine::writeJson(shot, eventsOf("90000", R"({"f":1,"a1":1,"a2":[77,2,[11,12,-1,2],[99]]})").at(0).a2);
    // Nobody stands at 12, -1 or 99, so these leave the target lists. A list that loses all its
    // targets stays as an empty one.
    EXPECT_EQ(shot, "[77,2,[11,2],[]]");

    // A cooldown falls by 50 ms a tick, and by that measure 90000 ms are 1800 ticks. Tick 2003 is
    // past the end but near enough for a late hit, tick 3000 is not.
    struct {
        const char *why, *timeLimit, *tick;
        size_t kept;
    } rows[] = {
        {"a projectile that was under way when the time ran out", "90000", "2003", 1},
        {"long after that", "90000", "3000", 0},
        {"the time limit is the other player's word as well", "2000000000", "100000", 0},
    };
    for (auto& row : rows)
        EXPECT_EQ(eventsOf(row.timeLimit, R"({"a1":5,"a2":[2,5],"f":)" + std::string(row.tick) + "}").size(), row.kept)
            << row.why;
}
