/*
 * Carries out battle commands that come as separate words. The harness commands go to one shared
 * BattleMainNew, "ls" sends a text dump of a fighter back through TestMain, and pause and start
 * act on the clock of the battle in progress. Words that match no command are ignored.
 */
#include "features/console/BattleTest.h"

#include "core/mvc/registry.h"
#include "features/battle/BattleView.h"
#include "features/console/BattleMainNew.h"
#include "features/console/TestMain.h"

namespace {

std::string dumpEntry(const std::string& name, const Value& value) { return name + ":" + value.text() + " , "; }

std::string dumpAttributes(const FighterAttributes& dict)
{
    std::string text;
    // Both end keys are included. NaN marks an attribute without a value, which is left out of the
    // dump.
    for (int32_t key = PlayerConst::HP_MAX; key <= PlayerConst::HP_INIT; ++key)
        if (!std::isnan(dict[key])) text += dumpEntry(toText(key), dict[key]);
    return text;
}

std::string dumpBuffs(const Fighter& fighter)
{
    std::string text;
    for (const Ref<Buff>& running : fighter.buffList) {
        const BuffData& buff = running->data;
        text += dumpEntry("id", buff.id) + dumpEntry("skillId", buff.skillId) + dumpEntry("type", buff.type) +
                dumpEntry("type2", buff.type2) + dumpEntry("effect", buff.effect) + dumpEntry("buffGrown", buff.buffGrown) +
                dumpEntry("baseNum", buff.baseNum) + dumpEntry("dur", buff.dur) + dumpEntry("isCover", buff.isCover) +
                dumpEntry("camp", buff.camp) + dumpEntry("range", buff.range) + dumpEntry("rule", buff.rule) + "\r\n";
    }
    return text;
}

// Gives null when there is no battle or the slot is out of range, which toFighterString() answers
// with "Null". Every camp but CAMP_PART1 is looked up among the monsters.
const Fighter* fighterAt(int32_t camp, int32_t slot)
{
    const Ref<Battle>& battle = View::battle().battle;
    if (!battle || !BattleConst::isSlot(slot)) return nullptr;
    return (camp == BattleConst::CAMP_PART1 ? battle->fighters : battle->monsters)[size_t(slot)];
}

}  // namespace

BattleMainNew& BattleTest::battleMainNew()
{
    // Made on first use and deliberately never deleted, so the tables and the last deployment stay
    // available between commands and no destructor runs at exit.
    static const auto& harness = *new Ref<BattleMainNew>(make<BattleMainNew>());
    return *harness;
}

void BattleTest::cmdHandle(std::vector<std::string> words)
{
    // Four words are enough for the longest command, "ls" with camp, slot and type, and make the
    // indexing below valid for shorter ones. Comparison is by exact case, so "startgame" does
    // nothing.
    words.resize(4);  // what is missing is empty
    const std::string& command = words[0];
    if (command == "reloadtable") return battleMainNew().reloadTable();
    if (command == "startGame") return battleMainNew().startGame(words[1]);
    if (command == "ls") {
        const Fighter* fighter = fighterAt(toInt(toNumber(words[1])), toInt(toNumber(words[2])));
        return TestMain::Instance().sendNet(toFighterString(fighter, words[3].empty() ? "all" : words[3]));
    }
    const Ref<Battle>& battle = View::battle().battle;
    // Pause and start name the same reason, Pause::harness, and without a battle both do nothing.
    if (battle && command == "pause") battle->clock.pause(Pause::harness);
    if (battle && command == "start") battle->clock.goon(Pause::harness);
}

std::string BattleTest::toFighterString(const Fighter* fighter, const std::string& type)
{
    if (!fighter) return "Null";
    std::string text;
    if (type == "all" || type == "base") text += "BaseData:[" + dumpAttributes(fighter->data.dict) + "]\r\n";
    if (type == "all" || type == "buff") text += "buff:[" + dumpBuffs(*fighter) + "]\r\n";
    // Skills have a fixed placeholder in the answer; their data is not read.
    if (type == "all" || type == "skill") text += "skill:[not listed]\r\n";
    return text;
}
