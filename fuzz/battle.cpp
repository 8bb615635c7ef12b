// The first byte chooses: read the rest as the server's battle message, or draw a well-formed battle
// from it. Either is fought to its end, and its record must be readable.
#include <cstdlib>

#include "devkit/server/sampleBattle.h"
#include "engine/base/log.h"
#include "features/fight/arena.h"

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    engine::setLog([](const std::string&) {});
    if (size == 0) return 0;
    std::span<const uint8_t> rest(data + 1, size - 1);
    StageBattle message;
    if (*data % 2) {
        Reader reader(rest);
        WireReader(reader).record(message, stageBattleLayout);
        if (reader.failed()) return 0;
    } else {
        message = randomBattle(rest);
    }
    BattleSettings settings;
    settings.seed = 1;
    auto result = fightArena(
        message, [](Long id) { return int32_t(id.low()); }, {}, {}, settings);
    if (!result || result->reportBytes.empty()) return 0;
    if (!BattleReportDataParse::analysisBattleReport(result->reportBytes)) std::abort();
    return 0;
}
