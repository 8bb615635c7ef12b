/*
 * Turns a fought battle into a packed JSON record and such a record back into data for a replay.
 * Writing builds everything but the events once, then adds events and packs, with fewer each time,
 * until both size limits are met. Reading unpacks up to a limit, checks the version and line-ups,
 * and drops units and events that have no valid place. BattleReport relies on that when it uses
 * slots as indexes. Most data is stored as plain lists without names, so the order of fields is
 * the format itself.
 */
#include "features/fight/BattleReportDataParse.h"

#include <algorithm>

#include "engine/base/log.h"
#include "engine/io/json.h"
#include "features/fight/Battle.h"

using namespace RecordKeys;

namespace {

// The reader accepts exactly this text, so a change here makes all records written before
// unreadable.
constexpr const char* version = "1.0";
constexpr size_t maxText = 8u << 20;  // unpacked
// 12.5 seconds of battle time.
constexpr int32_t lateTicks = 250;    // after the time is up, until the slowest projectile has arrived
// A longer text is read as empty, not cut.
constexpr size_t longestText = 1000;
constexpr size_t mostEntries = 30;  // waves, units, skills, items: a few kilobytes can unpack to millions

// The fields of the record's lists, in their order. The writer and the reader go by the same.
constexpr auto baseDataKeyList = [](auto&& list, auto& unit) {
    // A field's place is its only name. One inserted in the middle shifts all behind it, and
    // records already written under the same version would be read into the wrong fields.
    list(unit.locate, unit.scale, unit.res, unit.quality, unit.star, unit.name, unit.audRes, unit.icon, unit.level, unit.type);
};
constexpr auto skillKeyList = [](auto&& list, auto& skill) {
    list(skill.id, skill.bulletSpeed, skill.bulletTatget, skill.bulletTrack, skill.bulletBehavior, skill.castRes, skill.shootRes,
         skill.castEffect, skill.shootEffect, skill.bulletEffect, skill.hitEffect, skill.castSound, skill.shootSound,
         skill.bulletSound, skill.hitSound, skill.cutinPlay, skill.shootDelay, skill.hurtDelay, skill.hurtEffect);
};
// Stored by place as well, so the order counts. No other attributes are recorded; the events
// already tell what those led to.
constexpr int32_t prop2KeyList[] = {PlayerConst::HP_INIT, PlayerConst::HP_MAX, PlayerConst::MP_INIT, PlayerConst::MP_MAX};
constexpr auto itemKeyList = [](auto&& list, auto& item) {
    list(item.name, item.desc, item.icon, item.quality, item.reqLevel, item.sellType, item.sellCnt, item.dropCnt);
};
constexpr auto companyKeyList = [](auto&& list, auto& company) {
    list(company.name, company.icon, company.border, company.level);
};

struct ListWriter {
    Value list = Value::list();
    // A fold over the comma runs from left to right, so the list gets the fields in the order they
    // are named.
    template <class... Fields> void operator()(const Fields&... fields) { (list.push(fields), ...); }
};

struct ListReader {
    // Only a reference: the list must be a value that outlives the reader.
    const Value& list;
    int32_t at = 0;
    // The place moves on with each field and is kept between calls, so one reader can take a long
    // list in several steps, as parse() does with the battle's info.
    template <class... Fields> void operator()(Fields&... fields) { (read(list[at++], fields), ...); }

    static void read(const Value& value, int32_t& field) { field = value.integer(); }
    static void read(const Value& value, std::string& field) { field = BattleReportDataParse::textOf(value); }
    // JSON numbers can overflow to infinity when read; such a value becomes 0 here.
    static void read(const Value& value, double& field) { field = std::isfinite(value.number()) ? value.number() : 0; }
};

template <class Record, class KeyList> Value toList(const Record& record, KeyList keys)
{
    ListWriter writer;
    keys(writer, record);
    return writer.list;
}

template <class Record, class KeyList> void fromList(const Value& list, Record& record, KeyList keys)
{
    keys(ListReader{list}, record);
}

std::string key(int32_t section) { return std::to_string(section); }

std::span<const Value> entries(const Value& list)
{
    std::span<const Value> all = list.items();
    // Only a view of the first entries, so the list has to live as long as it is used.
    return all.first(std::min(all.size(), mostEntries));
}

Value recordFighter(const FighterData& unit)
{
    Value skills = Value::list(), props = Value::list(), items = Value::list();
    for (const SkillData& skill : unit.skills) skills.push(toList(skill, skillKeyList));
    for (int32_t prop : prop2KeyList) props.push(unit.dict[prop]);
    for (const PveItemInfoData& item : unit.items) items.push(toList(item, itemKeyList));
    Value fighter = Value::map({{key(BATTLE_FIGHTER_BASEDATA), toList(unit, baseDataKeyList)},
                                {key(BATTLE_FIGHTER_SKILL), skills},
                                {key(BATTLE_FIGHTER_PROP2), props}});
    if (!unit.items.empty()) fighter.set(key(BATTLE_FIGHTER_ITEM), items);
    return fighter;
}

Value recordTeam(const std::vector<FighterData>& lineUp)
{
    Value team = Value::list();
    for (const FighterData& unit : lineUp) team.push(recordFighter(unit));
    return team;
}

// By slot, as far as somebody stood there.
Value recordDataCompare(const Battle& battle, int32_t camp)
{
    std::vector<Value> totals;
    for (const Fighter* fighter : battle.getAllBattleFighters(camp)) {
        // Grown only as far as needed: fighters in slots 0 and 4 give five entries, with 1 to 3
        // left without a value.
        if (totals.size() <= size_t(fighter->pos)) totals.resize(size_t(fighter->pos) + 1);
        totals[size_t(fighter->pos)] = fighter->totalHurt;
    }
    return Value::list(std::move(totals));
}

Value recordBattleBaseInfo(const Battle& battle, const CompanyInfoData& company1, const std::optional<CompanyInfoData>& company2)
{
    // The time limit, background and music of the first wave are recorded for the whole battle.
    const WaveInfoData& wave = battle.waves().front();
    ListWriter info;
    info(battle.settings().type, wave.timeLimit);
    companyKeyList(info, company1);
    // Four blanks stand in for a missing second company, one for each of its fields. Without them
    // the background, at index 10, and the music, at 11, would be read from the wrong places.
    if (company2)
        companyKeyList(info, *company2);
    else
        info("", "", "", "");
    info(wave.bg, wave.music);
    return info.list;
}

struct Packed {
    Bytes bytes;
    double room;  // the share of it that fits
};

Packed pack(const std::string& frame, const RecordEvents& events, size_t count)
{
    // The frame comes without its closing brace, which is added here behind the events.
    const std::string text = frame + events.text(count) + "}";
    Bytes bytes = engine::deflate(engine::asBytes(text), 9);
    // The tighter of the two limits decides. A packed size of twice maxBytes gives 0.5, and 1 or
    // more means that it fits. The text has its own limit because the reader refuses to unpack
    // more than that, however small the packed bytes are.
    double room = std::min(double(BattleReportDataParse::maxBytes) / double(bytes.size()), double(maxText) / double(text.size()));
    return {std::move(bytes), room};
}

FighterData getFighter(const Value& fighter)
{
    FighterData unit;
    fromList(fighter[key(BATTLE_FIGHTER_BASEDATA)], unit, baseDataKeyList);
    for (const Value& list : entries(fighter[key(BATTLE_FIGHTER_SKILL)]))
        fromList(list, unit.skills.emplace_back(), skillKeyList);
    for (int32_t at = 0; int32_t prop : prop2KeyList) unit.dict.set(prop, fighter[key(BATTLE_FIGHTER_PROP2)][at++].number());
    for (const Value& list : entries(fighter[key(BATTLE_FIGHTER_ITEM)])) fromList(list, unit.items.emplace_back(), itemKeyList);
    return unit;
}

std::vector<std::vector<FighterData>> getTeam(const Value& team)
{
    std::vector<std::vector<FighterData>> lineUps;
    for (const Value& lineUp : entries(team)) {
        // Added even if none of its units turns out valid, so that later waves keep their numbers
        // and stay matched with their events.
        lineUps.emplace_back();
        for (const Value& fighter : entries(lineUp)) {
            FighterData unit = getFighter(fighter);
            // BattleReport uses the slot as an index into its field without checking it again, so
            // a unit with any other number must not get through.
            if (BattleConst::isSlot(unit.locate)) lineUps.back().push_back(std::move(unit));
        }
    }
    return lineUps;
}

// Whether somebody stood where the event happened.
bool isHeld(const RecordInfo& event, const std::vector<FighterData>& ours, const std::vector<FighterData>& theirs)
{
    // Place 8 is slot 2 of the other side. A negative place or one above 11 needs no test of its
    // own: it matches no unit, since getTeam() kept only slots 0 to 5.
    int32_t pos = event.globalPos();
    const std::vector<FighterData>& side = pos < BattleConst::MAX_ROLE_CNT ? ours : theirs;
    if (&side == &theirs) pos -= BattleConst::MAX_ROLE_CNT;
    return std::any_of(side.begin(), side.end(), [&](const FighterData& unit) { return unit.locate == pos; });
}

// A shot's skill and shooter, then those of each projectile's targets that are places of the field.
Value withKnownTargets(const Value& shot)
{
    // The first two entries are put in even if the shot was stored shorter, so what reads it later
    // can skip them blindly.
    Value known = Value::list({shot[0], shot[1]});
    for (size_t projectile = 2; projectile < shot.size(); ++projectile) {
        const Value aimedAt = shot[projectile];
        Value targets = Value::list();
        for (const Value& target : aimedAt.items()) {
            if (BattleConst::isGlobalPos(target.integer())) targets.push(target.integer());
        }
        // A projectile left without targets keeps an empty list, which the replay skips. Whether
        // somebody still stands at a target is found out only when the shot is played.
        known.push(targets);
    }
    return known;
}

std::vector<RecordInfo> getEvents(const Value& wave, int32_t timeLimit, const std::vector<FighterData>& ours,
                                  const std::vector<FighterData>& theirs)
{
    // A limit of 90000 ms allows 1800 ticks and 250 more, so events up to tick 2050 are kept. The
    // clamp keeps an absurd limit from stretching this.
    const int32_t lastTick = std::clamp(timeLimit, 0, BattleConst::LONGEST_FIGHT) / BattleConst::ACT_TIME + lateTicks;
    std::vector<RecordInfo> events;
    for (const Value& stored : wave.items()) {
        RecordInfo event{stored["f"].integer(), stored["a1"].integer(), stored["a2"]};
        if (event.f < 0 || event.f > lastTick || !isHeld(event, ours, theirs)) continue;
        if (event.a1 == ACTION_BULLET) event.a2 = withKnownTargets(event.a2);
        events.push_back(std::move(event));
    }
    return events;
}

BattleReportDataParse parse(const Value& report)
{
    BattleReportDataParse parsed;
    if (report[key(BATTLE_VERSION)][0].text() != version) throw std::runtime_error("it has an unknown version");
    parsed.team1 = getTeam(report[key(BATTLE_TEAM1_RECORD)]);
    parsed.team2 = getTeam(report[key(BATTLE_TEAM2_RECORD)]);
    // Past this point both teams have at least one line-up, which front() below and the replay's
    // first wave depend on.
    if (parsed.team1.empty() || parsed.team2.empty()) throw std::runtime_error("it has no line-ups");

    // Kept in a variable because the reader refers to it through all the calls that follow.
    const Value info = report[key(BATTLE_INFO_RECORD)];
    ListReader reader{info};
    reader(parsed.battleType, parsed.timeLimit);
    companyKeyList(reader, parsed.company1);
    companyKeyList(reader, parsed.company2);
    reader(parsed.map, parsed.music);

    const Value waves = report[key(BATTLE_ROUND_RECORD)];
    // Entry 0 is unused, hence the 1 more. Three line-ups allow four entries, and events of waves
    // beyond the line-ups are left out, so each wave kept has units to play with.
    parsed.recordInfoList.resize(std::min(waves.size(), parsed.team2.size() + 1));
    for (size_t wave = 1; wave < parsed.recordInfoList.size(); ++wave)
        parsed.recordInfoList[wave] =
            getEvents(waves[int64_t(wave)], parsed.timeLimit, parsed.team1.front(), parsed.team2[wave - 1]);

    const Value result = report[key(BATTLE_RESULT_RECORD)];
    // A record without a result is still accepted; resultInfo then stays unset.
    if (!result.isNone()) {
        parsed.resultInfo.emplace();
        ListReader{result}(parsed.resultInfo->type, parsed.resultInfo->stageName, parsed.resultInfo->result);
    }
    for (int32_t side : {0, 1}) {
        for (const Value& total : entries(report[key(BATTLE_DATACOMPARE_RECORD)][side]))
            ListReader::read(total, parsed.dataCompares[size_t(side)].emplace_back());
    }
    return parsed;
}

}  // namespace

int32_t RecordInfo::globalPos() const
{
    // In these three the first entry is an id, of the effect or of the skill, and the place comes
    // second. In all others the place comes first.
    return a2[a1 == ACTION_EFFET || a1 == ACTION_BULLET || a1 == ACTION_REMOVE_BUFF ? 1 : 0].integer();
}

std::string BattleReportDataParse::textOf(const Value& stored)
{
    std::string text = stored.text();
    return text.size() <= longestText ? text : "";
}

Bytes BattleReportDataParse::getReportBinary(const Battle& battle, const CompanyInfoData& company1,
                                             const std::optional<CompanyInfoData>& company2)
{
    Value team2 = Value::list();
    for (const WaveInfoData& wave : battle.waves()) team2.push(recordTeam(wave.pets));
    Value report = Value::map({
        {key(BATTLE_VERSION), Value::list({version})},
        {key(BATTLE_TEAM1_RECORD), Value::list({recordTeam(battle.myRoles())})},
        {key(BATTLE_TEAM2_RECORD), team2},
        {key(BATTLE_RESULT_RECORD), Value::list({battle.settings().type, nullptr, battle.victoryCampPart})},
        {key(BATTLE_DATACOMPARE_RECORD),
         Value::list({recordDataCompare(battle, BattleConst::CAMP_PART1), recordDataCompare(battle, BattleConst::CAMP_PART2)})},
        {key(BATTLE_INFO_RECORD), recordBattleBaseInfo(battle, company1, company2)},
    });
    std::string frame;
    engine::writeJson(frame, report);
    // Opens the finished object again: its closing brace becomes a comma, the events' key follows,
    // and pack() adds the events and a new brace. So the line-ups are written only once, however
    // many attempts it takes.
    frame.back() = ',';
    frame += "\"" + key(BATTLE_ROUND_RECORD) + "\":";

    // Everything is tried first; only if that is too long are the events reduced to the shown
    // ones, and then in number.
    if (Packed whole = pack(frame, battle.events(), battle.events().size()); whole.room >= 1) return whole.bytes;
    const RecordEvents shown = battle.events().shownOnly();
    for (size_t count = shown.size();;) {
        Packed packed = pack(frame, shown, count);
        if (packed.room >= 1) return packed.bytes;
        if (count == 0) break;
        // Of 1000 events with room for 0.8, the next attempt takes 800. With 0.9999 the product
        // would still be 999, but the other bound makes sure of a smaller count each time, so the
        // loop ends at 0 at the latest.
        count = std::min(count - 1, size_t(double(count) * packed.room));
    }
    engine::log("a battle's line-ups are too long for a record");
    // Empty bytes tell the caller that not even a record without events would fit.
    return {};
}

std::optional<BattleReportDataParse> BattleReportDataParse::analysisBattleReport(std::span<const uint8_t> bytes)
{
    try {
        // The limit holds while unpacking, so a small input can't grow past 8 MiB of text.
        BattleReportDataParse parsed = parse(engine::readJson(engine::asText(engine::inflate(bytes, maxText))));
        // The packed bytes are kept next to what was read from them, so the record can be handed
        // on without being written anew.
        parsed.reportObj.assign(bytes.begin(), bytes.end());
        // Only errors of this kind turn into an empty answer; an exception of another kind goes on
        // to the caller.
        return parsed;
    } catch (const std::runtime_error& error) {
        engine::log(std::string("a battle record can't be read: ") + error.what());
        return std::nullopt;
    }
}

std::vector<DataCompare> compareData(const Battle& battle, int32_t camp)
{
    std::vector<DataCompare> all;
    // Rows are numbered in the order of this list, those standing before the fallen, and not by
    // slot as in BattleReport::compareData().
    for (const Fighter* fighter : battle.getAllBattleFighters(camp))
        all.push_back({fighter->data, int32_t(all.size()), fighter->totalHurt});
    return all;
}
